/*
 * Pins down when a review document counts as filled, how long it is, whom it names and when a
 * decision may be sent with it. Small builders make the blocks, and the ids p, q, t, m and n tie
 * paragraphs to their children.
 */
import { expect, test } from 'vitest';
import { EMPTY_DOCUMENT } from '@/editor/designer/document/types';
import { checkResolution, LONGEST_TEXT } from '../approvals/checkResolution';
import {
  countDocumentTextLength,
  hasDocumentContent,
  mentionsOf,
  type ReviewDocument,
} from './reviewDocument';

const text = (value: string) => ({ type: 'text', config: { value } });
const mention = { type: 'mention', config: { value: 'Ada', externalId: 'a' } };
const line = (...children: string[]) => ({ type: 'paragraph', children });
const words = (value: string): ReviewDocument => ({
  content: ['p'],
  blocks: { p: line('t'), t: text(value) },
});

// Content is looked for only in children of listed paragraphs, but length is summed over all text
// blocks. So "ab" outside a paragraph has no content yet length 2, and "cde" standing in two
// paragraphs counts 3 × 2 = 6. A mention is content of length 0.
test.each<[string, ReviewDocument, boolean, number]>([
  ['nothing', EMPTY_DOCUMENT, false, 0],
  ['an empty run', words(''), false, 0],
  ['a blank', words(' '), true, 1],
  ['a name alone', { content: ['p'], blocks: { p: line('m'), m: mention } }, true, 0],
  ['words outside a paragraph', { content: ['t'], blocks: { t: text('ab') } }, false, 2],
  ['a line that is gone', { content: ['p'], blocks: { t: text('ab') } }, false, 2],
  [
    'the same line twice',
    { content: ['p', 'q'], blocks: { p: line('t'), q: line('t'), t: text('cde') } },
    true,
    6,
  ],
])('%s', (_name, document, hasContent, length) => {
  expect([hasDocumentContent(document), countDocumentTextLength(document)]).toEqual([hasContent, length]);
});

test('people are named in the order in which they were written', () => {
  const blocks = { p: line('m', 'n'), m: mention, n: { type: 'mention', config: { externalId: 'b' } } };
  expect(mentionsOf({ content: ['p'], blocks }).map(({ externalId }) => externalId)).toEqual(['a', 'b']);
});

test('who rejects has to say why, and nobody writes a novel', () => {
  expect(checkResolution('approved', EMPTY_DOCUMENT)).toBeUndefined();
  expect(checkResolution('rejected', EMPTY_DOCUMENT)).toContain('feedback');
  // A single blank is enough of a reason, since text is not trimmed before it is judged.
  expect(checkResolution('rejected', words(' '))).toBeUndefined();
  expect(checkResolution('approved', words('x'.repeat(LONGEST_TEXT + 1)))).toContain('tooLong');
});
