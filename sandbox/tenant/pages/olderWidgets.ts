/*
 * Writes a page out of widgets in the older notation, where a widget is a div whose data-widget
 * attributes hold its type and settings. olderWidget makes such a div, and section, links and card
 * build the markup that goes inside one. Since content is a plain string, widgets nest by passing
 * the result of one call as the content of another. write lays out the whole page for one set of
 * texts and runs once for each language while the module loads, so the constants it uses have to
 * be defined before olderWidgetsPage.
 */
import { objectId } from '../../ids';
import { CHANNELS, NEWS_PAGES } from '../channels';
import { filmAddress, posterAddress } from '../markup';
import { pluginInstallation } from '../plugins';
import { both, file, type PageText, panel, picture } from './text';

/**
 * Makes a value fit for a double-quoted attribute. The ampersand has to go first: the other way
 * round, a quote would become &quot; and then &amp;quot;. Numbers and booleans become their text,
 * so true is written as "true".
 */
const escaped = (value: unknown) => String(value).replaceAll('&', '&amp;').replaceAll('"', '&quot;');

/**
 * What a widget can have besides its own options. These become attributes without the conf-
 * prefix, apart from more, which is put into the tag as it stands.
 */
interface Traits {
  /**
   * Plain text rather than markup, because it ends up escaped in an attribute.
   */
  title?: string;
  link?: string;
  /**
   * Leave it out for a widget that is not on a card: undefined drops the attribute, while false
   * would be written as "false".
   */
  onCard?: boolean;
  /** Whatever else stands on the element. */
  more?: string;
}

/** A widget as editors wrote it before there were blocks. */
export function olderWidget(
  name: string,
  { title = '', link = '', onCard, more = '' }: Traits,
  options: Record<string, unknown> = {},
  content = '',
): string {
  // Only the video block has a path of its own. Any other name gets the widgets path without a
  // check, which is how the made-up 'Gone' can be written too.
  const path = name === 'VideoBlock' ? 'corvantel.content.video' : 'corvantel.content.widgets';
  // Options get the prefix conf-, which keeps them apart from the attributes above: the option
  // type of QuickLinks becomes data-widget-conf-type and leaves data-widget-type alone. A Section
  // with the grid 66-33 thus carries data-widget-type="Section" and
  // data-widget-conf-grid-type="66-33".
  const attributes = Object.entries({
    src: `internal://${path}.${name}`,
    type: name,
    title,
    'title-link': link,
    'on-card': onCard,
    ...Object.fromEntries(Object.entries(options).map(([option, value]) => [`conf-${option}`, value])),
  });
  // Compares with undefined and the empty string instead of testing for truth, because 0 and false
  // are real settings: crop-origin-x: 0 has to arrive as "0". An id looked up with ?. that finds
  // nothing gives undefined, so its attribute is missing instead of reading "undefined".
  const written = attributes.filter(([, value]) => value !== undefined && value !== '');
  // Only the attribute values are escaped. more and content go in unchanged, otherwise nested
  // widgets would turn into visible text.
  return `<div ${written.map(([attribute, value]) => `data-widget-${attribute}="${escaped(value)}"`).join(' ')} ${more}>${content}</div>`;
}

/**
 * Gives an address that still holds the {media} mark; 'hills-bike.jpg' becomes
 * {media}/image/upload/v1700002000/hills-bike.jpg.
 */
const image = (name: string) => `{media}/image/upload/v1700002000/${name}`;
/**
 * One div for each text, so the number of arguments decides the number of columns.
 */
const columns = (...texts: string[]) => texts.map((text) => `<div>${text}</div>`).join('\n');
/**
 * Pass as many texts as the grid has parts: two for 66-33, three for 33-33-33. Widgets that share
 * a column are joined with + into one argument; as separate arguments they would each open a
 * column.
 */
export const section = (grid: string, ...texts: string[]) =>
  olderWidget('Section', {}, { 'grid-type': grid }, columns(...texts));

/**
 * A dot in the sign tells a file name from a character of the icon font: 'app-places.png' becomes
 * an img, 'p' a span with that letter. Both are hidden from screen readers, as the title beside
 * them already names the link.
 */
export const links = (...entries: Array<[sign: string, title: string, address: string]>) =>
  `<ul>${entries
    .map(([sign, title, address]) => {
      const icon = sign.includes('.')
        ? `<img class="custom-icon-image" aria-hidden="true" src="${image(sign)}">`
        : `<span class="icon we-icon" aria-hidden="true">${sign}</span>`;
      return `<li>${icon}<a href="${address}" data-title="${title}" tabindex="0">${title}</a></li>`;
    })
    .join('')}</ul>`;

/**
 * A missing picture or address is an empty string, and && then yields that empty string, so the
 * crop or link attributes vanish. data-panel-image itself stays, with an empty value. Passing
 * undefined has the same effect, since the defaults step in. With a picture, the crop covers 1600
 * by 900 from the top left corner.
 */
export const card = (title: string, text: string, address = '', sign = '') =>
  `<div data-panel="" data-panel-image="${sign && image(sign)}"${sign && ' data-panel-crop-width="1600" data-panel-crop-height="900" data-panel-crop-origin-x="0" data-panel-crop-origin-y="0"'}${address && ` data-panel-link="${address}"`}><div data-panel-title="">${title}</div><div data-panel-description=""><p>${text}</p></div></div>`;

/**
 * The words of one language version. Those used as widget titles are escaped by olderWidget; those
 * used as content go in as markup.
 */
interface Texts {
  hero: [title: string, text: string];
  /**
   * The double braces are no template expression here, so the mark for the first name reaches the
   * page text unchanged.
   */
  welcome: string;
  about: string;
  inside: string;
  join: string;
  news: string;
  /**
   * The position counts, not the wording: write pairs the five labels with fixed addresses, so
   * both languages need the same order.
   */
  links: [string, string, string, string, string];
  /**
   * May be of any length, but write has pictures only for the first three.
   */
  sports: Array<[title: string, text: string]>;
  offers: string;
  questions: string;
  /**
   * Plain answers without paragraph tags, because write adds them around each one.
   */
  answers: Array<[question: string, answer: string]>;
  files: string;
  first: string;
  /**
   * Appears twice, as the text of the info box and as the description of the first file.
   */
  rule: string;
  more: string;
  write: string;
  /**
   * Stands as a paragraph below the video, outside the widget but in the same column.
   */
  film: string;
  /**
   * Serves as both the title and the placeholder of the search bar.
   */
  search: string;
  /**
   * Titles two plugin widgets, the poll and the one whose installation has the number 999.
   */
  cover: string;
  contact: string;
}

/**
 * Addresses, pictures and settings are fixed in here, so a change to them reaches both languages,
 * while a new text needs an entry in each.
 */
function write(texts: Texts): string {
  const [calendar, places, team, shop, help] = texts.links;
  // Built once and used twice, as a list in the narrow column and as tiles below it, so both
  // always show the same links.
  const tiles = links(
    ['', calendar, '/pages'],
    ['app-places.png', places, '{page:Visitors}'],
    ['p', team, 'https://club.halvern.example/team'],
    ['', shop, 'https://club.halvern.example/shop'],
    ['@', help, 'mailto:club@halvern.example'],
  );
  // The order of this array is the order on the page. The offers show how cards vary by index:
  // entry 0 has a link and a picture, entry 1 only a picture, entry 2 both again. Entry 3 has
  // neither, because the picture list ends at index 2 and gives undefined, and entry 4 has a link
  // alone.
  return [
    olderWidget(
      'HeroImage',
      {},
      {
        'background-image-url': image('hills-forest.jpg'),
        'crop-origin-x': 0,
        'crop-origin-y': 100,
        'crop-width': 1600,
        'crop-height': 534,
        'mobile-zone': 40,
        'background-overlay-color': 'rgba(8, 64, 58, 0.45)',
      },
      `<div data-heading="">${texts.hero[0]}</div><div data-description="">${texts.hero[1]}</div>`,
    ),
    olderWidget('StaticContent', {}, {}, `<p>${texts.welcome}</p>`),
    section(
      '66-33',
      olderWidget('StaticContent', {}, {}, `<p>${texts.about}</p>${picture('team-kassel.jpg', '')}`) +
        olderWidget(
          'Button',
          { more: 'style="text-align: center;"' },
          { href: 'https://club.halvern.example/' },
          texts.join,
        ),
      olderWidget('QuickLinks', { onCard: true }, { type: 'list', design: 2 }, tiles) +
        olderWidget(
          'UserProfile',
          { title: texts.contact, onCard: true },
          { 'user-id': objectId('user', 2) },
        ),
    ),
    olderWidget(
      'QuickLinks',
      {},
      { type: 'tiles', design: 2, 'tile-bg-color': '#e9f3f1', 'tile-text-color': '#171719' },
      tiles,
    ),
    olderWidget(
      'Portfolio',
      { title: texts.offers },
      {},
      texts.sports
        .map(([title, text], index) =>
          card(
            title,
            text,
            index % 2 ? '' : '{page:Learning}',
            ['team-run.jpg', 'hills-bike.jpg', 'home-yoga.jpg'][index],
          ),
        )
        .join(''),
    ),
    olderWidget(
      'StaticContent',
      { title: texts.news, onCard: true },
      { design: 2, 'background-color': '#eef6f3' },
      `<p>${texts.inside}</p>${olderWidget('NewsFeed', {}, { 'channel-id': CHANNELS.company?.id, limit: 2, design: 2 })}`,
    ),
    section(
      '33-33-33',
      olderWidget(
        'Infobox',
        { onCard: true },
        { type: 'idea' },
        `<h1>${texts.first}</h1><p>${texts.rule}</p>`,
      ),
      olderWidget('VideoBlock', {}, { url: filmAddress(), 'thumbnail-url': posterAddress() }) +
        `<p>${texts.film}</p>`,
      olderWidget(
        'Navigation',
        { title: texts.more },
        { 'root-id': '', 'show-icons': true, 'expandable-folders': true, 'highlight-current-page': true },
      ),
    ),
    olderWidget(
      'Accordion',
      { title: texts.questions, onCard: true },
      { 'expand-first-by-default': true },
      texts.answers.map(([question, answer]) => panel(question, `<p>${answer}</p>`)).join(''),
    ),
    olderWidget(
      'FileList',
      { title: texts.files, onCard: true },
      { 'show-heading': true },
      `<ul>${file('shift-plan.pdf', 'pdf', '2026-11-03T09:00:00', texts.rule)}${file('letter.docx', 'docx', '2026-09-21T09:00:00')}</ul>`,
    ),
    olderWidget('CreatePost', { title: texts.write }, { 'channel-id': CHANNELS.company?.id, type: 'field' }),
    olderWidget(
      'Plugin',
      { title: texts.cover, onCard: true },
      { 'installation-id': pluginInstallation('poll'), height: 300 },
    ),
    olderWidget(
      'ExternalSearchBar',
      { title: texts.search },
      { url: '/sandbox/club/results', placeholder: texts.search, 'btn-text': 'Go' },
    ),
    // Only companies that have asked for it see this one.
    olderWidget(
      'ExternalScript',
      {},
      { 'script-src': '/sandbox/club/score.js' },
      '<p class="club-score">0 : 0</p>',
    ),
    // These show nothing until the company's HR and ticket systems are connected.
    ...['ServiceNow', 'ShortVideos', 'UserAbsence', 'UserPayslips'].map((name) => olderWidget(name, {})),
    // Sources that have nothing, or are gone.
    olderWidget('NewsStage', {}, { 'newspage-id': NEWS_PAGES.locations?.id, 'hide-if-empty': true }),
    olderWidget('Plugin', { title: texts.cover }, { 'installation-id': objectId('plugin', 999) }),
    olderWidget('UserProfile', { onCard: true }, { 'user-id': objectId('user', 999) }),
    olderWidget('FileList', {}, {}),
    olderWidget('Gone', { title: 'Gone' }),
  ].join('\n');
}

/** Written years ago and changed by many: every widget of the older kind, in columns and alone. */
export const olderWidgetsPage: PageText = both(
  write({
    hero: ['Move with us', 'The sports club of everybody at Halvern'],
    welcome:
      'Hello {{user.profile.firstName}}, we have 640 members, eleven sports and one rule: whoever comes, plays.',
    about:
      'The club was founded by the night shift in 1974, with one ball. Today you find us in all our towns. <a href="{page:Health}">Your health insurance</a> may pay a part of the fee.',
    inside: 'What the club writes, and what is written about it:',
    join: 'Join the club',
    news: 'From the club',
    links: ['Calendar', 'Places', 'Team', 'Shirts', 'Write to us'],
    sports: [
      ['Running', 'Tuesdays at 17.00, from gate 2. There are three groups, and nobody is left behind.'],
      ['Cycling', 'Sundays, when it does not rain.'],
      ['Yoga', 'In the canteen, after the tables have been put away.'],
      ['Chess', 'It counts.'],
      ['Table tennis', 'Every break.'],
    ],
    offers: 'What we offer',
    questions: 'Before you come',
    answers: [
      ['What does it cost?', 'Four euros a month. Apprentices pay nothing.'],
      ['May I bring my children?', 'Yes, they may even win.'],
    ],
    files: 'To print',
    first: 'The first time is free',
    rule: 'Bring water and shoes that do not leave marks.',
    more: 'More pages',
    write: 'Tell the others',
    film: 'Our tower run in Malmö',
    search: 'Search the club’s results',
    cover: 'Vote',
    contact: 'Your contact',
  }),
  write({
    hero: ['Beweg dich mit uns', 'Der Sportverein für alle bei Halvern'],
    welcome:
      'Hallo {{user.profile.firstName}}, wir haben 640 Mitglieder, elf Sportarten und eine Regel: Wer kommt, spielt mit.',
    about:
      'Die Nachtschicht hat den Verein 1974 gegründet, mit einem Ball. Heute gibt es uns in allen unseren Städten. <a href="{page:Health}">Ihre Krankenkasse</a> übernimmt vielleicht einen Teil des Beitrags.',
    inside: 'Was der Verein schreibt und was über ihn geschrieben wird:',
    join: 'Mitglied werden',
    news: 'Aus dem Verein',
    links: ['Terminkalender', 'Sportstätten', 'Ansprechpersonen', 'Vereinskleidung', 'Schreiben Sie uns'],
    sports: [
      ['Laufen', 'Dienstags um 17 Uhr ab Tor 2. Es gibt drei Gruppen, und niemand bleibt zurück.'],
      ['Radfahren', 'Sonntags, wenn es nicht regnet.'],
      ['Yoga', 'In der Kantine, wenn die Tische weggeräumt sind.'],
      ['Schach', 'Zählt auch.'],
      ['Tischtennis', 'In jeder Pause.'],
    ],
    offers: 'Was wir anbieten',
    questions: 'Bevor Sie kommen',
    answers: [
      ['Was kostet das?', 'Vier Euro im Monat. Auszubildende zahlen nichts.'],
      ['Darf ich meine Kinder mitbringen?', 'Ja, sie dürfen sogar gewinnen.'],
    ],
    files: 'Zum Ausdrucken',
    first: 'Das erste Mal ist frei',
    rule: 'Bringen Sie Wasser mit und Schuhe, die nicht abfärben.',
    more: 'Weitere Seiten',
    write: 'Sagen Sie es den anderen',
    film: 'Unser Turmlauf in Malmö',
    search: 'Ergebnisse des Vereins suchen',
    cover: 'Abstimmung',
    contact: 'Ihr Kontakt',
  }),
);
