import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { LoadingSpinner } from '@/design/system';
import { SearchMoreButton } from './entries/SearchMoreButton';
import type { PageLayout } from './ResultList';

interface SearchLoadMoreProps {
  loadMoreData: () => Promise<void>;
  layout: PageLayout;
}

/** Loads the next page when it is pressed, one at a time. */
export function SearchLoadMore({ loadMoreData, layout }: SearchLoadMoreProps) {
  const texts = useTexts();
  const [status, setStatus] = useState<'idle' | 'pending' | 'rejected'>('idle');
  const isPending = status === 'pending';
  const load = () => {
    if (isPending) return;
    setStatus('pending');
    loadMoreData().then(
      () => setStatus('idle'),
      () => setStatus('rejected'),
    );
  };
  const label = texts.get('searchResult.tabs.loadMore');
  return (
    <div ref={passFocusOn} className="older-search-more">
      {status === 'rejected' && <p role="alert">{texts.get('list.more.failed')}</p>}
      {/* It stays while it loads, and with it the focus of whoever has pressed it by keyboard. */}
      <SearchMoreButton
        type="button"
        layout={layout}
        char={'\uE86B'}
        text={label}
        aria-disabled={isPending}
        onClick={load}
      />
      {isPending && <LoadingSpinner sizing="24px" a11yDescription={texts.get('search.loading')} />}
    </div>
  );
}
