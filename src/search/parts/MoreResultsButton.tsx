/*
 * Ties the paging of a list to a button: useNextPage gets the list and the button's ref, and a
 * press fetches the next page of the same list. A reported failure puts an alert above the button,
 * which stays there for another try.
 */
import { useRef } from 'react';
import { fetchNextPage } from '@/api/query/loadNextPage';
import { useTexts } from '@/core/adapters';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { useNextPage } from '@/design/shared/EndOfList';
import { GhostButton } from '@/design/system';
import type { SectionList } from './useSectionResults';

/** Loads the next page as soon as it is seen. After a failure it waits to be pressed. */
export function MoreResultsButton({ list, label }: { list: SectionList; label?: string }) {
  const texts = useTexts();
  const button = useRef<HTMLButtonElement>(null);
  // Needs the ref that the button below fills.
  const hasFailed = useNextPage(list, button);
  return (
    <div ref={passFocusOn} className="search-load-more">
      {hasFailed && <p role="alert">{texts.get('list.more.failed')}</p>}
      <GhostButton
        ref={button}
        type="button"
        aria-busy={list.isFetching}
        aria-label={label}
        onClick={() => fetchNextPage(list)}
      >
        {texts.get('search.load-more')}
      </GhostButton>
    </div>
  );
}
