import { useCallback, useMemo } from 'react';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { useLatest } from '@/design/shared/hooks';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { BlankSlate } from './BlankSlate';
import { Letter } from './DirectoryStyles';
import type { DirectoryField } from './fields';
import { groupByLetter } from './letters';
import { UserRow } from './UserRow';
import { useEndOfList } from './useEndOfList';
import type { usePeople } from './usePeople';

const END_DISTANCE = 1000;

interface PeopleListProps {
  people: ReturnType<typeof usePeople>;
  primaryFields: DirectoryField[];
  onOpen: () => void;
}

/** The people below their initials. The list grows as one scrolls. */
export function PeopleList({ people: { query, people }, primaryFields, onOpen }: PeopleListProps) {
  const sections = useMemo(() => groupByLetter(people), [people]);
  const { isFetching, isError, isFetchNextPageError, refetch, fetchNextPage } = query;
  const endRef = useEndOfList(query, END_DISTANCE);
  // Rows are many, and drawn again only when they change.
  const latest = useLatest(onOpen);
  const open = useCallback(() => latest.current(), [latest]);
  return (
    <>
      {sections.map(([letter, members]) => (
        <section key={letter} aria-labelledby={`group-letter-${letter}`}>
          <Letter id={`group-letter-${letter}`}>{letter}</Letter>
          <ul>
            {members.map((person) => (
              <UserRow key={person.id} person={person} primaryFields={primaryFields} onOpen={open} />
            ))}
          </ul>
        </section>
      ))}
      {isError && !isFetching && (
        <FeedErrorDetail onReloadClick={() => void (isFetchNextPageError ? fetchNextPage() : refetch())} />
      )}
      {!isFetching && !isError && people.length === 0 && <BlankSlate />}
      {isFetching && <LoaderComponent asRelative />}
      <div ref={endRef} />
    </>
  );
}
