/*
 * Puts translated texts into the shared warning state for two cases. A general error passes on the
 * caller's retry, while a missing configuration is shown without one.
 */
import { useTexts } from '@/core/adapters';
import { WarningEmptyState } from './WarningEmptyState';

export function GeneralErrorState({ retry }: { retry: () => unknown }) {
  const texts = useTexts();
  return (
    <WarningEmptyState
      title={texts.get('merge-dev.general-error-state.title')}
      body={texts.get('merge-dev.general-error-state.body')}
      retry={retry}
    />
  );
}

/** No account of this person offers what a widget or page shows. */
export function NotConfiguredState() {
  const texts = useTexts();
  return (
    <WarningEmptyState
      title={texts.get('merge-dev.not-configured-state.title')}
      body={texts.get('merge-dev.not-configured-state.body')}
    />
  );
}
