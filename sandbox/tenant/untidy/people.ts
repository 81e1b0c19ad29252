import { createPeople, type Person, type PersonRow } from '../people';
import { both, NINETY_LETTERS } from './words';

/** Five scripts, one word and eleven. The first three can be signed in by their role. */
const NAMES = [
  'Uma Ng',
  'Анастасия Преображенская-Воскресенская',
  'Maria del Carmen Fernández de la Reguera y Goyeneche von und zu Hohenlohe-Langenburg',
  'محمد عبد الرحمن الأنصاري',
  '欧阳 娜娜',
  'Παναγιώτης Παπακωνσταντίνου',
  'Suharto',
  'O’Brien-Ó Súilleabháin Siobhán',
];

/** For the sign-in page. */
export const UNTIDY_ACCOUNT = {
  role: 'employee',
  name: 'Uma Ng',
  identifier: 'uma.ng',
  password: 'employee-2027',
  note: 'belongs to a company with untidy data',
};

const PEOPLE = NAMES.map(
  (name, index): PersonRow => ({
    name,
    position: both(index % 2 ? '' : NINETY_LETTERS),
    department: '',
    location: 'Llanfairpwllgwyngyllgogerychwyrndrobwllllantysiliogogogoch',
    plain: index % 3 === 0,
  }),
);

export const createUntidyPeople = (origin: string): Person[] =>
  createPeople(origin, PEOPLE).map((person) => ({ ...person, signIn: undefined }));
