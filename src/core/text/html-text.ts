import { i18n } from '../i18n';
import { parseInert } from '../util/dom';
import { sanitize } from '../util/html';
import { linkPatterns } from '../util/link-patterns';

export interface StripOptions {
  /** Puts a word in place of pictures, videos, galleries and attachments. */
  convertOwnTags?: boolean;
  keepOtherTags?: boolean;
  cleanWhitespace?: boolean;
}

export interface LimitOptions {
  /** Cuts inside a word instead of behind it. */
  wordBreak?: boolean;
  preserveTags?: boolean;
  preserveWhiteSpace?: boolean;
  suffix?: string;
}

const MEDIA_LABELS = {
  'div.video': 'rendering.video',
  'div.picture-gallery': 'rendering.gallery',
  'a.attachment': 'rendering.attachment',
  'img[src]': 'rendering.image',
};

/** The text of markup, for previews. Character references stay. */
export function stripTags(html?: string | null, options: StripOptions = {}): string {
  if (!html) return '';
  let text = sanitize(html);
  if (options.convertOwnTags) text = withMediaLabels(text);
  if (!options.keepOtherTags) {
    text = text.replace(/<\/?p>|<ul>|<\/li>/g, ' ').replace(/<[^>]*(?:>|$)/g, '');
  }
  return options.cleanWhitespace ? text.trim().replace(/(?:\s|&nbsp;){2,}|&nbsp;/g, ' ') : text;
}

function withMediaLabels(html: string): string {
  const body = parseInert(html);
  for (const element of body.querySelectorAll(Object.keys(MEDIA_LABELS).join())) {
    const [, key] = Object.entries(MEDIA_LABELS).find(([selector]) => element.matches(selector)) as [
      string,
      string,
    ];
    const file = key === 'rendering.attachment' && attachmentName(element);
    element.replaceWith(` «${i18n.get(key)}${file ? ` "${file}"` : ''}» `);
  }
  return body.innerHTML;
}

function attachmentName(element: Element): string | undefined {
  const parts = [...(element.querySelector('.inner')?.children ?? [])];
  return parts.find((part) => part.textContent && !part.classList.contains('type'))?.textContent ?? undefined;
}

/** Chinese and Japanese have no blanks: one can break before each of their characters. */
const WORD_END = /\s|[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}]/u;

/** Cuts markup after a number of visible characters, by default behind the word that reaches the limit. */
export function limitStringLength(
  html: string,
  limit = 250,
  { wordBreak, preserveTags = true, preserveWhiteSpace = true, suffix = ' [...]' }: LimitOptions = {},
): string {
  if (!html || html.length <= limit) return html;
  const body = parseInert(preserveWhiteSpace ? html : html.replace(/\s+/g, ' '));
  if (!preserveTags) body.replaceChildren(body.textContent ?? '');
  if ((body.textContent ?? '').trimEnd().length <= limit) return body.innerHTML;
  const texts = body.ownerDocument.createTreeWalker(body, NodeFilter.SHOW_TEXT);
  let node = texts.nextNode() as Text;
  let end = limit;
  while (node.length < end) {
    end -= node.length;
    node = texts.nextNode() as Text;
  }
  const wordEnd = wordBreak ? 0 : node.data.slice(end).search(WORD_END);
  node.data = (wordEnd < 0 ? node.data : node.data.slice(0, end + wordEnd)) + suffix;
  removeAfter(node, body);
  return body.innerHTML;
}

function removeAfter(node: Node, container: Node): void {
  const rest = container.ownerDocument?.createRange();
  rest?.setStartAfter(node);
  rest?.setEnd(container, container.childNodes.length);
  rest?.deleteContents();
}

/** Removes all white space, also between words. */
export function trim(text?: string | null): string {
  return (text ?? '').replace(/\s/g, '');
}

/** The number as telephone links need it. */
export function trimPhoneNumber(text?: string | null): string | null {
  return text ? text.replace(/[^a-z0-9+#*]/gi, '').toLowerCase() : null;
}

/** Puts each table into an element that scrolls sideways. */
export function renderTableWrapper(html: string): string {
  if (!html?.match(linkPatterns.TABLE_PATTERN)) return html;
  const body = parseInert(html);
  for (const table of body.querySelectorAll('table')) {
    if (table.parentElement?.closest('table')) continue;
    const wrap = body.ownerDocument.createElement('div');
    wrap.className = 'table-wrap';
    table.replaceWith(wrap);
    wrap.append(table);
  }
  return body.innerHTML;
}
