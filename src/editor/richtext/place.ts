import { background } from '@/core/ui/picture-elements';
import { DomUtil, parseInert } from '@/core/util/dom';
import { pluginOf } from './pluginServices';
import type { RichTextField } from './RichTextField';

export const FILM_PATH = 'corvantel.content.video.VideoBlock';

/** Puts a medium where somebody writes, into the strip of media, or in the place that was kept for it. */
export function place(field: RichTextField, element: Element, placeholder?: string): void {
  if (placeholder && !field._mediaBox) field._replacePlaceholder(element, placeholder);
  else field.insertHTML(element, null, true, placeholder);
}

/** A film as it stands in a text, or in the strip of media. */
export async function createFilm(
  field: RichTextField,
  url: string,
  thumbnailUrl?: string,
): Promise<Element | null> {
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
