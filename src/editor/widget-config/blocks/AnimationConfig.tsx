/*
 * Asks for one of the known animation kinds in a small dialog and hands the choice to the caller.
 * On submit the dialog closes first and the callback runs afterwards; cancelling closes it without
 * a call. Nothing is written to a block here, that is left to the callback.
 */
import { useForm } from 'react-hook-form';
import { useTexts } from '@/core/adapters';
import { animationKinds } from '@/pages/blocks/views/animation';
import { ConfigForm } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { openConfigDialog } from '../configDialog';
import { FormSelectField } from '../FormSelectField';

interface AnimationDialog {
  /** Of the edited animation. */
  type?: string;
  onSubmit: (type: string) => void;
}

const TEXTS = 'widgets.config.animation';

/** Asks for the kind of an animation. */
export function openAnimationConfig({ type, onSubmit }: AnimationDialog): void {
  openConfigDialog({
    form: (_, close) => (
      <AnimationConfig
        type={type}
        onCancel={close}
        onSubmit={(chosen) => {
          close();
          onSubmit(chosen);
        }}
      />
    ),
  });
}

function AnimationConfig({ type, onSubmit, onCancel }: AnimationDialog & { onCancel: () => void }) {
  const texts = useTexts();
  // A missing or unlisted kind becomes the first one, so the select begins with one of its own
  // options. Confirming without a change then hands over that first kind, not the one that was
  // passed in.
  const known = animationKinds.find((kind) => kind === type) ?? animationKinds[0];
  const form = useForm<{ type: string }>({ defaultValues: { type: known } });
  return (
    <ConfigForm
      title={texts.get(`${TEXTS}.heading`)}
      name="animation"
      width={400}
      form={form}
      onSubmit={(values) => onSubmit(values.type)}
      onCancel={onCancel}
    >
      <ConfigInputOption wrapContent label={texts.get(`${TEXTS}.placeholder`)}>
        <FormSelectField
          name="type"
          options={animationKinds.map((kind) => ({
            value: kind,
            label: texts.get(`${TEXTS}.type.${kind}`),
          }))}
        />
      </ConfigInputOption>
    </ConfigForm>
  );
}
