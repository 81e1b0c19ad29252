/*
 * Describes a menu that is hard to draw, as lines which createMenu turns into the real tree:
 * folders with up to 24 entries, folders in folders, an empty one, titles that are too long or
 * only in French, and links that lead nowhere. Small helpers write the lines, and LINES needs the
 * channels because the first news entry lists them below itself.
 */
import { type Channels, NEWS_PAGES } from '../channels';
import { channelsBelow, createMenu, type Menu, type MenuLine } from '../menu';
import {
  both,
  NINETY_LETTERS,
  ONE_LETTER,
  RIGHT_TO_LEFT,
  TITLES,
  TWELVE_HUNDRED_LETTERS,
  WITHOUT_BLANKS,
} from './words';

const page = (title: string): MenuLine => ({ kind: 'page', title: both(title) });
/**
 * The extras come last and may replace even the title, as the folder of one letter does to add a
 * description in both languages.
 */
const folder = (title: string, below: MenuLine[], more?: Partial<MenuLine>): MenuLine => ({
  kind: 'folder',
  title: both(title),
  below,
  ...more,
});
/**
 * Starts from the first title each time, so folders repeat each other's entries. Past the end of
 * the titles the names are made up, such as "Entry 24".
 */
const pages = (count: number): MenuLine[] =>
  Array.from({ length: count }, (_, index) => page(TITLES[index] ?? `Entry ${index + 1}`));
/**
 * One object that stands at two places in the tree; a change to it would show at both.
 */
const divider: MenuLine = { kind: 'divider', title: both('') };

/** Folders without an address, one in the other: the steps of a path that cannot be told apart by it. */
const nested = (depth: number): MenuLine =>
  depth === 0
    ? page('At the bottom')
    : folder(depth % 2 ? `Level ${depth}` : NINETY_LETTERS, [nested(depth - 1)], { to: '' });

/**
 * nested(7) gives seven folders, one in the other, with a page in the last. Odd depths are called
 * "Level 7", "Level 5" and so on, and the even ones between them share one long title.
 */
const LINES = (channels: Channels): MenuLine[] => [
  { kind: 'news', title: both(RIGHT_TO_LEFT), to: 'company', below: channelsBelow('company', channels) },
  folder('Twenty-four', [
    ...[24, 2, 13, 18, 1].map((count) => folder(`Folder with ${count}`, pages(count))),
    folder('With a line', [page('Above'), divider, page('Below')]),
    divider,
    ...pages(5),
    ...[18, 24, 12].map((count) => folder(`Another with ${count}`, pages(count))),
    ...pages(10),
  ]),
  folder(ONE_LETTER, pages(4), {
    icon: 'a',
    title: [ONE_LETTER, ONE_LETTER, both(TWELVE_HUNDRED_LETTERS)],
    picture: 'table.jpg',
  }),
  folder('Empty', []),
  // The tidy company's page with every block, and its oldest one, in this company's colours.
  page('Brand and templates'),
  page('Sports club'),
  page('Every block'),
  page('Every older widget'),
  page('Right to left'),
  nested(7),
  // Two that lead to the same place.
  { ...page('Twin'), kind: 'link', to: '/settings' },
  { ...page('Other twin'), kind: 'link', to: '/settings' },
  page(WITHOUT_BLANKS),
  { kind: 'news', title: both('News without channels'), to: 'locations' },
  { kind: 'people', title: both(NINETY_LETTERS), icon: 'p' },
  { kind: 'chat', title: both(ONE_LETTER) },
  folder('Only French', pages(3), {
    config: { localization: { fr_FR: { title: 'Vieux dossier que personne n’a traduit' } } },
  }),
  folder('At the far end', [folder('Opens to the left', pages(24)), ...pages(2)]),
  { ...page('Leads nowhere'), kind: 'link', to: '/content/menu/none' },
];

export function createUntidyMenu(origin: string, channels: Channels): Menu {
  const menu = createMenu(origin, LINES(channels), channels, { odd: 4321 });
  // Set after the build, because this news page has no channel from which a count could come. It
  // shows something unread where there is nothing to open.
  menu.unread[NEWS_PAGES.locations?.id ?? ''] = 1;
  return menu;
}
