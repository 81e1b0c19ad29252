/*
 * Supplies sample documents for the block editor and look-ups for its mentions and hashtags. A
 * document is flat: content lists the keys of the top blocks in order, and children point to
 * further blocks by key, down to the text blocks that hold the words. The look-ups filter small
 * fixed lists and answer through a promise.
 */
import type { MentionSuggestion, MentionType } from '@/editor/designer/blocks/inline/Mention';
import type { Block, BlockDocument } from '@/editor/designer/document/types';

const text = (value: string, style?: Record<string, true>): Block => ({
  type: 'text',
  config: { value, ...(style && { style }) },
});
const around = (type: string, ...children: string[]): Block => ({ type, children });
/**
 * An empty column has no children key at all, rather than an empty list.
 */
const column = (width: string, ...children: string[]): Block => ({
  type: 'sectionColumn',
  config: { width },
  ...(children.length > 0 && { children }),
});

/** Texts of the designer, as its owners store them. */
export const sampleDocument: BlockDocument = {
  content: ['title', 'intro', 'second', 'details'],
  blocks: {
    title: around('bigHeading', 'title-text'),
    'title-text': text('The new wind park'),
    intro: around('paragraph', 'intro-text'),
    'intro-text': text(
      'The first turbine stands. By autumn there will be twelve, enough for the whole plant.',
    ),
    second: around('mediumHeading', 'second-text'),
    'second-text': text('How it goes on'),
    details: around('paragraph', 'details-text'),
    'details-text': text('The crane moves to the next foundation on Monday.'),
  },
};

/**
 * Takes over the blocks of the sample and hangs them into columns, so only the two sections stand
 * in content. The path to the heading is first, title-row, title-column, title, title-text. The
 * blocks are shared objects: changing one in place would show in both documents.
 */
export const sectionsDocument: BlockDocument = {
  content: ['first', 'last'],
  blocks: {
    ...sampleDocument.blocks,
    first: {
      ...around('section', 'title-row', 'text-row'),
      config: { backgroundColor: { type: 'brand', id: 'sea', fallbackHexCode: '#D3E6EC' } },
    },
    'title-row': around('sectionRow', 'title-column'),
    'title-column': column('1', 'title'),
    'text-row': around('sectionRow', 'wide', 'narrow'),
    wide: column('2', 'intro'),
    narrow: column('1', 'second', 'details'),
    last: around('section', 'empty-row'),
    'empty-row': around('sectionRow', 'empty-column'),
    'empty-column': column('1'),
  },
};

const PEOPLE: MentionSuggestion[] = [
  { id: 'anna', name: 'Anna Lee', description: 'Design' },
  { id: 'ben', name: 'Ben Okafor' },
  { id: 'carla', name: 'Carla Maria de los Santos Rodriguez y Fernandez', description: 'Works council' },
  { id: 'dan', name: 'Dan' },
];

/**
 * The answer is worked out before the wait; setTimeout then passes it to resolve after 150
 * milliseconds.
 */
const later = <Answer>(answer: Answer) => new Promise<Answer>((resolve) => setTimeout(resolve, 150, answer));

/** Answers like the platform does: after a while, and "fail" not at all. */
export function findPeople(query: string): Promise<MentionSuggestion[]> {
  // Rejects at once, without the delay, and only for exactly this spelling; "Fail" is searched for
  // like any other name.
  if (query === 'fail') return Promise.reject(new Error('No answer'));
  // Matches anywhere in the name and ignores case: "an" finds three of the four people, and an
  // empty query finds all.
  return later(PEOPLE.filter(({ name }) => name.toLowerCase().includes(query.toLowerCase())));
}

const TYPES: Record<string, MentionType> = { anna: 'current-user', carla: 'no-access-user' };
/**
 * A null id, or one that is not in TYPES, such as 'ben', comes out as 'other-user'.
 */
export const typeOfPerson = (id: string | null) => later(TYPES[id ?? ''] ?? 'other-user');

const TAGS = ['#safety', '#sustainability', '#summer', '#canteen', '#cargobikes', '#anniversary2027'];
/**
 * The query must bring its own "#": "#su" finds two tags, "su" none. Only the query is put into
 * lower case, so new tags have to be written that way.
 */
export const findTags = (query: string) => later(TAGS.filter((tag) => tag.startsWith(query.toLowerCase())));
