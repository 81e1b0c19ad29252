/*
 * Makes twenty film posts out of five titles by repeating them with a part number, and leaves the
 * building of the posts to createPosts. Afterwards it gives them ids of their own kind.
 */
import { objectId } from '../ids';
import { createPosts, type Post, type PostLine } from './posts';

const TITLES: Array<[english: string, german: string]> = [
  ['The crane at sunrise', 'Der Kran bei Sonnenaufgang'],
  ['Forty seconds on the test bench', 'Vierzig Sekunden auf dem Prüfstand'],
  ['How we fold a heat exchanger', 'So falten wir einen Wärmetauscher'],
  ['Lunch run in Leeds', 'Mittagslauf in Leeds'],
  ['The first pump of the day', 'Die erste Pumpe des Tages'],
];
const COUNT = 20;

/** The short films of the company, all in one channel. They stand in no feed. */
export function createShorts(origin: string): Post[] {
  const lines = Array.from({ length: COUNT }, (_, index): PostLine => {
    // Index 7 takes title 7 % 5 = 2 and part 1 + 1 = 2, which gives "How we fold a heat exchanger,
    // 2". The first round has no number.
    const [english, german] = TITLES[index % TITLES.length] as [string, string];
    const part = Math.floor(index / TITLES.length) + 1;
    const title = (text: string) => (part > 1 ? `${text}, ${part}` : text);
    return {
      channel: 'pictures',
      title: [title(english), title(german)],
      film: true,
      author: 3 + index,
      hoursAgo: 5 + 20 * index,
    };
  });
  // The id comes after the spread so that it replaces the one from createPosts.
  return createPosts(origin, lines).map((post, index) => ({ ...post, id: objectId('short', index + 1) }));
}
