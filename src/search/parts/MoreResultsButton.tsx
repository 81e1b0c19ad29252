import { useEffect } from 'react';
import { useInView } from 'react-intersection-observer';
import { useTexts } from '@/core/adapters';
import { GhostButton } from '@/design/system';
import type { SectionList } from './useSectionResults';

/** Loads the next page as soon as it is seen. After a failure it waits to be pressed. */
export function MoreResultsButton({ list, label }: { list: SectionList; label?: string }) {
  const texts = useTexts();
  const { isFetching, isFetchNextPageError, fetchNextPage } = list;
  const { ref, inView } = useInView();
  const isDue = inView && !isFetching && !isFetchNextPageError;
  useEffect(() => {
    if (isDue) void fetchNextPage();
  }, [isDue, fetchNextPage]);
  return (
    <>
      {isFetchNextPageError && (
        <p className="search-load-more-failed" role="alert">
          {texts.get('list.more.failed')}
        </p>
      )}
      <GhostButton
        ref={ref}
        type="button"
        className="search-load-more"
        aria-busy={isFetching}
        aria-label={label}
        onClick={() => fetchNextPage()}
      >
        {texts.get('search.load-more')}
      </GhostButton>
    </>
  );
}
