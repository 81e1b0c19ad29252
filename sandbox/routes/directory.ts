/*
 * Searches the people of the session's tenant and lists the values that occur in their profile
 * fields. Both searches accept the same filter text, which `readFilter` turns into a test for one
 * person; text that it cannot read is answered with 400 before anybody is looked at. Neither
 * search changes the stored people.
 */
import { objectId } from '../ids';
import { userRecord } from '../session-record';
import { readRecord, refuse, router } from '../state';
import type { Person } from '../tenant/people';

/** Who is who: the people of the company, and the values that they can be narrowed to. */
export const directory = router();

const ID = objectId('network', 1);

directory.get(`/api/installations/${ID}`, (c) =>
  c.json({
    id: ID,
    entityType: 'installation',
    pluginID: 'network',
    config: { localization: { en_US: { title: 'Who is who' }, de_DE: { title: 'Wer ist wer' } } },
    visibleGroupIds: [objectId('group', 1)],
  }),
);

directory.post(`/api/installations/${ID}/users`, async (c) => {
  const { limit = 15, offset = 0, query = '', filter = '' } = (await readRecord(c)) ?? {};
  const { tenant } = c.get('visit');
  const term = String(query).toLowerCase();
  const passes = readFilter(String(filter));
  if (!passes) return refuse(c, 400, 'InvalidParameterException', 4003);
  const found = tenant.people
    .filter((person) => textOf(person).toLowerCase().includes(term) && passes(person))
    .sort((a, b) => (a.lastName ?? '').localeCompare(b.lastName ?? ''));
  const start = Number(offset);
  const data = found.slice(start, start + Number(limit)).map((person) => {
    // Takes `branch` out of each record; the rest is what the list returns.
    const { branch, ...user } = userRecord(tenant, person);
    return user;
  });
  return c.json({ data, total: found.length });
});

directory.get('/api/branch/profilefields', (c) => c.json(c.get('visit').tenant.branch.profileFields));

directory.get('/api/users/profileFieldValues/:slug', (c) => {
  const { query = '', after = '', filter = '', limit = '30' } = c.req.query();
  const passes = readFilter(filter);
  if (!passes) return refuse(c, 400, 'InvalidParameterException', 4003);
  const values = c
    .get('visit')
    .tenant.people.filter(passes)
    .map(({ profile }) => profile[c.req.param('slug')])
    .filter((value) => typeof value === 'string' && value.toLowerCase().includes(query.toLowerCase()));
  // The default sort and `>` compare strings in the same way, so the last value of a page works as
  // the mark for the next. With A, B, C and a limit of 2, the first page is A, B with the key B;
  // "after" B then gives C and no key.
  const found = [...new Set(values as string[])].sort().filter((value) => !after || value > after);
  const results = found.slice(0, Number(limit));
  return c.json({ results, ...(found.length > results.length && { after_key: results.at(-1) }) });
});

const textOf = ({ firstName, lastName, profile }: Person): string =>
  [firstName, lastName, profile.position, profile.department, profile.location, profile.skills].join(' ');

/**
 * The sticky flag allows a match only exactly at `lastIndex`, so stray text before a clause is not
 * skipped but refused.
 */
const CLAUSE = /(?:profile\.)?([\w-]+) eq "((?:[^"\\]|\\.)*)"/y;

/** Reads `(profile.a eq "x" or profile.a eq "y") and (groups eq "z")`. Anything else is refused. */
function readFilter(text: string): ((person: Person) => boolean) | undefined {
  const sets: Array<Array<[field: string, value: string]>> = [];
  let position = 0;
  // Moves the position on only if the part stands right there.
  const skip = (part: string) => text.startsWith(part, position) && (position += part.length) > 0;
  while (position < text.length) {
    if (!skip('(')) return undefined;
    const set: Array<[string, string]> = [];
    do {
      CLAUSE.lastIndex = position;
      const found = CLAUSE.exec(text);
      if (!found) return undefined;
      position = CLAUSE.lastIndex;
      set.push([found[1] ?? '', (found[2] ?? '').replace(/\\(.)/g, '$1')]);
    } while (skip(' or '));
    sets.push(set);
    if (!skip(')') || (position < text.length && !skip(' and '))) return undefined;
  }
  // One clause of each bracket must hold. An empty filter has no brackets and lets everybody pass;
  // a missing profile field counts as empty text.
  return ({ profile, groupIDs }) =>
    sets.every((set) =>
      set.some(([field, value]) =>
        field === 'groups' ? groupIDs.includes(value) : (profile[field] ?? '') === value,
      ),
    );
}
