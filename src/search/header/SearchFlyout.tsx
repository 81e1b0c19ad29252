import { type MouseEvent, useImperativeHandle } from 'react';
import { type I18nAdapter, useTexts } from '@/core/adapters';
import { Announcement } from '@/design/shared/Announcement';
import { useDebounce } from '@/design/shared/hooks';
import { SearchDefinitionsProvider, useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { searchText } from '../definitions/texts';
import { navigateToSearchUrl, openHit } from '../openHit';
import { ExpandSectionButton } from '../parts/ExpandSectionButton';
import { RecentSearchesList } from '../parts/RecentSearchesList';
import { redirectAddress } from '../redirect';
import { isOnResultsPage } from '../state/address';
import { getInputModality, trackSearchActivity } from '../tracking';
import type { SearchEntry } from '../types';
import { FieldHelp } from './FieldHelp';
import { FlyoutResults } from './FlyoutResults';
import { FlyoutSection } from './FlyoutSection';
import type { SearchPanelProps } from './SearchField';
import { useFlyoutResults } from './useFlyoutResults';
import { useHeaderPanel } from './useHeaderPanel';
import './flyout.css';

/** Beneath the header's field: what has been searched for lately, then the first results while somebody types. */
export const SearchFlyout = (props: SearchPanelProps) => (
  <SearchDefinitionsProvider>
    <FieldHelp {...props} />
    <Flyout {...props} />
  </SearchDefinitionsProvider>
);

/** A word is most likely complete when nothing has been typed for so long. */
const SEARCH_DELAY = 500;
/** Those who see all results need no way to them. */
const FEW = 9;

function Flyout({ ref, term, setTerm, isOpen, setIsOpen }: SearchPanelProps) {
  const texts = useTexts();
  const { settings, localizations, sections, status } = useSearchDefinitions();
  const { history, offersHistory, open, close, forget } = useHeaderPanel(setIsOpen);
  // When this code comes, people are in the middle of their first word.
  const restingTerm = useDebounce(term, SEARCH_DELAY, '');
  // The sections say what to ask for, and a tenant may not want to have anything asked here.
  const isSetUp = sections.length > 0 || status !== 'pending';
  const searchedTerm = isSetUp ? restingTerm : '';
  // The settings may come when it is open already.
  const isShown = isOpen && settings.showFlyout;
  const found = useFlyoutResults(searchedTerm, isShown && searchedTerm !== '');
  const isSettled = searchedTerm === term;

  /**
   * Answers whether the results are here: some tenants have a search of their own. Whoever is faster than the
   * settings finds the way there on the results page.
   */
  const showResults = (text: string): boolean => {
    close();
    const redirect = redirectAddress(settings, text);
    if (redirect) openHit(redirect);
    else navigateToSearchUrl(text);
    return !redirect;
  };
  const submit = (text: string) => {
    if (!text) close();
    if (!text || !showResults(text)) return;
    void history.saveQuery(text);
    trackSearchActivity('OpenSearchResultsPage', { source: 'moreResultsItem', searchTerm: text });
  };
  useImperativeHandle(ref, () => ({
    submit,
    press: open,
    type(text) {
      if (text) open();
      const source = isOnResultsPage() ? 'MainSearchResultsPage' : 'DesktopAppHeader';
      trackSearchActivity('SearchBarTyped', { source, searchTerm: text });
    },
  }));

  const openResult = (
    event: MouseEvent,
    entry: SearchEntry,
    link: string,
    position: number,
    before: number,
  ) => {
    openHit(link, event);
    close();
    trackSearchActivity('OpenSearchResult', {
      source: 'MainSearchFlyout',
      searchTerm: term,
      eventType: getInputModality(event),
      sortType: 'relevance',
      searchResultType: entry.type,
      searchResultPositionInCategory: position,
      searchResultPositionInTotal: before + position,
      searchResultId: entry.id,
    });
  };
  const searchAgain = (query: string) => {
    setTerm(query);
    showResults(query);
  };

  if (!isShown || (!term && !offersHistory)) return null;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: a press here leaves the focus in the field
    <div
      className="search-flyout"
      data-testid="search-flyout"
      onMouseDown={(event) => event.preventDefault()}
    >
      <div className="body">
        {term ? (
          <FlyoutResults
            found={found}
            query={searchedTerm}
            isSettled={isSettled}
            openResult={openResult}
            close={close}
          />
        ) : (
          <FlyoutSection
            title={texts.get('search.last-searches')}
            action={texts.get('search.last-searches.delete-all')}
            onAction={() => history.deleteAll().then(close)}
          >
            <RecentSearchesList results={history.results} onClick={searchAgain} onDelete={forget} />
          </FlyoutSection>
        )}
      </div>
      <Announcement>{term && isSettled ? describe(texts, found) : ''}</Announcement>
      {term && found.total > FEW && (
        <ExpandSectionButton
          expandText={searchText(localizations, 'flyoutShowAll')}
          moreResultsCount={found.total}
          onExpand={() => submit(term)}
        />
      )}
    </div>
  );
}

/** What has opened below the field, to those who do not see it. A failure speaks for itself. */
function describe(texts: I18nAdapter, { isAnswered, isEmpty, total }: ReturnType<typeof useFlyoutResults>) {
  if (isEmpty) return texts.get('search.not-found-title');
  if (!isAnswered || total === 0) return '';
  return texts.get(total === 1 ? 'search.results.single' : 'search.results', total);
}
