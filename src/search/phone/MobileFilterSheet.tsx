/*
 * Lets the user choose filters in a bottom sheet with two levels: the list of filters, and the
 * values of one of them. FilterChoices holds which filter is open and swaps header and list
 * accordingly. The choices themselves are not kept here but read and changed through
 * useOpenFilters, so the badges, the values and the footer agree without passing anything between
 * them. Closing the sheet therefore has nothing to save.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import {
  ArrowLeftIcon,
  Badge,
  Button,
  Checkbox,
  ChevronRightIcon,
  CloseIcon,
  FilterIcon,
  GhostButton,
  IconGhostButton,
} from '@/design/system';
import { useSearchDefinitions } from '../definitions/SearchDefinitionsProvider';
import { totalOf } from '../state/totals';
import { useMobileSearchState } from './mobileSearchState';
import { SheetHeader } from './SheetHeader';
import { useOpenFilters } from './useOpenFilters';

/**
 * Ties the sheet to its heading: the sheet names it in aria-labelledby and SheetHeader receives it
 * as id, so both places must use the same value.
 */
const TITLE_ID = 'filter-header-title';

interface MobileFilterSheetProps {
  isOpen: boolean;
  onClose: () => void;
}

/** The filters of the open section, and the values of the one that is chosen. Each choice counts at once. */
export function MobileFilterSheet({ isOpen, onClose }: MobileFilterSheetProps) {
  return (
    <ModalBottomSheet isOpen={isOpen} onClose={onClose} className="search-sheet" aria-labelledby={TITLE_ID}>
      <FilterChoices onClose={onClose} />
    </ModalBottomSheet>
  );
}

/**
 * The footer stays the same on both levels. Its main button only closes the sheet, since the
 * values already count, and is disabled while none is chosen. Clearing removes the chosen values
 * but leaves the open level as it is.
 */
function FilterChoices({ onClose }: { onClose: () => void }) {
  const texts = useTexts();
  const state = useMobileSearchState();
  const { total, clearAll } = useOpenFilters();
  // Undefined stands for the list of filters, a key for the values of that filter. Going back sets
  // it to undefined again.
  const [openFilter, setOpenFilter] = useState<string>();
  // Shown on the main button once something is chosen. It reads 0 as long as the open section has
  // no total yet.
  const count = totalOf(state, state.activeSection)?.value ?? 0;
  return (
    <>
      <FilterSheetHeader filter={openFilter} onBack={() => setOpenFilter(undefined)} onClose={onClose} />
      {openFilter ? <FilterValueList filter={openFilter} /> : <FilterTypeList onSelect={setOpenFilter} />}
      <footer>
        {total > 0 && (
          <GhostButton
            type="button"
            variant="critical"
            icon={<CloseIcon />}
            title={texts.get('search.filters.clearAll')}
            onClick={clearAll}
          >
            {texts.get('search.filters.clearAll')}
          </GhostButton>
        )}
        <Button type="button" className="apply" title="Apply" disabled={total === 0} onClick={onClose}>
          {total > 0 ? texts.get('search.filters.apply.results', count) : texts.get('search.filters.apply')}
        </Button>
      </footer>
    </>
  );
}

interface FilterSheetHeaderProps {
  filter?: string;
  onBack: () => void;
  onClose: () => void;
}

function FilterSheetHeader({ filter, onBack, onClose }: FilterSheetHeaderProps) {
  const texts = useTexts();
  const titleOf = useFilterTitles();
  // Takes the place of the filter sign in the header only while the values of a filter are open,
  // as the first level has nothing to go back to.
  const back = (
    <IconGhostButton
      type="button"
      variant="secondary"
      className="back"
      icon={<ArrowLeftIcon />}
      title={texts.get('navigation.back')}
      aria-label={texts.get('navigation.back')}
      onClick={onBack}
    />
  );
  return (
    <SheetHeader
      id={TITLE_ID}
      title={filter ? titleOf(filter) : texts.get('search.filters.title')}
      sign={filter ? back : <FilterIcon aria-hidden="true" />}
      onClose={onClose}
    />
  );
}

function FilterTypeList({ onSelect }: { onSelect: (filter: string) => void }) {
  const texts = useTexts();
  const titleOf = useFilterTitles();
  const { offered, chosen } = useOpenFilters();
  if (offered.length === 0) return null;
  return (
    <div className="choices">
      <p>{texts.get('search.filters.filter-by')}</p>
      {offered.map((key) => {
        // A filter without an entry in chosen counts as 0 and gets no badge.
        const count = chosen[key]?.length ?? 0;
        return (
          <button key={key} type="button" className="choice" onClick={() => onSelect(key)}>
            <span>{titleOf(key)}</span>
            {count > 0 && <Badge variant="primary" value={count} a11yDescription="Count" />}
            <ChevronRightIcon />
          </button>
        );
      })}
    </div>
  );
}

function FilterValueList({ filter }: { filter: string }) {
  const texts = useTexts();
  const titleOf = useFilterTitles();
  const { suggestions, chosen, toggle } = useOpenFilters();
  // A filter that nobody has touched has no entry, so the list of its chosen values starts out
  // empty.
  const { [filter]: values = [] } = chosen;
  const suggested = suggestions[filter] ?? [];
  // Chosen values that the suggestions no longer contain are added after them, or they could not
  // be unticked. With A and B suggested and B and C chosen, only C is left here, and the list
  // shows A, B, C with the last two ticked. Leaving out B also keeps the keys unique.
  const others = values.filter(({ id }) => !suggested.some((option) => option.id === id));
  return (
    <fieldset className="choices values" aria-label={texts.get('search.filters.aria-label', titleOf(filter))}>
      <p>
        {texts.get('search.filters.choose')}
        <span className="sr-only">{texts.get('search.filters.select-options')}</span>
      </p>
      {[...suggested, ...others].map((option) => (
        <div key={option.id} className="choice">
          <Checkbox
            label={option.title}
            name={option.id}
            checked={values.some(({ id }) => id === option.id)}
            onChange={() => toggle(filter, option)}
          />
        </div>
      ))}
    </fieldset>
  );
}

/**
 * Gives back a lookup instead of a title, so that one hook call serves a whole list of keys. The
 * title is empty when the lookup yields nothing.
 */
function useFilterTitles(): (key: string) => string {
  const { filters } = useSearchDefinitions();
  return (key) => i18n.getContent(filters[key]?.title) ?? '';
}
