/*
 * Lists the people who match the term being written, while the focus remains in the text. A change
 * of the term in the store starts a request, and its answer replaces the list and selects the best
 * match. The code that handles the keys moves the selection and reads it through the ref, whereas
 * pointer and click act on the rows directly. The parent hears of each new list through onResize.
 */
import { type Ref, useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';
import type { HypermediaLink } from '@/api/links';
import { type ObservableStore, useObservableStore, useTexts } from '@/core/adapters';
import { name, type Person } from '@/core/ui/people';
import { plainText } from '@/core/util/html';
import { UserRecordAvatar } from '@/design/shared/avatars';
import { useLatest } from '@/design/shared/hooks';
import { cx } from '@/design/system/classes';

export interface MentionListHandle {
  move(direction: number): void;
  getSelected(): Person | undefined;
}

interface MentionListProps {
  term: ObservableStore<string>;
  /** Finds the colleagues who will be able to read it. */
  link: HypermediaLink;
  onSelect: (person: Person) => void;
  /** The list is longer or shorter than before. */
  onResize: () => void;
  ref: Ref<MentionListHandle>;
}

const AVATAR_SIZE = 40;

/** The best match stands last, next to what is being written. */
export function MentionList({ term: store, link, onSelect, onResize, ref }: MentionListProps) {
  const texts = useTexts();
  const [term] = useObservableStore(store);
  // Undefined until the first answer, when nothing is rendered. An empty array is an answer too
  // and shows the message for no result.
  const [people, setPeople] = useState<Person[]>();
  const [index, setIndex] = useState(-1);
  const selected = people?.[index];
  useEffect(() => {
    // Belongs to one run of the effect. Answers may arrive out of order, and one for a former term
    // must not replace a newer list.
    let isLate = false;
    link
      .performPromise<{ data?: Person[] }>({ query: term.trim(), considerPotentialAccessors: true })
      .then(({ data = [] }) => {
        if (isLate) return;
        // Copied first, because reverse() works in place. An answer of A, B, C is shown as C, B, A
        // with index 2, which is A. An empty answer gives -1 and so no selection.
        setPeople([...data].reverse());
        setIndex(data.length - 1);
      })
      // The former list stays.
      .catch(() => {});
    return () => {
      isLate = true;
    };
  }, [term, link]);
  // Holds the newest callback, so a parent that passes a new function at each render does not set
  // off the effect.
  const resize = useLatest(onResize);
  // biome-ignore lint/correctness/useExhaustiveDependencies: they decide how high the list is
  useLayoutEffect(() => resize.current(), [people, resize]);
  // Without a list of dependencies the handle is renewed at each render, so both methods see the
  // current people and index.
  useImperativeHandle(ref, () => ({
    move(direction) {
      const count = people?.length ?? 0;
      // Wraps around at both ends. With three people, one step down from 2 gives 0, and one step
      // up from 0 gives (0 - 1 + 3) % 3 = 2. Adding the count avoids a negative remainder.
      setIndex(count > 0 ? (index + direction + count) % count : -1);
    },
    getSelected: () => selected,
  }));
  if (!people) return null;
  return (
    <div className="mentions-list" role="listbox" aria-label={texts.get(`${TEXTS}.label`)}>
      {people.length === 0 && (
        <p className="mentions-blank-slate" role="status">
          {texts.get(`${TEXTS}.empty-result`)}
        </p>
      )}
      {people.map((person, position) => (
        <MentionsRow
          key={person.id}
          user={person}
          isSelected={person === selected}
          onPoint={() => setIndex(position)}
          onClick={() => onSelect(person)}
        />
      ))}
      <span className="sr-only" aria-live="polite">
        {selected && nameOf(selected)}
      </span>
    </div>
  );
}

/**
 * May stand below the component, which reads it when rendering, after the module has been
 * evaluated.
 */
const TEXTS = 'editor.field.rich-text.plugin.mentions.dropdown';

const nameOf = (user: Person): string => plainText(name(user));

interface MentionsRowProps {
  user: Person;
  isSelected: boolean;
  onPoint: () => void;
  onClick: () => void;
}

function MentionsRow({ user, isSelected, onPoint, onClick }: MentionsRowProps) {
  const row = useRef<HTMLDivElement>(null);
  // Keys can select a row outside the visible part. 'nearest' scrolls no further than needed and
  // leaves a visible row where it is.
  useLayoutEffect(() => {
    if (isSelected) row.current?.scrollIntoView({ block: 'nearest' });
  }, [isSelected]);
  // A person may have no profile, so both fields are read with that in mind, and the line below
  // the name is left out if both are empty.
  const profile = user.profile as Person | null | undefined;
  const department = plainText(profile?.department);
  const position = plainText(profile?.position);
  return (
    // biome-ignore lint/a11y/useFocusableInteractive: the focus stays in the text, whose keys move through the list
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div
      ref={row}
      className={cx('mentions-row', isSelected && 'selected')}
      role="option"
      aria-selected={isSelected}
      data-testid={user.id}
      onTouchStart={onPoint}
      onMouseOver={onPoint}
      onFocus={onPoint}
      onClick={onClick}
    >
      <UserRecordAvatar user={user} size={AVATAR_SIZE} />
      <div>
        <div className="mentions-name">{nameOf(user)}</div>
        {(department || position) && (
          <div className="mentions-profile">
            {department && <span className="mentions-profile-department">{department}</span>}
            {department && position && <span className="mentions-profile-separator"> - </span>}
            {position && <span className="mentions-profile-position">{position}</span>}
          </div>
        )}
      </div>
    </div>
  );
}
