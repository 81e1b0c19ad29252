import { FlagMgr } from '@/core/flags';
import { parseURLs } from '@/core/text/written-addresses';
import { escapeRegExp } from '@/core/util/common';
import { parseInert } from '@/core/util/dom';

/** Comments from before there was formatting are plain text, in which a bracket is a bracket. */
export const isMarkup = (stored = ''): boolean => /<\/[a-z][\w-]*>|<br\s*\/?>/i.test(stored);

/** What has a meaning of its own beside its letters. */
const BLOCKS = 'mention-block, hashtag-block';
const CLOSED = `a, ${BLOCKS}`;
const HASHTAG = /(?<=^|[\s;(])#([\p{L}0-9][\p{L}0-9_]*)/gu;

/** A stored comment for whoever changes it as plain text: around the changes it keeps its formatting. */
export function readComment(stored: string): { text: string; toMarkup: (text: string) => string } {
  const lines = toLines(stored);
  const before = lines.textContent ?? '';
  return {
    text: before,
    toMarkup: (text) => {
      if (text === before && isMarkup(stored)) return stored;
      const changed = lines.cloneNode(true) as HTMLElement;
      exchange(changed, before, text);
      addMeaning(changed, [...lines.querySelectorAll(BLOCKS)]);
      if (FlagMgr.has('HASHTAGS')) markHashtags(changed, before);
      return text && toParagraphs(changed);
    },
  };
}

/** One text with the formatting in it, whose lines end as those of a plain text do. */
function toLines(stored: string): HTMLElement {
  const body = parseInert(isMarkup(stored) ? stored : '');
  if (!isMarkup(stored)) body.textContent = stored;
  for (const code of body.querySelectorAll('script, style')) code.remove();
  for (const lineBreak of body.querySelectorAll('br')) {
    const isEmptyLine = lineBreak.parentElement?.localName === 'p' && !lineBreak.parentElement.textContent;
    lineBreak.replaceWith(isEmptyLine ? '' : '\n');
  }
  // An address is linked anew: it may be changed.
  for (const link of body.querySelectorAll('a')) {
    if (link.getAttribute('href')?.endsWith(link.textContent ?? '')) link.replaceWith(...link.childNodes);
  }
  for (const paragraph of body.querySelectorAll('p')) {
    if (paragraph.nextSibling) paragraph.append('\n');
    paragraph.replaceWith(...paragraph.childNodes);
  }
  return body;
}

/** Writes only what is new. It looks like what stands before it. */
function exchange(root: HTMLElement, before: string, after: string): void {
  const shorter = Math.min(before.length, after.length);
  let start = 0;
  while (start < shorter && before[start] === after[start]) start += 1;
  let rest = 0;
  while (rest < shorter - start && before.at(-1 - rest) === after.at(-1 - rest)) rest += 1;
  const added = after.slice(start, after.length - rest);
  const [node, offset] = placeOf(root, start);
  const closed = node.parentElement?.closest(CLOSED);
  if (closed && offset === node.length) closed.after(added);
  else if (closed && offset === 0) closed.before(added);
  else node.insertData(offset, added);
  const former = document.createRange();
  former.setStart(...placeOf(root, start + added.length));
  former.setEnd(...placeOf(root, before.length - rest + added.length));
  former.deleteContents();
}

/** Mentions and hashtags that were broken are text; written ones are what they were before, addresses are links. */
function addMeaning(root: HTMLElement, blocks: Element[]): void {
  const markups = new Map(blocks.map(({ innerHTML, outerHTML }) => [innerHTML, outerHTML]));
  for (const block of root.querySelectorAll(BLOCKS)) {
    if (!markups.has(block.innerHTML)) block.replaceWith(...block.childNodes);
  }
  root.normalize();
  // "@Ann Lee" before "@Ann".
  const labels = [...markups.keys()].filter(Boolean).sort((a, b) => b.length - a.length);
  // A hyphen that is escaped is an error beside "\p".
  const names = labels.map((label) => escapeRegExp(label).replaceAll('\\-', '-')).join('|');
  const known = new RegExp(`(?<=^|[\\s;(])(?:${names})(?![\\p{L}\\p{N}])`, 'gu');
  rewriteTexts(root, (markup) => {
    const linked = parseURLs(markup);
    return labels.length > 0 ? linked.replace(known, (label) => markups.get(label) ?? label) : linked;
  });
}

/** The editor marks them while somebody types; these were typed without it. What was text before stays text. */
function markHashtags(root: HTMLElement, before: string): void {
  const former = new Set(before.match(HASHTAG));
  const mark = (hashtag: string, word: string) =>
    former.has(hashtag) ? hashtag : `<hashtag-block label="${word}">${hashtag}</hashtag-block>`;
  rewriteTexts(root, (markup) => markup.replace(HASHTAG, mark));
}

/** Editors link an address only when somebody types on behind it, and none that is pasted. */
export const linkAddresses = (root: HTMLElement): void => rewriteTexts(root, parseURLs);

function rewriteTexts(root: HTMLElement, rewrite: (markup: string) => string): void {
  for (const text of textsOf(root)) {
    if (text.parentElement?.closest(CLOSED)) continue;
    const place = root.ownerDocument.createElement('span');
    place.textContent = text.data;
    place.innerHTML = rewrite(place.innerHTML);
    text.replaceWith(...place.childNodes);
  }
}

function toParagraphs(root: HTMLElement): string {
  let start = 0;
  const paragraphs = (root.textContent ?? '').split('\n').map((line) => {
    const paragraph = root.ownerDocument.createElement('p');
    if (line) paragraph.append(copyOf(root, start, start + line.length));
    else paragraph.innerHTML = '<br>';
    start += line.length + 1;
    return paragraph.outerHTML;
  });
  return paragraphs.join('');
}

/** A part of the text, with the formatting around it. */
function copyOf(root: HTMLElement, start: number, end: number): Node {
  const range = document.createRange();
  range.setStart(...placeOf(root, start, true));
  range.setEnd(...placeOf(root, end));
  const { commonAncestorContainer: shared } = range;
  let copy: Node = range.cloneContents();
  for (
    let around = shared.nodeType === Node.TEXT_NODE ? shared.parentNode : shared;
    around && around !== root;
    around = around.parentNode
  ) {
    const element = around.cloneNode();
    element.appendChild(copy);
    copy = element;
  }
  return copy;
}

/** Between two texts it is the end of the first, or the start of the second. */
function placeOf(root: HTMLElement, offset: number, atStart = false): [Text, number] {
  let rest = offset;
  for (const text of textsOf(root)) {
    if (atStart ? rest < text.length : rest <= text.length) return [text, rest];
    rest -= text.length;
  }
  const end = root.ownerDocument.createTextNode('');
  root.append(end);
  return [end, 0];
}

function textsOf(root: HTMLElement): Text[] {
  const walker = root.ownerDocument.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  return texts;
}
