import type { Editor } from 'hugerte';
import { HELD_CONTENT, sanitize } from '@/core/util/html';
import { definitions } from './elements';
import { isValidHashtag } from './inline/hashtag';
import { accordionPanels } from './markup/accordion';
import { type ContentFormat, cardOf, staticContent } from './markup/content';

// How blocks stand in the text of an editor. Their drawn parts are marked as none of the text; only blocks in which
// one writes keep the text among them.

/** The editor takes an element of this class for one thing. */
export const NON_EDITABLE = 'mceNonEditable';

/** What a drawn block holds when it is stored. The clipboard may have brought it from any page. */
export function heldContent(block: Element): string | null {
  const held = block.getAttribute(HELD_CONTENT);
  return held === null ? null : sanitize(held, 'basic', { allowComments: true });
}

const EDITOR_CLASSES = ['allow-align', 'has-nested-editables', 'connected', NON_EDITABLE];

const writtenIn: Record<string, ContentFormat<unknown>> = {
  'accordion-block': accordionPanels as ContentFormat<unknown>,
  'static-content-block': staticContent as ContentFormat<unknown>,
};

/** The blocks and their attributes, in the words of the editor component. */
export const validElements = (blocks = [...definitions.values()]): string =>
  blocks
    .map(({ name, attributes }) => (attributes.length > 0 ? `${name}[${attributes.join('|')}]` : name))
    .join();

/** Those that flow in a line have a mark. */
export const customElements = (blocks = [...definitions.values()]): string =>
  blocks.map(({ name, blockLevel }) => (blockLevel ? `~${name}` : name)).join();

/** Has an editor keep the blocks that scripts have brought since it was set up. */
export function learnBlocks({ schema }: Editor): void {
  const known = schema.getCustomElements();
  const late = [...definitions.values()].filter(({ name }) => !Object.hasOwn(known, name));
  schema.addCustomElements(customElements(late));
  schema.addValidElements(validElements(late));
}

const findBlocks = (root: ParentNode): Element[] =>
  definitions.size > 0 ? [...root.querySelectorAll([...definitions.keys()].join())] : [];

/** Also what never draws can then be selected, moved and deleted, and not be broken by a key. */
export function markBlocks(root: ParentNode): void {
  hideEnds(root);
  for (const block of findBlocks(root))
    if (block.localName !== 'hashtag-block') block.classList.add(NON_EDITABLE);
}

/** What the editor component takes for the end of a comment or an element: it drops any setting that holds one. */
const ENDS = /(?:--!?|\])(?=>)|<(?=\/(?:no|script|style|title|textarea|xmp|iframe))/gi;
const HIDDEN_ENDS = /(--!?|\]|<)\u2060(?=[>/])/g;

/** Hides them behind a sign without width, until the text is stored. */
export const hideEnds = (root: ParentNode): void =>
  rewriteSettings(findBlocks(root), (value) => value.replace(ENDS, '$&\u2060'));

function rewriteSettings(blocks: Element[], rewrite: (value: string) => string): void {
  for (const { attributes } of blocks) {
    for (const attribute of attributes) {
      const value = rewrite(attribute.value);
      if (attribute.name !== HELD_CONTENT && value !== attribute.value) attribute.value = value;
    }
  }
}

/** Leaves of each block what is stored. Answers whether there was any. */
export function unmarkBlocks(root: ParentNode): boolean {
  const blocks = findBlocks(root);
  rewriteSettings(blocks, (value) => value.replace(HIDDEN_ENDS, '$1'));
  // Those inside others first: the outer ones read them.
  for (const block of blocks.reverse()) {
    const held = heldContent(block);
    const format = writtenIn[block.localName];
    if (block.localName === 'hashtag-block') storeHashtag(block);
    else if (block.localName === 'mention-block') block.textContent = block.getAttribute('label');
    else if (held !== null) putBack(block, held);
    else if (format && cardOf(block)) block.innerHTML = format.write(format.read(block));
    block.removeAttribute(HELD_CONTENT);
    block.classList.remove(block.localName, ...EDITOR_CLASSES);
    if (block.classList.length === 0) block.removeAttribute('class');
  }
  return blocks.length > 0;
}

/** The editor has left notes on links and pictures before the block was drawn. */
const EDITOR_NOTES = ['data-mce-href', 'data-mce-src', 'data-mce-style'];

function putBack(block: Element, held: string): void {
  block.innerHTML = held;
  for (const part of block.querySelectorAll(EDITOR_NOTES.map((name) => `[${name}]`).join())) {
    for (const name of EDITOR_NOTES) part.removeAttribute(name);
  }
}

/** One writes in it: what is no hashtag any more is text. */
function storeHashtag(block: Element): void {
  const hashtag = (block.textContent ?? '').replaceAll('\uFEFF', '');
  if (!isValidHashtag(hashtag, true)) {
    block.replaceWith(...block.childNodes);
    return;
  }
  block.setAttribute('label', hashtag.slice(1));
  block.textContent = hashtag;
}
