import type { Size } from '@/core/images';
import { background } from '@/core/ui/picture-elements';
import { DomUtil, parseInert } from '@/core/util/dom';
import { pluginOf } from './pluginServices';
import { createCard, type FileCard } from './plugins/attachments/card';
import type { RichTextField } from './RichTextField';

export const FILM_PATH = 'corvantel.content.video.VideoBlock';

/** Puts a medium where somebody writes, into the strip of media, or in the place that was kept for it. */
export function place(field: RichTextField, element: Element, placeholder?: string): void {
  if (placeholder && !field._mediaBox) field._replacePlaceholder(element, placeholder);
  else field.insertHTML(element, null, true, placeholder);
}

/** A file of the platform, on its way into a text. */
interface Medium extends Partial<Size> {
  type?: string;
  card: FileCard;
  /** The address from which a film is played. */
  playbackUrl?: string;
}

/** A picture or film as it stands in a text, or in the strip of media; any other file is a card. */
export async function createMedium(field: RichTextField, medium: Medium): Promise<Element | null> {
  const { type, card, playbackUrl = '' } = medium;
  if (type === 'image') return createPicture(field, card.address, medium);
  if (type === 'video') return createFilm(field, playbackUrl, card.preview);
  return createCard(card);
}

/**
 * The picture with all that is known of its size: as shown, as the address has it, and of the source. In a text it has
 * a paragraph of its own.
 */
function createPicture(field: RichTextField, src: string, { width, height }: Partial<Size>): HTMLElement {
  const picture = DomUtil.createEl('img', null, null, {
    width,
    height,
    'data-original-width': width,
    'data-original-height': height,
    'data-src-width': width,
    'data-src-height': height,
    src,
  });
  if (field._mediaBox) return picture;
  const paragraph = DomUtil.createEl('p');
  paragraph.append(picture);
  return paragraph;
}

async function createFilm(field: RichTextField, url: string, thumbnailUrl?: string): Promise<Element | null> {
  const widgets = pluginOf(field._editor, 'reactwidgets');
  const code = (await widgets?.renderWidgetCode?.(FILM_PATH, { url, thumbnailUrl })) ?? '';
  if (code && field._mediaBox) {
    return DomUtil.createEl('div', 'video', null, {
      style: thumbnailUrl && background(thumbnailUrl),
      title: url,
      'data-url': url,
      'data-html': encodeURIComponent(code),
    });
  }
  const film = parseInert(code).firstElementChild;
  film?.setAttribute('contenteditable', 'false');
  return film;
}
