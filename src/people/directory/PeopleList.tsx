/*
 * Renders the loaded people in sections by letter and asks for more as the end of the list comes
 * near. The people and the query state both come from usePeople; LongList draws the rows of each
 * section and EndOfList gets the query to continue it. Opening a profile is noticed by one
 * listener on the window instead of a handler per row.
 */
import { useEffect, useMemo, useRef } from 'react';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { EndOfList } from '@/design/shared/EndOfList';
import { useLatest } from '@/design/shared/hooks';
import { LongList } from '@/design/shared/LongList';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { BlankSlate } from './BlankSlate';
import { Letter } from './DirectoryStyles';
import type { DirectoryField } from './fields';
import { groupByLetter } from './letters';
import { UserRow } from './UserRow';
import type { usePeople } from './usePeople';

const END_DISTANCE = 1000;
/**
 * The 60px height of a UserItem plus its 30px margin. LongList reckons with this number, so it has
 * to change together with those styles.
 */
const ROW_HEIGHT = 90;

interface PeopleListProps {
  people: ReturnType<typeof usePeople>;
  primaryFields: DirectoryField[];
  onOpen: () => void;
}

/** The people below their initials. The list grows as one scrolls. */
export function PeopleList({ people: { query, people }, primaryFields, onOpen }: PeopleListProps) {
  const sections = useMemo(() => groupByLetter(people), [people]);
  // An error replaces the list's end only if it didn't come from loading a further page. The
  // loader here is for fetches with no next page known, such as the first one, and the blank slate
  // waits until a fetch has ended without an error.
  const { isFetching, isError, isFetchNextPageError, hasNextPage, refetch } = query;
  const list = useRef<HTMLDivElement>(null);
  // Lets the listener stay registered across renders and still call the newest onOpen, which knows
  // the current search text.
  const latest = useLatest(onOpen);
  useEffect(() => {
    // A press that opens a new tab is the browser's: the rows themselves never hear of it.
    const hear = ({ target }: MouseEvent) => {
      // The target may be the picture or the name inside the link, so the search climbs to the
      // link itself. Links outside this list are ignored.
      const link = (target as Element).closest('a');
      if (link && list.current?.contains(link)) latest.current();
    };
    // Capturing at the window hears the click before a handler further down can stop it. The
    // removal needs the same `true`, or the listener would stay.
    window.addEventListener('click', hear, true);
    return () => window.removeEventListener('click', hear, true);
  }, [latest]);
  return (
    <>
      <div ref={list} className="people">
        {sections.map(([letter, members]) => (
          <section key={letter} aria-labelledby={`group-letter-${letter}`}>
            <Letter id={`group-letter-${letter}`}>{letter}</Letter>
            {/* biome-ignore lint/a11y/useSemanticElements: there is more than items in it */}
            <div role="list">
              <LongList entries={members} total={people.length} rowHeight={ROW_HEIGHT} role="listitem">
                {(person) => <UserRow person={person} primaryFields={primaryFields} />}
              </LongList>
            </div>
          </section>
        ))}
      </div>
      {isError && !isFetchNextPageError && !isFetching && <FeedErrorDetail onReloadClick={() => refetch()} />}
      {!isFetching && !isError && people.length === 0 && <BlankSlate />}
      {isFetching && !hasNextPage && <LoaderComponent asRelative />}
      <EndOfList query={query} distance={END_DISTANCE} />
    </>
  );
}
