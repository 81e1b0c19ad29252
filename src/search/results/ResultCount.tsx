/*
 * Hands the count of one section to an announcement. The text is empty while the total is unknown
 * or while a query under ['search', 'results'] is still fetching, so interim numbers are not
 * announced.
 */
import { useIsFetching } from '@tanstack/react-query';
import { useTexts } from '@/core/adapters';
import { Announcement } from '@/design/shared/Announcement';
import { countText, type SearchResults } from '../state/totals';

/** Nobody wants to hear all that has been found. */
export function ResultCount({ results, sectionId }: { results: SearchResults; sectionId: string }) {
  const texts = useTexts();
  const isFetching = useIsFetching({ queryKey: ['search', 'results'] }) > 0;
  const total = results[sectionId]?.total;
  return <Announcement>{total && !isFetching ? countText(texts, total) : ''}</Announcement>;
}
