import type { Editor } from '@tiptap/core';
import { expect, test, vi } from 'vitest';
import { cdp, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import type { Doc } from 'yjs';
import { Image } from './blocks/media/nodes';
import { Section } from './blocks/sections/nodes';
import { BigHeading } from './blocks/text/headings';
import { Infobox } from './blocks/text/Infobox';
import { Designer, type DesignerProps } from './Designer';
import { type Block, type BlockDocument, EMPTY_DOCUMENT } from './document/types';
import { History } from './history';
import { BlockLibrary } from './sidebar/BlockLibrary';
import { ShortcutsList } from './sidebar/ShortcutsList';
import { Sidebar } from './sidebar/Sidebar';
import { ToolBar } from './toolbar/ToolBar';

/** A service that hands on at once what is written in texts of one name; "race" hears of the others late. */
vi.mock('@hocuspocus/provider', async () => {
  // Imported in here because vi.mock is hoisted above the file's imports.
  const { applyUpdate, encodeStateAsUpdate } = await import('yjs');
  // Rooms outlast a single test, so tests that share a text need a name of their own.
  const rooms: Record<string, Doc[]> = {};
  const awareness = { states: new Map(), getStates: () => new Map(), getLocalState: () => null };
  return {
    HocuspocusProvider: class {
      isGone = false;
      awareness = { ...awareness, setLocalStateField() {}, on() {}, off() {} };
      constructor(private options: { name: string; document: Doc }) {}
      on(_synced: string, listener: () => void) {
        const { name, document } = this.options;
        const room = (rooms[name] ??= []);
        document.on('update', (update: Uint8Array, origin: unknown) => {
          // The room itself marks updates that came from another member. Without this check two
          // documents would pass the same update back and forth.
          if (origin !== room) for (const other of room) applyUpdate(other, update, room);
        });
        // Both sides exchange their full state; Yjs ignores what a document already has. The
        // newcomer joins the room after the loop, so it does not meet itself.
        const meet = () => {
          for (const other of room) {
            applyUpdate(document, encodeStateAsUpdate(other), room);
            applyUpdate(other, encodeStateAsUpdate(document), room);
          }
          room.push(document);
        };
        // Both editors of "race" are told after 100 ms that they are in step, while the room is
        // still empty, and each begins its own text. Only at 300 ms do the two texts meet.
        if (name === 'race') setTimeout(meet, 300);
        setTimeout(() => {
          // An editor that closes within the first 100 ms must not be called back.
          if (this.isGone) return;
          if (name !== 'race') meet();
          listener();
        }, 100);
      }
      off() {}
      destroy() {
        this.isGone = true;
      }
    },
  };
});

/**
 * The words live in a block of their own: paragraph('a', 'One') gives "a", whose child "a-text"
 * holds "One".
 */
const paragraph = (id: string, value: string): Record<string, Block> => ({
  [id]: { type: 'paragraph', children: [`${id}-text`] },
  [`${id}-text`]: { type: 'text', config: { value } },
});

/**
 * One section with one row and one column, which holds the given children. Nested like this, the
 * section starts at position 0, the row at 1, the column at 2 and the first child at 3.
 */
const inSection = (children?: string[], blocks?: Record<string, Block>): BlockDocument => ({
  content: ['section'],
  blocks: {
    section: { type: 'section', children: ['row'] },
    row: { type: 'sectionRow', children: ['column'] },
    column: { type: 'sectionColumn', config: { width: '1' }, children },
    ...blocks,
  },
});

/** Selects what was there before. */
function addEmptySectionAbove(editor: Editor): void {
  // The insertion stays out of the history, so a later undo takes back the step under test and not
  // this preparation. The new section fills the positions from 0 up to its nodeSize, which is
  // therefore where the former first block now begins.
  const { tr, schema } = editor.state;
  const section = schema.nodes.section!.createAndFill()!;
  editor.view.dispatch(tr.insert(0, section).setMeta('addToHistory', false));
  editor.commands.setNodeSelection(section.nodeSize);
}

/**
 * Renders a Designer and waits until its text field shows. It looks for a single text field on the
 * page, so a test that opens a second Designer has to hide the first.
 */
async function open(props: Partial<DesignerProps> = {}) {
  const onChange = vi.fn<(document: BlockDocument) => void>();
  const screen = await render(<Designer initialDocument={EMPTY_DOCUMENT} onChange={onChange} {...props} />);
  const field = screen.getByRole('textbox');
  await expect.element(field).toBeVisible();
  // Tiptap keeps its editor on the element, which lets tests run commands and read the state
  // directly.
  const element = field.element() as HTMLElement & { editor: Editor };
  // Reads the latest call each time it is used. Blocks without a value, such as paragraphs, add
  // nothing to the texts, and before the first call both lists are empty.
  const stored = () => {
    const { content = [], blocks = {} } = onChange.mock.lastCall?.[0] ?? {};
    return { content, texts: Object.values(blocks).flatMap(({ config }) => config?.value ?? []) };
  };
  return { ...screen, field, element, editor: element.editor, onChange, stored };
}

test('a plain field keeps its words: undo, a new line by either key, a dropped file', async () => {
  const initialDocument = { content: ['a'], blocks: paragraph('a', 'One') };
  const { element, stored } = await open({ initialDocument, autofocus: 'end' });
  // Keys go to whatever has the focus, so typing has to wait for it.
  await vi.waitFor(() => expect(document.activeElement).toBe(element));
  await userEvent.keyboard('{Control>}a{/Control}{Backspace}');
  expect(stored()).toEqual({ content: [], texts: [] });
  await userEvent.keyboard('{Control>}z{/Control}');
  expect(stored()).toEqual({ content: ['a'], texts: ['One'] });
  // Apple's keyboards say "z", with Shift as well.
  const redo = '{Control>}{Shift>}z{/Shift}{/Control}';
  // One step was undone, so the first redo empties the text again and the second finds nothing to
  // do.
  await userEvent.keyboard(`${redo}${redo}`);
  expect(stored()).toEqual({ content: [], texts: [] });
  await userEvent.keyboard('{Control>}z{/Control}');
  // Enter and Shift+Enter both have to end in a separate stored text.
  await userEvent.keyboard('{End}{Enter}two{Shift>}{Enter}{/Shift}three');
  expect(stored().texts).toEqual(['One', 'two', 'three']);

  const dataTransfer = new DataTransfer();
  dataTransfer.items.add(new File(['%PDF'], 'plan.pdf', { type: 'application/pdf' }));
  const { x, y } = element.getBoundingClientRect();
  const place = { clientX: x + 5, clientY: y + 5, bubbles: true, cancelable: true };
  const drop = new DragEvent('drop', { ...place, dataTransfer });
  // A scripted drop has no effect of its own in the browser. That it was prevented shows that the
  // editor claimed it; otherwise a real drop could make the browser open the file in place of the
  // page.
  element.dispatchEvent(drop);
  expect(drop.defaultPrevented).toBe(true);
  expect(stored().texts).toEqual(['One', 'two', 'three']);
});

test('a letter converts the block in which it stands, and no other', async () => {
  const initialDocument = { content: ['a', 'b'], blocks: { ...paragraph('a', 'A'), ...paragraph('b', 'B') } };
  const { onChange } = await open({ initialDocument, autofocus: 'end' });
  // The first letter only makes onChange deliver a document to compare with.
  await userEvent.keyboard('x');
  const before = onChange.mock.lastCall?.[0].blocks;
  await userEvent.keyboard('y');
  const after = onChange.mock.lastCall?.[0].blocks;
  // Compares identity, not content: "a" has to be the very object of the call before, while "b" is
  // built anew.
  expect([after?.a === before?.a, after?.b === before?.b]).toEqual([true, false]);
});

test('headings come back from the clipboard as headings, with ids of their own', async () => {
  const initialDocument = { content: ['a'], blocks: paragraph('a', 'Wind park') };
  const { field, stored, editor } = await open({ initialDocument, extensions: [BigHeading, History] });
  await userEvent.click(field);
  editor.commands.setNode('bigHeading');
  editor.commands.selectAll();
  const clipboardData = new DataTransfer();
  const copy = new ClipboardEvent('copy', { clipboardData, bubbles: true, cancelable: true });
  // The editor writes the selection into clipboardData, and the same object then serves the paste
  // below.
  editor.view.dom.dispatchEvent(copy);
  // The paste goes into an empty paragraph at the end, which the heading has to replace rather
  // than join.
  editor.commands.insertContentAt(editor.state.doc.content.size, { type: 'paragraph' });
  editor.commands.focus('end');
  const paste = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
  editor.view.dom.dispatchEvent(paste);
  expect(editor.state.doc.children.map(({ type }) => type.name)).toEqual(['bigHeading', 'bigHeading']);
  // A set drops duplicates, so two ids remain only if the pasted heading did not keep that of its
  // model.
  expect(new Set(stored().content).size).toBe(2);
});

test('a block moves only as long as it is the one that was dragged', async () => {
  const initialDocument = {
    content: ['a', 'b', 'c'],
    blocks: { ...paragraph('a', 'A'), ...paragraph('b', 'B'), ...paragraph('c', 'C') },
  };
  const { editor } = await open({ initialDocument });
  const order = () => editor.state.doc.children.map(({ attrs }) => attrs.id).join('');
  // Calls the drop handler directly, with the position where the drag began and the one where it
  // ends. A, B and C start at 0, 3 and 6.
  const move = (draggedBlockId: string, draggedBlockStartPosition: number, position: number) => {
    const payload = { type: 'block-drag', draggedBlockId, draggedBlockStartPosition };
    const [handler] = editor.storage.dropManager.dropHandlers;
    handler?.handleDrop(payload, position);
    return order();
  };
  // "c" starts at 6, not at 0, so the payload no longer fits the document and nothing moves.
  expect(move('c', 0, 8)).toBe('abc');
  // Position 2 lies within "a" itself, so there is nowhere to go. Position 8 is the end of the
  // text of "c", and "a" lands behind that block.
  expect(move('a', 0, 2)).toBe('abc');
  expect(move('a', 0, 8)).toBe('bca');
  // At the end of a text it stands behind that, and does not divide it.
  expect(move('b', 0, 5)).toBe('cba');
});

test('the keyboard moves a block, also through a box on its way', async () => {
  const { editor, field } = await open({
    mode: 'fullscreen',
    extensions: [Infobox],
    initialDocument: {
      content: ['box', 'b'],
      blocks: { box: { type: 'infobox', children: ['a'] }, ...paragraph('a', 'A'), ...paragraph('b', 'B') },
    },
  });
  // Joins the texts of the outermost blocks with a blank: "AB" is a box that holds both, "B A" is
  // two blocks side by side.
  const order = () => editor.state.doc.children.map(({ textContent }) => textContent).join(' ');
  await userEvent.click(field.getByText('B'));
  const seen = [];
  for (const key of ['Up', 'Up', 'Up', 'Up', 'Down']) {
    await userEvent.keyboard(`{Alt>}{Arrow${key}}{/Alt}`);
    seen.push(order().trim());
  }
  // B enters the box from below, passes A, leaves at the top and stays there when it can go no
  // higher. Down takes it back in, ahead of A.
  expect(seen).toEqual(['AB', 'BA', 'B A', 'B A', 'BA']);
});

test('a frame turns red before its block is deleted; one then writes on', async () => {
  const { element, field, stored } = await open({
    mode: 'fullscreen',
    extensions: [ToolBar.configure({ position: 'contextual' })],
    initialDocument: { content: ['a', 'b'], blocks: { ...paragraph('a', 'One'), ...paragraph('b', 'Two') } },
  });
  await userEvent.click(field.getByText('Two'));
  const frame = document.querySelector('.designer-frame--selected') as Element;
  // Computed styles are live, so each call reads the colour of that moment.
  const colour = () => getComputedStyle(frame).outlineColor;
  const usual = colour();
  const remove = field.getByRole('button', { name: 'Delete' });
  await userEvent.hover(remove);
  expect(colour()).toBe(getComputedStyle(remove.element()).color);
  await userEvent.hover(field.getByText('One'));
  expect(colour()).toBe(usual);
  // Pressing the button by key leaves the focus on something that vanishes with its block. It has
  // to return to the text, or the next keys would be lost.
  (remove.element() as HTMLElement).focus();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(document.activeElement).toBe(element));
  expect(stored().texts).toEqual(['One']);
});

test('the arrows go round through the rail, where Tab finds one button', async () => {
  const screen = await open({ mode: 'fullscreen', extensions: [Sidebar, BlockLibrary, ShortcutsList] });
  const rail = screen.getByRole('toolbar').element();
  const buttons = [...rail.querySelectorAll('button')];
  buttons[0]?.focus();
  const seen = [];
  for (const key of ['Down', 'Down', 'Up']) {
    await userEvent.keyboard(`{Arrow${key}}`);
    seen.push(buttons.indexOf(document.activeElement as HTMLButtonElement));
    // Only the current button may be a tab stop, and the stop has to move along with the arrows.
    expect(rail.querySelectorAll('[tabindex="0"]')).toHaveLength(1);
  }
  // The rail has two buttons here: Down from the second leads back to the first, and Up from the
  // first to the last.
  expect(seen).toEqual([1, 0, 1]);
});

test('a finger drags a block by its handle, as a mouse does', async () => {
  const { editor, field } = await open({
    mode: 'fullscreen',
    initialDocument: { content: ['a', 'b'], blocks: { ...paragraph('a', 'A'), ...paragraph('b', 'B') } },
  });
  await userEvent.click(field.getByText('A'));
  const handle = field.getByTestId('drag-handle').element();
  const below = field.getByText('B').element().getBoundingClientRect();
  // All events go to the handle, even once the finger is elsewhere, because browsers capture a
  // touch pointer to the element where it went down.
  const touch = (type: string, clientX: number, clientY: number) =>
    handle.dispatchEvent(
      new PointerEvent(type, { clientX, clientY, pointerType: 'touch', isPrimary: true, bubbles: true }),
    );
  touch('pointerdown', 0, 0);
  // Two pixels inside the lower right corner of B, so that A is dropped behind it.
  touch('pointermove', below.right - 2, below.bottom - 2);
  touch('pointerup', below.right - 2, below.bottom - 2);
  expect(editor.getText({ blockSeparator: ' ' }).trim()).toBe('B A');
});

test('sections: the keyboard moves and duplicates them, typing leaves them alone', async () => {
  const column = { type: 'sectionColumn', config: { width: '1' } };
  const { editor, stored, field } = await open({
    mode: 'fullscreen',
    extensions: [Section, History],
    documentSchema: ['sectionGroup+'],
    initialDocument: {
      content: ['first', 'last'],
      blocks: {
        first: { type: 'section', children: ['row'] },
        row: { type: 'sectionRow', children: ['column'] },
        column: { ...column, children: ['a'] },
        ...paragraph('a', 'A'),
        last: { type: 'section', children: ['last-row'] },
        'last-row': { type: 'sectionRow', children: ['last-column'] },
        'last-column': column,
      },
    },
  });
  await userEvent.click(field.getByText('A'));
  const up = '{Alt>}{Shift>}{ArrowUp}{/Shift}{/Alt}';
  // The section is already the first, so Up must change nothing; Down then puts it behind the
  // other.
  await userEvent.keyboard(`${up}{Alt>}{Shift>}{ArrowDown}{/Shift}{/Alt}`);
  expect(stored().content).toEqual(['last', 'first']);
  // Delete at the end of the text borders on nothing more in this section and must not remove a
  // section.
  await userEvent.keyboard('x{Enter}{Delete}');
  expect(stored().content).toEqual(['last', 'first']);
  await userEvent.keyboard(up);
  expect(stored().content).toEqual(['first', 'last']);

  await userEvent.click(field.getByRole('button', { name: 'Duplicate section' }));
  // The copy has to stand right behind the original and be selected: the first section's size is
  // also the position where the second begins. Backspace then removes the copy, and the two
  // original ids remain.
  await vi.waitFor(() => expect(editor.state.selection.from).toBe(editor.state.doc.firstChild?.nodeSize));
  expect(stored().content).toHaveLength(3);
  await userEvent.keyboard('{Backspace}');
  expect(stored().content).toEqual(['first', 'last']);
});

/**
 * The DevTools protocol, which Chromium offers, inserts text without key presses and can compose
 * it. Events made by a script would not change the text by themselves.
 */
const keyboard = cdp() as unknown as { send: (method: string, parameters: object) => Promise<void> };
/** As dictation does, windows with emojis, and the suggestions of phones. */
const dictate = (text: string) => keyboard.send('Input.insertText', { text });

/**
 * Each step replaces the whole composition with a longer beginning, the cursor at its end: "H",
 * "Ha", "Hal" and so on. The last call commits the text.
 */
async function compose(text: string): Promise<void> {
  for (let end = 1; end <= text.length; end++) {
    const place = { selectionStart: end, selectionEnd: end };
    await keyboard.send('Input.imeSetComposition', { text: text.slice(0, end), ...place });
  }
  await dictate(text);
}

function paste(text: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/plain', text);
  // Where the browser's selection begins: in the frame of a selected block.
  const { anchorNode, anchorOffset } = getSelection() ?? {};
  // In an element the offset counts child nodes. A text node has none, so the node itself is the
  // target, and as it has no querySelector either, the event goes to it directly.
  const target = anchorNode?.childNodes[anchorOffset ?? 0] ?? anchorNode;
  const frame = (target as Element).querySelector?.('[data-designer-frame]') ?? target;
  frame?.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
}

/**
 * The first entry completes the title of a test, the second does the writing. Some ways finish
 * later than others, so tests await the call and then wait for the text.
 */
const WAYS_TO_WRITE: [string, (text: string) => unknown][] = [
  ['typed', (text) => userEvent.keyboard(text)],
  ['dictated', dictate],
  ['composed', compose],
  ['pasted', paste],
];

test.each(WAYS_TO_WRITE)('words that are %s into a new text of sections are part of it', async (_, write) => {
  const { editor, element } = await open({
    mode: 'fullscreen',
    extensions: [Section],
    documentSchema: ['sectionGroup+'],
  });
  element.focus();
  await write('Hallo');
  await vi.waitFor(() => expect(editor.getText().trim()).toBe('Hallo'));
});

test.each(WAYS_TO_WRITE)(
  'words that are %s while a block is selected go behind it, or to its end',
  async (_, write) => {
    const { editor, field } = await open({
      mode: 'fullscreen',
      extensions: [Section, Infobox],
      documentSchema: ['sectionGroup+'],
      initialDocument: inSection(['box', 'b'], {
        box: { type: 'infobox', children: ['a'] },
        ...paragraph('a', 'A'),
        ...paragraph('b', 'B'),
      }),
    });
    await userEvent.click(field.getByText('B'));
    // The positions are the section, its row and the box. Words for the first two land at the end
    // of the section, behind B, so the box still begins at 3 when its turn comes. Its words come
    // between A and B.
    for (const position of [0, 1, 3]) {
      editor.commands.setNodeSelection(position);
      await write(`${position}x`);
    }
    await vi.waitFor(() => expect(editor.getText({ blockSeparator: ' ' }).trim()).toBe('A 3x B 0x 1x'));
    expect(field.getByText('0x').query()).not.toBeNull();
  },
);

test('blocks that are pasted one after the other keep that order, and only cutting takes one away', async () => {
  const { editor, field } = await open({
    mode: 'fullscreen',
    extensions: [Section],
    documentSchema: ['sectionGroup+'],
    initialDocument: inSection(['a'], paragraph('a', 'A')),
  });
  await userEvent.click(field.getByTestId('section'));
  editor.commands.setNodeSelection(0);
  // One copy and two pastes, with Control held throughout, make three sections.
  await userEvent.keyboard('{Control>}cvv{/Control}');
  expect(editor.state.doc.childCount).toBe(3);
  // The selection reaches the end of the document, so the second paste went behind the first and
  // did not replace it.
  expect(editor.state.selection.to).toBe(editor.state.doc.content.size);
  await userEvent.keyboard('{Control>}x{/Control}');
  expect(editor.state.doc.childCount).toBe(2);
  expect(field.getByTestId('section').elements()).toHaveLength(2);

  // Where somebody writes, too, a section stays whole.
  await userEvent.click(field.getByText('A').first());
  await userEvent.keyboard('{Control>}v{/Control}');
  // Three separate texts show that the section was neither split at the cursor nor poured into the
  // one around it.
  expect(editor.state.doc.children.map(({ textContent }) => textContent)).toEqual(['A', 'A', 'A']);
});

test('what is dropped beside the columns of a section goes into them', async () => {
  const { editor, element, field } = await open({
    mode: 'fullscreen',
    extensions: [Section],
    documentSchema: ['sectionGroup+'],
    initialDocument: inSection(['a'], paragraph('a', 'A')),
  });
  const drag = (type: string, text: string, clientY: number) => {
    const dataTransfer = new DataTransfer();
    dataTransfer.setData('text/plain', text);
    // Only the height varies: two pixels inside the lower or the upper edge decide whether the
    // text goes behind A or ahead of it.
    const place = { clientX: section.left + 40, clientY, bubbles: true, cancelable: true };
    return new DragEvent(type, { ...place, dataTransfer });
  };
  const section = field.getByTestId('section').element().getBoundingClientRect();
  element.dispatchEvent(drag('drop', 'below', section.bottom - 2));
  element.dispatchEvent(drag('drop', 'above', section.top + 2));
  expect(editor.getText({ blockSeparator: ' ' }).trim()).toBe('above A below');
  // There is still one column, so the words went into it and no new one was made for them.
  expect(editor.$doc.querySelectorAll('sectionColumn')).toHaveLength(1);

  // A whole section goes beside another one, as it is.
  const { textContent } = editor.state.doc;
  // Leaves the old section selected. A drag that starts inside a selected node takes all of it, so
  // dragstart on "below" carries the section and not just the words.
  addEmptySectionAbove(editor);
  await vi.waitFor(() => expect(field.getByTestId('section').elements()).toHaveLength(2));
  field
    .getByText('below')
    .element()
    .dispatchEvent(drag('dragstart', '', 0));
  // The rectangle was measured before the insertion, so its upper edge is now where the empty
  // section stands. The drop puts the full section ahead of that one.
  element.dispatchEvent(drag('drop', '', section.top + 2));
  expect(editor.state.doc.children.map((block) => block.textContent)).toEqual([textContent, '']);
});

test('a section that has moved stays selected; with the focus on a tool nothing is written', async () => {
  const { editor, element } = await open({
    mode: 'fullscreen',
    extensions: [Section, History, Sidebar],
    documentSchema: ['sectionGroup+'],
    initialDocument: inSection(['a'], paragraph('a', 'A')),
  });
  element.focus();
  addEmptySectionAbove(editor);
  for (const keys of [
    '{Alt>}{Shift>}{ArrowUp}{/Shift}{/Alt}',
    '{Control>}z{/Control}',
    '{Control>}y{/Control}',
  ]) {
    await userEvent.keyboard(keys);
    // Lets work that was put off until after the key press run before the selection is read.
    await new Promise((resolve) => setTimeout(resolve));
    const { selection } = editor.state;
    // Of ProseMirror's usual selections only a node selection has "node". The text tells the moved
    // section from the empty one.
    expect('node' in selection && selection.$from.nodeAfter?.textContent).toBe('A');
  }
  // Safari sends this to the text, whatever has the focus.
  document.querySelector<HTMLElement>('.designer button')?.focus();
  // Without cancelable the editor could not prevent the event, and the check below would fail
  // whatever it did.
  const input = new InputEvent('beforeinput', { inputType: 'deleteContentBackward', cancelable: true });
  element.dispatchEvent(input);
  expect(input.defaultPrevented).toBe(true);
  expect(editor.getText().trim()).toBe('A');
});

/**
 * The value is both the first text and the user's name, so what a field shows tells whose version
 * it is.
 */
const shared = (documentName: string, value: string): Partial<DesignerProps> => ({
  initialDocument: { content: ['a'], blocks: paragraph('a', value) },
  _collaborationConfig: {
    documentName,
    collaborationServiceUrl: 'ws://localhost',
    userName: value,
    userColor: '#123456',
  },
});

test('of two who begin a shared text at the same moment one gives way', async () => {
  const props = { initialDocument: EMPTY_DOCUMENT };
  // Both are rendered at once and without open(), which copes with one text field only.
  await render(
    <>
      <Designer {...props} {...shared('race', 'First')} />
      <Designer {...props} {...shared('race', 'Second')} />
    </>,
  );
  const texts = () =>
    [...document.querySelectorAll('[role=textbox] p')].map(({ textContent }) => textContent);
  // First each shows its own text, since neither has heard of the other. After they meet, two
  // paragraphs on the page mean one in each field: the texts must become the same and not be
  // strung together.
  await vi.waitFor(() => expect(texts().sort()).toEqual(['First', 'Second']));
  await vi.waitFor(() => {
    expect(texts()).toHaveLength(2);
    expect(new Set(texts()).size).toBe(1);
  });
});

test('whoever comes late to a shared text finds it as it is, and undoes only what is theirs', async () => {
  const join = (value: string) => open(shared('plan', value));
  const first = await join('First');
  expect(first.editor.getText()).toBe('First');
  // One less than the document's size is the end of the text inside the last paragraph: "First"
  // makes 7, so the words go in at 6.
  first.editor.commands.insertContentAt(first.editor.state.doc.content.size - 1, ' draft');
  // Hidden, the first field no longer counts for the search by role in open(), while its editor
  // goes on working.
  first.container.style.display = 'none';
  const second = await join('Second');
  // The second editor's own first text must not be added, as the shared one already has content.
  expect(second.editor.getText()).toBe('First draft');
  second.editor.commands.insertContentAt(1, 'Our ');
  expect(first.editor.getText()).toBe('Our First draft');
  // "Our " is the latest change, but it came from the other editor. Undo has to pass over it and
  // take back " draft".
  first.editor.commands.undo();
  expect(second.editor.getText()).toBe('Our First');
});

test('a picture that one of them uploads shows for all, and only its owner takes it back', async () => {
  const upload = async () => ({ id: 'picture', url: 'data:,' });
  const othersUpload = vi.fn();
  const join = (value: string, uploadFile: typeof upload) =>
    open({ ...shared('pictures', value), extensions: [Image.configure({ upload: uploadFile })] });
  const first = await join('First', upload);
  first.container.style.display = 'none';
  const second = await join('Second', othersUpload);
  const [files] = first.editor.storage.dropManager.fileDropHandlers;
  files?.handleDrop([new File(['x'], 'x.png', { type: 'image/png' })], first.editor.state.doc.content.size);
  await vi.waitFor(() => expect(second.stored().content).toHaveLength(2));
  // The picture reaches the second editor as part of the document, so nothing may be uploaded
  // there again.
  expect(othersUpload).not.toHaveBeenCalled();
  // This editor added nothing itself, so its undo has to leave the picture in both documents.
  second.editor.commands.undo();
  expect(first.stored().content).toHaveLength(2);
  first.editor.commands.undo();
  expect(second.stored().content).toHaveLength(1);
});
