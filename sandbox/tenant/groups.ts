import { objectId } from '../ids';
import type { Person } from './people';

export interface Group {
  id: string;
  name: string;
  config: { localization: Record<string, { title: string }> };
  /** "fixed": the company decides who belongs to it; "secret": it also does not say who does. */
  kind: 'open' | 'fixed' | 'secret';
}

type Row = [english: string, german: string, kind?: Group['kind']];

/** Everybody is in the first; people also belong to one of the next five. */
const GROUPS: Row[] = [
  ['Everyone at Halvern', 'Alle bei Halvern', 'fixed'],
  ['Cycling to work', 'Mit dem Rad zur Arbeit'],
  ['Canteen Kassel', 'Kantine Kassel'],
  ['Energy of tomorrow', 'Energie von morgen'],
  ['Running club', 'Laufgruppe'],
  ['Parents at Halvern', 'Eltern bei Halvern'],
  ['Book club', 'Lesekreis'],
  ['Company band', 'Betriebsband'],
  ['First aid', 'Erste Hilfe'],
  ['Second-hand market', 'Flohmarkt'],
  ['Gardening', 'Gartenfreunde'],
  ['Women in engineering', 'Frauen in der Technik'],
  ['Works council election', 'Betriebsratswahl', 'secret'],
];

export const createGroups = (): Group[] =>
  GROUPS.map(([english, german, kind = 'open'], index) => ({
    id: objectId('group', index + 1),
    name: english,
    config: { localization: { en_US: { title: english }, de_DE: { title: german } } },
    kind,
  }));

/** A group as the platform describes it to a person: with what they may do there. */
export function groupRecord({ kind, ...group }: Group, { groupIDs }: Person) {
  const change = groupIDs.includes(group.id) ? 'UNSUBSCRIBE' : 'SUBSCRIBE';
  const rights = { open: ['VIEW_SUBSCRIPTION', change], fixed: ['VIEW_SUBSCRIPTION'], secret: [] }[kind];
  return { ...group, rights };
}
