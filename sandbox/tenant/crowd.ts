/*
 * Invents any number of further colleagues without chance, so the same arguments give the same
 * rows. createCrowd has rowAt make a row for each position, turns the rows into people with
 * profiles and cuts off those at the front.
 */
import { createPeople, type Person, type PersonRow } from './people';
import { withProfiles } from './profiles';

/** Names in five scripts: first names, then last names. */
const NAMES = [
  ['Anna Björn Chloé Łukasz Øyvind Zoë', 'Ångström Çelik Evans Ñuñoa Öztürk van-Dijk Žukauskas'],
  ['Анна Борис Ирина Степан', 'Абрамова Ёлкин Иванов Щукина'],
  ['Ελένη Νίκος Σοφία', 'Αντωνίου Παππάς Ωραιόπουλος'],
  ['ليلى يوسف نور', 'الأنصاري حداد منصور'],
  ['娜娜 伟 小明 静', '欧阳 王 李 司马'],
].map((names) => names.map((list) => list.split(' ')));

const DEPARTMENTS = ['Assembly', 'Drivers', 'Field service', 'Procurement', 'Research', 'Stores'];

/** Further colleagues, as many as a large company has. */
export function createCrowd(origin: string, known: number, count: number): Person[] {
  // Rows are also made for the people already known, so that the new ones continue at the
  // positions after them: with 50 known and a count of 2, the rows for 50 and 51 remain.
  const rows = Array.from({ length: known + count }, (_, index) => rowAt(index));
  return withProfiles(createPeople(origin, rows), origin).slice(known);
}

function rowAt(index: number): PersonRow {
  const [firstNames = [], lastNames = []] = NAMES[index % NAMES.length] ?? [];
  // Scripts change with each index, first names with each turn, and last names once all first
  // names were used. Index 37 is in the third script with turn 7, which gives its second first
  // name and its third last name.
  const turn = Math.floor(index / NAMES.length);
  const firstName = firstNames[turn % firstNames.length];
  const lastName = lastNames[Math.floor(turn / firstNames.length) % lastNames.length];
  const department = DEPARTMENTS[turn % DEPARTMENTS.length] ?? '';
  // Names repeat after a while, in the Greek list after nine turns, but the index here stays
  // unique.
  const position = `Colleague no. ${index}`;
  return {
    name: `${firstName} ${lastName}`,
    position: [position, position],
    department,
    // Nearly as many as there are people: rooms.
    location: `Room ${index % 997}`,
    plain: turn % 3 > 0,
  };
}
