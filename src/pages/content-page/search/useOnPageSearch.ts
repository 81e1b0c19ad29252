import { useCallback, useEffect, useRef, useState } from 'react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { stripSlashes } from '@/navigation/navigationUrlUtil';
import { usePageContext } from '@/navigation/pages/PageContext';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';

/** Follows the search term in the address of a page, and knows when its text can be searched. */
export function useOnPageSearch() {
  const { locationSearch } = usePageContext();
  const [query, setQuery] = useState(locationSearch);
  const [textVersion, setTextVersion] = useState(0);
  const pageRootRef = useRef<HTMLElement>(null);

  const { path } = usePageRouter();
  useEffect(
    () =>
      NavigationMgr.on('onUpdateQueryString', (next) => {
        // On phones it may tell of a page above or below this one.
        const isOwn = stripSlashes(NavigationMgr.getCurrentURL()) === stripSlashes(path);
        if (isOwn || !App.isMobile) setQuery(next ?? '');
      }),
    [path],
  );

  return {
    /** What led here from the search; empty when something else did. */
    searchTerm: new URLSearchParams(query).get('search') ?? '',
    showPageSearch: FlagMgr.has('ON_PAGE_SEARCH') && textVersion > 0,
    /** Another text is another search. */
    textVersion,
    /** Tells that the text of the page, with its widgets, has been drawn. */
    afterContentRender: useCallback(() => setTextVersion((version) => version + 1), []),
    endSearch: () => {
      setQuery('');
      NavigationMgr.removeURLSearchParameter('search');
    },
    setPageRoot: useCallback((element: HTMLElement | null) => {
      pageRootRef.current = element;
    }, []),
    pageRootRef,
  };
}
