/*
 * Opens the forms of blocks, both those that stand in a text and those still to be inserted. A
 * standing block is configured as a copy without its editing marks; the result is compared with
 * that copy, and the difference goes to the live block as one undo step. A new block is made
 * detached and handed on as markup. Animations have a small form of their own and take neither
 * way.
 */
import type { Editor } from 'hugerte';
import { load } from '@/core/on-demand';
import { parseInert } from '@/core/util/dom';
import type { NewBlockForms } from '@/editor/richtext/plugins/widgets/widgetEntries';
import { absorbIntoUndoLevel } from '@/editor/richtext/undo';
import { awaitForm } from '@/editor/utilities/awaitForm';
import { updateAttribute } from '@/pages/blocks/attributes';
import { blocksStand } from '@/pages/blocks/drawings';
import { markBlocks, unmarkBlocks } from '@/pages/blocks/editing';
import { undoTransact } from '@/pages/blocks/surroundings';
import { openAnimationConfig } from './AnimationConfig';
import { configureBlock } from './configureBlock';
import { openPersonalizationPicker } from './PersonalizationConfig';

/** Blocks whose form is on its way: a second press opens no second one. */
const awaited = new Set<Element>();

/** Opens the form of a block that stands in a text. */
export async function openBlockForm(block: HTMLElement, editor: Editor | null): Promise<void> {
  if (block.localName === ANIMATION) {
    openAnimationConfig({
      type: block.getAttribute('type') ?? undefined,
      onSubmit: (type) => undoTransact(block, () => block.setAttribute('type', type)),
    });
    return;
  }
  if (awaited.has(block)) return;
  awaited.add(block);
  // Follows the element that stands in the text. Submitting may replace the block, and `onClosed`
  // must then select the successor.
  let present = block;
  // Taken once, so the form and the later comparison start from the same state.
  const stored = storedFormOf(block);
  const open = async () =>
    configureBlock({
      block: stored,
      spaceId: await spaceOf(editor),
      onSubmit: (next) => {
        present = exchange(block, stored, next, editor);
      },
      onClosed: () => {
        // While the form was open, the editor may have been removed or the block deleted; nothing
        // is left to select then.
        if (!editor || editor.removed || !present.isConnected) return;
        editor.focus();
        editor.selection.select(present);
      },
    });
  await awaitForm(open());
  awaited.delete(block);
}

const ANIMATION = 'joyful-animation-block';

/** What the editor offers to put into a text, by the kind of the entry. */
export const newBlockForms: NewBlockForms = {
  personalization: ({ onSubmit }) => openPersonalizationPicker(onSubmit),
  animation: ({ onSubmit }) =>
    openAnimationConfig({
      onSubmit: (type) => onSubmit(`<${ANIMATION} type="${type}"></${ANIMATION}>`),
    }),
  'embedded-page': (context) => void createBlock('embedded-block', context),
  'group-subscription': (context) => void createBlock('group-subscription-block', context),
  'tenant-widget': (context) => {
    // Without a definition there is no element name to create, so no form opens.
    if (context.definition) void createBlock(context.definition.name, context);
  },
};

type BlockContext = Parameters<NewBlockForms['animation']>[0];

/**
 * The new element is never attached to the page here; only its markup is handed on.
 */
const createBlock = (name: string, { contentMetadata, onSubmit }: BlockContext): Promise<void> =>
  awaitForm(
    configureBlock({
      block: parseInert('').ownerDocument.createElement(name),
      spaceId: contentMetadata?.spaceId as string | undefined,
      onSubmit: ({ outerHTML }) => onSubmit(outerHTML),
    }),
  );

async function spaceOf(editor: Editor | null): Promise<string | undefined> {
  if (!editor) return undefined;
  const { fieldOf } = await load('richTextEditor');
  return fieldOf(editor)?.options.contentMetadata?.spaceId as string | undefined;
}

/** In an editor the block is drawn while it is configured. */
function storedFormOf(block: HTMLElement): Element {
  // Parsing the markup gives a separate tree, so taking off the marks does not touch the block on
  // the page.
  const holder = parseInert(block.outerHTML);
  unmarkBlocks(holder);
  const stored = holder.firstElementChild as Element;
  // These belong to the editor's display. Left in, they would reach the form and the comparison in
  // `exchange`.
  for (const name of ['contenteditable', 'data-mce-selected']) stored.removeAttribute(name);
  return stored;
}

/** One step, which can be taken back; none where nothing has changed. Answers the block that stands there now. */
function exchange(block: HTMLElement, stored: Element, next: Element, editor: Editor | null): HTMLElement {
  if (!block.isConnected || next.isEqualNode(stored)) return block;
  // With the same content the live element stays and only its attributes change.
  if (next.innerHTML === stored.innerHTML) {
    // Names from both sides, so that a removed attribute is found too. From `a="1" b="2"` to
    // `a="1" c="3"`, the changed ones are `b` and `c`; `b` is passed on as an empty text.
    const names = new Set([...stored.getAttributeNames(), ...next.getAttributeNames()]);
    const changed = [...names].filter((name) => next.getAttribute(name) !== stored.getAttribute(name));
    undoTransact(block, () => {
      for (const name of changed) updateAttribute(block, name, next.getAttribute(name) ?? '');
    });
    return block;
  }
  // Changed content needs a new element, built in the block's own document and marked for editing
  // before it is put in place.
  const holder = block.ownerDocument.createElement('div');
  holder.innerHTML = next.outerHTML;
  markBlocks(holder);
  const successor = holder.firstElementChild as HTMLElement;
  undoTransact(block, () => block.replaceWith(successor));
  // The successor is drawn only after the replacement. Waiting for that lets the drawing join the
  // undo level instead of becoming a step of its own.
  if (editor) void blocksStand(editor.getBody()).then(() => absorbIntoUndoLevel(editor));
  return successor;
}
