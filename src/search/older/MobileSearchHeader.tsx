/*
 * Connects the phone's search field with the client store, where the results read the query and
 * the open tab. An interrupted search is put back into the store when the header appears; after
 * that, typing and clearing write to it. The field keeps its own text, and the store gets the
 * trimmed one.
 */
import { useEffect } from 'react';
import {
  clientStore,
  selectMobileSearchActiveTab,
  selectMobileSearchQuery,
  setMobileSearchActiveTab,
  setMobileSearchQuery,
  useClientStore,
} from '@/api/store';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { StyledSearch } from '@/design/shared/controls/StyledSearch';
import { FIELD_ID, useInterruptedSearch } from '../interruptedSearch';
import { trackSearchActivity } from '../tracking';
import '@/frame/header/mobileHeader.css';

/** The field with the way back. The results below follow what is typed. */
export function MobileSearchHeader({ onClose }: { onClose: () => void }) {
  const texts = useTexts();
  // The open tab is handed in so that it can be kept when the page goes away. What comes back
  // stays the same object through all renders, so the effect below does not overwrite later
  // typing.
  const start = useInterruptedSearch(useClientStore(selectMobileSearchActiveTab));
  useEffect(() => {
    if (start.text) clientStore.dispatch(setMobileSearchQuery(start.text));
    if (start.section) clientStore.dispatch(setMobileSearchActiveTab(start.section));
  }, [start]);
  const type = (text: string) => {
    const query = text.trim();
    // Mere blanks are ignored, but an emptied field goes on and empties the query. Adding a blank
    // to pump gives pump again, which is neither tracked nor dispatched.
    const isBlank = text !== '' && query === '';
    if (isBlank || query === selectMobileSearchQuery(clientStore.getState())) return;
    trackSearchActivity('SearchBarTyped', { source: 'MobileSearchField', searchTerm: query });
    clientStore.dispatch(setMobileSearchQuery(query));
  };
  // Also goes back to the first tab, which merely deleting the letters does not do.
  const clear = () => {
    clientStore.dispatch(setMobileSearchQuery(''));
    clientStore.dispatch(setMobileSearchActiveTab('topResults'));
  };
  const { isAndroid } = App;
  const close = (
    <button
      type="button"
      className={isAndroid ? 'back' : 'right custom'}
      aria-label={isAndroid ? texts.get('back') : undefined}
      onClick={onClose}
    >
      {isAndroid ? '' : texts.get('Search.cancel')}
    </button>
  );
  return (
    <header className="page-header search-header visible colored">
      {isAndroid && close}
      <StyledSearch
        id={FIELD_ID}
        height={32}
        initialValue={start.text}
        placeholder={texts.get('search.placeholder', texts.get('app.title'))}
        enterKeyHint="search"
        enableDebounce
        onQuery={type}
        onClear={clear}
      />
      {!isAndroid && close}
    </header>
  );
}
