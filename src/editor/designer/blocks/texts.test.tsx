/*
 * Runs the whole designer in a real browser and checks what typing, pasting, keys and inserted
 * blocks leave in the stored document. Nearly everything goes through open, which renders the
 * designer, waits for the focus and returns helpers for reading the result. Most checks compare an
 * outline without ids, since new blocks get ids that a test cannot know. The emoji search and the
 * address rules are also called directly.
 */
import type { Editor } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { expect, test, vi } from 'vitest';
import { cdp, type Locator, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Designer, type DesignerProps } from '../Designer';
import type { Block, BlockDocument } from '../document/types';
import { QuickActions } from '../quick-actions/QuickActions';
import { BlockLibrary } from '../sidebar/BlockLibrary';
import { ToolBar } from '../toolbar/ToolBar';
import { Emoji } from './emoji/Emoji';
import { loadEmojis, recordEmojiUse, searchEmojis } from './emoji/emojis';
import { normalizeUrl } from './inline/address';
import { Hashtag } from './inline/Hashtag';
import { Link } from './inline/Link';
import { LiteralLink } from './inline/LiteralLink';
import { Mention } from './inline/Mention';
import { Bold, Italic, RemoveFormatting, Strike, Subscript, Superscript } from './inline/styles';
import { BlockQuote } from './text/BlockQuote';
import { ButtonBlock } from './text/ButtonBlock';
import { Divider } from './text/Divider';
import { BigHeading } from './text/headings';
import { Infobox } from './text/Infobox';
import { OrderedList, UnorderedList } from './text/lists';

const MARKS = [Bold, Italic, Strike, Superscript, Subscript, RemoveFormatting];
const BLOCKS = [BigHeading, UnorderedList, OrderedList, BlockQuote, Infobox, ButtonBlock, Divider];
const ALL = [...MARKS, ...BLOCKS, Link, Hashtag, Mention, Emoji];

/**
 * The given props come last and replace the defaults, so a test that passes its own extensions
 * gets those instead of ALL, not in addition.
 */
async function open(props: Partial<DesignerProps> = {}) {
  const onChange = vi.fn<(document: BlockDocument) => void>();
  const screen = await render(
    <Designer
      initialDocument={{ content: [], blocks: {} }}
      autofocus="end"
      extensions={ALL}
      onChange={onChange}
      {...props}
    />,
  );
  const field = screen.getByRole('textbox', { name: '' }).first();
  // Keys go to whatever has the focus, so no test may type before the autofocus has arrived.
  await vi.waitFor(() => expect(document.activeElement).toBe(field.element()));
  // Tiptap hangs the editor on its own DOM element, which spares the designer a special way out
  // for tests.
  const { editor } = field.element() as HTMLElement & { editor: Editor };
  // Reads the document of the latest onChange call, so it throws as long as nothing has been
  // reported.
  const stored = () => onChange.mock.lastCall![0];
  /** The blocks with their texts and settings, without ids. */
  const outline = (ids = stored().content): unknown[] =>
    ids.map((id) => {
      // A block becomes its type, then its config if it has one, then its children: a paragraph
      // with "a" reads ['paragraph', ['text', { value: 'a' }]].
      const { type, config, children } = stored().blocks[id]!;
      return [type, ...(config ? [config] : []), ...(children ? outline(children) : [])];
    });
  return { ...screen, field, editor, stored, outline };
}

const text = (value: string, style?: Record<string, boolean>): Block => ({
  type: 'text',
  config: { value, ...(style && { style }) },
});

// The blocks include the awkward cases: a list within a list, a button without settings, a mention
// whose externalId is null and paragraphs without children.
test('every block is stored as it was opened', async () => {
  const blocks: Record<string, Block> = {
    list: { type: 'unorderedList', children: ['item'] },
    item: { type: 'listItem', children: ['p1', 'numbers'] },
    numbers: { type: 'orderedList', children: ['item2'] },
    item2: { type: 'listItem', children: ['p2'] },
    quote: { type: 'blockQuote', children: ['p3'] },
    box: { type: 'infobox', config: { variant: 'warning' }, children: ['p4'] },
    button: { type: 'button', config: { url: 'https://a.example', layout: 'fill' } },
    fresh: { type: 'button', config: {} },
    line: { type: 'divider' },
    p1: { type: 'paragraph', children: ['tag', 'person', 'nobody'] },
    tag: { type: 'hashtag', config: { value: 'safety' } },
    person: { type: 'mention', config: { value: 'Anna Lee', externalId: 'anna' } },
    nobody: { type: 'mention', config: { value: 'Ben', externalId: null } },
    p2: { type: 'paragraph' },
    p3: { type: 'paragraph' },
    p4: { type: 'paragraph' },
    end: { type: 'paragraph', children: ['link'] },
    link: { type: 'link', config: { href: 'https://a.example' }, children: ['words'] },
    words: text('Words', { bold: true, strikethrough: true, superscript: true }),
  };
  const content = ['list', 'quote', 'box', 'button', 'fresh', 'line', 'end'];
  const { editor, stored } = await open({ initialDocument: { content, blocks } });
  editor.commands.focus('start');
  // The link and its words may come back under other ids, so they are left out here, together with
  // the paragraph that refers to them. The remaining blocks have to keep the ids they came with.
  const { link, words, end, ...kept } = blocks;
  expect(stored().content).toEqual(content);
  expect(stored().blocks).toMatchObject(kept);
  // The link is found by way of its paragraph, and its words by way of the link, whatever their
  // ids are now.
  const linkId = stored().blocks.end!.children![0]!;
  const again = stored().blocks[linkId]!;
  expect(again.config).toEqual(link!.config);
  expect(stored().blocks[again.children![0]!]).toEqual(words);
});

// In the first row Enter leaves the heading, the next one adds a second list item, and two in a
// row end the list, so "end" is a paragraph. In the second, "2027. " starts no list because only
// "1. " does. In the fourth, the quote's keys take the place of the list instead of wrapping it.
test.each([
  ['# Big{Enter}- one{Enter}two{Enter}{Enter}end', ['bigHeading', 'unorderedList', 'paragraph']],
  ['1. one{Enter}{Enter}2027. x', ['orderedList', 'paragraph']],
  ['> said{Enter}{Enter}x', ['blockQuote', 'paragraph']],
  ['- said{Control>}{Shift>}B{/Shift}{/Control}', ['blockQuote']],
  ['---x', ['divider', 'paragraph']],
])('typing %s makes blocks', async (keys, types) => {
  const { outline } = await open();
  await userEvent.keyboard(keys);
  expect(outline().map((block) => (block as string[])[0])).toEqual(types);
});

test('a "/" in front offers every block, and stays for whoever wants none', async () => {
  const { editor, outline, getByTestId } = await open({ extensions: [...ALL, QuickActions, BlockLibrary] });
  // Waits until the search field has the focus; otherwise the first letters would land in the
  // text.
  const ask = async (search: string) => {
    await userEvent.keyboard('/');
    await expect.element(getByTestId('quick-actions').getByRole('combobox')).toHaveFocus();
    await userEvent.keyboard(search);
  };
  await ask('heading{Enter}');
  expect(outline()).toEqual([['bigHeading']]);
  await userEvent.keyboard('a{Enter}');
  // Escape leaves "/or" in the text. The next "/" does not stand in front, so it opens no menu and
  // Enter simply ends the paragraph "/or/not".
  await ask('or{Escape}');
  await userEvent.keyboard('/not{Enter}');
  expect(outline()[1]).toEqual(['paragraph', ['text', { value: '/or/not' }]]);
  // No block answers to this search, so the words end up in the paragraph with their sign.
  await ask('etc/hosts is full');
  expect(outline()[2]).toEqual(['paragraph', ['text', { value: '/etc/hosts is full' }]]);

  // Whoever types faster than the menu comes searches all the same.
  await userEvent.keyboard('{Enter}');
  const { view } = editor;
  // Plays the fast typist: the input handlers hear of the "/" first, then the sign and the letters
  // reach the text in one go, before the menu can take the focus. The menu has to pick up
  // "heading" as its search.
  view.someProp('handleTextInput', (handle) => handle(view, 0, 0, '/', () => view.state.tr));
  view.dispatch(view.state.tr.insertText('/heading'));
  await expect.element(getByTestId('quick-actions').getByRole('combobox')).toHaveValue('heading');
  await userEvent.keyboard('{Enter}');
  expect(outline()[3]).toEqual(['bigHeading']);
});

// The heading is registered with order 1 and the normal text with order 4, so one step up from the
// normal text is the heading.
test('the keys choose a text format in a list that the mouse has opened, and go back to the text', async () => {
  const { outline, getByRole } = await open({ extensions: [BigHeading, ToolBar] });
  await userEvent.keyboard('Title');
  await userEvent.click(getByRole('combobox'));
  // They begin at the chosen one, the last.
  await userEvent.keyboard('{ArrowUp}{Enter}');
  await vi.waitFor(() => expect(outline()).toEqual([['bigHeading', ['text', { value: 'Title' }]]]));
  await userEvent.click(getByRole('combobox'));
  await userEvent.keyboard('{Escape}');
  // The letter lands behind "Title" only if Escape has given back both the focus and the cursor.
  await userEvent.keyboard('s');
  expect(outline()).toEqual([['bigHeading', ['text', { value: 'Titles' }]]]);
});

test('marks go on and off by their keys; a heading takes two of them', async () => {
  const { editor, outline } = await open();
  // Two steps left with Shift select "2O". Then Control with "b" makes it bold, with "."
  // superscript and with "," subscript, which takes the place of the superscript.
  await userEvent.keyboard('H2O{Shift>}{ArrowLeft}{ArrowLeft}{/Shift}{Control>}b.,{/Control}');
  const water = [
    ['text', { value: 'H' }],
    ['text', { value: '2O', style: { bold: true, subscript: true } }],
  ];
  expect(outline()).toEqual([['paragraph', ...water]]);
  // The change to a heading drops the bold and keeps the subscript, and the bold key has no effect
  // there afterwards.
  editor.commands.setNode('bigHeading');
  await userEvent.keyboard('{Control>}b{/Control}');
  expect(outline()).toEqual([
    ['bigHeading', ['text', { value: 'H' }], ['text', { value: '2O', style: { subscript: true } }]],
  ]);
});

test('a hashtag is typed, ended, divided, shortened, and plain again without its sign', async () => {
  const { outline } = await open();
  const tag = (value: string) => ['hashtag', { value }];
  const words = (value: string) => ['text', { value }];
  await userEvent.keyboard('go #ab');
  expect(outline()).toEqual([['paragraph', words('go '), tag('ab')]]);
  // The hyphen ends the tag, so "c" still belongs to it and "-d" is plain text.
  await userEvent.keyboard('c-d');
  expect(outline()).toEqual([['paragraph', words('go '), tag('abc'), words('-d')]]);
  // Three steps back remove "d", "-" and "c". The cursor then stands at the end of "#ab" again,
  // and the new "d" goes on with the tag.
  await userEvent.keyboard('{Backspace}{Backspace}{Backspace}d');
  expect(outline()).toEqual([['paragraph', words('go '), tag('abd')]]);
  // The tag is split between "ab" and "d". The second half has no sign of its own and turns into
  // plain text.
  await userEvent.keyboard('{ArrowLeft}{Enter}');
  expect(outline()).toEqual([
    ['paragraph', words('go '), tag('ab')],
    ['paragraph', words('d')],
  ]);
  // From the start of the second paragraph the cursor goes back to the end of the first. Without
  // "b" and "a" only the sign is left, and a lone "#" is no tag.
  await userEvent.keyboard('{ArrowLeft}{Backspace}{Backspace}');
  expect(outline()[0]).toEqual(['paragraph', words('go #')]);
  // The sign left over takes up a new tag with "x", and the blank ends it.
  await userEvent.keyboard('x y');
  expect(outline()[0]).toEqual(['paragraph', words('go '), tag('x'), words(' y')]);
});

test('a phone composes whole words: a hashtag among them is found afterwards', async () => {
  const { outline } = await open();
  // These commands belong to the DevTools protocol of Chromium, so the test needs such a browser.
  const keyboard = cdp() as unknown as { send: (method: string, parameters: object) => Promise<void> };
  // Sends the word as a growing composition, "a" and then "ab", and finally commits it as a whole,
  // as an on-screen keyboard does.
  const compose = async (text: string) => {
    for (let end = 1; end <= text.length; end++) {
      const place = { selectionStart: end, selectionEnd: end };
      await keyboard.send('Input.imeSetComposition', { text: text.slice(0, end), ...place });
    }
    await keyboard.send('Input.insertText', { text });
  };
  await userEvent.keyboard('#');
  await compose('ab');
  await vi.waitFor(() => expect(outline()).toEqual([['paragraph', ['hashtag', { value: 'ab' }]]]));
  // The composed text begins right behind "#ab": its "c" joins the tag, and the comma ends it.
  await compose('c, d');
  await vi.waitFor(() =>
    expect(outline()).toEqual([['paragraph', ['hashtag', { value: 'abc' }], ['text', { value: ', d' }]]]),
  );
});

test.each([
  [{ type: 'infobox', content: [{ type: 'paragraph' }] }, ['infobox']],
  [{ type: 'divider' }, ['divider', 'paragraph']],
])('after %o was inserted one writes on', async (block, types) => {
  // Other modes keep the infobox hidden, so only here is there a place in it to write.
  const { editor, outline } = await open({ mode: 'fullscreen' });
  editor.commands.insert(block);
  // The cursor goes there right after the insertion.
  await new Promise((resolve) => setTimeout(resolve));
  await userEvent.keyboard('on');
  expect(outline().map((written) => (written as string[])[0])).toEqual(types);
  // For the infobox the last block is the box itself, with the word in its paragraph; for the
  // divider it is the paragraph that follows it.
  expect(JSON.stringify(outline().at(-1))).toContain('"on"');
});

test('a link goes over a mention without taking it away, and off again', async () => {
  const initialDocument: BlockDocument = {
    content: ['p'],
    blocks: {
      p: { type: 'paragraph', children: ['a', 'm'] },
      a: text('See ', { bold: true }),
      m: { type: 'mention', config: { value: 'Anna', externalId: 'anna' } },
    },
  };
  const { editor, outline, getByRole, getByTestId } = await open({ initialDocument });
  // Control with "a" selects everything, the mention included, and with "k" opens the field for
  // the address.
  await userEvent.keyboard('{Control>}ak{/Control}');
  const address = getByRole('textbox', { name: 'URL' });
  await expect.element(address).toHaveFocus();
  await userEvent.keyboard(' a.example{Enter}');
  const see = ['text', { value: 'See ', style: { bold: true } }];
  const anna = ['mention', { value: 'Anna', externalId: 'anna' }];
  expect(outline()).toEqual([['paragraph', ['link', { href: 'https://a.example' }, see], anna]]);
  // The text begins at 1, so 3 lies within "See " and the flyout of the link appears.
  editor.commands.setTextSelection(3);
  await expect.element(getByTestId('link-flyout-link')).toHaveAttribute('href', 'https://a.example');
  await getByRole('button', { name: 'Edit link' }).click();
  await getByRole('button', { name: 'Remove link' }).click();
  expect(outline()).toEqual([['paragraph', see, anna]]);
});

/**
 * Hands the editor a paste event of its own making, with HTML and no plain text, so the real
 * clipboard is not touched. The event bubbles as a real one would.
 */
function paste(field: Locator, html: string): void {
  const clipboardData = new DataTransfer();
  clipboardData.setData('text/html', html);
  field.element().dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true }));
}

/**
 * Word processors write list items as paragraphs: the level stands in the style, and the bullet is
 * spelled out in a span marked to be ignored. The bullet must not show up in the result.
 */
const wordItem = (level: number, text: string) =>
  `<p style="mso-list:l0 level${level} lfo1"><span style="mso-list:Ignore">·&nbsp; </span>${text}</p>`;

// A line break divides paragraphs, but within a heading it becomes a blank, since a heading holds
// text only. The heading in a list item comes out as a paragraph. In the last row, level 2 turns
// into a list inside the item before it.
test.each([
  ['lines of a mail', '<div><span>a<br>b<br></span></div><br>c', 'paragraph(a) paragraph(b) paragraph(c)'],
  [
    'a text with headings',
    '<h1>a<br>b</h1><p>c</p><ul><li><h2>d</h2></li></ul>',
    'bigHeading(a b) paragraph(c) unorderedList(listItem(paragraph(d)))',
  ],
  ['program text', '<pre>a\nb</pre>', 'paragraph(a) paragraph(b)'],
  [
    'a list of a word processor',
    `<p>a</p>${wordItem(1, 'b')}${wordItem(2, 'c')}`,
    'paragraph(a) unorderedList(listItem(paragraph(b) unorderedList(listItem(paragraph(c)))))',
  ],
])('%s stays what it is', async (_, html, expected) => {
  const { field, editor } = await open();
  paste(field, html);
  // Writes a node as its type with its children in brackets, and text as itself. It reads the
  // editor's own document, not the stored one.
  const outlineOf = (node: Node): string =>
    node.isText ? (node.text ?? '') : `${node.type.name}(${node.children.map(outlineOf).join(' ')})`;
  expect(editor.state.doc.children.map(outlineOf).join(' ')).toBe(expected);
});

test('what comes from other programs keeps its words apart, and written addresses are safe ones', async () => {
  const { field, outline } = await open();
  const row = (...cells: string[]) => `<tr><td>${cells.join('</td><td>')}</td></tr>`;
  // Cells of a row are joined by a blank and each row gets its own paragraph; otherwise "Anna" and
  // "5" would run together.
  paste(field, `<table>${row('Anna', '5')}${row('Ben', '7')}</table>`);
  // The blank at the end sets off the link and stays outside it.
  await userEvent.keyboard('{Enter}example.org ');
  const address = ['link', { href: 'https://example.org' }, ['text', { value: 'example.org' }]];
  expect(outline()).toEqual([
    ['paragraph', ['text', { value: 'Anna 5' }]],
    ['paragraph', ['text', { value: 'Ben 7' }]],
    ['paragraph', address, ['text', { value: ' ' }]],
  ]);
});

// A blank ends the first address and Enter the second. This kind of link stores its address alone,
// without words as children.
test('a written address becomes a link, without the blank after it', async () => {
  const { outline } = await open({ extensions: [LiteralLink] });
  await userEvent.keyboard('see https://a.example/x now{Enter}https://b.example{Enter}');
  expect(outline()).toEqual([
    [
      'paragraph',
      ['text', { value: 'see ' }],
      ['literalLink', { href: 'https://a.example/x' }],
      ['text', { value: ' now' }],
    ],
    ['paragraph', ['literalLink', { href: 'https://b.example' }]],
  ]);
});

test('an emoji by its name, and by suggestions', async () => {
  const emojis = await loadEmojis();
  expect(searchEmojis('Rocket', emojis)[0]?.value).toBe('🚀');
  const { editor, getByTestId } = await open();
  // ":rocket:" is replaced when its second colon is typed, and an unknown name stays as written.
  // ":rock" is still open, so the suggestions come up for it.
  await userEvent.keyboard('a :rocket: :nothing_such: :rock');
  expect(editor.getText()).toBe('a 🚀 :nothing_such: :rock');
  await expect.element(getByTestId('suggestion-list')).toHaveTextContent('Rock');
  // Enter takes the suggestion rather than starting a new paragraph, and the "!" follows directly.
  await userEvent.keyboard('{Enter}!');
  expect(editor.getText()).toBe('a 🚀 :nothing_such: 🪨!');
  // The stored value is not valid JSON; counting has to start afresh then instead of throwing.
  localStorage.setItem('emoji-usage', 'broken');
  recordEmojiUse('rock');
  expect(localStorage.getItem('emoji-usage')).toBe('{"rock":1}');
});

test.each([
  ['a.example', 'https://a.example'],
  [' Https://a.example ', 'Https://a.example'],
  ['//a.example', '//a.example'],
  ['mailto:hr@a.example', 'mailto:hr@a.example'],
  ['hr@a.example ', 'mailto:hr@a.example'],
  ['a.example/@hr', 'https://a.example/@hr'],
  ['javascript:alert(1)', 'https://javascript:alert(1)'],
  ['', ''],
])('the address %j is stored as %j', (typed, stored) => {
  expect(normalizeUrl(typed)).toBe(stored);
});
