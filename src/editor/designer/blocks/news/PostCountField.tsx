/*
 * A labelled stepper for numbers of posts, which turns what is entered into a whole number within
 * the upper bound before reporting it.
 */
import { NumberStepper } from '@/design/shared/controls/NumberStepper';
import { designerText } from '../../texts';

interface PostCountFieldProps {
  /** What the keys of its name and description begin with. */
  texts: string;
  min: number;
  max: number;
  value: number;
  onChange: (count: number) => void;
  'data-testid': string;
}

/**
 * Only `max` is applied here: with a maximum of 4, 99 becomes 4, and 2.7 becomes 2. A cleared
 * field reports 0 even where `min` is 1; the stepper knows `min` and brings it back when the field
 * is left.
 */
export const PostCountField = ({ texts, value, onChange, ...props }: PostCountFieldProps) => (
  <NumberStepper.Root
    min={props.min}
    max={props.max}
    smallStep={1}
    value={value}
    onValueChange={(count) => onChange(Math.min(Math.trunc(count) || 0, props.max))}
  >
    <NumberStepper.Label label={designerText(`${texts}.label`)}>
      <NumberStepper.Description description={designerText(`${texts}.description`)} />
    </NumberStepper.Label>
    <NumberStepper.Group>
      <NumberStepper.Decrement />
      <NumberStepper.Input data-testid={props['data-testid']} />
      <NumberStepper.Increment />
    </NumberStepper.Group>
  </NumberStepper.Root>
);
