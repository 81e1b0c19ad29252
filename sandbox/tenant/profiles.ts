import { objectId } from '../ids';
import type { Person } from './people';

/** What people tell about themselves, again and again along the list. Some say nothing. */
const WORDS = [
  { pronouns: 'she/her', profileHeadline: 'Ask me about heat pumps, or about sourdough.' },
  { profileHeadline: 'I write what you read here.', linkedin: 'daniel-okafor' },
  { pronouns: 'she/her', website: 'https://workplace.halvern.example', slack: 'mira' },
  {},
  { pronouns: 'she/they', profileHeadline: 'Measure twice, weld once.', skills: 'Welding' },
  { address: 'Kirkstall Road 12, Leeds', skills: 'Negotiation' },
  { skills: 'CAD', website: 'raman.example/pumps', linkedin: 'https://linkedin.example/in/priya' },
];
const SKILLS = ['First aid', 'Polish', 'Fork-lift licence', 'Excel', 'Sign language', 'Data "R&D"'];

/** Gives everybody a profile with the company's own fields. */
export function withProfiles(people: Person[], origin: string): Person[] {
  return people.map((person, index) => {
    const { firstName, lastName } = person;
    const values: Record<string, unknown> = {
      ...person.profile,
      publicEmailAddress: person.emails[0]?.value,
      skills: SKILLS[index % SKILLS.length],
      ...WORDS[index % WORDS.length],
      ...(index > 2 && { manager: objectId('user', 1 + (index % 3)) }),
      ...(index % 4 === 0 && { profileHeaderImage: headerImage(origin, index) }),
      payroll: String(40_000 + index),
      firstName,
      lastName,
    };
    return writeProfile(person, values);
  });
}

/** Records of people hold each value twice: in the profile and by itself. Null stands for none. */
export function writeProfile(person: Person, values: Record<string, unknown>): Person {
  Object.assign(person.profile, values);
  return Object.assign(person, values);
}

function headerImage(origin: string, index: number) {
  const picture = ['wind.jpg', 'hall.jpg', 'table.jpg'][index % 3];
  const url = `${origin}/api/media/halvern/image/upload/v1700000000/${picture}`;
  return { original: { url, width: 1600, height: 900, format: 'jpg', mimeType: 'image/jpeg' } };
}
