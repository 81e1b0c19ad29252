/*
 * Keeps the media of a rich text field as an ordered list in an observable store, from which the
 * strip is drawn. Stored HTML comes in through takeFrom, which splits the media from the text, and
 * goes out through getStoredForm, which gives the media alone. Whatever plugins bring is brought
 * into one form, read into items and put in its place by place. Changes to the media go through
 * #change, which also tells the field; loading and placeholders go through #set alone, as they are
 * no edit.
 */
import { createElement } from 'react';
import { ObservableStore } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { onDemand } from '@/core/react/onDemand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { background } from '@/core/ui/picture-elements';
import { DomUtil, parseInert } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { scrollToSelection } from '../../utilities/scroll';
import { pluginOf } from '../plugins';
import type { RichTextField } from '../RichTextField';
import type { ProgressStore } from '../UploadPlaceholder';
import { isPlaceholder, type MediaItem, readMedia, type StripItem, toThumb, updateImage } from './mediaItem';

const REMOVAL = 'editor.field.rich-text.plugin.mediabox.remove';

const Strip = onDemand(async () => (await import('./Strip')).Strip);

/** The pictures, films and files of an update: they stand below its text, and behind it where it is stored. */
export class MediaBox {
  readonly element: HTMLElement;
  /**
   * The order here is the order in the strip and in the stored form. Media have numbers as ids and
   * placeholders have strings, so the two never clash in a strict comparison.
   */
  readonly items = new ObservableStore<StripItem[]>([]);
  readonly #field: RichTextField;
  /**
   * Counts up for the life of the box and is not reset by takeFrom: three items loaded as 1 to 3
   * are 4 to 6 when loaded again.
   */
  #lastId = 0;

  constructor(field: RichTextField, group: HTMLElement) {
    this.#field = field;
    this.element = DomUtil.createEl('div', 'media-box empty', null, { 'data-count': 0 }, group);
    group.classList.add('with-media-box');
    void renderInto(this.element, createElement(Strip, { box: this }));
  }

  /** Shows the media of a stored text and answers the text itself. */
  takeFrom(html: string): string {
    const body = parseInert(html);
    const stored = body.querySelector('.media-box');
    const media = [...(stored?.children ?? [])].flatMap((element) => readMedia(element as HTMLElement));
    // An empty list is set too when the text has no media, so that those of an earlier text
    // vanish.
    this.#set(media.map((item) => ({ ...item, id: this.#nextId() })));
    if (!stored) return html;
    stored.remove();
    return body.innerHTML;
  }

  /**
   * A placeholder has nothing to store yet. While there are only placeholders the result is the
   * empty string, as for an empty strip.
   */
  getStoredForm(): string {
    const stored = this.items.get().flatMap((item) => (isPlaceholder(item) ? [] : item.stored));
    return stored.length > 0 ? `<div class="media-box">${stored.join('')}</div>` : '';
  }

  addPlaceholder(id: string, progress: ProgressStore): void {
    this.#set([...this.items.get(), { id, progress }]);
  }

  removePlaceholder(id: string): void {
    this.#set(this.items.get().filter((item) => item.id !== id));
  }

  /** In the place that was kept for it, in the place of another item, or behind all. */
  place(content: string | Element, target: Element | null, placeholder = ''): void {
    const added = this.#read(content);
    if (added.length === 0) return;
    const items = this.items.get();
    const positionOf = (id?: string | null) => items.findIndex((item) => String(item.id) === id);
    // The placeholder comes as a class selector: its first character is cut off, so ".abc" finds
    // the id "abc".
    const kept = positionOf(placeholder.slice(1));
    const position = kept < 0 ? positionOf(target?.closest('.item')?.getAttribute('data-id')) : kept;
    // One item can give way to several: a gallery of two pictures placed on b in [a, b, c] gives
    // [a, x, y, c].
    this.#change(position < 0 ? [...items, ...added] : items.toSpliced(position, 1, ...added));
  }

  move(from: number, to: number): void {
    const items = [...this.items.get()];
    // The inner splice runs first, so "to" counts in the list without the moved item: from 0 to 2
    // turns [a, b, c] into [b, c, a].
    items.splice(to, 0, ...items.splice(from, 1));
    this.#change(items);
  }

  edit(item: MediaItem, element: HTMLElement): void {
    const editor = this.#field._editor;
    if (item.type === 'attachment') pluginOf(editor, 'attachment')?.addAttachment?.(element);
    else if (item.type === 'video') pluginOf(editor, 'video')?.showDialog?.(element);
    else pluginOf(editor, 'image')?.cropImage?.(element, () => this.#takeOverImage(item, element));
  }

  /** Asks first. */
  remove(item: MediaItem): void {
    const editor = this.#field._editor;
    if (editor) scrollToSelection(editor);
    new Dialog({
      type: 'confirm',
      headline: i18n.get(`${REMOVAL}.title`),
      content: i18n.get(`${REMOVAL}.warning`),
      cancelButtonText: i18n.get(`${REMOVAL}.cancel`),
      okButtonText: i18n.get(`${REMOVAL}.ok`),
      okButtonClass: 'negative',
      cssClass: 'media-remove-dialog',
      // The list is read on confirmation, not when the dialog opens, so an upload that was
      // finished meanwhile is kept.
      positive: () => this.#change(this.items.get().filter(({ id }) => id !== item.id)),
    });
  }

  dispose(): void {
    safeUnmount(this.element);
  }

  #takeOverImage(item: MediaItem, element: Element): void {
    const image = element.querySelector('img');
    if (!image) return;
    const address = image.getAttribute('src') ?? '';
    // Only a new text, perhaps: the strip shows a small rendition of the picture.
    const src = address === toThumb(item.src) ? item.src : address;
    // The changes are written into the stored element, which is then read anew, so preview and
    // sizes follow it. A null takes the attribute away.
    const changed = updateImage(item, {
      src,
      'data-src': src,
      alt: image.alt,
      'data-original-width': image.getAttribute('data-original-width'),
      'data-original-height': image.getAttribute('data-original-height'),
    });
    this.#change(this.items.get().map((each) => (each.id === item.id ? changed : each)));
  }

  #read(content: string | Element): MediaItem[] {
    // Works on a parsed copy, so an element that was passed in stays as it is. Only the first
    // element of the content counts.
    const element = parseInert(typeof content === 'string' ? content : content.outerHTML).firstElementChild;
    if (!element) return [];
    return readMedia(toStoredElement(element as HTMLElement)).map((item) => ({
      ...item,
      id: this.#nextId(),
    }));
  }

  #nextId(): number {
    this.#lastId += 1;
    return this.#lastId;
  }

  #change(items: StripItem[]): void {
    // Set before the field is told, so that getStoredForm already answers with the new state.
    this.#set(items);
    this.#field._registerChange();
  }

  #set(items: StripItem[]): void {
    // Placeholders are not counted, yet they keep the strip from being empty: a single upload
    // gives a count of 0 without the class "empty".
    const count = items.filter((item) => !isPlaceholder(item)).length;
    this.element.classList.toggle('empty', items.length === 0);
    this.element.dataset.count = String(count);
    this.items.set(items);
  }
}

/** What plugins bring, in the form in which this strip is stored. */
function toStoredElement(element: HTMLElement): HTMLElement {
  if (element.localName === 'img') {
    const read = (name: string) => element.getAttribute(name) ?? '';
    const image = { height: read('height'), width: read('width'), title: read('title'), src: read('src') };
    return DomUtil.createEl('img', null, null, { ...image, 'data-src': image.src, alt: read('alt') });
  }
  const html = element.getAttribute('data-html');
  // A video without data-html stays as it came, like attachments and galleries. The others are
  // rebuilt as a plain div that readMedia recognises again by its class.
  if (!element.matches('.video, .video-wrapper') || !html) return element;
  const [media] = readMedia(element);
  return DomUtil.createEl('div', 'video', null, {
    style: media?.preview ? background(media.preview) : null,
    title: media?.title,
    'data-url': media?.src,
    'data-html': html,
  });
}
