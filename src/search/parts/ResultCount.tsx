/*
 * Hands the count of the given total to an announcement, or an empty text while a query under the
 * shared results key is still being fetched.
 */
import { useIsFetching } from '@tanstack/react-query';
import { useTexts } from '@/core/adapters';
import { Announcement } from '@/design/shared/Announcement';
import { countText, type SectionTotal } from '../state/totals';

/** Nobody wants to hear all that has been found. */
export function ResultCount({ total }: { total?: SectionTotal }) {
  const texts = useTexts();
  const isFetching = useIsFetching({ queryKey: ['search', 'results'] }) > 0;
  return <Announcement>{total && !isFetching ? countText(texts, total) : ''}</Announcement>;
}
