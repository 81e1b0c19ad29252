/*
 * Offers filters and sorting in a bottom sheet made of three panels: a main menu, the options of
 * one column, and the sort orders. Choices gather in the state of FilterMenu, above the panels, so
 * they survive moving between them. The apply button under each panel writes them to the shared
 * filter and sorting state and closes the sheet. Clearing all filters skips that step and takes
 * effect at once.
 */
import { type ReactNode, useEffect, useId, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import {
  ArrowLeftIcon,
  Button,
  Checkbox,
  ChevronRightIcon,
  CloseIcon,
  FilterIcon,
  GhostButton,
  IconButton,
  RadioGroup,
} from '@/design/system';
import { CountBadge, ServiceNowSheetHeader } from '../parts';
import type { NarrowingProps } from './Filters';
import type { TicketFilter, TicketFilterOption } from './filterState';

const TEXTS = 'widgets.service-now';
/**
 * How many options a column shows before the user asks for more.
 */
const SHOWN_AT_FIRST = 3;

interface MenuProps extends NarrowingProps {
  onClose: () => void;
}

/** On narrow screens everything is chosen first and applied together. Each opening begins anew. */
export function MobileFilterMenu({ isOpen, ...props }: MenuProps & { isOpen: boolean }) {
  // Names the sheet through the title of whichever panel is showing.
  const id = useId();
  return (
    <ModalBottomSheet
      isOpen={isOpen}
      onClose={props.onClose}
      className="service-now__sheet service-now__filter-menu"
      aria-labelledby={id}
    >
      <FilterMenu {...props} titleId={id} />
    </ModalBottomSheet>
  );
}

/** The panels from the start to the end of the strip in which they lie. */
const PANELS = ['main', 'filter', 'sort'] as const;

/** Only the column that was opened last is applied. */
function FilterMenu({ filtering, sorting, onClose, titleId }: MenuProps & { titleId: string }) {
  const texts = useTexts();
  const [panel, setPanel] = useState<(typeof PANELS)[number]>('main');
  // Starts from the order in force, so applying without a visit to the sort panel changes nothing
  // there.
  const [pendingSorting, setPendingSorting] = useState(sorting.currentSelected);
  // Stays set after the way back to the main panel, so apply still knows the column from there.
  // Undefined until a column is opened.
  const [active, setActive] = useState<TicketFilter>();
  const [pending, setPending] = useState<TicketFilterOption[]>([]);
  // Works the same from each panel. If no column was opened, only the sorting is written.
  const apply = () => {
    sorting.select(pendingSorting);
    if (active) {
      const ids = new Set(pending.map(({ id }) => id));
      // Marks every option anew, in copies: with options A, B and C and pending A and C, the flags
      // become true, false, true. Passing only the pending ones would drop B from the filter.
      const options = active.options.map((option) => ({ ...option, selected: ids.has(option.id) }));
      filtering.setFilter(active.column, options);
    }
    onClose();
  };
  // Pending begins with what is applied for this column, so the checkboxes first show the current
  // state.
  const open = (filter: TicketFilter) => {
    setActive(filter);
    setPending(filter.options.filter(({ selected }) => selected));
    setPanel('filter');
  };
  // Changes only the panel; nothing pending is applied or dropped.
  const back = (
    <IconButton
      type="button"
      variant="secondary"
      className="service-now__round"
      title={texts.get(`${TEXTS}.back`)}
      icon={<ArrowLeftIcon />}
      onClick={() => setPanel('main')}
    />
  );
  // The main panel shows this if any filter is applied, the column panel as soon as something is
  // pending there.
  const clearAll = (
    <GhostButton
      type="button"
      variant="critical"
      icon={<CloseIcon />}
      onClick={() => {
        // Resets all columns, not just the open one. The sorting in force stays, and a pending one
        // is not applied.
        filtering.resetFilter();
        onClose();
      }}
    >
      {texts.get(`${TEXTS}.filter.clear-all-filters`)}
    </GhostButton>
  );
  // All entries are built on each render, but only the current one is mounted below. The column
  // panel has no content until a column is opened.
  const contents: Record<typeof panel, ReactNode> = {
    main: (
      <>
        <ServiceNowSheetHeader
          id={titleId}
          title={texts.get(`${TEXTS}.filters`)}
          lead={<FilterIcon />}
          onClose={onClose}
        />
        <p>{texts.get(`${TEXTS}.filters.filter-by`)}</p>
        {filtering.filters.map((filter) => (
          <MenuRow
            key={filter.column}
            label={filter.label}
            count={filter.options.filter(({ selected }) => selected).length}
            onClick={() => open(filter)}
          />
        ))}
        <MenuRow label={texts.get(`${TEXTS}.sorting.sort-by`)} onClick={() => setPanel('sort')} />
        {filtering.selectedFilters.length > 0 && clearAll}
      </>
    ),
    filter: active && (
      <>
        <ServiceNowSheetHeader id={titleId} title={active.label} lead={back} onClose={onClose} />
        <FilterOptions options={active.options} pending={pending} onChange={setPending} />
        {pending.length > 0 && clearAll}
      </>
    ),
    sort: (
      <>
        <ServiceNowSheetHeader
          id={titleId}
          title={texts.get(`${TEXTS}.sorting.sort-by`)}
          lead={back}
          onClose={onClose}
        />
        <RadioGroup
          groupDescription="Select"
          options={sorting.options.map((option) => ({
            name: 'sort-options',
            value: option.id,
            label: texts.get(option.text),
            checked: option === pendingSorting,
          }))}
          onChange={({ target }) =>
            setPendingSorting(sorting.options.find(({ id }) => id === target.value) ?? pendingSorting)
          }
        />
      </>
    ),
  };
  // The three wrappers are always there, so the strip keeps its shape. Only the current one is
  // filled: the headers share one title id, which must occur just once, and the controls of hidden
  // panels stay out of the tab order.
  return (
    <div className="service-now__strip" data-panel={panel}>
      {PANELS.map((name) => (
        <div key={name} className="service-now__panel">
          {name === panel && (
            <Panel>
              {contents[name]}
              <Button type="button" onClick={apply}>
                {texts.get(`${TEXTS}.apply`)}
              </Button>
            </Panel>
          )}
        </div>
      ))}
    </div>
  );
}

/** The button that led here is gone: the keyboard goes on inside the panel. */
function Panel({ children }: { children: ReactNode }) {
  const element = useRef<HTMLDivElement>(null);
  // Runs once per mount, and each change of panel mounts a new Panel. The tabIndex of -1 lets a
  // script focus the div, and preventScroll keeps the browser from moving the strip by itself.
  useEffect(() => element.current?.focus({ preventScroll: true }), []);
  return (
    <div ref={element} tabIndex={-1} className="quiet-focus">
      {children}
    </div>
  );
}

interface MenuRowProps {
  label: string;
  /**
   * Left out by the sorting row, which then passes 0 to the badge.
   */
  count?: number;
  onClick: () => void;
}

const MenuRow = ({ label, count = 0, onClick }: MenuRowProps) => (
  <button type="button" className="service-now__menu-row" onClick={onClick}>
    <span>{label}</span>
    <CountBadge count={count} />
    <ChevronRightIcon />
  </button>
);

interface FilterOptionsProps {
  options: TicketFilterOption[];
  pending: TicketFilterOption[];
  onChange: (options: TicketFilterOption[]) => void;
}

/** What is chosen stands first. */
function FilterOptions({ options, pending, onChange }: FilterOptionsProps) {
  const texts = useTexts();
  // Lives only as long as the panel, so a column opened again starts collapsed.
  const [isExpanded, setIsExpanded] = useState(false);
  const isChosen = ({ id }: TicketFilterOption) => pending.some((option) => option.id === id);
  // Each group keeps the order of the options. With A to E and only D pending, the order is D, A,
  // B, C, E, and a newly ticked option moves up at once.
  const sorted = [...options.filter(isChosen), ...options.filter((option) => !isChosen(option))];
  // Cuts after sorting, so chosen options take the first places: D, A, B in that example. If more
  // than three are chosen, the rest are hidden but remain pending.
  const shown = isExpanded ? sorted : sorted.slice(0, SHOWN_AT_FIRST);
  return (
    <>
      <h3>{texts.get(`${TEXTS}.select.title`)}</h3>
      <div className="service-now__options" data-expanded={isExpanded}>
        {shown.map((option) => (
          <Checkbox
            key={option.id}
            label={option.label}
            checked={isChosen(option)}
            onChange={({ target }) =>
              onChange(target.checked ? [...pending, option] : pending.filter(({ id }) => id !== option.id))
            }
          />
        ))}
      </div>
      {options.length > SHOWN_AT_FIRST && !isExpanded && (
        <GhostButton type="button" onClick={() => setIsExpanded(true)}>
          {texts.get(`${TEXTS}.more`)}
        </GhostButton>
      )}
    </>
  );
}
