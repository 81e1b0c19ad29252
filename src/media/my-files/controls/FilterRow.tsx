/*
 * Offers the kinds of files that the restrictions allow and writes the choice into the shared
 * filter state, from which the lists build their requests. Applying replaces the whole selection
 * with the ids still ticked. A second button resets filter and sort together.
 */
import { useMemo } from 'react';
import { CloseIcon, Filter, GhostButton } from '@/design/system';
import { FILE_TYPE_CATEGORIES } from '../data/fileTypes';
import { DEFAULT_SORT } from '../data/sorting';
import { useFilterSearchSortContext } from '../state/filters';
import { t } from '../texts';

const TEXTS = 'control-bar.filters';

/** Narrows the list to kinds of files. */
export function FileTypeFilterBar() {
  const { restrictedFileTypes, filtersSelected, setFiltersSelected, setFilesSortBy } =
    useFilterSearchSortContext();
  // Goes through the fixed list of categories, so the options keep their order however the
  // restrictions are ordered.
  const options = useMemo(
    () =>
      FILE_TYPE_CATEGORIES.filter((category) => restrictedFileTypes.includes(category)).map((category) => ({
        id: category,
        label: t(`control-bar.filters.options.${category}`),
        selected: filtersSelected.includes(category),
      })),
    [restrictedFileTypes, filtersSelected],
  );
  // Two are enough to tell none, one and several apart: with pdf alone the button bears its label,
  // with pdf and image the text for several.
  const [first, second] = options.filter(({ selected }) => selected);
  const summary = t(`${TEXTS}.${second ? 'multiple-selected' : 'none-selected'}`);
  return (
    <div className="my-files-filter-row">
      <Filter
        options={options}
        onApply={(all) => setFiltersSelected(all.filter(({ selected }) => selected).map(({ id }) => id))}
        triggerLabel={first && !second ? first.label : summary}
        applyButtonText={t(`${TEXTS}.apply`)}
        clearButtonText={t(`${TEXTS}.clear`)}
        emptyResultText={t(`${TEXTS}.empty-result`)}
        badgeA11yDescription={t(`${TEXTS}.badge-description`)}
        searchInputPlaceholder={t(`${TEXTS}.search-placeholder`)}
      />
      <GhostButton
        type="button"
        variant="secondary"
        icon={<CloseIcon />}
        onClick={() => {
          setFiltersSelected([]);
          // The sort is reset along with the filter, though it is not chosen in this row.
          setFilesSortBy(DEFAULT_SORT);
        }}
      >
        {t(`${TEXTS}.clear-filters`)}
      </GhostButton>
    </div>
  );
}
