import { FlagMgr } from '@/core/flags';
import { parseInert } from '@/core/util/dom';
import { decodeHTML, type SanitizeRules, sanitize } from '@/core/util/html';

/** One link as its form edits it. */
interface QuickLink {
  /** Markup with simple formatting. */
  title: string;
  /** One character of the icon font, or the address of a picture; empty for a picture that stays. */
  icon?: string;
  link: string;
  /** The entry of the list from which it was read. What the form does not know stays in it. */
  originalLinkCode?: string;
}

const TITLE_RULES: SanitizeRules = {
  ALLOWED_TAGS: ['p', 'br', 'strong', 'b', 'i', 'em', 'u', '#text'],
  FORBID_TAGS: ['script', 'style'],
  ALLOWED_ATTR: [],
  ALLOW_DATA_ATTR: false,
  KEEP_CONTENT: true,
};

const PICTURE = 'custom-icon-image';

/** The links of a list, for its form. */
export function readLinks(html: string): QuickLink[] {
  const entries = parseInert(html).querySelector('ul')?.querySelectorAll('li') ?? [];
  return [...entries].map((entry) => {
    const link = entry.querySelector('a');
    const text = link?.innerHTML ?? '';
    const named = link?.getAttribute('data-title') || link?.getAttribute('title') || text;
    return {
      title: FlagMgr.has('ENABLE_WIDGET_MIGRATION') ? decodeHTML(text) : named,
      icon: entry.querySelector('span.icon')?.textContent?.trim() ?? '',
      link: link?.getAttribute('href') ?? '',
      originalLinkCode: entry.outerHTML,
    };
  });
}

export function writeLinks(links: QuickLink[]): string {
  const list = parseInert('<ul></ul>').firstElementChild as Element;
  for (const link of links) list.append(link.originalLinkCode ? changeEntry(link) : createEntry(link));
  return list.outerHTML;
}

function createEntry({ icon = '', link, title: written }: QuickLink): Element {
  const title = sanitize(written, TITLE_RULES);
  const entry = parseInert('<ul><li><a tabindex="0"></a></li></ul>').querySelector('li') as Element;
  const anchor = entry.firstElementChild as Element;
  if (link) anchor.setAttribute('href', link);
  if (title) anchor.setAttribute('data-title', title);
  anchor.innerHTML = title;
  anchor.before(createIcon(icon));
  return entry;
}

function changeEntry({ originalLinkCode = '', icon, link, title: written }: QuickLink): Element | string {
  const entry = parseInert(`<ul>${originalLinkCode}</ul>`).querySelector('li');
  if (!entry) return '';
  const title = sanitize(written, TITLE_RULES);
  const anchor = entry.querySelector('a');
  changeIcon(entry, anchor, icon);
  if (!anchor) return entry;
  anchor.innerHTML = title;
  anchor.setAttribute('href', link);
  anchor.setAttribute('data-title', title);
  anchor.setAttribute('tabindex', '0');
  anchor.removeAttribute('data-mce-href');
  anchor.removeAttribute('title');
  return entry;
}

function changeIcon(entry: Element, anchor: Element | null, icon?: string): void {
  const glyph = entry.querySelector('span.icon');
  const picture = entry.querySelector(`img.${PICTURE}`);
  if (glyph && icon?.length === 1) {
    glyph.textContent = icon;
    return;
  }
  // Of a picture the form knows nothing but that it is there.
  const isKept = glyph ? icon && !icon.startsWith('http') : ['', picture?.getAttribute('src')].includes(icon);
  if (isKept) return;
  (glyph ?? picture)?.remove();
  if (icon) anchor?.before(createIcon(icon));
}

/** What is longer than a character is an address. */
function createIcon(icon: string): Element {
  const isPicture = icon.length > 1;
  const element = parseInert('').ownerDocument.createElement(isPicture ? 'img' : 'span');
  element.className = isPicture ? PICTURE : 'icon we-icon';
  element.setAttribute('aria-hidden', 'true');
  if (isPicture) element.setAttribute('src', icon);
  else element.textContent = icon;
  return element;
}
