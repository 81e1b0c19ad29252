/*
 * Lays unusual profile values over people: markup, odd websites, blanks, overlong words and nulls.
 * withProfiles runs first, and writeProfile then applies one set to each person.
 */
import type { Person } from '../people';
import { withProfiles, writeProfile } from '../profiles';
import { NINETY_LETTERS, RIGHT_TO_LEFT, WITHOUT_BLANKS } from './words';

/** What people have written into their profiles over the years. */
const VALUES = [
  { address: 'Dock 4\nGate 2', profileHeadline: '<b>Bold</b> &amp; <i>brave</i>', skills: ' ' },
  { website: 'javascript:alert(document.domain)', skills: NINETY_LETTERS, department: WITHOUT_BLANKS },
  {
    lastName: null,
    website: 'halvern',
    phone: 'please write',
    skills: RIGHT_TO_LEFT,
    department: 'R&D "Süd"',
  },
  { firstName: null, lastName: null, position: null, manager: 'nobody', department: null },
];

/**
 * The sets go round by position: with four of them, persons 0 and 4 get the same one.
 */
export const withUntidyProfiles = (people: Person[], origin: string): Person[] =>
  withProfiles(people, origin).map((person, index) =>
    writeProfile(person, VALUES[index % VALUES.length] ?? {}),
  );
