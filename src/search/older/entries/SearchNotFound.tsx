/*
 * Stands in for a list of hits when the list is empty, showing the text that was searched for in
 * quotation marks, and otherwise lets the list through.
 */
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { plainText, textToMarkup } from '@/core/util/html';
import type { SearchEntry } from '../../types';
import { BlankPage } from '../BlankPage';

/** A search without hits. */
export function SearchNotFound({ term, children }: { term: string; children?: ReactNode }) {
  const texts = useTexts();
  return (
    <BlankPage
      title={texts.get('search.not-found-title')}
      subtitle={texts.get('search.not-found-subtitle', `"${textToMarkup(term)}"`)}
      data-testid="search-results-not-found"
    >
      {children}
    </BlankPage>
  );
}

interface ResultsOrNotFoundProps {
  query: string;
  entries: SearchEntry[];
  children: ReactNode;
}

/**
 * The number of entries alone decides, so a caller with hits still on their way has to wait before
 * rendering this, or the search reads as fruitless.
 */
export function ResultsOrNotFound({ query, entries, children }: ResultsOrNotFoundProps) {
  return entries.length === 0 ? <SearchNotFound term={plainText(query)} /> : children;
}
