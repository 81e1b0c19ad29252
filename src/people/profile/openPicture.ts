/*
 * Opens one person's picture in a gallery of a single image. The picture is either the cut that
 * the thumb's address describes or the uploaded original; where neither is found, nothing opens.
 * Address and measurements are worked out side by side: the address asks for at most 1000 pixels a
 * side, and the gallery is told a width and height to match.
 */
import type { User } from '@/auth/session/types';
import { ImageUtils, type SizedImage } from '@/core/images';
import { getImageTransformationData, preloadImgProm } from '@/core/ui/content-images';
import { name } from '@/core/ui/people';
import { uploadedPicture } from '@/core/ui/picture-elements';
import { decodeHTML, encodeHTML } from '@/core/util/html';
import { ImagePreviewGallery } from '@/news/media/ImagePreviewGallery';
import { plainValue } from './fieldValues';
import { pictureOf } from './pictureOf';

const LARGEST_SIDE = 1000;

/** Shows somebody's picture over the whole page, cut as it is everywhere else. */
export async function openPicture(user: User): Promise<void> {
  const picture = await largestOf(user);
  if (!picture) return;
  const { url, width, height } = picture;
  const limit = { width: LARGEST_SIDE, height: LARGEST_SIDE };
  const shown = ImageUtils.getPreviewSize(width, height, LARGEST_SIDE, LARGEST_SIDE);
  // A dense screen doubles the measurements, but never beyond the source. If the preview of a
  // picture 1500 wide comes to 1000, the gallery gets 1500 and not 2000.
  const density = ImageUtils.isHighDpiMode ? 2 : 1;
  const gallery = new ImagePreviewGallery([
    {
      src: ImageUtils.resizeImage(url, { ...limit, cMode: 'limit', adjustToRetina: true }),
      w: Math.min(shown.width * density, width),
      h: Math.min(shown.height * density, height),
      title: captionOf(user),
      alt: decodeHTML(name(user)),
    },
  ]);
  await gallery.show();
}

async function largestOf(user: User): Promise<SizedImage | undefined> {
  const { thumb, original } = pictureOf(user) ?? {};
  const { c, x, y, w, h } = getImageTransformationData(thumb?.url) ?? {};
  // The crop's own width and height count here, not the ones stored with the thumb.
  if (thumb && c === 'crop') {
    const size = { width: Number(w), height: Number(h) };
    const crop = { ...size, x: Number(x), y: Number(y), cMode: 'crop', cleanTransformations: true } as const;
    return { ...size, url: ImageUtils.resizeImage(thumb.url, crop) };
  }
  if (!original || !uploadedPicture(original.url)) return undefined;
  const { url, width, height } = original;
  if (width && height) return { url, width, height };
  // Records without a width or height are measured by loading the image. One that cannot be loaded
  // gives undefined, and openPicture then ends without a message.
  const image = await preloadImgProm(url).catch(() => undefined);
  return image && { url, width: image.naturalWidth, height: image.naturalHeight };
}

/** Markup: the name, and what is known of the person's place. */
function captionOf(user: User): string {
  const { location, department, position } = { ...user, ...user.profile } as User;
  const details = [location, department, position].map(plainValue).filter(Boolean);
  return [`<b>${name(user)}</b>`, ...details.map(encodeHTML)].join(' - ');
}
