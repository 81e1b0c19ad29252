/*
 * Creates the comments below a list of posts, with answers, likes and some cases for moderators.
 * createComments runs through the posts and lets its inner add build and store one comment at a
 * time; the running number of a comment decides its id, text, author and likes, so the same posts
 * give the same result. The cases all go below the first post, whose total is raised in place at
 * the end.
 */
import { objectId } from '../ids';
import { type ImageValue, type Post, pictureValue } from './posts';

export type CommentStatus =
  'PUBLISHED' | 'UNPUBLISHED' | 'HIDDEN_FOR_MODERATION' | 'APPROVED' | 'REMOVED' | 'REMOVED_BY_AUTHOR';

export interface Comment {
  id: string;
  parentID: string;
  parentType: 'post' | 'comment';
  /**
   * Stays the id of the post even for an answer, whose parentID is the id of another comment.
   */
  rootID: string;
  authorID: string;
  text: string;
  language?: 'en' | 'de';
  /** In the other language, for readers who ask for it. */
  translation?: string;
  image: ImageValue | null;
  created: string;
  status: CommentStatus;
  likerIDs: string[];
  reporterIDs: string[];
}

/** What was written in which language, and its translation. */
const TEXTS: Array<[language: 'en' | 'de', written: string, translated: string]> = [
  ['en', 'Great news, thank you!', 'Tolle Neuigkeiten, danke!'],
  ['de', 'Wann kommt das nach Leeds?', 'When will this come to Leeds?'],
  [
    'en',
    'We tried this last week. It works, and the hall is much quieter now.',
    'Wir haben das letzte Woche ausprobiert. Es funktioniert, und die Halle ist viel leiser.',
  ],
  ['de', 'Danke an alle, die das möglich gemacht haben.', 'Thank you to all who made this possible.'],
  ['en', 'Is there a recording for the night shift?', 'Gibt es eine Aufzeichnung für die Nachtschicht?'],
  [
    'de',
    'Ich habe noch zwei Fragen und melde mich heute Nachmittag.',
    'I have two more questions and will call this afternoon.',
  ],
  ['en', 'Finally!', 'Endlich!'],
];

/** What moderators find below the first post. */
const CASES: Array<Partial<Comment> & { picture?: string }> = [
  {
    status: 'HIDDEN_FOR_MODERATION',
    text: 'Whoever planned this has never seen a test bench from the inside.',
  },
  { status: 'REMOVED' },
  { text: 'Buy cheap heat pumps at www.pumps.example, best price!', reporterIDs: people(4, 9) },
  { status: 'REMOVED_BY_AUTHOR' },
  { text: 'This is what it looks like from the gallery.', picture: 'plant-gallery.jpg' },
  { status: 'UNPUBLISHED' },
  {
    status: 'APPROVED',
    text: 'I see this differently, and here is why: the old store was full every Friday.',
  },
];
const HOUR = 3_600_000;

/** As many comments as each post says; every third one has an answer. */
export function createComments(origin: string, posts: Post[]): Comment[] {
  const comments: Comment[] = [];
  const add = (post: Post, parentID: string, hours: number, special: (typeof CASES)[number] = {}) => {
    const number = comments.length + 1;
    // The remainder starts at 1 for the first comment, so that one gets the second text, and the
    // first text comes with number 7.
    const [language, text, translation] = TEXTS[number % TEXTS.length] as (typeof TEXTS)[number];
    // The picture is only a file name and is taken out here, so that it does not end up in the
    // comment; it becomes the image below. The other changes are spread last and win over the
    // defaults. A case with its own text gets no language or translation, since those would belong
    // to the replaced text.
    const { picture, ...changes } = special;
    const comment: Comment = {
      id: objectId('comment', number),
      parentID,
      parentType: parentID === post.id ? 'post' : 'comment',
      rootID: post.id,
      authorID: objectId('user', 1 + ((number * 5) % 24)),
      text,
      ...(!changes.text && { language, translation }),
      image: picture ? pictureValue(origin, picture, number) : null,
      created: new Date(Date.parse(post.updated) + hours * HOUR).toISOString(),
      likerIDs: people(5, number % 4),
      reporterIDs: [],
      status: 'PUBLISHED',
      ...changes,
    };
    comments.push(comment);
    return comment;
  };
  for (const post of posts) {
    // A total of 7 gives seven comments and two answers, below the third and the sixth; answers
    // are not part of the total. The third comment comes 18 minutes after the post's update and
    // its answer after 20, so an answer is later than its parent. The list is not sorted by time,
    // though: the answer to number 12 comes after 80 minutes, number 13 after 78.
    for (let hours = 1; hours <= post.comments.total; hours++) {
      const comment = add(post, post.id, hours / 10);
      if (hours % 3 === 0) add(post, comment.id, hours / 9);
    }
  }
  const [discussed] = posts;
  for (const [index, special] of CASES.entries()) {
    if (discussed) add(discussed, discussed.id, 1 + index / 10, special);
  }
  // Must come after the loop over the posts, which would otherwise create ordinary comments for
  // the cases as well. It changes the caller's post, so a second call with the same posts starts
  // from the higher total.
  if (discussed) discussed.comments.total += CASES.length;
  return comments;
}

/** The ids of some colleagues in a row. */
function people(first: number, count: number): string[] {
  // people(4, 9) gives users 4 to 12, and a count of 0 gives an empty list. CASES calls this while
  // the module loads, which works because function declarations are hoisted; a const arrow
  // function here would fail.
  return Array.from({ length: count }, (_, index) => objectId('user', first + index));
}
