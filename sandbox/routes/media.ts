import { drawPicture } from '../pictures';
import { router } from '../state';

/** Pictures are drawn when asked for, in the asked size, so that nothing has to be fetched from outside. */
export const media = router();

media.get('/api/media/:folder/:type/upload/*', (c) => {
  const segments = c.req.path.split('/upload/')[1]?.split('/') ?? [];
  const file = decodeURIComponent(segments.at(-1) ?? '');
  const sizes = segments.slice(0, -1).join(',');
  const width = sizeOf(sizes, 'w');
  const height = sizeOf(sizes, 'h');
  c.header('Cache-Control', 'public, max-age=86400');
  c.header('Content-Type', 'image/svg+xml');
  return c.body(drawPicture(file, width, height));
});

/** Transformations chain: the last one that names a size decides. */
function sizeOf(transformations: string, name: 'w' | 'h'): number | undefined {
  const found = [...transformations.matchAll(new RegExp(`(?:^|,)${name}_(\\d+)`, 'g'))].at(-1);
  return found ? Math.min(Number(found[1]), 4000) : undefined;
}
