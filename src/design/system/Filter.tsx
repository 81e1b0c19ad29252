/*
 * Shows a button with a popup in which several options can be searched and ticked. Ticks go into a
 * working copy, and only the apply button hands that copy to the caller; every other way of
 * closing returns to the choice last applied. The search narrows what is listed, never what is
 * counted, cleared or applied. `OptionGroups` arranges the rows by the applied choice while their
 * ticks show the working one.
 */
import {
  autoUpdate,
  FloatingFocusManager,
  FloatingPortal,
  flip,
  offset,
  type Placement,
  shift,
  useClick,
  useDismiss,
  useFloating,
  useInteractions,
  useRole,
} from '@floating-ui/react';
import { type ReactNode, useId, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { useHistoryBackClose } from '../shared/hooks';
import { GhostButton } from './buttons';
import { Checkbox } from './choices';
import { cx, named } from './classes';
import { Divider } from './containers';
import { ChevronDownIcon, ChevronUpIcon } from './icons';
import { Badge, LoadingSpinner } from './indicators';
import { SearchInput } from './textFields';
import './moreStyles';

export interface FilterOption {
  /**
   * Has to be unique among the options: a tick changes each option that has this id, and the row's
   * DOM id is built from it.
   */
  id: string | number;
  /**
   * React key of the row; without it the position within its group is used.
   */
  key?: string | number;
  label: string;
  selected: boolean;
  props?: { classname?: string };
}

export interface FilterProps<Option extends FilterOption> {
  options: Option[];
  /** Receives all options, each with its `selected`. */
  onApply: (options: Option[]) => void;
  triggerLabel: ReactNode;
  triggerIcon?: ReactNode;
  badgeA11yDescription?: string;
  searchInputPlaceholder?: string;
  emptyResultText?: ReactNode;
  clearButtonText?: ReactNode;
  applyButtonText?: ReactNode;
  loading?: boolean;
  placement?: Placement;
  containerClassname?: string;
  triggerClassname?: string;
}

/** Several choices from a list; they take effect when they are applied. */
export const Filter = named('Filter', <Option extends FilterOption>(props: FilterProps<Option>) => {
  const { options, loading = false, placement = 'bottom-start' } = props;
  // `source` remembers the `options` prop seen last, `applied` the choice that holds, and
  // `working` the ticks not yet confirmed.
  const [source, setSource] = useState(options);
  const [applied, setApplied] = useState(options);
  const [working, setWorking] = useState(options);
  const [query, setQuery] = useState('');
  const [isChanged, setIsChanged] = useState(false);
  const [isOpen, setIsOpen] = useState(false);
  // New options from the caller replace both copies during the render itself, so the old ones are
  // never painted. The comparison is by identity: a caller that builds the array anew on each of
  // its renders throws away ticks that were not applied.
  if (source !== options) {
    setSource(options);
    setApplied(options);
    setWorking(options);
  }

  // Marks the choice as changed even if a tick is set and taken back again, so the apply button
  // stays enabled after that.
  const change = (next: Option[]) => {
    setWorking(next);
    setIsChanged(true);
  };
  /** Closes with what holds from now on: the old choice, unless the new one is applied. */
  const closeWith = (chosen: Option[]) => {
    setIsOpen(false);
    setApplied(chosen);
    setWorking(chosen);
    setQuery('');
    setIsChanged(false);
  };
  const { refs, context, floatingStyles } = useFloating({
    open: isOpen,
    // Escape, a press outside and a second press on the trigger all arrive here with `false`, and
    // so drop the unconfirmed ticks.
    onOpenChange: (open) => (open ? setIsOpen(true) : closeWith(applied)),
    placement,
    middleware: [offset(5), flip({ fallbackAxisSideDirection: 'end' }), shift({ padding: 5 })],
    whileElementsMounted: autoUpdate,
  });
  useHistoryBackClose(isOpen, () => closeWith(applied));
  const { getReferenceProps, getFloatingProps } = useInteractions([
    useClick(context),
    useDismiss(context),
    useRole(context),
  ]);
  const triggerId = useId();
  const applyButton = useRef<HTMLButtonElement>(null);
  // Counts the working copy, so the badge follows each tick before it is applied, and includes
  // options that the search hides.
  const selectedCount = working.filter(({ selected }) => selected).length;

  return (
    <>
      <button
        type="button"
        {...getReferenceProps()}
        id={triggerId}
        ref={refs.setReference}
        className={cx('ds-filter__trigger', props.triggerClassname)}
        data-state={isOpen ? 'open' : 'closed'}
      >
        {props.triggerIcon}
        <span>{props.triggerLabel}</span>
        {selectedCount > 0 && (
          <Badge
            value={selectedCount}
            a11yDescription={props.badgeA11yDescription}
            truncate
            variant="primary"
            position="inline"
          />
        )}
        {isOpen ? <ChevronUpIcon /> : <ChevronDownIcon />}
      </button>
      {isOpen && (
        <FloatingPortal>
          <FloatingFocusManager context={context} modal={false}>
            <div
              {...getFloatingProps({ 'aria-labelledby': triggerId })}
              ref={refs.setFloating}
              className={cx('ds-filter__container', props.containerClassname)}
              style={{ ...floatingStyles, width: 'max-content' }}
            >
              <div>
                <div className="ds-filter__select-container">
                  <SearchInput
                    value={query}
                    placeholder={props.searchInputPlaceholder}
                    width="100%"
                    onChange={(event) => setQuery(event.target.value)}
                    onClear={() => setQuery('')}
                  />
                </div>
                <div className="ds-filter__options-container">
                  <OptionGroups
                    listed={matching(working, query)}
                    applied={applied}
                    loading={loading}
                    emptyResultText={props.emptyResultText}
                    onTick={(id, selected) =>
                      change(working.map((option) => (option.id === id ? { ...option, selected } : option)))
                    }
                  />
                </div>
              </div>
              <div className="ds-filter__footer">
                <GhostButton
                  variant="secondary"
                  disabled={loading || selectedCount === 0}
                  onClick={() => {
                    // The apply button is disabled until something has changed, and a disabled
                    // button takes no focus. `flushSync` commits the change first, so the button
                    // is enabled by the time `focus` is called. All options are cleared, not just
                    // those the search lists.
                    flushSync(() => change(working.map((option) => ({ ...option, selected: false }))));
                    // With nothing left to clear, this button could no longer hold the focus.
                    applyButton.current?.focus();
                  }}
                >
                  {props.clearButtonText}
                </GhostButton>
                <GhostButton
                  ref={applyButton}
                  disabled={loading || !isChanged}
                  onClick={() => {
                    // `working` is still the array of this render, so the caller receives exactly
                    // what was on display, although the state is already being reset.
                    closeWith(working);
                    props.onApply(working);
                  }}
                >
                  {props.applyButtonText}
                </GhostButton>
              </div>
            </div>
          </FloatingFocusManager>
        </FloatingPortal>
      )}
    </>
  );
});

function matching<Option extends FilterOption>(options: Option[], query: string): Option[] {
  // The match ignores case and outer spaces and may lie anywhere in the label: " Ab " finds
  // "Cabin". A blank query lists everything.
  const text = query.trim().toLowerCase();
  return options.filter(({ label }) => label.toLowerCase().includes(text));
}

interface OptionGroupsProps {
  listed: FilterOption[];
  applied: FilterOption[];
  loading: boolean;
  emptyResultText?: ReactNode;
  onTick: (id: FilterOption['id'], selected: boolean) => void;
}

/** First what was chosen when the filter was last applied, then the rest: nothing moves while ticking. */
function OptionGroups({ listed, applied, loading, emptyResultText, onTick }: OptionGroupsProps) {
  if (loading) {
    return (
      <div className="ds-filter__loader">
        <LoadingSpinner sizing="24px" a11yDescription="Loading select options..." />
      </div>
    );
  }
  // Without a text for it, an empty result falls through and shows an empty group.
  if (listed.length === 0 && emptyResultText) {
    return <div className="ds-filter__no-results">{emptyResultText}</div>;
  }
  const group = (selected: boolean) => {
    // Membership goes by label, which therefore has to be distinct: two options with the same
    // label but different applied states would both appear in both groups.
    const labels = new Set(
      applied.filter((option) => option.selected === selected).map(({ label }) => label),
    );
    // `applied` decides only the group; the rows come from `listed` and carry the current tick. If
    // A was applied and B is now ticked, B shows its tick but stays below the divider until the
    // choice is applied.
    return listed.filter(({ label }) => labels.has(label));
  };
  const chosen = group(true);
  return (
    <>
      {chosen.length > 0 && (
        <>
          <OptionRows options={chosen} onTick={onTick} />
          <Divider fullWidth padding={0} />
        </>
      )}
      <OptionRows options={group(false)} onTick={onTick} />
    </>
  );
}

/**
 * The tick shown comes from the option and not from the row, so it stays right when a search moves
 * options to other positions.
 */
function OptionRows({ options, onTick }: Pick<OptionGroupsProps, 'onTick'> & { options: FilterOption[] }) {
  return (
    <div className="ds-filter__options-group">
      {options.map(({ id, key, label, selected, props }, index) => (
        <div
          key={key ?? index}
          id={`ds-filter__option-${id}`}
          className={cx(
            'ds-filter__option-wrapper',
            selected && 'ds-filter__option-wrapper--checked',
            props?.classname,
          )}
        >
          <Checkbox label={label} checked={selected} onChange={(event) => onTick(id, event.target.checked)} />
        </div>
      ))}
    </div>
  );
}
