import { objectId } from '../ids';
import { CHANNELS } from './channels';
import type { Person } from './people';

export interface Group {
  id: string;
  name: string;
  created: string;
  updated: string;
  config: {
    localization: Record<string, { title: string; description?: string }>;
    /** Groups that people look after by themselves stand in the overview. */
    showInOverview: boolean;
    image?: { original: { url: string } };
    customIcon?: { original: { url: string } };
    icon?: string;
    link?: string;
  };
  /** "fixed": the company decides who belongs to it; "secret": it also does not say who does. */
  kind: 'open' | 'fixed' | 'secret';
}

export interface GroupRow {
  title: [english: string, german: string];
  about?: [english: string, german: string];
  kind?: Group['kind'];
  picture?: string;
  /** A picture of its own, or a character of the icon font. */
  icon?: string;
  link?: string;
}

/** Everybody is in the first; people also belong to one of the next five. */
const GROUPS: GroupRow[] = [
  { title: ['Everyone at Halvern', 'Alle bei Halvern'], kind: 'fixed' },
  {
    title: ['Cycling to work', 'Mit dem Rad zur Arbeit'],
    about: [
      'Routes without lorries, a pump at every gate, and somebody to ride home with when it gets dark. Every spring we count our kilometres: last year they would have reached to Malmö and back eleven times.',
      'Wege ohne Lastwagen, eine Pumpe an jedem Tor und jemand, der im Dunkeln mit nach Hause fährt. Jedes Frühjahr zählen wir unsere Kilometer: Im letzten Jahr hätten sie elfmal bis Malmö und zurück gereicht.',
    ],
    picture: 'hills-route.jpg',
    icon: 'app-cycling.png',
    link: `/content/news/channel/${CHANNELS.people?.id}/articles/0`,
  },
  {
    title: ['Canteen Kassel', 'Kantine Kassel'],
    about: ['Menus, wishes and what is left over.', 'Speiseplan, Wünsche und was übrig ist.'],
    picture: 'table-kassel.jpg',
    icon: 'h',
  },
  {
    title: ['Energy of tomorrow', 'Energie von morgen'],
    about: ['What comes after the heat pump?', 'Was kommt nach der Wärmepumpe?'],
    picture: 'wind-tomorrow.jpg',
    icon: 'app-energy.png',
    link: `/content/news/channel/${CHANNELS.product?.id}/articles/0`,
  },
  {
    title: ['Running club', 'Laufgruppe'],
    about: ['Thursdays at six, at any pace.', 'Donnerstags um sechs, in jedem Tempo.'],
    picture: 'city-run.jpg',
  },
  { title: ['Parents at Halvern', 'Eltern bei Halvern'], picture: 'home-parents.jpg', icon: 'p' },
  {
    title: ['Book club', 'Lesekreis'],
    about: ['One book every two months.', 'Alle zwei Monate ein Buch.'],
    icon: 'j',
  },
  {
    title: ['Company band', 'Betriebsband'],
    about: ['We still need a bass.', 'Uns fehlt noch ein Bass.'],
    picture: 'team-band.jpg',
    link: 'https://band.halvern.example/',
  },
  { title: ['First aid', 'Erste Hilfe'], icon: '+' },
  { title: ['Second-hand market', 'Flohmarkt'], picture: 'plant-market.jpg', icon: 'app-market.png' },
  { title: ['Gardening', 'Gartenfreunde'], picture: 'hills-garden.jpg' },
  {
    title: ['Women in engineering', 'Frauen in der Technik'],
    about: ['Lunch on the first Monday of the month.', 'Mittagessen am ersten Montag im Monat.'],
    picture: 'team-engineering.jpg',
  },
  { title: ['Works council election', 'Betriebsratswahl'], kind: 'secret' },
];

export const createGroups = (origin: string, rows = GROUPS): Group[] =>
  rows.map((row, index) => group(row, index, origin));

function group(
  { title, about, kind = 'open', picture, icon, link }: GroupRow,
  index: number,
  origin: string,
): Group {
  const file = (name: string) => ({
    original: { url: `${origin}/api/media/halvern/image/upload/v1700000000/${name}` },
  });
  const texts = (position: 0 | 1) => ({ title: title[position], description: about?.[position] });
  return {
    id: objectId('group', index + 1),
    name: title[0],
    created: new Date(Date.UTC(2025, index, 3)).toISOString(),
    updated: new Date(Date.UTC(2026, (index * 5) % 11, 9)).toISOString(),
    config: {
      localization: { en_US: texts(0), de_DE: texts(1) },
      showInOverview: kind === 'open',
      ...(picture && { image: file(picture) }),
      ...(icon?.endsWith('.png') ? { customIcon: file(icon) } : icon && { icon }),
      link,
    },
    kind,
  };
}

/** The groups of the person at that place in the list. Those who can be signed in by their role have several. */
export const memberships = (index: number): string[] =>
  [1, 2 + (index % 5), ...(index < 3 ? [7, 8, 9, 10] : [])].map((number) => objectId('group', number));

/** A group as the platform describes it to a person: with what they may do there. */
export function groupRecord({ kind, ...group }: Group, { groupIDs }: Person) {
  const change = groupIDs.includes(group.id) ? 'UNSUBSCRIBE' : 'SUBSCRIBE';
  const rights = { open: ['VIEW_SUBSCRIPTION', change], fixed: ['VIEW_SUBSCRIPTION'], secret: [] }[kind];
  return { ...group, rights };
}
