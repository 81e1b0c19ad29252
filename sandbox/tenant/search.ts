/** How the company has set up its search, and what lies outside the menus and news: files and connected systems. */

type Texts = [english: string, german: string];

/** What a browser's copy of the company remembers of searching. */
export interface SearchMemory {
  /** The latest first. */
  history: Array<{ id: string; personId: string; query: string }>;
  /** Outside systems at which somebody has signed in. */
  signedInTo: string[];
}

/**
 * Each call returns new arrays, so copies of the company do not share their history. The entry
 * ms365 is the target of the first of the SYSTEMS; atlassian is absent and so begins signed out.
 */
export const createSearchMemory = (): SearchMemory => ({ history: [], signedInTo: ['ms365'] });

/**
 * Goes by position, so English has to come first: ['News', 'Aktuelles'] becomes en_US 'News' and
 * de_DE 'Aktuelles'.
 */
const localized = ([en_US, de_DE]: Texts) => ({ en_US, de_DE });

/**
 * The sorting options are single objects that many sections refer to, so a change made to one
 * through a section would show in the others. Treat them as constants.
 */
const relevance = { title: localized(['Relevance', 'Relevanz']), key: 'relevance', asc: false };
const newest = { title: localized(['Newest first', 'Neueste zuerst']), key: 'recent', asc: false };
/**
 * Ascending, unlike the other two, so that names run from A. The people section offers it in place
 * of the newest first.
 */
const byName = { title: localized(['Name', 'Name']), key: 'alphabetical', asc: true };

/** "{0}" stands for the title of the section. */
const TEXTS: Record<string, Texts> = {
  title: ['Search', 'Suche'],
  searchBy: ['Show', 'Anzeigen'],
  allResults: ['All results', 'Alle Ergebnisse'],
  integrations: ['Connected systems', 'Verbundene Systeme'],
  showAll: ['Show all in {0}', 'Alles aus {0} anzeigen'],
  showAllResults: ['Show all from {0}', 'Alles aus {0} anzeigen'],
  flyoutShowAll: ['Show all results', 'Alle Ergebnisse anzeigen'],
  flyoutTopResults: ['Top results', 'Beste Treffer'],
  flyoutPeopleResults: ['People', 'Personen'],
  flyoutIntegrationResults: ['In connected systems', 'In verbundenen Systemen'],
};

/**
 * Picks one language out of all TEXTS and keeps the names: textsIn(1).title is 'Suche'. The
 * placeholder {0} is passed on unfilled, so whoever shows the text has to put in the title.
 */
const textsIn = (position: 0 | 1) =>
  Object.fromEntries(Object.entries(TEXTS).map(([name, texts]) => [name, texts[position]]));

/**
 * The last argument is spread over the defaults and replaces them whole. People get a page size of
 * 12 instead of 10, forms are switched off with enabled, and the empty sortingOptions of apps
 * leave no choice of order at all, since arrays are not merged.
 */
const section = (id: string, title: Texts, metaType: string, more: Record<string, unknown> = {}) => ({
  id,
  enabled: true,
  title: localized(title),
  metaTypes: [metaType],
  displayType: 'standard',
  pageSize: 10,
  sortingOptions: [relevance, newest],
  ...more,
});

/**
 * Reads SYSTEMS, a constant declared further down. That works because the body runs only on a
 * call; calling it while this module is still loading, above SYSTEMS, would throw. Sections of
 * connected systems are derived, so a new entry in SYSTEMS gets one without a change here. Their
 * orderId starts again at 1, apart from the internal sections: ms365 gets 1 and atlassian 2.
 */
export const searchSettings = (origin: string) => ({
  general: {
    showFlyout: true,
    redirectUrl: '',
    redirectUrlMobile: '',
    localizations: { en_US: textsIn(0), de_DE: textsIn(1) },
  },
  internalSections: [
    section('news', ['News', 'Aktuelles'], 'post', { orderId: 1, datePrefix: 'published' }),
    section('people', ['People', 'Personen'], 'user', {
      orderId: 2,
      displayType: 'people',
      pageSize: 12,
      sortingOptions: [relevance, byName],
    }),
    section('pages', ['Pages', 'Seiten'], 'installation', { orderId: 3, datePrefix: 'updated' }),
    section('forms', ['Forms', 'Formulare'], 'form', { orderId: 4, enabled: false }),
    section('files', ['Files', 'Dateien'], 'files', { orderId: 5, datePrefix: 'updated' }),
    section('apps', ['Apps', 'Apps'], 'launchpadApp', {
      orderId: 6,
      displayType: 'apps',
      sortingOptions: [],
    }),
  ],
  integrationSections: Object.values(SYSTEMS).map(({ target, type, title }, index) =>
    section(target, title, type, {
      orderId: index + 1,
      searchable: true,
      integration: target,
      datePrefix: 'updated',
      iconUrl: `${origin}/api/media/halvern/image/upload/v1700000300/app-${target}.png`,
    }),
  ),
});

/**
 * The ids of the types are the meta types of the sections, not the section ids: news is found
 * under post, and the atlassian section under confluence. Unlike searchSettings this is built
 * once, when the module loads, so all users share one object and localized has to be declared
 * above it.
 */
export const SEARCH_DISCOVERY = {
  types: [
    { id: 'post', filters: ['newsChannel', 'author', 'hashtag', 'updatedAt'] },
    { id: 'user', filters: [] },
    { id: 'installation', filters: ['plugins', 'excludePlugins', 'updatedAt'] },
    { id: 'files', filters: ['mimeTypeCategory', 'uploadedAt'] },
    { id: 'launchpadApp', filters: [] },
    { id: 'ms365', filters: ['updatedAt'] },
    { id: 'confluence', filters: [] },
  ],
  filters: {
    author: { id: 'author', title: localized(['Author', 'Autorin oder Autor']) },
    newsChannel: { id: 'newsChannel', title: localized(['Channel', 'Kanal']) },
    hashtag: { id: 'hashtag', title: localized(['Hashtag', 'Hashtag']) },
    mimeTypeCategory: { id: 'mimeTypeCategory', title: localized(['File type', 'Dateityp']) },
    updatedAt: { id: 'updatedAt', title: localized(['Changed', 'Geändert']) },
    uploadedAt: { id: 'uploadedAt', title: localized(['Uploaded', 'Hochgeladen']) },
  },
};

/**
 * The target names the system and the type names what it finds. They are equal for ms365, but the
 * second system has the target atlassian and the type confluence, so neither can stand in for the
 * other.
 */
export interface OutsideSystem {
  /**
   * Becomes the id and the integration of the search section and part of its icon's file name, as
   * in app-atlassian.png. It also equals the key in SYSTEMS.
   */
  target: string;
  /** The search type of its hits. */
  type: string;
  /**
   * English first, because searchSettings passes the pair on to localized, which goes by position.
   */
  title: Texts;
  features: string[];
  /**
   * Documents carry an age in days instead of a date, so they do not grow old as time passes. A
   * date has to be counted back from the present when one is needed.
   */
  documents: Array<{ title: string; text: string; daysAgo: number }>;
}

/**
 * Has to stand above SYSTEMS, which calls it while the module loads: a constant cannot be used
 * before its line has run. Within this module the name hides the browser's global document.
 */
const document = (title: string, text: string, daysAgo: number) => ({ title, text, daysAgo });

/** Everybody's account at the first is connected, nobody's yet at the second. */
export const SYSTEMS: Record<string, OutsideSystem> = {
  ms365: {
    target: 'ms365',
    type: 'ms365',
    title: ['Microsoft 365', 'Microsoft 365'],
    features: ['search', 'filesWidget'],
    documents: [
      document('Heat pump HP-9 data sheet.pdf', 'Output, noise and refrigerant of the HP-9 heat pump.', 12),
      document('Heat pump HP-9 wiring.vsdx', 'Wiring of the heat pump for the service team.', 30),
      document('R&D budget 2027.xlsx', 'What research and development plans to spend, by project.', 3),
      document('Shift plan hall 3.xlsx', 'Early, late and night shifts of hall 3 until the end of March.', 1),
      document('Safety briefing.pptx', 'Slides for the yearly safety briefing in the plants.', 90),
      document('Trade fair stand.pptx', 'Plan and budget of the stand in Frankfurt.', 45),
    ],
  },
  atlassian: {
    target: 'atlassian',
    type: 'confluence',
    title: ['Confluence', 'Confluence'],
    features: ['search'],
    documents: [
      document(
        'Heat pump firmware: release notes',
        'What each version of the heat pump firmware changes.',
        4,
      ),
      document('R&D: how we test', 'Test benches, norms and who to ask in R&D.', 20),
      document('Fault codes explained', 'Every fault code with its cause and the part to change.', 60),
      document('On-call handbook', 'Who answers at night, and how to hand over.', 7),
    ],
  },
};

/**
 * Only the text comes in two languages; the name is the same in both.
 */
interface StoredFile {
  name: string;
  /**
   * The function file takes its parameter type from here, so a further category has to be added in
   * this place alone.
   */
  category: 'document' | 'audio' | 'video';
  text: Texts;
  daysAgo: number;
}

/** Files that editors have put into posts and pages. */
export const STORED_FILES: StoredFile[] = [
  file('Shift plan.pdf', 'document', ['All halls, all shifts', 'Alle Hallen, alle Schichten'], 2),
  file(
    '50% off in the staff shop.pdf',
    'document',
    [
      'Price list: tools and thermostats at half price',
      'Preisliste: Werkzeug und Thermostate zum halben Preis',
    ],
    5,
  ),
  file('R&D roadmap.pdf', 'document', ['What comes after the HP-9', 'Was nach der HP-9 kommt'], 16),
  file('How a pump should sound.mp3', 'audio', ['Podcast from the test bench', 'Podcast vom Prüfstand'], 40),
  file('Wind park Malmö.webm', 'video', ['A flight over the turbines', 'Ein Flug über die Windräder'], 70),
  file('Travel policy.pdf', 'document', ['Trains, hotels, daily rates', 'Bahn, Hotels, Tagessätze'], 200),
];

/**
 * Hoisted as a function declaration, which lets STORED_FILES call it from above. Rewritten as a
 * constant arrow function it would have to move up.
 */
function file(name: string, category: StoredFile['category'], text: Texts, daysAgo: number): StoredFile {
  return { name, category, text, daysAgo };
}
