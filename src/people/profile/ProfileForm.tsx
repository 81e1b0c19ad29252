/*
 * Draws a profile as a picture and a list of rows, inside a form as soon as one row can be edited
 * and inside a plain block otherwise. The fields first pass through useKnownReferences, which
 * drops references to people whose lookup failed, and then through rowsOf, which settles order,
 * visibility and editability. What is typed lives in useEntries under the slug of its field, so
 * rows and entries meet through that slug. On somebody else's profile a chat button follows the
 * rows.
 */
import { useQueries, useQuery } from '@tanstack/react-query';
import { useRef } from 'react';
import { userQueryOptions } from '@/api/query/users';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { Spinner } from '@/design/shared/controls/Spinner';
import { cx } from '@/design/system';
import { chatLinkQuery } from './chatLink';
import { FieldRow } from './FieldRow';
import { rowsOf } from './fieldRows';
import type { BranchProfileField } from './fieldValues';
import { ProfilePicture } from './ProfilePicture';
import { useEntries } from './useEntries';

interface ProfileFormProps {
  user: User;
  fields: BranchProfileField[];
  isMyself: boolean;
  onEdit: (hasEntries: boolean) => void;
  onSave: () => void;
  openChat: (path: string) => void;
}

/** The picture and the values of a profile: to read, or, where one's own can be changed, to fill in. */
export function ProfileForm({ user, fields, isMyself, onEdit, onSave, openChat }: ProfileFormProps) {
  const texts = useTexts();
  const picture = fields.find(({ format, visible }) => format === 'userAvatar' && visible);
  const rows = rowsOf(useKnownReferences(fields, user, isMyself), user, isMyself);
  const saveButton = useRef<HTMLButtonElement>(null);
  // The hook gets all fields, not only those that became rows. A row whose slug has no entry yet
  // receives undefined.
  const { entries, enter, isSaving, save } = useEntries({ user, fields, saveButton, onEdit, onSave });
  const content = (
    <>
      {picture && <ProfilePicture user={user} isEditable={isMyself && !picture.readOnly} />}
      {rows.map((row) => (
        <FieldRow
          key={row.field.slug}
          row={row}
          user={user}
          entry={entries[row.field.slug]}
          onEnter={(entry) => enter(row.field.slug, entry)}
        />
      ))}
    </>
  );
  // rowsOf marks a row as editable only on one's own profile, so the form never appears for
  // others. If all of one's own rows are read-only, the plain block is used, without a chat
  // button.
  if (!rows.some(({ isEditable }) => isEditable)) {
    return (
      <div className={cx('information', isMyself ? 'myself' : 'other-user')}>
        {content}
        {!isMyself && <ChatButton user={user} openChat={openChat} />}
      </div>
    );
  }
  return (
    // Browsers would object with words of their own.
    <form className="information myself" noValidate onSubmit={save}>
      {content}
      <button ref={saveButton} type="submit" className="default save" disabled={isSaving}>
        {isSaving && <Spinner color="currentcolor" />}
        {texts.get(isSaving ? 'profile.info.loading' : 'profile.info.save')}
      </button>
    </form>
  );
}

/** Leaves out who is gone, so that the other rows close up. */
function useKnownReferences(fields: BranchProfileField[], user: User, isMyself: boolean) {
  const values = (user.profile ?? {}) as Record<string, unknown>;
  // References that one can edit oneself are not looked up, so their rows stay even if the person
  // is gone and another can be chosen. Empty values are skipped because there is no id to ask for.
  const references = fields.filter(
    ({ slug, format, readOnly }) => format === 'userReference' && (readOnly || !isMyself) && values[slug],
  );
  const people = useQueries({
    queries: references.map(({ slug }) => userQueryOptions(String(values[slug]))),
  });
  // useQueries returns its results in the order of the queries, so an index fits both lists. A
  // lookup still under way is no error: its row stays until the request has failed.
  const gone = references.filter((_field, index) => people[index]?.isError);
  return fields.filter((field) => !gone.includes(field));
}

function ChatButton({ user, openChat }: Pick<ProfileFormProps, 'user' | 'openChat'>) {
  const texts = useTexts();
  const { data: path, isLoading } = useQuery(chatLinkQuery(user));
  // Three states: a known path shows the button, a running request keeps it hidden in its place,
  // and a finished, failed or disabled query without a path removes it.
  if (!path && !isLoading) return null;
  return (
    <button
      type="button"
      className="default chat-direct"
      // Its place stays free until it is known whether one can write to the person.
      style={{ visibility: path ? undefined : 'hidden' }}
      onClick={() => path && openChat(path)}
    >
      {texts.get('profile.info.chat', decodeHTML(name(user)))}
    </button>
  );
}
