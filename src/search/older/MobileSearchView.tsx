import { PhoneSearchPage } from '../phone/PhoneSearchPage';
import { MobileSearchHeader } from './MobileSearchHeader';
import { MobileSearchResults } from './MobileSearchResults';
import './older.css';

/** The older search of phones, with a tab for each kind of result. */
export class MobileSearchView extends PhoneSearchPage {
  protected renderSearch() {
    return (
      <>
        <MobileSearchHeader onClose={() => this._onClose()} />
        <div className="page-content scrolling tabs older-search-phone">
          <main className="scroller">
            <MobileSearchResults />
          </main>
        </div>
      </>
    );
  }
}
