/*
 * Makes the discussion around one draft post and a pending approval for another. createReviews
 * picks the two posts and joins the threads that createThread makes, one for each comment line.
 * reviewText turns the parts of a line into a tree of blocks, and the approval's request goes
 * through it as well. Ages are kept in minutes and become dates only when createReviews runs, so
 * the discussion looks equally fresh whenever it is created.
 */
import { objectId } from '../ids';
import type { Post } from './posts';

/** A text of paragraphs, words and names, as the designer stores it. */
export interface ReviewText {
  /**
   * Keyed by block id. Children are ids too, in reading order, so each of them needs its own entry
   * here.
   */
  blocks: Record<string, { type: string; config?: Record<string, unknown>; children?: string[] }>;
  /**
   * Ids of the outermost blocks; reviewText makes just one, the paragraph line-0.
   */
  content: string[];
}

export interface ReviewComment {
  id: string;
  actorId: string;
  astContent: ReviewText;
  createdAt: string;
  /** The post. */
  sourceId: string;
  /**
   * Set on replies, with the id of the comment that opens the thread. Replies to replies do not
   * arise here.
   */
  parentId?: string;
  taskType?: 'TASK' | 'APPROVAL';
  assignedUser?: string;
  status?: 'PENDING' | 'APPROVED' | 'REJECTED' | 'DONE';
  isDeleted: boolean;
  /**
   * Whatever value a CommentLine gives is replaced in createThread by a calculated date; only its
   * presence counts.
   */
  contentLastUpdatedAt?: string;
}

export interface Approval {
  approver: string;
  requester: string;
  state: 'pending' | 'approved' | 'rejected' | 'cancelled' | 'outdated';
  priority: 'urgent' | 'normal';
  deadline?: string;
  created: string;
  requestText: ReviewText;
  resolutionText?: ReviewText;
}

/** What editors discuss before a post appears. */
export interface Reviews {
  comments: ReviewComment[];
  /** Who is invited, by post. */
  reviewers: Record<string, string[]>;
  /** The current request, by post. */
  approvals: Record<string, Approval>;
}

/** Words, or the number of a person who is named. */
type Part = string | { person: number; name: string };

export interface CommentLine {
  author: number;
  minutesAgo: number;
  text: Part[];
  /**
   * Without an age of their own, since createThread derives it from the line and the position of
   * the reply.
   */
  replies?: Array<{ author: number; text: Part[] }>;
  /**
   * Spread over the generated comment, so isDeleted: true wins over the default false. Replies do
   * not inherit it.
   */
  more?: Partial<ReviewComment>;
}

const daniel = { person: 2, name: 'Daniel Okafor' };
const lena = { person: 1, name: 'Lena Hofmann' };
/**
 * In minutes, 1440, to fit minutesAgo.
 */
const DAY = 24 * 60;

/**
 * The position of a line decides the ids of its thread, so a line added in the middle renumbers
 * the threads after it.
 */
const COMMENTS: CommentLine[] = [
  { author: 1, minutesAgo: 4, text: ['Could we show where the queue begins? ', daniel] },
  {
    author: 22,
    minutesAgo: 35,
    text: ['The second sketch is the one we want to build.'],
    replies: [
      { author: 2, text: ['Then I will put it first.'] },
      { author: 1, text: ['And the first one goes?'] },
      { author: 2, text: ['It goes.'] },
    ],
  },
  {
    author: 22,
    minutesAgo: 50,
    text: ['Please approve the opening hours, ', daniel],
    more: { taskType: 'APPROVAL', assignedUser: objectId('user', 2), status: 'PENDING' },
  },
  {
    author: 2,
    minutesAgo: 95,
    text: [lena, ' please ask the service team about lunch at the depots.'],
    more: { taskType: 'TASK', assignedUser: objectId('user', 1) },
  },
  {
    author: 2,
    minutesAgo: 3 * 60,
    text: ['Is the price list final, ', lena, '?'],
    more: { taskType: 'APPROVAL', assignedUser: objectId('user', 1), status: 'APPROVED' },
  },
  {
    author: 2,
    minutesAgo: DAY,
    text: ['May we name the architects, ', { person: 19, name: 'Beate Krüger' }, '?'],
    more: { taskType: 'APPROVAL', assignedUser: objectId('user', 19), status: 'REJECTED' },
  },
  {
    author: 19,
    minutesAgo: DAY + 60,
    text: ['Do not forget the night shift. ', { person: 10, name: 'Marek Nowak' }, ' knows what they eat.'],
  },
  {
    author: 2,
    minutesAgo: DAY + 90,
    text: ['The kitchen opens in May, not in April.'],
    more: { contentLastUpdatedAt: '' },
  },
  { author: 22, minutesAgo: 2 * DAY, text: ['Gone.'], more: { isDeleted: true } },
  {
    author: 2,
    minutesAgo: 3 * DAY,
    text: ['Does the sketch show the ramp, ', { person: 24, name: 'Fatima Zahra El Idrissi' }, '?'],
    more: { taskType: 'APPROVAL', assignedUser: objectId('user', 24), status: 'PENDING' },
  },
  { author: 1, minutesAgo: 9 * DAY, text: ['I like the long tables.'] },
  { author: 22, minutesAgo: 400 * DAY, text: ['An idea from last year: soup, every day.'] },
];

/**
 * A negative number gives a time ahead: ago(-3 * DAY) is the deadline three days from now.
 */
const ago = (minutes: number): string => new Date(Date.now() - minutes * 60_000).toISOString();

/** The draft is being reviewed, and the works council's channel waits for the editor. */
export function createReviews(posts: Post[], lines = COMMENTS): Reviews {
  // Falls back to the first post when none is unpublished, and is undefined only for an empty
  // list.
  const draft = posts.find(({ published }) => published === null) ?? posts[0];
  // The draft is left out of this search, so that its discussion and the waiting approval fall on
  // different posts when the channel has another one. Otherwise the second post is taken.
  const waiting =
    posts.find(({ id, channelID }) => id !== draft?.id && channelID === objectId('channel', 5)) ?? posts[1];
  // Without a draft or a waiting post the parts that depend on it stay empty, so an empty list of
  // posts gives empty reviews and no error.
  return {
    comments: draft ? lines.flatMap((line, index) => createThread(draft.id, line, index)) : [],
    reviewers: draft ? { [draft.id]: [1, 19, 22, 24].map((number) => objectId('user', number)) } : {},
    approvals: waiting
      ? {
          [waiting.id]: {
            approver: objectId('user', 2),
            requester: objectId('user', 1),
            state: 'pending',
            priority: 'urgent',
            deadline: ago(-3 * DAY),
            created: ago(3 * 60),
            requestText: reviewText([
              'Everybody in the picture has agreed. ',
              daniel,
              ' can it go out on Friday?',
            ]),
          },
        }
      : {},
  };
}

function createThread(
  sourceId: string,
  { replies = [], ...line }: CommentLine,
  index: number,
): ReviewComment[] {
  // Steps of 100 leave room for up to 99 replies. The second line opens thread 200, and its
  // replies get 201, 202 and 203.
  const id = objectId('review', 100 * (index + 1));
  const comment = (author: number, text: Part[], minutes: number) => ({
    actorId: objectId('user', author),
    astContent: reviewText(text),
    createdAt: ago(minutes),
    sourceId,
    isDeleted: false,
  });
  // Read separately because the spread of line.more below copies the raw value, which then has to
  // be overwritten.
  const { contentLastUpdatedAt } = line.more ?? {};
  return [
    {
      ...comment(line.author, line.text, line.minutesAgo),
      id,
      ...line.more,
      ...(contentLastUpdatedAt !== undefined && { contentLastUpdatedAt: ago(line.minutesAgo - 20) }),
    },
    ...replies.map(({ author, text }, position) => ({
      ...comment(author, text, line.minutesAgo - 2 * (position + 1)),
      id: objectId('review', 100 * (index + 1) + position + 1),
      parentId: id,
    })),
  ];
}

/**
 * For words, a person and words again it makes part-0 as text, part-1 as mention and part-2 as
 * text, with line-0 listing the three in that order. Block ids are unique only within one text.
 */
function reviewText(parts: Part[]): ReviewText {
  const blocks = parts.map((part, index): [string, ReviewText['blocks'][string]] => [
    `part-${index}`,
    typeof part === 'string'
      ? { type: 'text', config: { value: part, style: {} } }
      : { type: 'mention', config: { value: part.name, externalId: objectId('user', part.person) } },
  ]);
  const paragraph = { type: 'paragraph', children: blocks.map(([id]) => id) };
  return { content: ['line-0'], blocks: { 'line-0': paragraph, ...Object.fromEntries(blocks) } };
}
