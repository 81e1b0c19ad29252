/*
 * Builds a number field from parts that share one React context. Root puts its bounds, step, value
 * and callback there, together with an id, and the parts that need them read them through
 * `useStepper`. The number itself belongs to the owner: buttons and input report through
 * `onValueChange`, and the result returns as `value`. Only the input has state of its own, the
 * text being typed.
 */
import {
  type ComponentPropsWithRef,
  createContext,
  type ReactNode,
  useContext,
  useId,
  useState,
} from 'react';
import { cx, DashIcon, ErrorIcon, PlusIcon } from '@/design/system';
import { named } from '@/design/system/classes';
import './number-stepper.css';

interface RootProps {
  id?: string;
  min: number;
  max: number;
  /** What one press adds or takes away. */
  smallStep: number;
  value: number;
  /** Hears typed values beyond the bounds as well; the field itself comes back within them when it is left. */
  onValueChange: (value: number) => void;
  children: ReactNode;
}

const StepperContext = createContext<(Omit<RootProps, 'children'> & { id: string }) | null>(null);

/**
 * Throws outside a Root, where the context holds its default null, so the parts need no null
 * checks.
 */
function useStepper() {
  const stepper = useContext(StepperContext);
  if (!stepper) throw new Error('The parts of a NumberStepper must be wrapped in <NumberStepper.Root />');
  return stepper;
}

/**
 * NaN, which an emptied field gives, counts as 0 before the bounds apply: from 1 to 10, NaN
 * becomes 1 and 12 becomes 10.
 */
const within = (value: number, { min, max }: Pick<RootProps, 'min' | 'max'>): number =>
  Math.max(min, Math.min(value || 0, max));

/** Holds one number field. */
function Root({ children, ...props }: RootProps) {
  // Called even if an id was passed, because a hook must run on each render. The id ties Label to
  // Input.
  const ownId = useId();
  return (
    <StepperContext value={{ ...props, id: props.id ?? ownId }}>
      <div className="number-stepper">{children}</div>
    </StepperContext>
  );
}

const Group = (props: Pick<ComponentPropsWithRef<'div'>, 'children'>) => (
  <div className="number-stepper-group" {...props} />
);

interface LabelProps {
  label: ReactNode;
  /** What belongs to the name, such as its description. */
  children?: ReactNode;
}

const Label = ({ label, children }: LabelProps) => (
  <label className="form-control-label" htmlFor={useStepper().id}>
    {label}
    {children}
  </label>
);

const Description = ({ description }: { description: ReactNode }) => (
  <span className="form-control-description">{description}</span>
);

const ErrorMessage = ({ errorMessage }: { errorMessage: ReactNode }) => (
  <p role="alert" className="form-control-error">
    <ErrorIcon /> {errorMessage}
  </p>
);

interface ErrorState {
  error?: boolean;
}

const modified = (block: string, error?: boolean) => cx(block, `${block}--${error ? 'error' : 'default'}`);

/** The keys reach the field itself, which counts with the arrows. */
function StepButton({ direction, error }: ErrorState & { direction: 1 | -1 }) {
  const { value, smallStep, onValueChange, ...bounds } = useStepper();
  // The last step is cut short at the bound: 9 plus 5 with a maximum of 10 gives 10. From there
  // `next` equals the value, which disables the button.
  const next = within(value + direction * smallStep, bounds);
  return (
    <button
      type="button"
      tabIndex={-1}
      aria-hidden="true"
      disabled={next === value}
      className={modified(`number-stepper-${direction > 0 ? 'increment' : 'decrement'}`, error)}
      onClick={() => onValueChange(next)}
    >
      {direction > 0 ? <PlusIcon /> : <DashIcon />}
    </button>
  );
}

const Decrement = (props: ErrorState) => <StepButton direction={-1} {...props} />;
const Increment = (props: ErrorState) => <StepButton direction={1} {...props} />;

function Input({ error = false, ...props }: ErrorState & { 'data-testid'?: string }) {
  // What is left in `bounds` goes onto the input element as attributes, so a property added to the
  // context has to be taken out here, too.
  const { id, value, smallStep, onValueChange, ...bounds } = useStepper();
  /** What is being typed: an emptied field must not fill itself. */
  const [draft, setDraft] = useState<string>();
  return (
    <input
      {...props}
      {...bounds}
      type="number"
      inputMode="numeric"
      id={id}
      step={smallStep}
      className={modified('number-stepper-input', error)}
      aria-invalid={error}
      value={draft ?? value}
      onChange={({ target }) => {
        setDraft(target.value);
        // This is NaN while the field is empty, so `onValueChange` has to cope with it.
        onValueChange(target.valueAsNumber);
      }}
      onBlur={() => {
        // Without a draft the field shows `value` again.
        setDraft(undefined);
        // If 50 was typed and taken over with a maximum of 10, this reports 10. A NaN differs even
        // from itself, so it is corrected as well.
        const kept = within(value, bounds);
        if (kept !== value) onValueChange(kept);
      }}
    />
  );
}

/** A number with bounds, to type or to count up and down. */
export const NumberStepper = Object.freeze({
  Root: named('NumberStepper.Root', Root),
  Group: named('NumberStepper.Group', Group),
  Label: named('NumberStepper.Label', Label),
  Description: named('NumberStepper.Description', Description),
  Decrement: named('NumberStepper.Decrement', Decrement),
  Input: named('NumberStepper.Input', Input),
  Increment: named('NumberStepper.Increment', Increment),
  ErrorMessage: named('NumberStepper.ErrorMessage', ErrorMessage),
});
