import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { useSearchHistory } from '../history';
import { isOnResultsPage } from '../state/address';

/** What both panels of the header's field do alike: they open, close, and offer the recent searches. */
export function useHeaderPanel(setIsOpen: (isOpen: boolean) => void) {
  const history = useSearchHistory({ enabled: AuthMgr.hasUser() });
  const close = () => setIsOpen(false);
  return {
    /** They are kept whether or not they are shown. */
    history,
    offersHistory:
      AuthMgr.hasUser() && FlagMgr.has('SEARCH_HISTORY') && history.results.length > 0 && !App.isPublic,
    open(): void {
      if (!isOnResultsPage()) setIsOpen(true);
    },
    close,
    async forget(id: string): Promise<void> {
      const wasLast = history.results.length === 1;
      await history.deleteQuery(id);
      if (wasLast) close();
    },
  };
}
