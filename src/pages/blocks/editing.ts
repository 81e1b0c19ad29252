import { definitions } from './elements';
import { cleanHashtag, isValidHashtag } from './inline/hashtag';
import { accordionPanels } from './markup/accordion';
import { type ContentFormat, cardOf, staticContent } from './markup/content';

// How blocks stand in the text of an editor. Their drawn parts are marked as none of the text; only blocks in which
// one writes keep the text among them.

/** The editor takes an element of this class for one thing. */
export const NON_EDITABLE = 'mceNonEditable';

/** What a drawn block holds when it is stored: in its place stand the drawn parts. */
export const HELD_CONTENT = 'data-held-content';

const EDITOR_CLASSES = ['allow-align', 'has-nested-editables', 'connected', NON_EDITABLE];

const writtenIn: Record<string, ContentFormat<unknown>> = {
  'accordion-block': accordionPanels as ContentFormat<unknown>,
  'static-content-block': staticContent as ContentFormat<unknown>,
};

/** The blocks and their attributes, in the words of the editor component. */
export const validElements = (): string =>
  [...definitions.values()]
    .map(({ name, attributes }) => (attributes.length > 0 ? `${name}[${attributes.join('|')}]` : name))
    .join();

/** Those that flow in a line have a mark. */
export const customElements = (): string =>
  [...definitions.values()].map(({ name, blockLevel }) => (blockLevel ? `~${name}` : name)).join();

const findBlocks = (root: ParentNode): Element[] =>
  definitions.size > 0 ? [...root.querySelectorAll([...definitions.keys()].join())] : [];

/** Also what never draws can then be selected, moved and deleted, and not be broken by a key. */
export function markBlocks(root: ParentNode): void {
  for (const block of findBlocks(root))
    if (block.localName !== 'hashtag-block') block.classList.add(NON_EDITABLE);
}

/** Leaves of each block what is stored. Answers whether there was any. */
export function unmarkBlocks(root: ParentNode): boolean {
  const blocks = findBlocks(root);
  // Those inside others first: the outer ones read them.
  for (const block of blocks.reverse()) {
    const held = block.getAttribute(HELD_CONTENT);
    const format = writtenIn[block.localName];
    if (block.localName === 'hashtag-block') storeHashtag(block);
    else if (block.localName === 'mention-block') block.textContent = block.getAttribute('label');
    else if (held !== null) block.innerHTML = held;
    else if (format && cardOf(block)) block.innerHTML = format.write(format.read(block));
    block.removeAttribute(HELD_CONTENT);
    block.classList.remove(block.localName, ...EDITOR_CLASSES);
    if (block.classList.length === 0) block.removeAttribute('class');
  }
  return blocks.length > 0;
}

/** One writes in it: what is no hashtag any more is text. */
function storeHashtag(block: Element): void {
  const hashtag = cleanHashtag(block.textContent ?? '', true);
  if (!isValidHashtag(hashtag, true)) {
    block.replaceWith(hashtag);
    return;
  }
  block.setAttribute('label', hashtag.slice(1));
  block.textContent = hashtag;
}
