import { getUrlFileParts } from '@/core/text/addresses';
import { addressOfBackground, background } from '@/core/ui/picture-elements';
import { formatBytes } from '@/core/util/bytes';
import { parseInert } from '@/core/util/dom';
import { decodeHTML } from '@/core/util/html';
import type { MediaEntry, MediaResource, MediaUploadResult } from '@/media/values';

/** A file in a text: while one writes it is a card of one piece, where it is stored a link. */
export interface FileCard {
  address: string;
  /** The name of the file. */
  label: string;
  /** The extension, which also decides the colour of the card. */
  type: string;
  title?: string | null;
  /** To be read, such as "2.5 MB". */
  size?: string;
  preview?: string;
  isPreviewHidden?: boolean;
}

/** Older replies name the file with its address, newer ones beside it. */
type UploadedFile = MediaResource & { label?: string; fileType?: string };

export function cardOfUpload(result: MediaUploadResult, title?: string | null): FileCard {
  const file = result.resourceInfo as UploadedFile;
  return {
    address: file.url,
    label: file.label || result.fileName || fileNameOf(file.url),
    type: file.fileType || file.format || getUrlFileParts(file.url, 'extension'),
    title,
    size: formatBytes(file.bytes),
    preview: result.transformations?.t_preview?.resourceInfo.url,
  };
}

export const cardOfEntry = ({ original, fileName, thumbnail }: MediaEntry): FileCard => ({
  address: original.url,
  label: fileName || fileNameOf(original.url),
  type: fileName.slice(fileName.lastIndexOf('.') + 1),
  size: formatBytes(original.size),
  preview: thumbnail?.url,
});

/** A name that is no valid encoding stays as it is. */
export function fileNameOf(address: string): string {
  const name = getUrlFileParts(address, 'name');
  try {
    return decodeURIComponent(name);
  } catch {
    return name;
  }
}

/** Reads a card or a stored link. */
export function readCard(element: Element): FileCard {
  const textOf = (selector: string) => element.querySelector(selector)?.textContent || undefined;
  const address = element.getAttribute('href') ?? '';
  const name = textOf('small');
  const preview = element.querySelector<HTMLElement>('.preview');
  return {
    address,
    label: element.getAttribute('data-original-label') || name || textOf('.title') || fileNameOf(address),
    type: textOf('.type')?.toLowerCase() ?? getUrlFileParts(address, 'extension'),
    title: name && textOf('.title'),
    size: textOf('.size'),
    preview: addressOfBackground(preview) || undefined,
    isPreviewHidden: preview?.classList.contains('hidePreviewImage'),
  };
}

export function createCard(card: FileCard): HTMLElement {
  const { address, title, size, preview, isPreviewHidden } = card;
  const label = card.label || address;
  const type = card.type.toLowerCase();
  const element = createPart('div', [
    ...['mceNonEditable', 'attachment', size && 'with-size', type, title && 'with-title'],
  ]);
  setAttributes(element, {
    href: address,
    target: '_blank',
    ...NOT_EDITABLE,
    'data-original-label': card.label,
  });
  if (preview) {
    const picture = createPart('span', ['preview', isPreviewHidden && 'hidePreviewImage']);
    picture.setAttribute('style', background(preview));
    element.append(picture);
  }
  const inner = createPart('span', ['inner']);
  inner.append(
    createPart('span', ['type'], type.toUpperCase()),
    createPart('span', ['title'], title || label),
  );
  if (title) inner.append(createPart('small', [], label));
  if (size) inner.append(createPart('span', ['size'], size));
  element.append(inner, createPart('span', ['blocker']));
  return element;
}

/** Puts a stored link in the place of each card. */
export function storeCards(body: Element): void {
  for (const card of body.querySelectorAll<HTMLElement>('.attachment')) {
    card.querySelector('.blocker')?.remove();
    const link = swap(card, 'a');
    const ofNewFile = {
      class: ['attachment plugin', ...describingClasses(link)].join(' '),
      target: '_blank',
    };
    for (const [name, value] of Object.entries(ofNewFile)) {
      const stored = card.getAttribute(STORED + name) ?? value;
      if (stored) link.setAttribute(name, stored);
      else link.removeAttribute(name);
      link.removeAttribute(STORED + name);
    }
    for (const name of [...Object.keys(NOT_EDITABLE), 'data-original-label', IN_PARAGRAPH]) {
      link.removeAttribute(name);
    }
    if (!card.hasAttribute(IN_PARAGRAPH)) continue;
    const paragraph = createPart('p', []);
    link.replaceWith(paragraph);
    paragraph.append(link);
  }
}

/** Puts a card in the place of each stored link. */
export function showCards(body: Element): void {
  for (const link of body.querySelectorAll<HTMLElement>('.attachment')) {
    for (const part of link.querySelectorAll(`.${NON_EDITABLE}`)) part.classList.remove(NON_EDITABLE);
    if (!link.querySelector('.blocker')) link.append(createPart('span', ['blocker']));
    const card = swap(link, 'div');
    for (const name of ['class', 'target']) card.setAttribute(STORED + name, link.getAttribute(name) ?? '');
    card.removeAttribute('target');
    card.classList.add(NON_EDITABLE, ...describingClasses(card));
    setAttributes(card, NOT_EDITABLE);
    leaveParagraph(card);
  }
}

/** Older texts name a file in brackets. Puts a stored link in its place. */
export const linkWrittenFiles = (html: string): string =>
  html.includes('attachment') ? html.replace(/\[([^\]]*)\]/g, toLink) : html;

const NON_EDITABLE = 'mceNonEditable';
const NOT_EDITABLE = { contenteditable: 'false', 'data-mce-contenteditable': 'false' };
/** What a card does not have as its link does is kept beside it. */
const STORED = 'data-link-';
/** Older texts have their files inside a paragraph, where no card can stand. */
const IN_PARAGRAPH = 'data-in-paragraph';

function describingClasses(card: Element): string[] {
  const type = card.querySelector('.type')?.textContent?.trim().toLowerCase() ?? '';
  const hasTitle = card.querySelector('small');
  const hasSize = card.querySelector('.size');
  return [hasTitle ? 'with-title' : '', hasSize ? 'with-size' : '', ...type.split(/\s+/)].filter(Boolean);
}

/** `[attachment href="..." size="1024" preview="..."]`; any other text in brackets stays. */
function toLink(written: string, content: string): string {
  const text = decodeHTML(content.replaceAll('&nbsp;', ' ').replaceAll('&amp;', '&'));
  const [kind, ...words] = text.match(/(?:"[^"]*"|[^\s"])+/g) ?? [];
  if (kind !== 'attachment' || words.length === 0) return written;
  const values = new Map(
    words.map((word) => {
      const end = word.indexOf('=');
      return [word.slice(0, end), word.slice(end + 1).replaceAll('"', '')];
    }),
  );
  const address = values.get('href') ?? '';
  const card = createCard({
    address,
    label: fileNameOf(address),
    type: getUrlFileParts(address, 'extension'),
    size: formatBytes(Number.parseInt(values.get('size') ?? '', 10)),
    preview: values.get('preview'),
  });
  const body = parseInert(card.outerHTML);
  storeCards(body);
  return body.innerHTML;
}

/** A paragraph that holds only the file gives way to the card, any other ends before it and goes on behind it. */
function leaveParagraph(card: HTMLElement): void {
  const paragraph = card.closest('p');
  if (!paragraph) return;
  const isAlone =
    paragraph.attributes.length === 0 && [...paragraph.childNodes].every((node) => node === card);
  const rest = card.ownerDocument.createRange();
  rest.setStartAfter(card);
  rest.setEnd(paragraph, paragraph.childNodes.length);
  const next = paragraph.cloneNode() as HTMLElement;
  next.removeAttribute('id');
  next.append(rest.extractContents());
  paragraph.after(card, next);
  for (const part of [paragraph, next]) if (isEmpty(part)) part.remove();
  if (isAlone) card.setAttribute(IN_PARAGRAPH, '');
}

const isEmpty = (element: Element): boolean =>
  !element.textContent?.trim() && !element.querySelector('img, .attachment, [data-widget-src]');

/** The same element under another name. */
function swap(element: HTMLElement, name: string): HTMLElement {
  const swapped = element.ownerDocument.createElement(name);
  for (const attribute of element.attributes) swapped.setAttribute(attribute.name, attribute.value);
  swapped.append(...element.childNodes);
  element.replaceWith(swapped);
  return swapped;
}

function createPart(name: string, classes: Array<string | false | null | undefined>, text = ''): HTMLElement {
  const element = document.createElement(name);
  const className = classes.filter(Boolean).join(' ');
  if (className) element.className = className;
  element.append(...(text ? [text] : []));
  return element;
}

function setAttributes(element: Element, attributes: Record<string, string>): void {
  for (const [name, value] of Object.entries(attributes)) element.setAttribute(name, value);
}
