import { isKivDesktopMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';
import { SearchField } from './SearchField';

const fetchFlyout = async () => (await import('./SearchFlyout')).SearchFlyout;
const fetchSuggestions = async () => (await import('../older/header/SearchSuggestions')).SuggestionsWithHelp;
const ClassicSearchField = onDemand<{ placeholder: string }>(
  async () => (await import('../older/header/ClassicSearchField')).ClassicSearchField,
  // The header shall not move when the field comes.
  () => <div style={{ width: 256 }} />,
);

/** The search of the desktop's header, of the generation that the tenant has. Older headers give visitors the older. */
export function HeaderSearchSlot() {
  const texts = useTexts();
  const placeholder = texts.get('search.placeholder', texts.get('app.title'));
  const isRenewed = isKivDesktopMenu();
  const hasFlyout =
    FlagMgr.has('SEARCH_FLYOUT_V2') &&
    FlagMgr.has('SEARCH_RESULTS_PAGE_V2') &&
    (isRenewed || AuthMgr.hasUser());
  if (!isRenewed && !hasFlyout) return <ClassicSearchField placeholder={placeholder} />;
  return (
    <SearchField
      placeholder={placeholder}
      fetchPanel={hasFlyout ? fetchFlyout : fetchSuggestions}
      hasList={!hasFlyout}
    />
  );
}
