/*
 * Puts the phone search together inside its two providers. Bar and results never talk to each
 * other directly: the bar writes query, typing state and section into the shared state, and the
 * pane reads them from there. Both also need the definitions, so they must stay within both
 * providers.
 */
import { SearchDefinitionsProvider } from '../definitions/SearchDefinitionsProvider';
import { MobileResultsPane } from './MobileResultsPane';
import { MobileSearchBar } from './MobileSearchBar';
import { MobileSearchStateProvider } from './mobileSearchState';
import { PhoneSearchPage } from './PhoneSearchPage';
import './phone.css';

/** The search of phones: field, sections and results in a page of its own above the others. */
export class MobileSearchViewV2 extends PhoneSearchPage {
  protected renderSearch() {
    return (
      <SearchDefinitionsProvider>
        <MobileSearchStateProvider>
          <div
            className="page-content no-header scrolling tabs search-phone"
            data-testid="mobile-search-overlay"
          >
            <main className="scroller">
              <MobileSearchBar onNavigateBack={() => this._onClose()} />
              <MobileResultsPane />
            </main>
          </div>
        </MobileSearchStateProvider>
      </SearchDefinitionsProvider>
    );
  }
}
