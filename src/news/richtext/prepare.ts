import { FlagMgr } from '@/core/flags';
import { renderTableWrapper } from '@/core/text/html-text';
import { optimizeImages } from '@/core/ui/content-images';
import { parseInert } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { getFullRowRatio, layoutGalleryRows, pictureRatio } from '../media/galleryRows';

/** The element that chooses its own rendition of a picture. Icons stand in the line and stay as they are. */
const IMAGE_BLOCK = 'image-block';
const ICON_IMAGE = 'custom-icon-image';

/** What editors wrote, fit for the page: safe, on one line, with its pictures ready to load. */
export function prepare(content: string, contentType?: string): string {
  const hasImageBlocks = FlagMgr.has('RESPONSIVE_IMAGES') && customElements.get(IMAGE_BLOCK);
  const html = hasImageBlocks ? withImageBlocks(sanitize(content)) : optimizeImages(content, contentType);
  return renderTableWrapper(withGalleryRows(withoutBreaks(html)));
}

const THUMBNAILS = '.picture-gallery[data-type="thumbnails"]';

/** Until its code has come, the pictures of a gallery stand in the rows that it will have, and the text keeps its place. */
function withGalleryRows(html: string): string {
  if (!html.includes('picture-gallery')) return html;
  const body = parseInert(html);
  for (const gallery of body.querySelectorAll(THUMBNAILS)) {
    const figures = [...gallery.querySelectorAll('figure')];
    const tiles = figures.map((figure) => ({
      aspectRatio: pictureRatio(Number(figure.getAttribute('width')), Number(figure.getAttribute('height'))),
    }));
    const layout = { maxRowAspectRatio: getFullRowRatio(), collapsible: true, isCollapsed: true };
    const places = layoutGalleryRows(tiles, layout).flatMap((row) =>
      // A little less than its share: rounded up, the last one would go to the next line.
      row.items.map(
        (tile) =>
          `width:${(99.9 * tile.aspectRatio) / row.aspectRatio}%;padding-top:${100 / row.aspectRatio}%`,
      ),
    );
    figures.forEach(({ style }, index) => {
      style.cssText += `;${places[index] ?? 'display:none'}`;
    });
  }
  return body.innerHTML;
}

/** Written markup with its tags, whose attributes may hold several lines of a widget's settings. */
const TAG_OR_SPACE = /<[a-z](?:"[^"]*"|[^">])*>|\s+/gi;

/** A line break may be all that parts two words. */
const withoutBreaks = (html: string): string =>
  html.replace(TAG_OR_SPACE, (match) => (match.startsWith('<') ? match : ' ')).replace(/(?:\s|&nbsp;)$/, '');

function withImageBlocks(html: string): string {
  const body = parseInert(html);
  for (const image of body.querySelectorAll('img')) {
    if (image.outerHTML.includes(ICON_IMAGE)) continue;
    const block = body.ownerDocument.createElement(IMAGE_BLOCK);
    for (const { name, value } of image.attributes) block.setAttribute(name, value);
    image.replaceWith(block);
  }
  return body.innerHTML;
}
