/*
 * Lets the user choose one of a section's sorting options, and gives the caller the original
 * option object back.
 */
import { useTexts } from '@/core/adapters';
import { SingleSelect, SortIcon } from '@/design/system';
import { localizedText } from '../definitions/texts';
import type { SortingOption } from '../types';

/**
 * A fixed id works as long as one select is on the page, which holds because only the open section
 * renders it.
 */
const LABEL_ID = 'sorting-selector-label';

interface SortingSelectProps {
  value?: SortingOption;
  onChange: (option: SortingOption) => void;
  sortingOptions: SortingOption[];
}

export function SortingSelect({ value, onChange, sortingOptions }: SortingSelectProps) {
  const texts = useTexts();
  // The position serves as id, because one key can occur both ascending and descending. The second
  // option gets "1", which onChange turns back into sortingOptions[1].
  const options = sortingOptions.map((option, position) => ({ ...option, id: String(position) }));
  return (
    <div className="search-select">
      <span id={LABEL_ID} className="a11y-description">
        {texts.get('search.results.sorting')}
      </span>
      <SingleSelect
        options={options}
        value={options.find(({ key, asc }) => key === value?.key && asc === value.asc)}
        onChange={({ id }) => onChange(sortingOptions[Number(id)] as SortingOption)}
        optionLabel={({ title }) => localizedText(title)}
        icon={<SortIcon />}
        ariaLabelledBy={LABEL_ID}
      />
    </div>
  );
}
