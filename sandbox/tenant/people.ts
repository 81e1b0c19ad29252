import { objectId } from '../ids';
import { BRANCH_ID } from './branch';
import { FURTHER_COLLEAGUES } from './further-colleagues';
import { memberships } from './groups';

export type Role = 'employee' | 'editor' | 'admin';

export type Question = 'terms' | 'analytics' | 'profile';

export interface Person {
  id: string;
  branchId: string;
  firstName: string;
  lastName: string;
  status: 'activated' | 'pending' | 'deactivated';
  branchRole: string;
  role: { type: Role };
  userName: { value: string };
  emails: Array<{ value: string; primary: boolean }>;
  avatar: Record<'original' | 'thumb' | 'icon', { url: string; width: number; height: number }> | null;
  groupIDs: string[];
  tags: string[];
  /** Who has never signed in has no language yet: the browser's becomes theirs. */
  config: { locale: string; flags: string[]; [setting: string]: unknown };
  profile: Record<string, unknown>;
  /** Never part of a reply. */
  password: string;
  /** What the account asks for after the password: a code from the phone, or missing profile values. */
  signIn?: 'code' | 'profile';
  /** What the platform wants to know before it answers anything else. */
  questions: Question[];
  rights: string[];
}

export interface PersonRow {
  name: string;
  position: [english: string, german: string];
  department: string;
  location: string;
  locale?: string;
  /** People without a picture show their initials. */
  plain?: boolean;
}

/** The three who can be signed in by their role stand first. */
const PEOPLE: PersonRow[] = [
  row('Lena Hofmann', 'Service technician', 'Servicetechnikerin', 'Service', 'Kassel'),
  row('Daniel Okafor', 'Internal communications', 'Interne Kommunikation', 'Communications', 'Leeds'),
  row('Mira Santos', 'Digital workplace lead', 'Leiterin Digitaler Arbeitsplatz', 'IT', 'Kassel'),
  row('Jonas Weidner', 'Plant manager', 'Werksleiter', 'Production', 'Kassel', { locale: 'de_DE' }),
  row('Aylin Demir', 'Quality engineer', 'Qualitätsingenieurin', 'Production', 'Kassel', { locale: 'de_DE' }),
  row('Tom Ashworth', 'Field sales', 'Vertrieb im Außendienst', 'Sales', 'Leeds'),
  row('Priya Raman', 'Heat pump designer', 'Entwicklerin Wärmepumpen', 'Engineering', 'Leeds'),
  row('Karl-Heinz Brandt', 'Fork-lift driver', 'Staplerfahrer', 'Logistics', 'Kassel', { plain: true }),
  row('Sofia Lindqvist', 'Chief people officer', 'Personalvorständin', 'People', 'Malmö'),
  row('Marek Nowak', 'Warehouse shift lead', 'Schichtleiter Lager', 'Logistics', 'Poznań'),
  row('Élodie Caron', 'Recruiter', 'Recruiterin', 'People', 'Lille'),
  row('Hannah Vogt', 'Apprentice mechatronics', 'Auszubildende Mechatronik', 'Production', 'Kassel'),
  row('Samuel Osei', 'Energy consultant', 'Energieberater', 'Sales', 'Leeds'),
  row('Ingrid Solberg', 'Sustainability manager', 'Nachhaltigkeitsmanagerin', 'Strategy', 'Malmö'),
  row('Paolo Ricci', 'Test bench operator', 'Prüfstandfahrer', 'Engineering', 'Kassel', { plain: true }),
  row('Noor Haddad', 'Payroll specialist', 'Entgeltabrechnung', 'People', 'Kassel'),
  row('George Whitfield', 'Chief executive', 'Vorstandsvorsitzender', 'Management', 'Leeds'),
  row('Wen Li', 'Firmware developer', 'Firmware-Entwicklerin', 'Engineering', 'Leeds'),
  row('Beate Krüger', 'Works council', 'Betriebsrätin', 'Works council', 'Kassel', { locale: 'de_DE' }),
  row('Oliver Stein', 'Customer care', 'Kundenbetreuung', 'Service', 'Kassel', { plain: true }),
  row('Amara Nwosu', 'Controller', 'Controllerin', 'Finance', 'Leeds'),
  row('Lukas Fink', 'Canteen chef', 'Küchenchef', 'Facilities', 'Kassel'),
  row('Yuki Tanaka', 'Purchasing', 'Einkauf', 'Purchasing', 'Malmö'),
  row('Fatima Zahra El Idrissi', 'Occupational health', 'Arbeitsmedizin', 'People', 'Lille'),
  ...FURTHER_COLLEAGUES.map((name) =>
    row(name, 'Assembler', 'Montage', 'Production', 'Leeds', { plain: true }),
  ),
];

const RIGHTS: Record<Role, string[]> = {
  employee: ['SEARCH'],
  editor: ['SEARCH', 'ACCESS_ADMIN', 'ACCESS_TOLVANE_CONTENTS'],
  admin: ['SEARCH', 'ACCESS_ADMIN', 'ACCESS_ADMIN_MENU', 'ACCESS_ADMIN_SETTINGS', 'ACCESS_TOLVANE_CONTENTS'],
};

/** Every code that the company sends: for a second factor and for a forgotten password. */
export const CODE = '246810';
/** The access code of an invitation. */
export const INVITATION = 'WELCOME-2027';

/** People whose sign-in asks for more than a password, by their place in the list. */
const FURTHER_STEPS: Record<number, Person['signIn']> = { 3: 'code', 4: 'profile' };

/** Somebody who has not yet agreed to the terms, nor decided about tracking. */
const UNDECIDED = 12;
/** Somebody who signs in for the first time and is asked for their groups. */
const NEWCOMER = 11;
/** Works in German, and needs nothing but a password. */
const GERMAN = 18;

const ROLES: Role[] = ['employee', 'editor', 'admin'];

export const personWithRole = (role: Role): string => objectId('user', ROLES.indexOf(role) + 1);

/** What the start script prints: sign-in name, password and what the person may do. */
export const ACCOUNTS = [
  ...ROLES.map((role, index) => account(role, index)),
  account('employee', 3, `asks for the code ${CODE}`),
  account('employee', 4, 'asks for an e-mail address'),
  account('employee', UNDECIDED, 'is asked about terms and tracking'),
  account('employee', NEWCOMER, 'is new and chooses groups'),
  account('employee', GERMAN, 'reads German'),
];

function account(role: Role, index: number, note = '') {
  const name = PEOPLE[index]?.name ?? '';
  return { role, name, identifier: signInName(name), password: `${role}-2027`, note };
}

export function createPeople(origin: string, rows = PEOPLE): Person[] {
  return rows.map((person, index) => {
    const [firstName = '', ...rest] = person.name.split(' ');
    const lastName = rest.join(' ');
    const role = ROLES[index] ?? 'employee';
    const picture = (size: number, transformation: string) => ({
      url: `${origin}/api/media/halvern/image/upload/${transformation}v17000001${String(index).padStart(2, '0')}/portrait-${index + 1}.jpg`,
      width: size,
      height: size,
    });
    const avatar = person.plain
      ? null
      : {
          original: picture(800, ''),
          thumb: picture(200, 'c_thumb,w_200,h_200/'),
          icon: picture(70, 'c_thumb,w_70,h_70/'),
        };
    const email = `${signInName(person.name)}@halvern.example`;
    return {
      id: objectId('user', index + 1),
      branchId: BRANCH_ID,
      firstName,
      lastName,
      status: 'activated',
      branchRole: role === 'admin' ? 'WeBranchAdminRole' : 'WeBranchUserRole',
      role: { type: role },
      userName: { value: signInName(person.name) },
      emails: [{ value: email, primary: true }],
      avatar,
      groupIDs: memberships(index),
      tags: [],
      config: {
        locale: person.locale ?? '',
        flags: [],
        tutorialActive: false,
        signupGroupsActive: index === NEWCOMER,
      },
      profile: {
        firstName,
        lastName,
        avatar,
        position: person.position[person.locale === 'de_DE' ? 1 : 0],
        department: person.department,
        location: person.location,
        phone: `+49 561 5550 ${100 + index}`,
      },
      password: `${role}-2027`,
      signIn: FURTHER_STEPS[index],
      questions: index === UNDECIDED ? ['terms', 'analytics'] : [],
      rights: RIGHTS[role],
    };
  });
}

function row(
  name: string,
  english: string,
  german: string,
  department: string,
  location: string,
  more: Partial<PersonRow> = {},
): PersonRow {
  return { name, position: [english, german], department, location, ...more };
}

function signInName(name: string): string {
  const plain = name
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase();
  const words = plain.split(' ');
  return `${words[0]}.${words.at(-1)}`;
}
