/*
 * Draws the open dropdown of a select: a loader while loading, otherwise one row per option, or a
 * text when there are none. It keeps no state of its own. The active index comes in from the
 * select, and pointer moves and clicks go back through `onPoint` and `onPick`. When the keys
 * change the active option, an effect scrolls its row into view.
 */
import { useMergeRefs } from '@floating-ui/react';
import {
  type ComponentPropsWithRef,
  type CSSProperties,
  type ReactNode,
  type Ref,
  useEffect,
  useRef,
} from 'react';
import { cx } from './classes';
import { LoadingSpinner } from './indicators';
import './moreStyles';

export interface Identified {
  /**
   * Unique within a list, since it serves as React key and as part of the row's DOM id. Rows
   * compare it by `===`, so the value 1 does not select the option '1'.
   */
  id: string | number;
}

/** What the list shows, as the select's caller gives it. */
export interface Choice<Option extends Identified> {
  options: Option[];
  value?: Option | null;
  optionLabel: (option: Option) => string;
  optionDescription?: (option: Option) => ReactNode;
  /**
   * Hides the options and the empty text, even when `options` is already filled.
   */
  loading?: boolean;
  emptyResultText?: ReactNode;
  dropdownRef?: Ref<HTMLElement>;
  optionRef?: (element: HTMLElement | null, index: number) => void;
}

/** The option that the keys or the pointer stand on. Only the keys make the list follow. */
export interface Active {
  index: number;
  byKey: boolean;
}

interface SelectListProps<Option extends Identified> extends Choice<Option> {
  /**
   * Start of the row ids: list 'x-list' and option 7 give 'x-list-option-7', which the trigger
   * must name as its active descendant.
   */
  id: string;
  labelledBy: string | undefined;
  active: Active;
  onPoint: (index: number) => void;
  /**
   * Called on click. The list cancels the default of the mouse press before it, so the focus does
   * not leave the trigger.
   */
  onPick: (option: Option) => void;
  floatingProps: Record<string, unknown>;
  floatingRef: Ref<HTMLElement>;
  floatingStyles: CSSProperties;
}

/** The open list of a select. */
export function SelectList<Option extends Identified>(props: SelectListProps<Option>) {
  const { id, options, active, loading, emptyResultText, optionRef } = props;
  const list = useRef<HTMLDivElement>(null);
  useEffect(() => {
    // Scrolling for the pointer as well would move the rows away beneath it.
    if (active.byKey) reveal(list.current, active.index);
  }, [active]);

  return (
    <div
      {...props.floatingProps}
      id={id}
      ref={useMergeRefs([list, props.floatingRef, props.dropdownRef])}
      role="listbox"
      tabIndex={-1}
      aria-labelledby={props.labelledBy}
      className="ds-single-select__dropdown"
      style={{ ...props.floatingStyles, zIndex: 1 }}
      onMouseDown={(event) => event.preventDefault()}
    >
      {loading && (
        <div className="ds-single-select__loader">
          <LoadingSpinner sizing="24px" a11yDescription="Loading select options..." />
        </div>
      )}
      {!loading && options.length === 0 && emptyResultText && (
        <span className="ds-single-select__no-results">{emptyResultText}</span>
      )}
      {!loading &&
        options.map((option, index) => (
          <OptionRow
            key={option.id}
            id={`${id}-option-${option.id}`}
            label={props.optionLabel(option)}
            description={props.optionDescription?.(option)}
            isActive={index === active.index}
            isSelected={option.id === props.value?.id}
            ref={optionRef && ((element) => optionRef(element, index))}
            onMouseMove={() => index !== active.index && props.onPoint(index)}
            onClick={() => props.onPick(option)}
          />
        ))}
    </div>
  );
}

interface OptionRowProps extends ComponentPropsWithRef<'div'> {
  label: string;
  description?: ReactNode;
  /**
   * Sets `aria-selected`; `isSelected` changes nothing but the class names.
   */
  isActive: boolean;
  isSelected: boolean;
}

function OptionRow({ id, label, description, isActive, isSelected, ...rest }: OptionRowProps) {
  const selectable = (element: string) => cx(element, isSelected && `${element}--selected`);
  return (
    // biome-ignore lint/a11y: the keys are heard by the trigger, which keeps the focus
    <div
      {...rest}
      id={id}
      role="option"
      aria-labelledby={`${id}-label`}
      aria-selected={isActive}
      className={cx(selectable('ds-single-select__option'), isActive && 'ds-single-select__option--active')}
    >
      <span className="ds-single-select__option-text">
        <span id={`${id}-label`} className={selectable('ds-single-select__option-label')}>
          {label}
        </span>
        {description && (
          <div
            id={`${id}-description`}
            aria-hidden="true"
            className={selectable('ds-single-select__option-description')}
          >
            {description}
          </div>
        )}
      </span>
    </div>
  );
}

/** Scrolls within the list only: it may not have found its place on the page yet. */
function reveal(list: HTMLElement | null, index: number): void {
  // Child n is option n because loader and empty text are not drawn beside the rows. Index -1
  // finds nothing and leaves the scroll position alone.
  const option = list?.children[index] as HTMLElement | undefined;
  if (!list || !option) return;
  const bottom = option.offsetTop + option.offsetHeight;
  // Moves as little as needed. In a list 272 high at scroll 0, a row from 300 to 340 gives
  // min(300, max(0, 68)) = 68, so its bottom just shows. At scroll 200, a row at 80 gives 80.
  list.scrollTop = Math.min(option.offsetTop, Math.max(list.scrollTop, bottom - list.clientHeight));
}
