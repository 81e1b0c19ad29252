/*
 * Renders a labelled text input, a text area and a search form, each wired up for assistive
 * technology. None of them keeps the text: value and change handlers pass through to the native
 * element, and the caller holds the state. Native props are spread between defaults, which a
 * caller may replace, and the attributes that the component has to control, so the order of
 * attributes matters. Label, error and description are tied to the field by ids derived from one
 * base id.
 */
import {
  type ChangeEventHandler,
  type ComponentPropsWithRef,
  type ReactNode,
  useEffect,
  useId,
  useRef,
} from 'react';
import { App } from '@/core/app';
import { blur } from '@/core/ui/forms';
import { cx, named } from './classes';
import { describedBy, focusInput, type Live, liveRegion, RequiredMark } from './fieldParts';
import { CloseIcon, ErrorIcon, SearchIcon } from './icons';
import './moreStyles';

export interface TextInputProps extends ComponentPropsWithRef<'input'> {
  label?: ReactNode;
  /**
   * Any truthy value puts the field in its error state; an empty string or null leaves it normal.
   */
  errorMessage?: ReactNode;
  description?: ReactNode;
  /**
   * Applies to the box around icon and input, not to the input element.
   */
  width?: string | number;
  icon?: ReactNode;
  iconPosition?: 'leading' | 'trailing';
  /**
   * Also sets `aria-required`. The native `required` is not set by it, so the browser's own form
   * validation is unaffected.
   */
  requiredLabel?: ReactNode;
  /**
   * Gives way to the error style while there is an error message.
   */
  variant?: 'default' | 'ghost';
}

export const TextInput = named('TextInput', (props: TextInputProps) => {
  // `aria-describedby` is taken out of the native props so that it can be joined with the ids of
  // error and description instead of replacing them. `disabled` stays in `input`, since both the
  // container's class and the element need it.
  const {
    label = 'Label',
    errorMessage,
    description,
    width,
    icon,
    iconPosition = 'leading',
    requiredLabel,
    variant = 'default',
    className,
    'aria-describedby': furtherDescription,
    ...input
  } = props;
  // Called even when the caller gives an id, because hooks must run in the same order on every
  // render.
  const ownId = useId();
  const id = input.id ?? ownId;
  // An id of "email" gives "input-email-error" here and "input-email-descr" below.
  const errorId = `input-${id}-error`;
  const descriptionId = `input-${id}-descr`;
  const hasError = Boolean(errorMessage);
  const shownIcon = icon && <span className="ds-text-input__icon">{icon}</span>;

  // Of the input's attributes, `type`, `dir` and `aria-required` stand before the spread and can
  // be replaced by the caller. `id`, `className`, `aria-invalid` and `aria-describedby` stand
  // after it, so the links to label and messages hold whatever is passed.
  return (
    <div
      className={cx(
        'ds-text-input__container',
        `ds-text-input__container--${hasError ? 'error' : variant}`,
        input.disabled && 'ds-text-input__container--disabled',
      )}
    >
      <label className="ds-text-input__label" htmlFor={id}>
        {label}
        <RequiredMark className="ds-text-input__label-required" text={requiredLabel} />
      </label>
      {/* biome-ignore lint/a11y: the keyboard reaches the input itself */}
      <div
        className="ds-text-input__base-wrapper"
        style={{ width }}
        onClick={(event) => focusInput(event.currentTarget)}
      >
        {iconPosition === 'leading' && shownIcon}
        <input
          type="text"
          dir="auto"
          aria-required={requiredLabel ? true : undefined}
          {...input}
          id={id}
          className={cx('ds-text-input__base-input', className)}
          aria-invalid={hasError}
          aria-describedby={describedBy(
            hasError && errorId,
            description ? descriptionId : '',
            furtherDescription,
          )}
        />
        {iconPosition === 'trailing' && shownIcon}
      </div>
      {hasError && (
        <div className="ds-text-input__error" id={errorId} role="alert">
          <span className="ds-text-input__error-icon">
            <ErrorIcon />
          </span>
          {errorMessage}
        </div>
      )}
      {description && (
        <div className="ds-text-input__description" id={descriptionId}>
          {description}
        </div>
      )}
    </div>
  );
});

export interface TextAreaProps extends ComponentPropsWithRef<'textarea'> {
  /**
   * Becomes the `onChange` of the element; an `onChange` among the native props is spread later
   * and takes its place.
   */
  handleValueChange?: ChangeEventHandler<HTMLTextAreaElement>;
  /** The largest number of characters, shown beside the current one. */
  limit?: number;
  /**
   * Also serves as the field's `name` when there is no `inputId`, which is why it is a plain
   * string.
   */
  label?: string;
  /**
   * Id and `name` of the element. It is the way to set the id, as a native `id` prop is
   * overridden.
   */
  inputId?: string;
  description?: ReactNode;
  errorAriaLive?: Live;
  errorMessage?: ReactNode;
  requiredLabel?: ReactNode;
  resizable?: boolean;
}

export const TextArea = named('TextArea', (props: TextAreaProps) => {
  const {
    handleValueChange,
    limit,
    label,
    inputId,
    description,
    errorAriaLive,
    errorMessage,
    requiredLabel,
    resizable,
    className,
    ...textarea
  } = props;
  const ownId = useId();
  const id = inputId ?? ownId;
  const errorId = `error-${id}`;
  const descriptionId = `description-${id}`;
  const hasError = Boolean(errorMessage);

  // The error paragraph stays in the page without an error, so the live region already exists when
  // a message appears in it. The counter reads the `value` prop and so needs a controlled field:
  // "hello" with a limit of 200 shows 5/200. A limit of 0 still shows a counter, as the test is
  // against undefined.
  return (
    <div className="ds-text-area__container">
      <label className="ds-text-area__label" htmlFor={id}>
        {label}
        <RequiredMark className="ds-text-area__label-required" text={requiredLabel} />
      </label>
      <textarea
        dir="auto"
        name={inputId ?? label}
        aria-required={requiredLabel ? true : undefined}
        onChange={handleValueChange}
        {...textarea}
        id={id}
        maxLength={limit}
        className={cx(
          'ds-text-area__input',
          resizable && 'resizable',
          hasError && 'ds-text-area__input--error',
          className,
        )}
        aria-invalid={hasError}
        aria-describedby={describedBy(hasError && errorId, description ? descriptionId : '')}
      />
      <div className="ds-text-area__footer">
        <p id={errorId} {...liveRegion(errorAriaLive)}>
          {hasError && (
            <span className="ds-text-area__error">
              <ErrorIcon />
              {errorMessage}
            </span>
          )}
        </p>
        {description && (
          <p className="ds-text-area__description" id={descriptionId}>
            {description}
          </p>
        )}
        {limit !== undefined && (
          <span className="ds-text-area__counter">
            {String(textarea.value ?? '').length}/{limit}
          </span>
        )}
      </div>
    </div>
  );
});

/**
 * `height` and `onSubmit` are left out of the native props because they are redefined here, the
 * latter without an event.
 */
export interface SearchInputProps extends Omit<ComponentPropsWithRef<'input'>, 'height' | 'onSubmit'> {
  onSubmit?: () => void;
  /** The cancel button was pressed: empty `value`. */
  onClear?: () => void;
  width?: string | number;
  /** Such as "40px", or "32px" for the small form. */
  height?: string;
  cancelButtonTitle?: string;
  /**
   * Takes precedence over a plain `ref`.
   */
  inputRef?: React.Ref<HTMLInputElement>;
}

/**
 * The box is a form of its own, so Enter submits it and the cancel button works as its reset
 * button. That button appears only while `value` is a non-empty string, so a search without a
 * controlled value never shows it. `className`, `width` and `height` go to the wrapper, not to the
 * input.
 */
export const SearchInput = named('SearchInput', (props: SearchInputProps) => {
  // `autoFocus` is taken out here so that it does not reach the native input; the effect below
  // does the focusing.
  const {
    onSubmit,
    onClear,
    width,
    height = '40px',
    cancelButtonTitle = 'Cancel',
    autoFocus = false,
    inputRef,
    className,
    ...input
  } = props;
  const field = useRef<HTMLDivElement>(null);
  // Runs after mounting, when the wrapper's ref is set, and again if `autoFocus` changes; turning
  // it off does not remove the focus.
  useEffect(() => {
    if (autoFocus) focusInput(field.current);
  }, [autoFocus]);

  return (
    // Both events stay here: a portal passes them on to a form around it.
    // biome-ignore lint/a11y/useSemanticElements: it is a form as well
    <form
      className="ds-search-input__form"
      role="search"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load a new page.
        event.preventDefault();
        event.stopPropagation();
        // A phone's own keys would go on covering what was found.
        if (App.isMobile) blur();
        onSubmit?.();
      }}
      onReset={(event) => {
        event.stopPropagation();
        // The browser's reset does not change the caller's state, so the text goes for good only
        // when the caller empties `value` here.
        onClear?.();
      }}
    >
      <div
        ref={field}
        role="none"
        className={cx(
          'ds-search-input__wrapper',
          height === '32px' && 'ds-search-input__wrapper--small',
          height === '40px' ? 'height-40px' : 'height-32px',
          className,
        )}
        style={{ width, height }}
        onClick={(event) => focusInput(event.currentTarget)}
      >
        <span className="ds-search-input__icon">
          <SearchIcon />
        </span>
        <input
          name="q"
          dir="auto"
          autoComplete="off"
          {...input}
          ref={inputRef ?? input.ref}
          type="search"
          className="ds-search-input"
        />
        {typeof input.value === 'string' && input.value !== '' && (
          <button
            type="reset"
            className="ds-search-input__cancel"
            title={cancelButtonTitle}
            aria-label={cancelButtonTitle}
          >
            <CloseIcon />
          </button>
        )}
      </div>
    </form>
  );
});
