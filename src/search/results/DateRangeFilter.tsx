/*
 * Lets the reader limit the open section to a recent period. The stored range is the only state:
 * it is turned into an option for the select, and a chosen option is turned back into a range and
 * stored.
 */
import { useTexts } from '@/core/adapters';
import { CalendarIcon, SingleSelect } from '@/design/system';
import { useSearchFilterValue, useSearchState } from '../state/SearchStateProvider';
import { trackSearchActivity } from '../tracking';
import { DATE_RANGES, type DateRangeOption, toDateRange, toDateRangeOption } from './dateRanges';

/**
 * Joins the select to the label beside it, which only screen readers get.
 */
const LABEL_ID = 'date-filter-label';

/** Limits the open section to what is recent. */
export function DateRangeFilter({ filterId }: { filterId: string }) {
  const texts = useTexts();
  const { query, section } = useSearchState();
  const { range, setRange } = useSearchFilterValue(filterId);
  const value = toDateRangeOption(range);
  const choose = (option: DateRangeOption) => {
    // Compares the days, not the options. Two missing ranges also count as equal, so nothing is
    // tracked or stored when the choice changes nothing.
    const next = toDateRange(option);
    // An address may hold days that are none of the options, or a period that has moved on since.
    if (next?.from === range?.from && next?.to === range?.to) return;
    // An option whose days are null is stored like the others but not tracked as an applied
    // filter.
    if (option.days !== null) {
      trackSearchActivity('SearchFilterApplied', {
        source: 'MainSearchResultsPage',
        searchTerm: query,
        filtersApplied: { filter: texts.get(option.text) },
        sectionName: section,
        count: 1,
      });
    }
    setRange(next);
  };
  return (
    <div className="search-select">
      <span id={LABEL_ID} className="a11y-description">
        {texts.get('search.results.date-filter')}
      </span>
      <SingleSelect
        options={[...DATE_RANGES]}
        value={value}
        onChange={choose}
        optionLabel={({ text }) => texts.get(text)}
        icon={<CalendarIcon />}
        ariaLabelledBy={LABEL_ID}
      />
    </div>
  );
}
