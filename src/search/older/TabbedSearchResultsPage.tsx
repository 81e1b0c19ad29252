import { i18n } from '@/core/i18n';
import { PageObject } from '@/frame/PageObject';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage } from '@/navigation/types';
import { SearchType } from '../types';
import { SearchState } from './address';
import { TabbedSearchView } from './TabbedSearchView';
import './older.css';

/** The older results page of the desktop. Its address holds the text, the open tab and the filters. */
class TabbedSearchResultsPage extends PageObject {
  title = i18n.get('search.search-button');

  constructor(private searchState: SearchState) {
    super('search-results');
  }

  render() {
    return (
      <TabbedSearchView
        searchState={this.searchState}
        onChange={(state) => this.synchronizeStateWithUrl(state)}
      />
    );
  }

  synchronizeStateWithUrl(state: SearchState): void {
    this.searchState = state;
    const address = state.toUrl(location.href);
    if (address === location.href) return;
    const { pathname, search } = new URL(address);
    NavigationMgr.showAddress(pathname + search, { replace: true });
  }

  protected override opensAsOverlay(): boolean {
    return false;
  }

  protected override headerButtons() {
    return [null];
  }
}

/** The page of the current address. A type of the search's own replaces that of the address. */
export function createTabbedSearchResultsPage(type: string | null): {
  page: LoadablePage;
  searchTerm: string;
} {
  const state = SearchState.fromUrl(location.href);
  const isKnown = Object.values<string | null>(SearchType).includes(type);
  const searchState = isKnown && type ? state.replaceType(type) : state;
  return { page: new TabbedSearchResultsPage(searchState), searchTerm: searchState.searchTerm };
}
