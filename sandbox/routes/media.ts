import { readFile } from 'node:fs/promises';
import { drawPicture } from '../pictures';
import { readRecord, refuse, router, type SandboxContext } from '../state';

/** Pictures are drawn when asked for, in the asked size, so that nothing has to be fetched from outside. */
export const media = router();

/** One small file of each other kind stands for all files of that kind. */
const FILES: Record<string, { file: string; type: string }> = {
  webm: { file: 'wind-film.webm', type: 'video/webm' },
  // The same film in four parts, for players of streams.
  mp4: { file: 'wind-film.mp4', type: 'video/mp4' },
  m3u8: { file: 'wind-film.m3u8', type: 'application/vnd.apple.mpegurl' },
  mpd: { file: 'wind-film.mpd', type: 'application/dash+xml' },
  mp3: { file: 'podcast.mp3', type: 'audio/mpeg' },
  pdf: { file: 'shift-plan.pdf', type: 'application/pdf' },
};

media.get('/api/media/:folder/:type/upload/*', (c) => {
  const segments = c.req.path.split('/upload/')[1]?.split('/') ?? [];
  const file = decodeURIComponent(segments.at(-1) ?? '');
  const sizes = segments.slice(0, -1).join(',');
  c.header('Cache-Control', 'public, max-age=86400');
  const stored = FILES[file.split('.').at(-1) ?? ''];
  if (stored) return sendFile(c, stored);
  c.header('Content-Type', 'image/svg+xml');
  return c.body(drawPicture(file, sizeOf(sizes, 'w'), sizeOf(sizes, 'h')));
});

media.get('/api/media/metadata', (c) => {
  const file = c.req.query('url')?.split('/').at(-1);
  if (!file) return refuse(c, 400, 'InvalidParameterException', 4003);
  const author = { firstName: 'Ingrid', lastName: 'Solberg' };
  return c.json({ fileName: decodeURIComponent(file), size: 109_621, duration: 14, createdBy: author });
});

media.post('/api/media/track', async (c) => {
  const record = await readRecord(c);
  if (!Array.isArray(record?.events)) return refuse(c, 400, 'InvalidParameterException', 4003);
  c.get('visit').tenant.events.push({ path: c.req.path, ...record });
  return c.body(null, 204);
});

/** Describes how a film of another service is shown. */
media.get('/api/iframely', (c) => {
  const url = c.req.query('url');
  if (!url || !URL.canParse(url)) return refuse(c, 400, 'InvalidParameterException', 4003);
  const { origin } = c.get('visit').tenant;
  return c.json({ html: `<div><iframe src="${origin}/sandbox/film" title="Film"></iframe></div>` });
});

/** The other service's player. */
media.get('/sandbox/film', (c) => {
  const film = '/api/media/halvern/video/upload/v1700002000/wind-film.webm';
  return c.html(
    `<body style="margin:0;background:#123"><video src="${film}" controls style="width:100%;height:100vh"></video>`,
  );
});

/** Players ask for the part that they need. */
async function sendFile(c: SandboxContext, { file, type }: { file: string; type: string }) {
  const bytes = new Uint8Array(await readFile(`sandbox/media/${file}`));
  c.header('Content-Type', type);
  c.header('Accept-Ranges', 'bytes');
  const range = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('Range') ?? '');
  if (!range) return c.body(bytes);
  const start = Number(range[1]);
  const end = Math.min(Number(range[2] || bytes.length - 1), bytes.length - 1);
  c.header('Content-Range', `bytes ${start}-${end}/${bytes.length}`);
  return c.body(bytes.slice(start, end + 1), 206);
}

/** Transformations chain: the last one that names a size decides. "limit" leaves the picture its shape. */
function sizeOf(transformations: string, name: 'w' | 'h'): number | undefined {
  const last = (side: 'w' | 'h') => {
    const found = [...transformations.matchAll(new RegExp(`(?:^|,)${side}_(\\d+)`, 'g'))].at(-1);
    return found ? Math.min(Number(found[1]), 4000) : undefined;
  };
  const keepsShape = /c_limit(?!.*\bc_)/.test(transformations);
  if (!keepsShape) return last(name);
  return name === 'w' ? Math.min(last('w') ?? 4000, ((last('h') ?? 4000) * 16) / 9) : undefined;
}
