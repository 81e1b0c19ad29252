/*
 * Draws a select whose trigger is a button or, when searchable, a text input, with the list in a
 * portal while it is open. `useListState` holds what is open and active and turns keys, clicks and
 * typing into changes of it; the component wires those handlers to the trigger and hands the
 * active option to the list. The chosen option and the search text belong to the caller, who gets
 * them through callbacks and must pass them back as props. Floating UI places the list and reports
 * when it should be dismissed.
 */
import {
  autoUpdate,
  FloatingPortal,
  flip,
  offset,
  size,
  useDismiss,
  useFloating,
  useInteractions,
  useMergeRefs,
} from '@floating-ui/react';
import {
  type ComponentPropsWithRef,
  type HTMLProps,
  type KeyboardEvent,
  type MouseEvent,
  type ReactNode,
  type Ref,
  useId,
  useRef,
  useState,
} from 'react';
import { isComposing } from '@/core/ui/composing';
import { useHistoryBackClose } from '../shared/hooks';
import { cx, named } from './classes';
import { describedBy, focusInput, RequiredMark } from './fieldParts';
import { ChevronDownIcon, ChevronUpIcon, ErrorIcon, SearchIcon } from './icons';
import { type Active, type Choice, type Identified, SelectList } from './SelectList';
import './moreStyles';

export interface SingleSelectProps<Option extends Identified> extends Choice<Option> {
  /**
   * Also called when the option already chosen is picked again.
   */
  onChange: (option: Option) => void;
  placeholder?: string;
  label?: ReactNode;
  description?: ReactNode;
  /** Takes the place of the description. */
  error?: ReactNode;
  requiredLabel?: ReactNode;
  disabled?: boolean;
  icon?: ReactNode;
  /** Makes the trigger a text input, whose text the caller holds. */
  searchable?: boolean;
  /**
   * Picking an option does not change this text: a caller who wants the choice to show in the
   * input sets it in `onChange`.
   */
  inputValue?: string;
  /**
   * The list shows `options` as they are given, so narrowing them to the text is up to the caller.
   */
  onInputChange?: (text: string) => void;
  /**
   * Wins over `label` as the accessible name of trigger and list.
   */
  ariaLabelledBy?: string;
  triggerTabIndex?: number;
  /**
   * On a searchable select this sits on the frame around the input and hears the input's focus
   * because React lets focus events bubble.
   */
  onTriggerFocus?: ComponentPropsWithRef<'div'>['onFocus'];
  onTriggerBlur?: ComponentPropsWithRef<'div'>['onBlur'];
  onTriggerMouseDown?: ComponentPropsWithRef<'div'>['onMouseDown'];
  /**
   * Receives the input when searchable, otherwise the button.
   */
  triggerRef?: Ref<HTMLElement>;
}

/** One choice from a list that opens below. The focus stays on the trigger. */
export const SingleSelect = named(
  'SingleSelect',
  <Option extends Identified>(props: SingleSelectProps<Option>) => {
    const { value, label, description, error, disabled, icon, placeholder, searchable } = props;
    const id = useId();
    const labelledBy = props.ariaLabelledBy ?? (label ? `${id}-label` : undefined);
    const list = useListState(props);
    const { isOpen, activeOption } = list;
    // `useDismiss` is the one interaction wired in and it reports nothing but closing, so `close`
    // can stand in for `onOpenChange`. Opening goes through the handlers of `useListState`.
    const { refs, context, floatingStyles } = useFloating({
      open: isOpen,
      onOpenChange: list.close,
      placement: 'bottom-start',
      middleware: [offset(6), flip(), size({ padding: 8, apply: fitBesideAnchor })],
      whileElementsMounted: autoUpdate,
    });
    useHistoryBackClose(isOpen, list.close);
    const { getReferenceProps, getFloatingProps } = useInteractions([useDismiss(context)]);
    // The button is both the anchor of the list and the caller's trigger. With a search input
    // these are two elements: the frame is the anchor, the input the trigger.
    const buttonRef = useMergeRefs([refs.setReference, props.triggerRef]);
    const frameEvents = {
      tabIndex: props.triggerTabIndex,
      onFocus: props.onTriggerFocus,
      onBlur: props.onTriggerBlur,
      onMouseDown: props.onTriggerMouseDown,
    } as HTMLProps<Element>;
    // Shared by input and button. The active descendant must be spelled as the list spells its row
    // ids, or a screen reader would not hear the arrows move, since the focus itself stays here.
    const comboBox = {
      id,
      role: 'combobox',
      disabled,
      'aria-haspopup': 'listbox',
      'aria-expanded': isOpen,
      'aria-controls': isOpen ? `${id}-list` : undefined,
      'aria-labelledby': labelledBy,
      'aria-activedescendant': activeOption && `${id}-list-option-${activeOption.id}`,
      'aria-describedby': describedBy(error || description ? `${id}-hint` : ''),
      'aria-invalid': error ? true : undefined,
      'aria-required': props.requiredLabel ? true : undefined,
      onKeyDown: list.onKeyDown,
    } as const;
    const modifiers = (element: string) =>
      cx(element, error ? `${element}--error` : '', disabled && `${element}--disabled`);
    const leadingIcon = (className: string) =>
      icon && (
        <span className={className} aria-hidden="true">
          {icon}
        </span>
      );
    const shownValue = value && props.optionLabel(value);

    return (
      <>
        {label && (
          <label className="ds-single-select__label" id={`${id}-label`} htmlFor={id}>
            {label}
            <RequiredMark className="ds-single-select__required-label" text={props.requiredLabel} />
          </label>
        )}
        {searchable ? (
          <div
            {...getReferenceProps({
              ...frameEvents,
              onClick(event) {
                // The frame is a div and gets clicks even when its input is disabled.
                if (disabled) return;
                focusInput(event.currentTarget as HTMLElement);
                list.toggle(event);
              },
            })}
            ref={refs.setReference}
            className={modifiers('ds-single-select__input-wrapper')}
          >
            {leadingIcon('ds-single-select__icon')}
            <input
              {...comboBox}
              ref={props.triggerRef as Ref<HTMLInputElement>}
              className="ds-single-select__input"
              autoComplete="off"
              aria-autocomplete="list"
              tabIndex={props.triggerTabIndex}
              placeholder={placeholder}
              value={props.inputValue ?? ''}
              onChange={(event) => {
                list.openByTyping();
                props.onInputChange?.(event.target.value);
              }}
            />
            <span className="ds-single-select__icon">{isOpen ? <SearchIcon /> : <ChevronDownIcon />}</span>
          </div>
        ) : (
          <button
            type="button"
            {...getReferenceProps({ ...frameEvents, ...comboBox, onClick: list.toggle })}
            ref={buttonRef}
            className={modifiers('ds-single-select__trigger')}
            title={shownValue ?? placeholder}
            onKeyUp={list.onKeyUp}
          >
            {leadingIcon('ds-single-select__icon ds-single-select__icon--leading')}
            {value ? (
              <span
                className={cx(
                  'ds-single-select__button-value',
                  disabled && 'ds-single-select__button-value--disabled',
                )}
              >
                {shownValue}
              </span>
            ) : (
              <span className="ds-single-select__button-placeholder">{placeholder}</span>
            )}
            <span className="ds-single-select__icon ds-single-select__icon--trailing">
              {isOpen ? <ChevronUpIcon /> : <ChevronDownIcon />}
            </span>
          </button>
        )}
        {error ? (
          <div className="ds-single-select__error" id={`${id}-hint`} role="alert">
            <ErrorIcon />
            {error}
          </div>
        ) : (
          description && (
            <span className="ds-single-select__description" id={`${id}-hint`}>
              {description}
            </span>
          )
        )}
        {isOpen && (
          <FloatingPortal>
            <SelectList
              {...props}
              id={`${id}-list`}
              labelledBy={labelledBy}
              active={list.active}
              onPoint={list.point}
              onPick={list.pick}
              floatingProps={getFloatingProps()}
              floatingRef={refs.setFloating}
              floatingStyles={floatingStyles}
            />
          </FloatingPortal>
        )}
      </>
    );
  },
);

/**
 * Index -1 matches no option: looking it up gives undefined, and `neighbour` takes it as having no
 * start.
 */
const NONE: Active = { index: -1, byKey: false };

/** Whether the list is open, what is active in it, and how keys and clicks change that. */
function useListState<Option extends Identified>(props: SingleSelectProps<Option>) {
  const { options, value, loading, searchable, onChange } = props;
  // A list that a click opened is closed by the next one; one opened by typing stays.
  const [opened, setOpened] = useState<'click' | 'otherwise' | null>(null);
  const [active, setActive] = useState(NONE);
  // A ref, as the release of the key reads it and nothing on the screen depends on it.
  const pickedBySpace = useRef(false);
  const isOpen = opened !== null;
  // Undefined while loading, so that Enter cannot pick a row that is hidden, and also when the
  // options have shrunk below the index.
  const activeOption = loading ? undefined : options[active.index];
  // -1 without a value, or when the value is not among the options.
  const chosen = options.findIndex(({ id }) => id === value?.id);

  const openAtValue = (how: 'click' | 'otherwise') => {
    setOpened(how);
    // Counts as a key move so that the list scrolls to the chosen option.
    setActive({ index: chosen, byKey: true });
  };
  const close = () => {
    setOpened(null);
    // Otherwise the next opening by mouse would start from the old position.
    setActive(NONE);
  };
  const pick = (option: Option) => {
    onChange(option);
    close();
  };

  return {
    isOpen,
    active,
    activeOption,
    close,
    pick,
    point: (index: number) => setActive({ index, byKey: false }),
    openByTyping() {
      // A list opened by a click stays marked so, and the next click still closes it.
      setOpened((how) => how ?? 'otherwise');
      // The caller may answer the text with other options, and the old index would then stand for
      // another one.
      setActive(NONE);
    },
    toggle(event: MouseEvent) {
      // Clicks made by Enter or Space carry a detail of 0, those of a mouse 1 or more. A mouse
      // opens the list with nothing active; a key starts at the chosen option.
      const isByKey = event.detail === 0;
      if (opened === 'click') close();
      else if (!isOpen && isByKey) openAtValue('click');
      else if (!isOpen) setOpened('click');
    },
    onKeyDown(event: KeyboardEvent) {
      if (isComposing(event.nativeEvent)) return;
      const step = { ArrowDown: 1, ArrowUp: -1 }[event.key];
      if (step) {
        event.preventDefault();
        // Whoever searches begins with what was found, everybody else with what was chosen.
        const from = active.index < 0 && !searchable ? chosen : active.index;
        // Of five options with index 2 chosen and none active, ArrowDown goes to 3 on a button but
        // to 0 in a search. On a closed list the first arrow just opens it at the chosen option.
        if (isOpen) setActive({ index: neighbour(from, step, options.length), byKey: true });
        else openAtValue('otherwise');
        return;
      }
      // Enter and Space on a closed button keep their native click, which opens the list through
      // `toggle`.
      if (!isOpen) return;
      // In a search, Space is text and Tab leaves without picking.
      const picks = searchable ? event.key === 'Enter' : ['Enter', ' ', 'Tab'].includes(event.key);
      if (picks && activeOption) {
        // Enter left alone would click the button again or submit a form around the input. Tab
        // keeps its default, so the focus moves on after the pick.
        if (event.key !== 'Tab') event.preventDefault();
        pickedBySpace.current = event.key === ' ';
        pick(activeOption);
      } else if (event.key === 'Tab') close();
    },
    /** Some browsers turn the release of the key into a click, which would open the list again. */
    onKeyUp(event: KeyboardEvent) {
      if (event.key === ' ' && pickedBySpace.current) event.preventDefault();
      // Cleared on each release, so that the next Space can open the list again.
      pickedBySpace.current = false;
    },
  };
}

const MAXIMUM_HEIGHT = 272;

/** As wide as the anchor at least, and no taller than the room: what lies above a page cannot be scrolled to. */
function fitBesideAnchor({ rects, availableHeight, elements }: SizeState) {
  elements.floating.style.minWidth = `${rects.reference.width}px`;
  // With 180 pixels of room the list is 180 high, with 600 it stops at 272.
  elements.floating.style.maxHeight = `${Math.min(availableHeight, MAXIMUM_HEIGHT)}px`;
}

interface SizeState {
  rects: { reference: { width: number } };
  availableHeight: number;
  elements: { floating: HTMLElement };
}

/** The next option in a direction; the ends hold. Without one, the first or the last. */
function neighbour(index: number, step: number, count: number): number {
  // An empty list gives 0 or -1, and neither finds an option to pick.
  if (index < 0) return step > 0 ? 0 : count - 1;
  // At index 3 of 4, a step of 1 gives min(4, 3) = 3.
  return Math.max(0, Math.min(index + step, count - 1));
}
