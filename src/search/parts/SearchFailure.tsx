import { useTexts } from '@/core/adapters';
import { retryFocus } from '@/core/ui/retryFocus';
import { Button } from '@/design/system';
import './parts.css';

/** Says that a search did not work, which is not the same as finding nothing. */
export function SearchFailure({ onRetry }: { onRetry: () => unknown }) {
  const texts = useTexts();
  return (
    <div className="search-failure" role="alert">
      <p>{texts.get('searchResult.failure')}</p>
      <Button ref={retryFocus} type="button" variant="secondary" onClick={() => onRetry()}>
        {texts.get('error.page.button')}
      </Button>
    </div>
  );
}
