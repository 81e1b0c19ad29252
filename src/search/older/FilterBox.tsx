/*
 * Shows the filters of a result list as columns, with checkboxes for suggested values and two date
 * pickers for periods. It keeps no choice itself: each change is worked into the given `filters`
 * and handed to `onFilter`, and shows once the parent passes the new ones down. The kind of a
 * column depends on its key alone, while the options come from the result set.
 */
import { useQuery } from '@tanstack/react-query';
import type { ComponentProps, SyntheticEvent } from 'react';
import DatePicker from 'react-datepicker';
import { useTexts } from '@/core/adapters';
import { dateLocale, i18n } from '@/core/i18n';
import { Checkbox } from '@/design/system';
import { searchDiscoveryQuery } from '../definitions/queries';
import type { Filters } from './address';
import {
  type FilterChange,
  fromStoredDay,
  isDateFilter,
  mergeFilterSuggestions,
  toStoredDay,
  updateSelectedFilters,
} from './filters';
import type { ResultSet } from './resultSets';
import 'react-datepicker/dist/react-datepicker.css';

/**
 * Filters with a fixed label. The title of any other comes from the discovery data.
 */
const FILTER_LABELS: Record<string, string> = {
  author: 'searchResult.filtering.author',
  hashtag: 'searchResult.filtering.hashtag',
  newsChannel: 'searchResult.filtering.channel',
  updatedAt: 'searchResult.filtering.date',
  uploadedAt: 'searchResult.filtering.upload-date',
  referencedOn: 'searchResult.filtering.file-location',
  mimeTypeCategory: 'searchResult.filtering.file-type',
};

interface FilterBoxProps {
  keys: string[];
  set?: ResultSet;
  filters: Filters;
  onFilter: (filters: Filters) => void;
}

/** A column for each filter. Every choice counts at once. */
export function FilterBox({ keys, set, filters, onFilter }: FilterBoxProps) {
  const texts = useTexts();
  const { data: discovery } = useQuery(searchDiscoveryQuery);
  // A filter without a fixed label shows its bare key as long as the discovery data is loading or
  // has no title for it.
  const titleOf = (key: string) => {
    const label = FILTER_LABELS[key];
    return label ? texts.get(label) : (i18n.getContent(discovery?.filters?.[key]?.title) ?? key);
  };
  return (
    <div className="filters">
      {keys.map((key) => {
        // A choice is either a list of ids or a record with `from` and `to`. One that does not fit
        // the kind of its column is treated as no choice.
        const chosen = filters[key];
        // Starts from all the filters of this render, so the choices in other columns are passed
        // along with the change.
        const change = (value: FilterChange) => onFilter(updateSelectedFilters(filters, key, value));
        return (
          <fieldset key={key}>
            <legend>{titleOf(key)}:</legend>
            {isDateFilter(key) ? (
              <DateRangeColumn range={Array.isArray(chosen) ? {} : chosen} onChange={change} />
            ) : (
              <FilterBoxColumn
                options={mergeFilterSuggestions(set, key)}
                chosen={Array.isArray(chosen) ? chosen : []}
                onChange={change}
              />
            )}
          </fieldset>
        );
      })}
    </div>
  );
}

interface FilterBoxColumnProps {
  options: ReturnType<typeof mergeFilterSuggestions>;
  chosen: string[];
  /**
   * Gets the same id for ticking and for unticking; `updateSelectedFilters` has to tell them apart
   * by the present choice.
   */
  onChange: (id: string) => void;
}

function FilterBoxColumn({ options, chosen, onChange }: FilterBoxColumnProps) {
  const texts = useTexts();
  // A column without suggestions keeps its legend and says so, instead of standing there blank.
  if (options.length === 0) return <p>{texts.get('searchResult.filtering.empty')}</p>;
  return options.map(({ id, title }) => (
    <Checkbox key={id} label={title} checked={chosen.includes(id)} onChange={() => onChange(id)} />
  ));
}

/**
 * Both a label of its own and the beginning of the keys for the pickers' texts.
 */
const DATE = 'searchResult.filtering.date';

interface DateRangeColumnProps {
  range?: Record<string, string>;
  onChange: (change: FilterChange) => void;
}

/**
 * The two pickers limit each other: with the 10th as `from`, the second offers nothing before the
 * 10th. A side that is not set sets no limit. Each picker reports only its own side, so the other
 * has to be kept by whoever merges the change.
 */
function DateRangeColumn({ range = {}, onChange }: DateRangeColumnProps) {
  const texts = useTexts();
  const from = fromStoredDay(range.from);
  const to = fromStoredDay(range.to);
  // The same for both pickers; only the chosen day, the limit, the placeholder and the reported
  // side differ.
  const shared = {
    dateFormat: 'MMMM d yyyy',
    locale: dateLocale,
    isClearable: true,
    ariaLabelClose: texts.get(`${DATE}.clear`),
    clearButtonTitle: texts.get(`${DATE}.clear`),
    previousMonthAriaLabel: texts.get(`${DATE}.previous-month`),
    nextMonthAriaLabel: texts.get(`${DATE}.next-month`),
    chooseDayAriaLabelPrefix: '',
    calendarContainer: Calendar,
    // Phones need no keyboard for it.
    customInput: <input inputMode="none" />,
    // Days are picked: whatever is typed could be read in more than one way. The keys can take a day away.
    onChangeRaw: (event?: SyntheticEvent) => {
      // The picker ignores a raw change whose default is prevented. Typing a digit leaves a value
      // and is stopped, while emptying the whole field passes and clears the day. Events from
      // elsewhere than an input, such as a click on a day, go through untouched.
      if (event?.target instanceof HTMLInputElement && event.target.value) event.preventDefault();
    },
  };
  return (
    <>
      <DatePicker
        {...shared}
        selected={from}
        maxDate={to ?? undefined}
        placeholderText={texts.get(`${DATE}.from`)}
        onChange={(day: Date | null) => onChange({ from: toStoredDay(day) })}
      />
      <DatePicker
        {...shared}
        selected={to}
        minDate={from ?? undefined}
        placeholderText={texts.get(`${DATE}.to`)}
        onChange={(day: Date | null) => onChange({ to: toStoredDay(day) })}
      />
    </>
  );
}

/** Its own frame speaks English. */
const Calendar = ({ className, children }: ComponentProps<'div'>) => (
  <div className={className} role="dialog" aria-modal="true" aria-label={useTexts().get(`${DATE}.choose`)}>
    {children}
  </div>
);
