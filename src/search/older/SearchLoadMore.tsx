import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { LoadingSpinner } from '@/design/system';
import { SearchMoreButton } from '../entries/SearchMoreButton';
import type { PageLayout } from './ResultList';

interface SearchLoadMoreProps {
  loadMoreData: () => Promise<void>;
  layout: PageLayout;
}

/** Loads the next page when it is pressed, one at a time. */
export function SearchLoadMore({ loadMoreData, layout }: SearchLoadMoreProps) {
  const texts = useTexts();
  const [status, setStatus] = useState<'idle' | 'pending' | 'rejected'>('idle');
  const load = () => {
    if (status === 'pending') return;
    setStatus('pending');
    loadMoreData().then(
      () => setStatus('idle'),
      () => setStatus('rejected'),
    );
  };
  const label = texts.get('searchResult.tabs.loadMore');
  return (
    <div className="older-search-more">
      {status === 'rejected' && <p role="alert">{texts.get('search.load-more.failed')}</p>}
      {status === 'pending' ? (
        <LoadingSpinner sizing="24px" a11yDescription={texts.get('search.loading')} />
      ) : (
        <SearchMoreButton type="button" layout={layout} char={'\uE86B'} text={label} onClick={load} />
      )}
    </div>
  );
}
