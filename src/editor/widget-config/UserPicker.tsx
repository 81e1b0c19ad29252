/*
 * Picks one person from a paged, alphabetical search and reports only the id. Since the value
 * holds no name, the name shown for it comes from the user's record. Every drawn line asks for
 * that record too, for the picture and for a name where the search gave none.
 */
import type { StylesConfig } from 'react-select';
import styled from 'styled-components';
import { useUser } from '@/api/query/users';
import { useTexts } from '@/core/adapters';
import { name as displayName, namesIn, type Person } from '@/core/ui/people';
import { decodeHTML, plainText } from '@/core/util/html';
import { UserAvatar, UserRecordAvatar } from '@/design/shared/avatars';
import { type OptionLoader, PagedSelect } from '@/design/shared/controls/PagedSelect';
import { OptionLabel, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import { SearchApi } from '@/search/SearchApi';

interface UserOption {
  id: string;
  /** Some search entries have none: the person's record then tells. */
  name?: string;
}

interface UserPickerProps {
  /** The id of the chosen person. */
  value?: string;
  onChange: (id?: string) => void;
}

const TEXTS = 'widgets.config.user-profile.user';
const PAGE_LENGTH = 10;

/**
 * Made once for the module, so the select gets the same function on every render.
 */
const loadUserOptions = createUserOptionLoader(new SearchApi());

/** Chooses the person whose profile a widget shows. */
export function UserPicker({ value, onChange }: UserPickerProps) {
  const texts = useTexts();
  // The chosen option is built from this record, so the select looks empty until it has arrived.
  // The value itself stays untouched.
  const { data: user } = useUser<Person>(value);
  return (
    <PagedSelect
      name="user"
      aria-label={texts.get(`${TEXTS}.label`)}
      placeholder={texts.get(`${TEXTS}.placeholder`)}
      loadingMessage={() => texts.get(`${TEXTS}.loading`)}
      loadOptions={loadUserOptions}
      value={value && user ? { id: value, name: nameOf(user) } : null}
      onChange={(option) => onChange(option?.id)}
      getOptionValue={({ id }) => id}
      getOptionLabel={({ name = '' }) => name}
      formatOptionLabel={(option) => <UserLine {...option} />}
      styles={tallSelectStyles as unknown as StylesConfig<UserOption, false>}
    />
  );
}

/**
 * Pages by cursor and not by the number of loaded options. The cursor of a reply is handed on as
 * `additional` for the next call, and a reply without one ends the paging.
 */
export function createUserOptionLoader(searchApi: SearchApi): OptionLoader<UserOption, string> {
  return async (text, _loaded, cursor) => {
    const reply = await searchApi.search({
      q: text || undefined,
      types: ['user'],
      limit: PAGE_LENGTH,
      sort: [{ type: 'alphabetical', asc: true }],
      cursor,
    });
    const options = reply.entries.map(({ id, title }) => ({ id, name: plainText(title) }));
    return { options, hasMore: Boolean(reply.cursor), additional: reply.cursor };
  };
}

function UserLine({ id, name }: UserOption) {
  const { data: user } = useUser<Person>(id);
  // With `||` an empty title falls back to the record as well, which `??` would not do.
  const shownName = name || (user && nameOf(user));
  return (
    <Line>
      {user ? <UserRecordAvatar user={user} /> : <UserAvatar id={id} {...namesIn(name ?? '')} />}
      <OptionLabel title={shownName}>{shownName}</OptionLabel>
    </Line>
  );
}

/**
 * React shows text as it is, so an entity left in the name would appear as `&amp;` and not as `&`.
 */
const nameOf = (user: Person): string => decodeHTML(displayName(user));

const Line = styled.span`
  display: flex;
  gap: 8px;
  align-items: center;
  min-width: 0;

  > :first-child {
    flex: none;
  }
`;
