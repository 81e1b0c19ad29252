import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { blur } from '@/core/ui/forms';
import { SearchInput } from '@/design/system';
import { goToResults, searchAddress } from '../state/address';
import { useSearchState } from '../state/SearchStateProvider';

/** Phones have no field in their header: the results begin with one. */
export function PhoneResultsField() {
  const texts = useTexts();
  const { query, section } = useSearchState();
  const [text, setText] = useState(query);
  const submit = () => {
    blur();
    goToResults(searchAddress(text.trim(), section));
  };
  return (
    <div className="search-phone-field">
      <SearchInput
        value={text}
        placeholder={texts.get('search.title')}
        aria-label={texts.get('search.input.aria-label')}
        cancelButtonTitle={texts.get('search.cancel.aria-label')}
        enterKeyHint="search"
        autoComplete="off"
        width="100%"
        onChange={(event) => setText(event.target.value)}
        onClear={() => setText('')}
        onSubmit={submit}
      />
    </div>
  );
}
