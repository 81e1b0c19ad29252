/*
 * Turns two hand-written lists, of apps and of quick links, into the records that a client gets,
 * in English and German. Ids and priorities come from the position in the list, so the order of
 * the lines is part of the data. Apps carry their address with them, while a quick link may
 * instead name a menu entry, whose address is looked up in the finished menu; the menu has to be
 * built before createQuicklinks is called.
 */
import { objectId } from '../ids';
import { type MenuNode, payslipsPath } from './menu';

/**
 * A pair read by position: 0 is English and 1 is German in both functions below.
 */
type Texts = [english: string, german: string];

export interface AppLine {
  title: Texts;
  description?: Texts;
  /**
   * Only an address that starts with "https:" is marked for a new window, so a path within the
   * site stays in the same one.
   */
  url: string;
  usage: number;
  /** Without a picture the client draws one that fits all. */
  plain?: boolean;
}

const APPS: AppLine[] = [
  {
    title: ['Time tracking', 'Zeiterfassung'],
    description: ['Clock in and out, and see your hours', 'Kommen, Gehen und Ihr Stundenkonto'],
    url: 'https://time.halvern.example/',
    usage: 214,
  },
  {
    title: ['Payslips', 'Gehaltsabrechnung'],
    description: ['What you have earned', 'Was Sie verdient haben'],
    url: payslipsPath,
    usage: 31,
  },
  {
    title: ['Shift exchange', 'Schichttausch'],
    description: ['Offer a shift and take over others', 'Schichten anbieten und übernehmen'],
    url: 'https://shifts.halvern.example/',
    usage: 88,
  },
  { title: ['Ticket system', 'Ticketsystem'], url: 'https://tickets.halvern.example/', usage: 54 },
  { title: ['Whiteboard', 'Whiteboard'], url: 'https://board.halvern.example/', usage: 12 },
  {
    title: ['Travel booking', 'Reisebuchung'],
    description: ['Trains, hotels and hire cars', 'Bahn, Hotels und Mietwagen'],
    url: 'https://travel.halvern.example/',
    usage: 7,
  },
  { title: ['Canteen', 'Kantine'], url: 'https://canteen.halvern.example/', usage: 140 },
  { title: ['Parking', 'Parkplatz'], url: 'https://parking.halvern.example/', usage: 61, plain: true },
  {
    title: ['Spare parts catalogue', 'Ersatzteilkatalog'],
    description: ['Drawings and stock of every part since 1987', 'Zeichnungen und Bestand seit 1987'],
    url: 'https://parts.halvern.example/',
    usage: 96,
  },
  { title: ['Language courses', 'Sprachkurse'], url: 'https://learn.halvern.example/', usage: 3 },
  { title: ['Lab bookings', 'Laborbelegung'], url: 'https://lab.halvern.example/', usage: 5, plain: true },
];

export function createApps(origin: string, lines = APPS) {
  return lines.map(({ title, description, url, usage, plain }, index) => {
    // A line without a description yields undefined in both languages, not an empty text.
    const texts = (position: 0 | 1) => ({ title: title[position], description: description?.[position] });
    // The number counts plain lines too. Parking is the eighth line and shows no picture, yet the
    // spare parts after it still use app-9.png. A line put in between moves the ids and pictures
    // of those behind it.
    const picture = `${origin}/api/media/halvern/image/upload/v1700000200/app-${index + 1}.png`;
    return {
      id: objectId('app', index + 1),
      url,
      enforceNewWindow: url.startsWith('https:'),
      image: plain ? undefined : picture,
      usage,
      content: { en_US: texts(0), de_DE: texts(1) },
    };
  });
}

/** Outside addresses, or the English titles of menu entries. */
const QUICKLINKS: Array<{ name: Texts; icon: string; to: string }> = [
  { name: ['News', 'Aktuelles'], icon: 'N', to: 'News' },
  { name: ['Shifts', 'Schichten'], icon: '\uE924', to: 'Shift plans' },
  { name: ['Expenses', 'Spesen'], icon: '\uE949', to: 'Expenses' },
  { name: ['Safety', 'Sicherheit'], icon: '!', to: 'Safety' },
  { name: ['Tickets', 'Tickets'], icon: '?', to: 'https://tickets.halvern.example/' },
];

export function createQuicklinks(nodes: MenuNode[]) {
  // Flattens the tree with each entry ahead of its children, so an entry further up in a branch is
  // found before those below it.
  const all = (list: MenuNode[]): MenuNode[] => list.flatMap((node) => [node, ...all(node.children.data)]);
  // Compares the exact English title, and the first match wins where two entries share one.
  // Entries without English texts are passed over.
  const addressOf = (title: string) =>
    all(nodes).find(({ config }) => config.localization.en_US?.title === title)?.target.url;
  // An outside address matches no title and so falls through to itself. A menu title that is
  // reworded falls through as well, and the link then becomes the bare title, such as "Shift
  // plans": change both together.
  return QUICKLINKS.map(({ name, icon, to }, index) => ({
    id: objectId('quicklink', index + 1),
    link: addressOf(to) ?? to,
    icon,
    logo: null,
    priority: index,
    showIosNavBar: true,
    enforceNewWindow: to.startsWith('https:'),
    localization: { en_US: { name: name[0] }, de_DE: { name: name[1] } },
    unreadMarker: null,
  }));
}
