/*
 * Draws checkboxes, radios, radio groups and toggles around native inputs. None of them stores
 * what is checked: the input or the caller does, and change events go straight to the caller's
 * handler. Ids made from `useId` tie each input to its label, description and error, so several
 * copies can stand on one page. `RadioGroup` builds its rows from `Radio` and hands the shared
 * handler, error state and disabling down to them.
 */
import { type ChangeEventHandler, type ComponentPropsWithRef, type ReactNode, type Ref, useId } from 'react';
import { cx, named } from './classes';
import { describedBy, type Live, liveRegion, RequiredMark } from './fieldParts';
import { CheckIcon, CloseIcon, ErrorIcon } from './icons';
import './moreStyles';

export interface CheckboxProps extends ComponentPropsWithRef<'input'> {
  label?: ReactNode;
  description?: ReactNode;
  /**
   * Shown only together with `hasError`.
   */
  errorMessage?: ReactNode;
  /**
   * Without a message it still marks the input as invalid.
   */
  hasError?: boolean;
  errorAriaLive?: Live;
  /**
   * The visible mark sits inside the label, so without a `label` this sets nothing but
   * `aria-required`.
   */
  requiredLabel?: ReactNode;
}

export const Checkbox = named('Checkbox', (props: CheckboxProps) => {
  // What is left in `input` goes to the native element, and so does `className`, not to the
  // container.
  const {
    label,
    description,
    errorMessage,
    hasError = false,
    errorAriaLive,
    requiredLabel,
    className,
    ...input
  } = props;
  const uid = useId();
  // An id from the caller wins, and the label follows it. Error and description keep their
  // generated ids.
  const id = input.id ?? `checkbox-${uid}-label`;
  const errorId = `checkbox-${uid}-error`;
  const descriptionId = `checkbox-${uid}-descr`;
  // The element for the error stays on the page even when this is false: a live region is
  // announced more reliably when it exists before its text arrives.
  const showsError = Boolean(hasError && errorMessage);

  // `aria-required` stands before the spread, so a caller can override it; type, id, classes and
  // the error attributes stand after it and cannot be replaced.
  return (
    <div className={cx('ds-checkbox__container', input.disabled && 'ds-checkbox__container--disabled')}>
      <div className="ds-checkbox__wrapper">
        <input
          aria-required={requiredLabel ? true : undefined}
          {...input}
          type="checkbox"
          id={id}
          className={cx('ds-checkbox', input.disabled && 'disabled', hasError && 'error', className)}
          aria-invalid={hasError}
          aria-describedby={describedBy(showsError && errorId, description ? descriptionId : '')}
        />
        <span className="ds-checkbox__icon">
          <CheckIcon />
        </span>
        {label && (
          <label className="ds-checkbox__label" htmlFor={id}>
            {label}
            <RequiredMark className="ds-checkbox__label-required" text={requiredLabel} />
          </label>
        )}
      </div>
      <div
        id={errorId}
        className={cx('ds-checkbox__error-message', showsError && 'error')}
        {...liveRegion(errorAriaLive)}
      >
        {showsError && (
          <>
            <ErrorIcon />
            {errorMessage}
          </>
        )}
      </div>
      {description && (
        <div className="ds-checkbox__description" id={descriptionId}>
          {description}
        </div>
      )}
    </div>
  );
});

export interface RadioProps {
  /** Also the id of the input: unique in the whole document. */
  value: string;
  label?: ReactNode;
  /**
   * The browser treats radios of one name as a single choice, where checking one clears the
   * others.
   */
  name?: string;
  checked?: boolean;
  onChange?: ChangeEventHandler<HTMLInputElement>;
  disabled?: boolean;
  description?: ReactNode;
  /**
   * Colours the input through a class; the message itself is drawn by the group.
   */
  hasError?: boolean;
  'aria-required'?: boolean;
  /**
   * Goes to the container, unlike that of `Checkbox`, which goes to the input.
   */
  className?: string;
  ref?: Ref<HTMLInputElement>;
}

export const Radio = named('Radio', (props: RadioProps) => {
  // `input` still carries name, checked state, handler, `aria-required` and ref.
  const { value, label, description, hasError, className, disabled, ...input } = props;
  const descriptionId = `radio-${useId()}-descr`;
  return (
    <div className={cx('ds-radio__container', className)}>
      <label className="ds-radio__wrapper">
        <input
          {...input}
          type="radio"
          id={value}
          value={value}
          disabled={disabled}
          className={cx('ds-radio', hasError && 'error')}
          aria-describedby={description ? descriptionId : undefined}
        />
        <span className={cx('ds-radio__label', disabled && 'disabled')}>{label}</span>
      </label>
      {description && (
        <p className={cx('ds-radio__description', disabled && 'disabled')} id={descriptionId}>
          {description}
        </p>
      )}
    </div>
  );
});

export interface RadioGroupProps {
  /**
   * Values must differ, as each is also a React key and an input id. Give the options of a group
   * the same `name`, since the group passes on theirs and adds none.
   */
  options: Pick<
    RadioProps,
    'value' | 'label' | 'description' | 'checked' | 'disabled' | 'name' | 'className'
  >[];
  /**
   * One handler for all radios; `event.target.value` tells which was chosen.
   */
  onChange?: ChangeEventHandler<HTMLInputElement>;
  groupLabel?: ReactNode;
  groupDescription?: ReactNode;
  groupErrorMessage?: ReactNode;
  errorAriaLive?: Live;
  requiredLabel?: ReactNode;
  /**
   * Adds to the options' own `disabled`: when false, an option switched off by itself stays off.
   */
  disableAll?: boolean;
  /** Receives the first radio. */
  ref?: Ref<HTMLInputElement>;
}

export const RadioGroup = named('RadioGroup', (props: RadioGroupProps) => {
  const { options, onChange, groupLabel, groupDescription, groupErrorMessage, requiredLabel } = props;
  const uid = useId();
  const labelId = `radio-group-${uid}-label`;
  const errorId = `radio-group-${uid}-error`;
  const descriptionId = `radio-group-${uid}-descr`;
  // The message alone decides here; there is no separate flag as in `Checkbox`.
  const hasError = Boolean(groupErrorMessage);
  // Serves both the wrapper and the inner radiogroup. The error goes first, so that it is read
  // before the description.
  const description = describedBy(hasError && errorId, groupDescription ? descriptionId : '');

  return (
    <div className="ds-radio-group__wrapper" aria-invalid={hasError} aria-describedby={description}>
      <legend className="ds-radio-group__label" id={labelId}>
        {groupLabel}
        <RequiredMark className="ds-radio-group__required-label" text={requiredLabel} />
      </legend>
      <div className="ds-radio-group__description" id={descriptionId}>
        {groupDescription}
      </div>
      <div role="radiogroup" aria-labelledby={labelId} aria-describedby={description}>
        {options.map((option, index) => (
          <Radio
            key={option.value}
            {...option}
            onChange={onChange}
            disabled={props.disableAll || option.disabled}
            hasError={hasError}
            aria-required={requiredLabel ? true : undefined}
            ref={index === 0 ? props.ref : undefined}
          />
        ))}
      </div>
      {hasError && (
        <div className="ds-radio-group__error" id={errorId} {...liveRegion(props.errorAriaLive)}>
          <span className="ds-radio-group__error-icon">
            <ErrorIcon />
          </span>
          {groupErrorMessage}
        </div>
      )}
    </div>
  );
});

export interface ToggleProps {
  checked?: boolean;
  disabled?: boolean;
  name?: string;
  label?: ReactNode;
  description?: ReactNode;
  onChange?: ChangeEventHandler<HTMLInputElement>;
  /** Label and switch stand at the two ends of the row. */
  spaceBetween?: boolean;
  ref?: Ref<HTMLInputElement>;
}

/**
 * A checkbox underneath. Both icons are drawn whatever `checked` says, so which one shows is left
 * to the styles.
 */
export const Toggle = named('Toggle', ({ label, description, spaceBetween, ...input }: ToggleProps) => {
  const uid = useId();
  // Always generated, as the props offer no id; the label needs it to switch the input by a click.
  const id = `toggle-${uid}-label`;
  const descriptionId = `toggle-${uid}-descr`;
  return (
    <div
      className={cx(
        'ds-toggle__container',
        input.disabled && 'ds-toggle__container--disabled',
        spaceBetween ? 'ds-toggle__container--full-width' : 'ds-toggle__container--content-width',
      )}
    >
      <div className="ds-toggle__wrapper">
        <div className="ds-toggle__label-container">
          <label className="ds-toggle__label" htmlFor={id}>
            {label}
          </label>
        </div>
        <input
          {...input}
          type="checkbox"
          id={id}
          className="ds-toggle"
          aria-describedby={description ? descriptionId : undefined}
        />
        <div className="ds-toggle__switch-wrapper">
          <CheckIcon className="ds-toggle__inner ds-toggle__inner--on" />
          <CloseIcon className="ds-toggle__inner ds-toggle__inner--off" />
          <div className="ds-toggle__switch" />
        </div>
      </div>
      {description && (
        <p className="ds-toggle__description" id={descriptionId}>
          {description}
        </p>
      )}
    </div>
  );
});
