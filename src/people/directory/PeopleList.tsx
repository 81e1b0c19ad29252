import { useCallback, useMemo } from 'react';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { useLatest } from '@/design/shared/hooks';
import { LongList } from '@/design/shared/LongList';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { BlankSlate } from './BlankSlate';
import { Letter } from './DirectoryStyles';
import type { DirectoryField } from './fields';
import { groupByLetter } from './letters';
import { UserRow } from './UserRow';
import { useEndOfList } from './useEndOfList';
import type { usePeople } from './usePeople';

const END_DISTANCE = 1000;
const ROW_HEIGHT = 90;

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
          {/* biome-ignore lint/a11y/useSemanticElements: there is more than items in it */}
          <div role="list">
            <LongList entries={members} total={people.length} rowHeight={ROW_HEIGHT} role="listitem">
              {(person) => <UserRow person={person} primaryFields={primaryFields} onOpen={open} />}
            </LongList>
          </div>
        </section>
      ))}
      {isError && !isFetching && (
        <FeedErrorDetail onReloadClick={() => (isFetchNextPageError ? fetchNextPage() : refetch())} />
      )}
      {!isFetching && !isError && people.length === 0 && <BlankSlate />}
      {isFetching && <LoaderComponent asRelative />}
      <div ref={endRef} />
    </>
  );
}
