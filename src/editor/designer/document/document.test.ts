/*
 * Sends stored documents the whole way: from blocks to editor nodes, fitted to a schema, and back
 * to blocks. `reopened` is that path, and most of the cases compare its result with what went in,
 * for untouched, damaged, repeated and empty content. The last test calls the conversion directly
 * and pins the ids derived for texts.
 */
import { mediaDocument } from '@sandbox/tenant/designerBlocks';
import { getSchema } from '@tiptap/core';
import { expect, test, vi } from 'vitest';
import { Logger } from '@/core/logger';
import '../blocks';
import { Image, Pdf, Video } from '../blocks/media/nodes';
import { News } from '../blocks/news/News';
import { Section } from '../blocks/sections/nodes';
import { BigHeading } from '../blocks/text/headings';
import { Widget } from '../blocks/widget/Widget';
import { buildExtensions, type ExtensionsConfig } from '../extensions';
import { toBlockDocument, toEditorDocument } from './convert';
import { fitDocument } from './fit';
import { storedDocument } from './stored';
import type { Block, BlockDocument, EditorNode } from './types';

const text = (value: string): Block => ({ type: 'text', config: { value } });
const inner = (type: string, ...children: string[]): Block => ({ type, children });
/** The id that every plain text "Hi" has. */
const HI = '99b6dced-048e-50c7-a25d-c6d3d1607db7';

/**
 * Builds only a schema, not an editor, so the callbacks for modals and panels can be empty.
 */
const schemaOf = (config: Partial<ExtensionsConfig> = {}) =>
  getSchema(buildExtensions({ onOpenModal() {}, onCloseModal() {}, onOpenPanel() {}, ...config }));

/** What becomes of a text that is opened and stored again. */
function reopened(document: BlockDocument, config?: Partial<ExtensionsConfig>): BlockDocument {
  const node = fitDocument(toEditorDocument(document), schemaOf(config));
  // Throws when a node breaks the schema, so every use of `reopened` also tests that `fitDocument`
  // gives a valid tree.
  node.check();
  return storedDocument(node.toJSON());
}

/**
 * Both paragraphs point to the one text block, and the gap has no `children` key; neither may
 * change on the way.
 */
const PLAIN: BlockDocument = {
  content: ['a', 'gap', 'b'],
  blocks: {
    a: inner('paragraph', HI),
    gap: { type: 'paragraph' },
    b: inner('paragraph', HI),
    [HI]: text('Hi'),
  },
};
/**
 * Has settings on several levels, with widths as strings, and an empty column that must come back
 * without children.
 */
const SECTIONS: BlockDocument = {
  content: ['section'],
  blocks: {
    section: {
      ...inner('section', 'row'),
      config: { backgroundColor: { type: 'brand', id: '1', fallbackHexCode: '#fff' } },
    },
    row: inner('sectionRow', 'left', 'right'),
    left: { ...inner('sectionColumn', 'title'), config: { width: '2' } },
    right: { type: 'sectionColumn', config: { width: '1' } },
    title: { ...inner('bigHeading', HI), config: { textAlignment: 'center' } },
    [HI]: text('Hi'),
  },
};

test('a text that nobody touched is stored as it was', () => {
  expect(reopened(PLAIN)).toEqual(PLAIN);
  const config = { extensions: [Section, BigHeading], documentSchema: ['sectionGroup+'] };
  expect(reopened(SECTIONS, config)).toEqual(SECTIONS);
  const files = mediaDocument('https://media.example');
  expect(reopened(files, { extensions: [Image, Video, Pdf, News, Widget] })).toEqual(files);
});

test('what an editor cannot hold is left out, and all else stays', () => {
  const logged = vi.spyOn(Logger, 'error').mockReturnValue();
  const opened = (content: string[], blocks: Record<string, Block>) =>
    reopened({ content, blocks: { ...PLAIN.blocks, ...blocks } }).content;
  expect(opened(['a', 'missing', 'b'], {})).toEqual(['a', 'b']);
  // The name is also a property of every plain object, so a lookup that does not check for own
  // keys would find something.
  expect(opened(['x', 'a'], { x: { type: 'constructor' } })).toEqual(['a']);
  // The heading can be converted, but the default schema has no node for it.
  expect(opened(['title', 'a'], { title: inner('bigHeading', HI) })).toEqual(['a']);
  // A text cannot stand directly in the document, only within a block such as a paragraph.
  expect(opened([HI, 'a'], {})).toEqual(['a']);
  // The empty text is dropped, since ProseMirror allows no empty text nodes, but its paragraph
  // stays.
  expect(opened(['a', 'none', 'b'], { none: inner('paragraph', 'empty'), empty: text('') })).toEqual([
    'a',
    'none',
    'b',
  ]);
  // These are the missing block and the type without a processor. What the schema refuses is
  // dropped by `fitDocument` without a message.
  expect(logged).toHaveBeenCalledTimes(2);
});

test('a block that is named twice does not lose either text', () => {
  const { content, blocks } = reopened({ ...PLAIN, content: ['a', 'a'] });
  // The second 'a' gets a new id while fitting; with the same id, both would share one entry in
  // `blocks`.
  expect(new Set(content).size).toBe(2);
  expect(content.map((id) => blocks[id])).toEqual([inner('paragraph', HI), inner('paragraph', HI)]);
});

test('empty texts: one paragraph, or what the schema asks for; nothing of it is stored', () => {
  const empty = { content: [], blocks: {} };
  expect(reopened(empty)).toEqual(empty);
  // The initial paragraph has no place among sections, so it is dropped, and fitting adds the
  // section with the row and column it requires.
  const sections = reopened(empty, { extensions: [Section], documentSchema: [Section] });
  expect(Object.values(sections.blocks).map(({ type }) => type)).toEqual([
    'section',
    'sectionRow',
    'sectionColumn',
  ]);
});

test('equal texts share an id, which depends on their marks', () => {
  const idOf = (node: EditorNode) => toBlockDocument({ type: 'doc', content: [node] })?.ids[0];
  // Written out because stored documents contain such ids: a change to the namespace or to the
  // hashed JSON would show here.
  expect(idOf({ type: 'text', text: 'abc', marks: [{ type: 'bold' }] })).toBe(
    '21233ebd-d142-5451-9c1e-d163918db687',
  );
  // Letters outside ASCII also pin the encoding that goes into the hash.
  expect(idOf({ type: 'text', text: 'Grüße' })).toBe('4d4b9753-e692-52de-93ca-25991e767c54');
});
