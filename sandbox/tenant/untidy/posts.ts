/*
 * Makes posts that are hard to lay out: overlong, one-letter and right-to-left titles, a very wide
 * table, a text with many widgets, and posts without text or picture. LINES describes them for the
 * channels odd, updates and pictures, and createPosts turns the descriptions into posts. LINES is
 * a function because the widgets carry channel ids, which are known only at the call. Last, posts
 * that show one of the numbered odd pictures lose the sizes in their contents.
 */
import type { Channels } from '../channels';
import { attachment, film, gallery, widget } from '../markup';
import { createPosts, type Post, type PostLine } from '../posts';
import {
  both,
  NINETY_LETTERS,
  ONE_LETTER,
  RIGHT_TO_LEFT,
  TITLES,
  TWELVE_HUNDRED_LETTERS,
  WITH_ENTITIES,
  WITHOUT_BLANKS,
} from './words';

/** Nobody has this number any more. */
const DELETED = 999;

/**
 * Row 0 gives the headings Month 1 to Month 12; other rows give row * column * 37, so row 2 has
 * 222 at column 3 and 0 at the start. The cells come back as a list, which the caller joins.
 */
const cells = (kind: 'th' | 'td', row: number) =>
  Array.from(
    { length: 12 },
    (_, column) => `<${kind}>${row ? row * column * 37 : `Month ${column + 1}`}</${kind}>`,
  );
/**
 * One heading row and three rows of numbers: row 0 is falsy, which selects th here and the month
 * names in cells.
 */
const WIDE_TABLE = `<table><tbody>${[0, 1, 2, 3]
  .map((row) => `<tr>${cells(row ? 'td' : 'th', row).join('')}</tr>`)
  .join('')}</tbody></table>`;

/**
 * A count of 3 gives team-0.jpg to team-2.jpg, and 0 gives an empty list, as the first title's
 * gallery has.
 */
const pictures = (count: number) => Array.from({ length: count }, (_, index) => `team-${index}.jpg`);

/** Everything that can stand in a text. Each new widget adds itself. */
const everyWidget = ({ odd, updates, empty }: Channels) => [
  gallery('thumbnails', pictures(11)),
  gallery('slideshow', pictures(1)),
  gallery('slideshow', pictures(11)),
  film(NINETY_LETTERS),
  attachment('shift-plan.pdf', WITHOUT_BLANKS),
  attachment('podcast.mp3', ONE_LETTER),
  widget('NewsFeed', NINETY_LETTERS, { 'channel-id': odd?.id, 'show-all-link': WITHOUT_BLANKS }),
  widget('NewsFeed', 'Updates', { 'channel-id': updates?.id, limit: 2, 'primary-media-layout': 'big' }),
  widget('NewsFeed', 'Hidden while it is empty', { 'channel-id': empty?.id, 'hide-if-empty': true }),
  widget('NewsStage', 'Stage', { 'channel-id': odd?.id, 'show-channel-names': true }),
  widget('NewsStage', 'Stage without posts', { 'channel-id': empty?.id }),
  widget('NewsStage', 'Stage without a source', { 'title-all-link': true }),
  widget('NeverBuilt', 'Unknown', {}),
];

/**
 * Each title yields three posts, and the parity of its index varies them. Index 1 repeats the
 * title as teaser and, in updates, as body under a deleted author; index 2 has the long teaser, no
 * body and author 4. The hours start at 3, 30 and 50, so that with five titles the three series do
 * not overlap.
 */
const LINES = (channels: Channels): PostLine[] => [
  {
    channel: 'odd',
    title: both('Every widget'),
    body: everyWidget(channels).map(both),
    author: 1,
    hoursAgo: 1,
  },
  {
    channel: 'odd',
    title: both('A table of twelve columns'),
    teaser: both(TWELVE_HUNDRED_LETTERS),
    body: [both(WIDE_TABLE), both(WITHOUT_BLANKS.repeat(3))],
    picture: 'portrait-tall.jpg',
    caption: both(TWELVE_HUNDRED_LETTERS),
    kicker: both(NINETY_LETTERS),
    author: 3,
    hoursAgo: 2,
  },
  ...TITLES.flatMap((title, index): PostLine[] => [
    // Without a picture, a text or an author; then with a picture that nobody knows the size of.
    { channel: 'odd', title: both(title), author: DELETED, hoursAgo: 3 + index },
    {
      channel: 'odd',
      title: both(title),
      teaser: both(index % 2 ? title : TWELVE_HUNDRED_LETTERS),
      picture: `odd-${index}.jpg`,
      author: 2 + index,
      hoursAgo: 30 + index,
    },
    {
      channel: 'updates',
      title: both(title),
      body: index % 2 ? [both(title)] : undefined,
      gallery: pictures(index),
      author: index % 2 ? DELETED : 4,
      hoursAgo: 50 + index,
    },
  ]),
  { channel: 'pictures', title: both(WITH_ENTITIES), picture: 'odd.jpg', author: DELETED, hoursAgo: 4 },
  { channel: 'pictures', title: both(RIGHT_TO_LEFT), author: 4, hoursAgo: 5 },
];

/**
 * Searches the contents as JSON text, so a picture is found wherever it is mentioned. The slash
 * and the hyphen limit the match to names such as odd-0.jpg and leave out odd.jpg. Renaming those
 * pictures means changing this search, too.
 */
export const createUntidyPosts = (origin: string, channels: Channels): Post[] =>
  createPosts(origin, LINES(channels), channels).map((post) =>
    JSON.stringify(post.contents).includes('/odd-')
      ? { ...post, contents: withoutSizes(post.contents) }
      : post,
  );

/**
 * A replacer that answers undefined drops the key, here at any depth. The result is a new object
 * and the given contents stay as they are. Sizes written inside a string of markup are not
 * touched.
 */
const withoutSizes = (contents: Post['contents']): Post['contents'] =>
  JSON.parse(
    JSON.stringify(contents, (name, value) => (name === 'width' || name === 'height' ? undefined : value)),
  );
