/*
 * Writes one long page of older widgets with unusual settings: missing titles, unknown column
 * layouts, colours that are none, links without an address and widgets without content. The pieces
 * are strings of markup from the shared helpers, joined with line breaks when the module loads.
 * The result has English contents only and goes to the tenant's pages, where it is spread last.
 */
import { card, links, olderWidget, section } from '../pages/olderWidgets';
import type { PageTexts } from '../pages/text';
import { NINETY_LETTERS, ONE_LETTER, RIGHT_TO_LEFT, TWELVE_HUNDRED_LETTERS, WITHOUT_BLANKS } from './words';

/**
 * Three cycles of different length run over the links, so that gaps fall together in changing
 * ways. The first string is empty at 0, 3, 6 and so on, the last one at 0, 5, 10 and so on, and
 * the text repeats after four. Link 0 lacks both, link 3 only the first and link 5 only the last.
 * The first link of each list is therefore the barest.
 */
const many = (count: number) =>
  links(
    ...Array.from({ length: count }, (_, index): [string, string, string] => [
      index % 3 ? 'a' : '',
      [ONE_LETTER, NINETY_LETTERS, WITHOUT_BLANKS, RIGHT_TO_LEFT][index % 4] ?? '',
      index % 5 ? 'halvern.example' : '',
    ]),
  );

/**
 * Both texts go into the markup as they stand, so tags in them would count as tags. An empty
 * description still leaves its element in place.
 */
const texts = (heading: string, description: string) =>
  `<div data-heading=""><h1>${heading}</h1></div><div data-description="">${description}</div>`;

/** Older widgets as nobody would write them today. */
const ODD = [
  olderWidget('HeroImage', { title: NINETY_LETTERS }, {}, texts(NINETY_LETTERS, TWELVE_HUNDRED_LETTERS)),
  olderWidget(
    'HeroImage',
    {},
    {
      'background-image-url': '{media}/image/upload/v1700002000/city-gone.jpg',
      'crop-width': 1600,
      'mobile-zone': 'left',
      'fixed-height-desktop': '40%',
      'fixed-height-mobile': '9em',
    },
    texts(WITHOUT_BLANKS, ''),
  ),
  ...[1, 2, 4, 7, 12].map((count) => olderWidget('QuickLinks', {}, { type: 'tiles' }, many(count))),
  olderWidget(
    'QuickLinks',
    { onCard: true, title: WITHOUT_BLANKS },
    { type: 'list', direction: 'horizontal' },
    many(8),
  ),
  olderWidget('QuickLinks', { title: 'No links' }, { type: 'list' }),
  section(
    '25-25-25-25',
    olderWidget('QuickLinks', {}, { type: 'tiles', 'secondary-column-mode': true }, many(4)),
    olderWidget('QuickLinks', { onCard: true }, { type: 'list' }, many(5)),
    olderWidget('Portfolio', {}, {}, card(WITHOUT_BLANKS, NINETY_LETTERS) + card(ONE_LETTER, '')),
    section('50-50', `<p>${WITHOUT_BLANKS}</p>`, '<p>Columns in a column</p>'),
  ),
  section('17-83', '<p>Columns that nobody knows</p>', '<p>The second</p>'),
  olderWidget(
    'Portfolio',
    { title: 'One' },
    {},
    card(NINETY_LETTERS, TWELVE_HUNDRED_LETTERS, 'javascript:alert(1)', 'plant-store.jpg'),
  ),
  olderWidget('Portfolio', { title: 'None' }),
  olderWidget('StaticContent', { onCard: true }, { 'background-color': 'no colour', design: 2 }),
  olderWidget('Button', {}, { 'bg-color': '#ffe066', 'text-color': 'ffe066' }, NINETY_LETTERS),
  olderWidget('Accordion', { title: 'No panels', onCard: true }),
  olderWidget('Infobox', { onCard: true }, { type: 'danger' }, `<p>${WITHOUT_BLANKS}</p>`),
  olderWidget('VideoBlock', {}),
  olderWidget('CreatePost', { title: 'Nowhere' }),
  olderWidget('ExternalSearchBar', {}, { 'btn-text': NINETY_LETTERS, url: 'javascript:alert(1)' }),
  '<p>The end.</p>',
].join('\n');

/**
 * The key is spelt exactly like the title of the menu page "Every older widget"; change the two
 * together.
 */
export const untidyWidgets: PageTexts = { 'Every older widget': { contents: { en_US: ODD } } };
