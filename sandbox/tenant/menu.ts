/*
 * Turns a short nested list of lines into the full tree of a company's menu, with ids, levels,
 * addresses and texts in two languages, and keeps the counts of unread posts beside it. createMenu
 * has createNodes build the tree, then translates the counts from channel keys to node ids. The
 * tree carries no markers of its own: markUnread lays them over a copy each time it is called, so
 * a count can change without the tree being rebuilt. Many ids come from a running number, which
 * makes the order of the lines part of the result.
 */
import { objectId } from '../ids';
import { BRANCH_ID } from './branch';
import { CHANNELS, type Channels, NEWS_PAGES } from './channels';
import { CHAT_ID } from './conversations';
import { type PluginLine, pluginEntry, pluginInstallation } from './plugins';

/**
 * The children appear three times: as a total, as data and as a list of ids. createNodes fills all
 * three from one array, so code that adds or removes a node later has to change them together.
 */
export interface MenuNode {
  id: string;
  etag: string;
  entityType: string;
  nodeType: 'folder' | 'installation' | 'internal-page' | 'divider';
  level: number;
  parentID: string;
  pluginID?: string;
  /**
   * News pages carry this in place of pluginID, and publicNodes recognises them by it.
   */
  restrictedPluginID?: string;
  installationID?: string;
  contentType?: string;
  sidebarChannelList?: 'always' | 'never' | 'active';
  feedTypes?: string[];
  dashboardChannelPostLimit?: number;
  target: { url: string; mobile?: { enforceNewWindow?: boolean; iosNavbar?: boolean; basicAuth?: boolean } };
  config: {
    icon?: string;
    showInToolbar?: boolean;
    toolbarPosition?: number;
    logo?: { icon: { url: string }; original: { url: string; width: number; height: number } };
    localization: Record<
      string,
      { title: string; shortTitle?: string; description?: string; image?: { compact: { url: string } } }
    >;
  };
  /**
   * Set on the copies that markUnread returns, and left out where nothing is unread.
   */
  unreadMarker?: UnreadMarker;
  children: { total: number; data: MenuNode[] };
  childrenIds: string[];
}

interface UnreadMarker {
  id: string;
  ref: string;
  /**
   * At most 9. For a higher count hasMore is true, so 12 unread posts become 9 and more.
   */
  number: number;
  hasMore: boolean;
  present: boolean;
  links: { delete: { href: string; method: string } };
}

export interface Menu {
  etag: number;
  nodes: MenuNode[];
  /** How many posts a channel's node has that the person has not read. */
  unread: Record<string, number>;
  /** Visitors see the news, too. */
  isPublic: boolean;
}

/**
 * English stands before German in the description as well, because createNodes picks its text by
 * position 0 or 1.
 */
type Title = [english: string, german: string, description?: [english: string, german: string]];

/** One line of the menu as it is written here; ids, levels and addresses follow from its place. */
export interface MenuLine {
  title: Title;
  icon?: string;
  /**
   * Decides how the id, the address and the plugin fields of the node are made, and what "to"
   * means.
   */
  kind: 'page' | 'link' | 'plugin' | 'channel' | 'folder' | 'news' | 'people' | 'chat' | 'divider';
  /** The address of a link, or the key of a plugin, channel or news page. Folders need none. */
  to?: string;
  /**
   * Built depth first, right after the line itself, so these lines take their running numbers
   * before the next sibling does.
   */
  below?: MenuLine[];
  /** The file of a picture that shows what a folder is about. */
  picture?: string;
  hasLogo?: boolean;
  /**
   * Spread last into the config of the node, so it wins over the icon, logo and texts that come
   * from the other fields. createNodes uses it to give the top lines their toolbar settings.
   */
  config?: Partial<MenuNode['config']>;
  /** Of a page to which other parts of the company lead. */
  number?: number;
}

/**
 * Far above the running numbers, which start at 1, so the two do not meet. Being fixed, it lets
 * payslipsPath be worked out without building a menu, and the address stays the same when lines
 * are added above the page.
 */
const PAYSLIPS = 900;
/** What everybody has earned, for them alone. */
export const payslipsPath = `/content/page/${objectId('menu', PAYSLIPS)}`;

/**
 * Has no "to": the address of a page follows from its id.
 */
const page = (english: string, german: string, description?: [string, string]): MenuLine => ({
  kind: 'page',
  title: [english, german, description],
});
const plugin = (english: string, german: string, to: string): MenuLine => ({
  kind: 'plugin',
  title: [english, german],
  to,
});
const link = (english: string, german: string, to: string): MenuLine => ({
  kind: 'link',
  title: [english, german],
  to,
});
/**
 * Takes just the description and the picture from the last argument. A logo or a fixed number is
 * spread onto a line instead, as for the payslips page.
 */
const folder = (
  english: string,
  german: string,
  icon: string,
  below: MenuLine[],
  more?: Partial<MenuLine> & { about?: [string, string] },
): MenuLine => ({
  kind: 'folder',
  title: [english, german, more?.about],
  icon,
  below,
  picture: more?.picture,
});

/** The channels of a news page as entries below it. */
export const channelsBelow = (page: string, channels: Channels): MenuLine[] =>
  Object.values(channels)
    .filter(({ newsPage }) => newsPage === page)
    .map(({ key, title }) => ({ kind: 'channel', title, to: key }));

/**
 * Shared by all menus that are built without lines of their own; createNodes copies the top lines
 * rather than changing them. A line without a number of its own, put in the middle, moves the ids
 * of the counted lines after it.
 */
const MENU: MenuLine[] = [
  {
    kind: 'news',
    title: ['News', 'Aktuelles', ['What moves Halvern', 'Was Halvern bewegt']],
    icon: 'N',
    to: 'company',
    below: channelsBelow('company', CHANNELS),
  },
  folder('Work', 'Arbeiten', 'a', [
    page('Safety', 'Arbeitssicherheit', [
      'Protective gear, emergency numbers, accidents',
      'Schutzausrüstung, Notrufnummern, Unfälle',
    ]),
    folder('Service handbook', 'Servicehandbuch', 'j', [
      page('Commissioning', 'Inbetriebnahme'),
      page('Refrigerant handling', 'Umgang mit Kältemittel'),
      page('Fault codes', 'Fehlercodes'),
      page('Spare parts', 'Ersatzteile'),
      page('Warranty cases', 'Garantiefälle'),
    ]),
    page('Quality', 'Qualität'),
    page('Shift plans', 'Schichtpläne'),
    page('Company cars', 'Dienstwagen'),
    page('Business travel', 'Dienstreisen'),
    page('Expenses', 'Spesen'),
    page('Purchasing', 'Einkauf'),
    page('Meeting rooms', 'Besprechungsräume'),
    page('Printing', 'Drucken'),
    page('IT help', 'IT-Hilfe'),
    page('Data protection', 'Datenschutz'),
    page('Brand and templates', 'Marke und Vorlagen'),
    page('Trade fairs', 'Messen'),
    page('Environment', 'Umwelt'),
    page('Energy at our plants', 'Energie in unseren Werken'),
    page('Ideas wanted', 'Ideen gesucht'),
    page('Visitors', 'Besuch'),
    page('Lost and found', 'Fundsachen'),
    plugin('Poll', 'Umfrage', 'poll'),
    plugin('Print shop', 'Druckerei', 'printshop'),
    plugin('Machines today', 'Maschinen heute', 'embed'),
    plugin('Weather', 'Wetter', 'link'),
    link('Ticket system', 'Ticketsystem', 'https://tickets.halvern.example/'),
  ]),
  folder('People', 'Menschen', 'p', [
    { kind: 'people', title: ['Who is who', 'Wer ist wer'], icon: 'p' },
    page('Organisation', 'Organisation'),
    page('Works council', 'Betriebsrat'),
    page('Apprentices', 'Ausbildung'),
    page('Learning', 'Weiterbildung'),
    link('Journeys', 'Journeys', '/journey-navigator'),
    page('Open positions', 'Offene Stellen'),
  ]),
  folder(
    'Benefits',
    'Leistungen',
    'o',
    [
      page('Pension', 'Altersvorsorge'),
      page('Bike leasing', 'Fahrradleasing'),
      { ...page('Heat pumps for staff', 'Wärmepumpen für Mitarbeitende'), hasLogo: true },
      page('Health', 'Gesundheit'),
      page('Sports club', 'Sportverein'),
      page('Canteen menu', 'Speiseplan'),
      { ...page('Payslips', 'Gehaltsabrechnungen'), number: PAYSLIPS },
    ],
    {
      about: [
        'What Halvern adds to your pay: from the company pension to your own heat pump at cost price.',
        'Was Halvern zusätzlich bietet: von der Betriebsrente bis zur eigenen Wärmepumpe zum Selbstkostenpreis.',
      ],
      picture: 'table.jpg',
    },
  ),
  {
    kind: 'news',
    title: ['Locations', 'Standorte'],
    icon: 'i',
    to: 'locations',
    below: channelsBelow('locations', CHANNELS),
  },
  { kind: 'chat', title: ['Chat', 'Chat'], icon: '\ue90c' },
];

/**
 * Keyed by channel. The 12 is more than a marker shows, so it comes out as 9 with hasMore set.
 */
const UNREAD = { company: 2, workshop: 1, kassel: 12 };

/**
 * Lines and channels belong together: a channel line finds its channel by key in the record given
 * here. Whoever passes other channels therefore needs lines made from them, and counts with their
 * keys.
 */
export function createMenu(
  origin: string,
  lines = MENU,
  channels = CHANNELS,
  counts: Record<string, number> = UNREAD,
): Menu {
  const nodes = createNodes(origin, lines, channels);
  // Just the second level, where channels stand below their news pages. The search for counts does
  // not reach deeper nodes.
  const children = nodes.flatMap((node) => node.children.data);
  const unread = Object.entries(counts).map(([key, count]) => {
    const node = children.find(({ installationID }) => installationID === channels[key]?.id);
    // A channel that has no node on that level keeps its count under its key.
    return [node?.id ?? key, count];
  });
  return { etag: 1, nodes, unread: Object.fromEntries(unread), isPublic: false };
}

/**
 * The node's own count plus those of its direct children, not of deeper ones. A news page above
 * channels with 2 and 1 unread posts shows 3, while each channel shows its own.
 */
const countUnread = ({ unread }: Menu, node: MenuNode): number =>
  node.children.data.reduce((sum, child) => sum + (unread[child.id] ?? 0), unread[node.id] ?? 0);

/** The menu with the counts of this moment. */
export function markUnread(menu: Menu, origin: string, nodes = menu.nodes): MenuNode[] {
  // Returns new nodes and leaves those of the menu untouched, so old markers cannot pile up in the
  // tree.
  return nodes.map((node) => {
    const count = countUnread(menu, node);
    const marker: UnreadMarker = {
      id: `unread-${node.id}`,
      ref: `unread-${node.id}`,
      number: Math.min(count, 9),
      hasMore: count > 9,
      present: true,
      links: { delete: { href: `${origin}/api/menu/${node.id}/unread`, method: 'DELETE' } },
    };
    // The same for the level below. The recursion ends at a node without children, where there is
    // nothing to map.
    const data = markUnread(menu, origin, node.children.data);
    // With a count of 0 the condition is false, and spreading false adds no field.
    return { ...node, ...(count > 0 && { unreadMarker: marker }), children: { ...node.children, data } };
  });
}

/**
 * Looks at the top level and returns the news pages with everything below them, without unread
 * markers. A menu that is not public gives an empty list.
 */
export const publicNodes = ({ nodes, isPublic }: Menu): MenuNode[] =>
  isPublic ? nodes.filter(({ restrictedPluginID }) => restrictedPluginID === 'news') : [];

function createNodes(origin: string, lines: MenuLine[], channels: Channels): MenuNode[] {
  // One counter for the whole tree, starting anew with each menu, so the same lines get the same
  // numbers every time.
  let number = 0;
  const build = (line: MenuLine, parentID: string, level: number): MenuNode => {
    const isNews = line.kind === 'news';
    // A news line whose key matches no news page gets a counted id like other lines.
    const newsPage = isNews ? NEWS_PAGES[line.to ?? ''] : undefined;
    // False for all other kinds, which switches off the plugin fields further down.
    const plugin = line.kind === 'plugin' && (line.to as PluginLine['id']);
    // The others keep their numbers, by which tests know them.
    const id = plugin ? pluginEntry(plugin) : (newsPage?.id ?? objectId('menu', line.number ?? ++number));
    // Comes after the id, which the children need as their parent. The counter has then moved on
    // to the last line below. Pages and links read it again for their installation id, and get
    // their own number because they have no lines below them.
    const children = (line.below ?? []).map((child) => build(child, id, level + 1));
    const [english, german, description] = line.title;
    const channel = line.kind === 'channel' ? channels[line.to ?? ''] : undefined;
    // May be relative or complete. Resolved against the origin below, "/journey-navigator" gets
    // the host in front, while the full address of the ticket system stays as it is.
    const address = addressOf(line, id, channel);
    const media = `${origin}/api/media/halvern/image/upload/v1700000000`;
    const texts = (title: string, position: 0 | 1) => ({
      title,
      description: description?.[position],
      ...(line.picture && { image: { compact: { url: `${media}/${line.picture}` } } }),
    });
    // News and folder lines become folders and a divider stays one; the other kinds fall back to
    // installation. Each conditional spread adds its fields for the matching kind and nothing
    // otherwise.
    return {
      id,
      etag: `${id}-1`,
      entityType: 'menu-item',
      nodeType:
        { folder: 'folder', news: 'folder', divider: 'divider' }[line.kind as string] ?? 'installation',
      level,
      parentID,
      ...(isNews && {
        restrictedPluginID: 'news',
        sidebarChannelList: 'active',
        feedTypes: newsPage?.feedTypes,
        dashboardChannelPostLimit: 3,
      }),
      ...(channel && { pluginID: 'news', installationID: channel.id, contentType: channel.contentType }),
      ...(line.kind === 'page' && {
        pluginID: 'page',
        installationID: objectId('page', line.number ?? number),
      }),
      ...(plugin && { pluginID: plugin, installationID: pluginInstallation(plugin) }),
      ...(line.kind === 'people' && { pluginID: 'network', installationID: objectId('network', 1) }),
      ...(line.kind === 'chat' && { pluginID: 'chat', installationID: CHAT_ID }),
      ...(line.kind === 'link' && { pluginID: 'link', installationID: objectId('link', number) }),
      target: { url: address && new URL(address, origin).href },
      config: {
        icon: line.icon,
        ...(line.hasLogo && {
          logo: {
            icon: { url: `${media}/c_limit,w_40,h_40/halvern-logo.png` },
            original: { url: `${media}/halvern-logo.png`, width: 400, height: 400 },
          },
        }),
        localization: { en_US: texts(english, 0), de_DE: texts(german, 1) },
        ...line.config,
      },
      children: { total: children.length, data: children },
      childrenIds: children.map((child) => child.id),
    } as MenuNode;
  };
  // Phones show as many of them in their bottom bar as fit.
  const marked = lines.map((line, index) => ({
    ...line,
    config: { ...line.config, showInToolbar: true, toolbarPosition: index },
  }));
  // The top lines hang below the branch and start at level 1.
  return marked.map((line) => build(line, BRANCH_ID, 1));
}

/**
 * The order of the checks matters, since "to" is an address for some kinds and a key for others.
 */
function addressOf(line: MenuLine, id: string, channel?: { id: string; contentType: string }): string {
  // A folder without "to" goes on to the last line and gets an address from its id.
  if (line.to !== undefined && ['link', 'folder'].includes(line.kind)) return line.to;
  if (line.kind === 'plugin') return `/content/${line.to}/${id}`;
  if (line.kind === 'people') return `/content/network/${id}`;
  if (line.kind === 'chat') return `/content/chat/${id}`;
  if (channel) return `/content/news/channel/${channel.id}/${channel.contentType}/0`;
  // A folder leads to "/content/menu/" and a news page to "/content/news/", each followed by the
  // id. Kinds not in the table, such as a page, get "/content/page/".
  return `/content/${{ news: 'news', folder: 'menu' }[line.kind as string] ?? 'page'}/${id}`;
}
