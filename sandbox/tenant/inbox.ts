/*
 * Builds an inbox of notifications that alternate between comments and published posts, with a few
 * positions taken by fixed lines. `aboutComment` and `aboutPost` supply only the wording, pictures
 * and links, while `createInbox` adds ids and times according to the position, newest first. The
 * moment up to which entries count as seen is copied from one of the entries, so both stay in
 * step. Posts and comments are only read here.
 */
import { objectId } from '../ids';
import { NEWS_PAGES } from './channels';
import type { Comment } from './comments';
import { payslipsPath } from './menu';
import type { Post } from './posts';

export type Texts = [english: string, german: string];

interface Icon {
  type: 'font' | 'image';
  char?: string;
  href?: string;
}

/** A notification in both languages. What is missing in it is missing in the reply. */
export interface InboxEntry {
  id: string;
  createdAt: string;
  updatedAt: string;
  readAt?: string;
  caption?: Texts;
  text?: Texts;
  source?: Texts;
  icon?: Icon;
  image?: Icon;
  authorId?: string;
  link?: string;
}

export interface Inbox {
  entries: InboxEntry[];
  /** Entries created after this moment have not been seen. */
  seenAt: string;
  /** By type and channel. */
  settings: Record<string, Record<string, boolean>>;
}

/**
 * The part of an entry that depends on its subject; the fields left out follow from its position.
 */
type Line = Omit<InboxEntry, 'id' | 'createdAt' | 'updatedAt'>;

const HOUR = 3_600_000;
/**
 * Position of the newest entry that has been seen. Those at 0, 1 and 2 are later than its time and
 * therefore new.
 */
const UNSEEN = 3;
const LENGTH = 40;
const NEWS: Texts = ['News', 'Neuigkeiten'];
const COMMENTS: Texts = ['Comments', 'Kommentare'];

/** Some that stand out among the comments and posts. */
const SPECIAL: Record<number, Line> = {
  2: {
    caption: ['Your payslip is ready', 'Ihre Gehaltsabrechnung liegt bereit'],
    text: ['Nobody else can see it.', 'Außer Ihnen kann sie niemand sehen.'],
    source: ['Payroll', 'Gehaltsabrechnung'],
    image: { type: 'font', char: 'K' },
    link: payslipsPath,
  },
  6: { text: ['The canteen in Kassel opens at 12 today.', 'Die Kantine in Kassel öffnet heute um 12 Uhr.'] },
  9: {
    caption: [
      'The works council invites everybody on the early, the late and the night shift to the staff meeting in hall 2',
      'Der Betriebsrat lädt alle aus der Früh-, der Spät- und der Nachtschicht zur Betriebsversammlung in Halle 2 ein',
    ],
    text: [
      'On the agenda: the new shift model, the election of the shop stewards, the canteen, the car park, and your questions. There will be coffee and an interpreter.',
      'Auf der Tagesordnung: das neue Schichtmodell, die Wahl der Vertrauensleute, die Kantine, der Parkplatz und Ihre Fragen. Es gibt Kaffee, und es wird gedolmetscht.',
    ],
    authorId: objectId('user', 19),
    link: `/content/news/${NEWS_PAGES.company?.id}`,
  },
};

/** Three new ones, the rest over the last weeks. */
export function createInbox(posts: Post[], comments: Comment[]): Inbox {
  // Read once, so that all ages are measured from the same moment and the order holds.
  const now = Date.now();
  const published = posts.filter((post) => post.published);
  const entries = Array.from({ length: LENGTH }, (_, position): InboxEntry => {
    // With an empty list the remainder is NaN and the lookup gives undefined. Without comments
    // their places go to posts, and `aboutPost` accepts a missing post.
    const comment = comments[position % comments.length];
    const post = published[position % published.length];
    const isComment = position % 2 === 0;
    const line = SPECIAL[position] ?? (isComment && comment ? aboutComment(comment) : aboutPost(post));
    // Squaring widens the gaps with age: position 0 is 2.4 minutes old, position 3 is 10.24 hours,
    // and position 39 about 64 days.
    const createdAt = new Date(now - (position + 0.2) ** 2 * HOUR).toISOString();
    // Ids run against the position, so the newest has the highest number, 40. Positions 0 to 5 are
    // unread, and so are the later multiples of 7, such as 7 and 14. The line is spread last, so
    // whatever it sets wins.
    return {
      id: objectId('entry', LENGTH - position),
      createdAt,
      updatedAt: createdAt,
      readAt: position > 5 && position % 7 !== 0 ? createdAt : undefined,
      ...line,
    };
  });
  return {
    entries,
    seenAt: entries[UNSEEN]?.createdAt ?? '',
    settings: {
      post: { push: true, email: false },
      comment: { push: true },
      mentioned: { push: true },
      'broadcast.message': { push: true, email: true },
    },
  };
}

function aboutComment({ id, rootID, authorID, text }: Comment): Line {
  return {
    caption: ['New comment on your post', 'Neuer Kommentar zu Ihrem Beitrag'],
    text: [text, text],
    source: COMMENTS,
    icon: { type: 'font', char: 'D' },
    authorId: authorID,
    link: `/content/news/post/${rootID}/comments/${id}`,
  };
}

function aboutPost(post?: Post): Line {
  const { en_US: english, de_DE: german } = post?.contents ?? {};
  // The first language the post has stands in for a missing title and supplies the picture. The
  // teaser has no such substitute and stays empty.
  const [any] = Object.values(post?.contents ?? {});
  const picture = any?.image?.thumb.url;
  return {
    caption: [english?.title ?? any?.title ?? '', german?.title ?? any?.title ?? ''],
    text: [english?.teaser ?? '', german?.teaser ?? ''],
    source: NEWS,
    icon: { type: 'font', char: 'N' },
    ...(picture && { image: { type: 'image', href: picture } }),
    link: `/content/news/post/${post?.id}`,
  };
}
