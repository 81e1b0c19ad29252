import { useTexts } from '@/core/adapters';
import { BlankPage } from './BlankPage';

/** Stands where results will be, as long as nobody has searched. */
export function SearchBlank() {
  const texts = useTexts();
  return (
    <BlankPage
      title={texts.get('search.empty-state-title')}
      subtitle={texts.get('search.empty-state-subtitle')}
      data-testid="search-results-blank-page"
    />
  );
}
