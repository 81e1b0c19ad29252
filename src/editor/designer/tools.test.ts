/*
 * Runs real editors through the designer's tools: the order of toolbar groups, column layouts,
 * insertion, moving and the columns of the shortcut list. Most tests build an editor with
 * `create`, change it by a command or a function and compare the texts or kinds of blocks that the
 * document holds then. Each editor is destroyed at the end of its test.
 */
import { Editor } from '@tiptap/core';
import { expect, test } from 'vitest';
import { insertMediaItems, placeAtSelection } from './blocks/media/insertMedia';
import { Image } from './blocks/media/nodes';
import { moveNodeUp } from './blocks/sections/actions';
import { applyColumnLayout, layoutOf } from './blocks/sections/layout';
import { Section } from './blocks/sections/nodes';
import { BigHeading } from './blocks/text/headings';
import { buildExtensions, type ExtensionsConfig } from './extensions';
import { QuickActions } from './quick-actions/QuickActions';
import { columnsOf } from './sidebar/ShortcutsList';
import { allBlocksPage, registerToolbarItem, type ToolItem } from './storages';
import { getToolbarGroups } from './toolbar/groups';
import { ToolBar } from './toolbar/ToolBar';

async function create(config: Partial<ExtensionsConfig>, content?: object): Promise<Editor> {
  const owner = { onOpenModal() {}, onCloseModal() {}, onOpenPanel() {} };
  const editor = new Editor({ extensions: buildExtensions({ ...owner, ...config }), content });
  // Tiptap emits "create" only after the constructor has returned, so this listener is in time.
  // The extensions' own create handlers were bound earlier and have run when the promise resolves.
  await new Promise<void>((resolve) => editor.on('create', () => resolve()));
  return editor;
}

test('tools stand in the order of their groups, the text formats between them without lines', async () => {
  const editor = await create({ extensions: [ToolBar, BigHeading] });
  const add = (id: string, order: number, group: Parameters<typeof registerToolbarItem>[2]) =>
    registerToolbarItem(editor, { id, order, name: id, icon: null, onClick() {} } satisfies ToolItem, group);
  // The tools are registered out of order on purpose, so that the expected order can only come
  // from ranks and order numbers.
  add('divider', 9, 'layout');
  add('link', 8, 'styling');
  add('bold', 1, 'styling');
  // Without a group the default "misc" applies.
  add('widget', 13, undefined);
  add('redo', 0.2, 'history');
  add('undo', 0.1, 'history');
  // The same id again replaces the first record, so "link" is expected once.
  add('link', 8, 'styling');
  const groups = getToolbarGroups(editor).map(({ name, dividerBefore, tools }) => [
    name,
    dividerBefore,
    ...tools.map((tool) => (tool.type === 'button' ? tool.id : tool.formats.length)),
  ]);
  // "history" has no divider because it is first, "styling" because it follows the text formats.
  // The 2 counts the formats in the dropdown.
  expect(groups).toEqual([
    ['history', false, 'undo', 'redo'],
    ['text-format', false, 2],
    ['styling', false, 'bold', 'link'],
    ['layout', true, 'divider'],
    ['misc', true, 'widget'],
  ]);
  editor.destroy();
});

// Each column starts with one letter. From three columns to two, "b" and "c" share the last one;
// from one to three, the new columns are empty.
test.each([
  ['1 1 1', '1', ['abc']],
  ['1 1 1', '2 1', ['a', 'bc']],
  ['1 1 1', '1 2 1', ['a', 'b', 'c']],
  ['1', '1 2 1', ['a', '', '']],
])('a row divided %s becomes %s and keeps its blocks', async (before, after, texts) => {
  const column = (width: string, index: number) => ({
    type: 'sectionColumn',
    attrs: { width },
    content: [{ type: 'paragraph', content: [{ type: 'text', text: 'abc'.charAt(index) }] }],
  });
  const row = { type: 'sectionRow', content: before.split(' ').map(column) };
  const content = { type: 'doc', content: [{ type: 'section', content: [row] }] };
  const editor = await create({ extensions: [Section], documentSchema: ['sectionGroup+'] }, content);
  // Documents are immutable, so the row has to be looked up again after each change.
  const rowOf = () => editor.state.doc.firstChild!.firstChild!;
  // The section opens at 0, so its row starts at 1.
  applyColumnLayout(editor, rowOf(), 1, after.split(' '));
  expect(layoutOf(rowOf())).toEqual(after.split(' '));
  expect(rowOf().children.map(({ textContent }) => textContent)).toEqual(texts);
  editor.destroy();
});

test('a block beside a text does not divide it, and where it may not stand nothing happens', async () => {
  const text = { type: 'paragraph', content: [{ type: 'text', text: 'ab' }] };
  const editor = await create({ extensions: [BigHeading] }, { type: 'doc', content: [text] });
  const heading = { type: 'bigHeading' };
  const insertedAt = (position: number) => {
    const isInserted = editor.commands.insertAt(position, heading);
    // The heading is empty and shows as "#".
    const kinds = editor.state.doc.children.map(({ textContent }) => textContent || '#').join(' ');
    // Undoing brings "ab" back, so that each position is tried on the same document.
    if (isInserted) editor.commands.undo();
    return kinds;
  };
  // Position 1 is before "a", 2 between the letters and 3 after "b". Only the middle one divides
  // the paragraph; at its edges no empty half is left over.
  expect([1, 2, 3].map(insertedAt)).toEqual(['# ab', 'a # b', 'ab #']);
  expect(editor.commands.insertAt(1, { type: 'section' })).toBe(false);
  editor.destroy();
});

test('a selected column takes what is added, from the menu as well as from the library', async () => {
  const column = { type: 'sectionColumn' };
  const section = { type: 'section', content: [{ type: 'sectionRow', content: [column, column] }] };
  const editor = await create(
    { extensions: [Section, Image, QuickActions], documentSchema: ['sectionGroup+'] },
    { type: 'doc', content: [section] },
  );
  const columns = () => editor.state.doc.firstChild!.firstChild!.children;
  const kinds = () => columns().map(({ children }) => children.map(({ type }) => type.name));
  // The section starts at 0, the row at 1 and the first column at 2.
  const selectFirst = () => editor.commands.setNodeSelection(2);
  selectFirst();
  insertMediaItems(editor, placeAtSelection(editor), [{ type: 'image', id: 'a', url: 'data:,' }]);
  expect(kinds()).toEqual([['image'], []]);
  // The second insertion has to begin with the column selected too, not with whatever the first
  // one left selected.
  selectFirst();
  const { items } = allBlocksPage(editor);
  const paragraph = items.find(({ id }) => id === 'paragraph');
  // `isAvailable` tries the insertion without doing it, and `doAction` then carries it out with
  // the same block.
  expect(paragraph?.isAvailable?.()).toBe(true);
  paragraph?.doAction();
  expect(kinds()).toEqual([['image', 'paragraph'], []]);
  editor.destroy();
});

test('what has to stand first stays there, whatever one moves', async () => {
  const text = (type: string, id: string) => ({ type, attrs: { id }, content: [{ type: 'text', text: id }] });
  const texts = (editor: Editor) => editor.state.doc.children.map(({ textContent }) => textContent);

  const withTitle = { extensions: [BigHeading], documentSchema: ['bigHeading', 'paragraph+'] };
  const letter = await create(withTitle, {
    type: 'doc',
    content: [text('bigHeading', 'Title'), text('paragraph', 'one'), text('paragraph', 'two')],
  });
  const payload = { type: 'block-drag', draggedBlockStartPosition: 0, draggedBlockId: 'Title' };
  // "Title" takes 7 positions with its two borders, "one" and "two" take 5 each, so the drop is at
  // 17, the end. Moving the heading there would put a paragraph first, which the schema forbids.
  letter.storage.dropManager.dropHandlers[0]?.handleDrop(payload, letter.state.doc.content.size);
  expect(texts(letter)).toEqual(['Title', 'one', 'two']);
  letter.destroy();

  const column = { type: 'sectionColumn', content: [text('paragraph', 'one')] };
  const section = { type: 'section', content: [{ type: 'sectionRow', content: [column] }] };
  const page = await create(
    { extensions: [BigHeading, Section], documentSchema: ['bigHeading', 'sectionGroup+'] },
    { type: 'doc', content: [text('bigHeading', 'Title'), section] },
  );
  // The section starts where the heading ends, which is the size of the heading. Above it only the
  // place of the title is left, so nothing may move.
  moveNodeUp(page, page.state.doc.child(1), page.state.doc.child(0).nodeSize);
  expect(texts(page)).toEqual(['Title', 'one']);
  page.destroy();
});

test('the list of shortcuts fills its columns from the first', () => {
  const lengths = (count: number) => columnsOf(Array(count).fill(0)).map(({ length }) => length);
  // What does not divide by three goes to the first columns: 11 gives 4, 4 and 3. With two
  // shortcuts the last column stays empty.
  expect([11, 10, 2].map(lengths)).toEqual([
    [4, 4, 3],
    [4, 3, 3],
    [1, 1, 0],
  ]);
});
