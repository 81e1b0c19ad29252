import { useState } from 'react';
import { MobileSearchField } from '../parts/MobileSearchField';
import { goToResults, searchAddress } from '../state/address';
import { useSearchState } from '../state/SearchStateProvider';

/** Phones have no field in their header: the results begin with one. */
export function PhoneResultsField() {
  const { query, section } = useSearchState();
  const [text, setText] = useState(query);
  return (
    <div className="search-phone-field">
      <MobileSearchField
        value={text}
        onChange={setText}
        onSubmit={() => goToResults(searchAddress(text.trim(), section))}
      />
    </div>
  );
}
