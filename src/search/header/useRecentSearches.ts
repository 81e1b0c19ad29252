import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { useSearchHistory } from '../history';

/** The recent searches as the header offers them. They are kept whether or not they are shown. */
export function useRecentSearches() {
  const history = useSearchHistory({ enabled: AuthMgr.hasUser() });
  const isOffered =
    AuthMgr.hasUser() && FlagMgr.has('SEARCH_HISTORY') && history.results.length > 0 && !App.isPublic;
  return { ...history, isOffered };
}
