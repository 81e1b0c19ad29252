/*
 * Offers people to a picker and turns a person into an option. loadFrom asks for a page,
 * beginsWithAny sifts what came back, and userOption labels the rest.
 */
import { api } from '@/api/legacy/operations';
import { i18n } from '@/core/i18n';
import { name, type Person } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { type EntityOption, type EntitySource, loadFrom } from './entitySources';

const HINTS: Record<string, string> = {
  pending: 'plugin.add.add-user.pending',
  deactivated: 'plugin.add.add-user.inactive',
};

/** The colleagues who use the platform. */
export const userEntitySource = (): EntitySource => ({
  label: i18n.get('selects.entity-select.users.label'),
  loadOptions: loadFrom({
    type: 'user',
    // The status comes after the spread, so no parameter can replace it.
    request: (params) => api.getUsers<{ data: Person[] }>({ ...params, status: 'activated' }),
    toOption: userOption,
    filter: beginsWithAny,
  }),
});

export function userOption(user: Person): EntityOption {
  // Other statuses, and none at all, find no hint and leave the name bare.
  const hint = HINTS[user.status ?? ''];
  const label = decodeHTML(name(user)) + (hint ? i18n.get(hint) : '');
  return { value: user.id ?? '', label, type: 'user', user };
}

/** A name begins with one of the words; two blanks in a row find everybody. */
function beginsWithAny({ firstName, lastName }: Person, query: string): boolean {
  // A missing name counts as empty text. An empty query splits into one empty word, with which
  // each name begins, so it keeps everybody.
  const names = [firstName, lastName].map((part) => part?.toLowerCase() ?? '');
  return query
    .toLowerCase()
    .split(' ')
    .some((word) => names.some((part) => part.startsWith(word)));
}
