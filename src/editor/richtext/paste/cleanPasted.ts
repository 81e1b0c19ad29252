import { lineStyle, type WordFormat, type WordFormatName, wordFormats } from '@/core/text/formats';
import { parseInert } from '@/core/util/dom';
import { linkAddressesIn } from '../plugins/links/autolink';
import { buildLists } from './wordLists';

/** Of no use in a text, with all that they hold. */
const DROPPED = new Set(
  'script style meta link title template noscript svg canvas object embed iframe input select textarea button audio map'.split(
    ' ',
  ),
);

/** How we write what others name otherwise. */
const RELATIVES: Record<string, string> = {
  h4: 'h3',
  h5: 'h3',
  h6: 'h3',
  thead: 'tbody',
  tfoot: 'tbody',
};

const STRUCTURE = new Set('p h1 h2 h3 ul ol li blockquote table tbody tr th td'.split(' '));
/** They hold either blocks, and then say nothing, or a line of text. */
const CONTAINERS = new Set(
  'div section article main header footer aside nav menu form fieldset legend details summary figure figcaption caption address pre dl dt dd center'.split(
    ' ',
  ),
);
const BLOCKS = 'p, h1, h2, h3, ul, ol, li, blockquote, table, tbody, tr, th, td, hr';

/** What a text has inherited from the elements around it. */
interface Formats extends Partial<Record<WordFormatName, boolean>> {
  /** Line breaks and blanks count. */
  isPreformatted?: boolean;
  /** Our texts have no raised or lowered letters, but 10³ is not 103. */
  digits?: string;
}

const RAISED = '⁰¹²³⁴⁵⁶⁷⁸⁹';
const LOWERED = '₀₁₂₃₄₅₆₇₈₉';

/** Keeps of a foreign text what was written and what it means, and nothing of how it looked there. */
export function cleanPasted(html: string): string {
  const body = parsePasted(html);
  buildLists(body);
  const clean = body.ownerDocument.createElement('div');
  clean.append(...convertAll(body, {}));
  tidy(clean);
  // Of an address alone the editor makes a picture, or the link of what is selected.
  if (clean.childElementCount > 0 || /\s/.test(clean.textContent ?? '')) linkAddressesIn(clean);
  return clean.innerHTML.trim();
}

/** Whether pictures stay behind that their readers would miss. */
export const losesPictures = (html: string): boolean =>
  [...parsePasted(html).querySelectorAll('img')].some(
    (image) => !isSmiley(image) && !canShow(image) && !isPixel(image),
  );

const parsePasted = (html: string): HTMLElement =>
  parseInert(html.replace(/<!--[\s\S]*?-->|<!\[[^\]]*\]>|<\?xml[^>]*>/g, ''));

function convertAll(parent: Element, formats: Formats): Node[] {
  return [...parent.childNodes].flatMap((node) => {
    if (node.nodeType === Node.TEXT_NODE) return convertText(node as Text, formats);
    return node.nodeType === Node.ELEMENT_NODE ? convertElement(node as HTMLElement, formats) : [];
  });
}

function convertText({ data, ownerDocument }: Text, formats: Formats): Node[] {
  if (formats.isPreformatted) {
    const text = data.replaceAll('\t', '    ').replace(/^ | (?= )/gm, '\u00a0');
    const lines = text.split(/\r?\n/).map((line) => format(ownerDocument, line, formats));
    return lines.flatMap((line, index) => (index > 0 ? [ownerDocument.createElement('br'), line] : [line]));
  }
  // Not the blanks at which no line may break.
  const text = data.replace(/[ \t\r\n\f]+/g, ' ');
  return text ? [format(ownerDocument, text, formats)] : [];
}

const FORMATS = Object.entries(wordFormats) as Array<[WordFormatName, WordFormat]>;

function format(page: Document, text: string, formats: Formats): Node {
  const { digits } = formats;
  let node: Node = page.createTextNode(text.replace(/\d/g, (digit) => digits?.[Number(digit)] ?? digit));
  if (!text.trim()) return node;
  for (const [name, { element, line }] of FORMATS.toReversed()) {
    if (!formats[name]) continue;
    const wrapper = page.createElement(element);
    if (line) wrapper.setAttribute('style', lineStyle(line));
    wrapper.append(node);
    node = wrapper;
  }
  return node;
}

function convertElement(element: HTMLElement, outer: Formats): Node[] {
  const { localName, style, ownerDocument } = element;
  const isHidden = style.display === 'none' || /mso-hide:\s*all/i.test(element.getAttribute('style') ?? '');
  if (DROPPED.has(localName) || isHidden || element.hidden) return [];
  if (localName === 'img') return convertImage(element as HTMLImageElement);
  if (localName === 'br' || localName === 'hr') return [ownerDocument.createElement(localName)];
  const children = convertAll(element, formatsOf(element, outer));
  const name = RELATIVES[localName] ?? localName;
  if (name === 'a') return convertLink(element as HTMLAnchorElement, children);
  const isLine =
    CONTAINERS.has(name) && !children.some(isBlock) && children.some((child) => child.textContent);
  if (!STRUCTURE.has(name) && !isLine) return children;
  // A paragraph may come with whole blocks in it.
  if (name === 'p' && children.some(isBlock)) return children;
  const converted = ownerDocument.createElement(isLine ? 'p' : name);
  for (const attribute of ['colspan', 'rowspan']) {
    const value = element.getAttribute(attribute);
    if (value && value !== '1') converted.setAttribute(attribute, value);
  }
  converted.append(...children);
  return [converted];
}

const isBlock = (node: Node): boolean =>
  node.nodeType === Node.ELEMENT_NODE &&
  ((node as Element).matches(BLOCKS) || Boolean((node as Element).querySelector(BLOCKS)));

/** Some programs say in styles what others say with elements; a style may also take back what an element says. */
function formatsOf(element: HTMLElement, outer: Formats): Formats {
  const { fontWeight, fontStyle, textDecoration, verticalAlign } = element.style;
  const formats = { ...outer };
  for (const [name, { line, foreign }] of FORMATS) {
    if (element.matches(foreign) || (line && textDecoration.includes(line))) formats[name] = true;
  }
  if (fontWeight) formats.bold = /^(?:bold|bolder|[6-9]00)$/.test(fontWeight);
  if (fontStyle) formats.italic = fontStyle !== 'normal';
  if (element.matches('pre') || element.style.whiteSpace === 'pre') formats.isPreformatted = true;
  if (element.matches('sup') || verticalAlign === 'super') formats.digits = RAISED;
  if (element.matches('sub') || verticalAlign === 'sub') formats.digits = LOWERED;
  // They look like that by themselves.
  if (element.matches('h1, h2, h3, h4, h5, h6, th')) formats.bold = false;
  if (element.matches('a')) formats.underline = false;
  return formats;
}

/** Many programs draw them as pictures. */
const isSmiley = ({ alt }: HTMLImageElement): boolean => /^\p{Extended_Pictographic}/u.test(alt);
/** One that lies on the other computer never would. */
const canShow = ({ src }: HTMLImageElement): boolean => /^https?:/.test(src);
const isPixel = (image: HTMLImageElement): boolean =>
  ['width', 'height'].some((side) => image.getAttribute(side) === '1');

function convertImage(source: HTMLImageElement): Node[] {
  if (isSmiley(source)) return [source.ownerDocument.createTextNode(source.alt)];
  if (!canShow(source) || isPixel(source)) return [];
  const image = source.ownerDocument.createElement('img');
  image.setAttribute('src', source.src);
  image.alt = source.alt;
  return [image];
}

function convertLink(link: HTMLAnchorElement, children: Node[]): Node[] {
  if (!/^(?:https?|mailto|tel):/.test(link.href) || children.some(isBlock)) return children;
  const converted = link.ownerDocument.createElement('a');
  converted.setAttribute('href', link.href);
  converted.append(...children);
  return converted.textContent || converted.querySelector('img') ? [converted] : [];
}

function tidy(root: Element): void {
  // Some programs put an inner list beside the item that it belongs to.
  for (const list of root.querySelectorAll(':is(ul, ol) > :is(ul, ol)')) {
    const item = list.previousElementSibling;
    if (item?.matches('li')) item.append(list);
  }
  for (const element of [root, ...root.querySelectorAll('*')]) {
    mergeNeighbours(element);
    const holdsBlocks = [...element.children].some((child) => child.matches(BLOCKS));
    // Blanks and line breaks between blocks part nothing.
    for (const node of [...element.childNodes]) {
      if (holdsBlocks && !node.textContent?.trim() && !isContent(node)) node.remove();
    }
  }
  for (const element of root.querySelectorAll('p, h1, h2, h3, li, blockquote, ul, ol')) {
    if (!element.textContent?.trim() && !element.querySelector('img, hr, table')) element.remove();
  }
}

const isContent = (node: Node): boolean =>
  node.nodeType === Node.ELEMENT_NODE &&
  ((node as Element).matches('td, th, tr, tbody, img, hr') ||
    Boolean((node as Element).querySelector('td, img, hr')));

/** Each piece of text has brought its own formatting. */
function mergeNeighbours(element: Element): void {
  for (const child of [...element.children]) {
    const previous = child.previousSibling as Element | null;
    const isSame =
      child.matches('strong, em, span') &&
      previous?.nodeName === child.nodeName &&
      previous.getAttribute('style') === child.getAttribute('style');
    if (!isSame) continue;
    previous.append(...child.childNodes);
    child.remove();
  }
}
