/*
 * Connects ColorPicker to a react-hook-form form and builds from it the pair of colours for a
 * button or tile. The form's value goes down to the picker and its changes come back through the
 * controller, so these fields need a FormProvider around them. A brand colour is only passed along
 * for display: the form's value stays empty until somebody chooses.
 */
import { useController } from 'react-hook-form';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useAppTheme } from '@/design/shared/theme';
import { ColorPicker } from './ColorPicker';
import { ConfigInputOption, FieldGroup, useOptionFieldId } from './ConfigInputOption';
import { FormErrorMessage } from './fields';
import { FieldComponentWrapper } from './frame';

/**
 * The form supplies value and onChange, so callers cannot pass them.
 */
interface ColorPickerFieldProps extends Omit<React.ComponentProps<typeof ColorPicker>, 'value' | 'onChange'> {
  name: string;
}

/** A colour as text. */
export function ColorPickerField({ name, ...picker }: ColorPickerFieldProps) {
  const { field } = useController({ name });
  // Used only for a picker without a label. WidgetColorFields puts two labelled ones into a single
  // option, and they name themselves.
  const fieldId = useOptionFieldId();
  // The order of props matters: a caller's id may replace the one above, but value and onChange
  // come after the spread and stay with the form. A missing value becomes '', which the picker
  // treats as not chosen.
  return (
    <FieldComponentWrapper>
      <ColorPicker
        id={picker.label ? undefined : fieldId}
        {...picker}
        value={field.value || ''}
        onChange={field.onChange}
      />
      <FormErrorMessage name={name} />
    </FieldComponentWrapper>
  );
}

interface BrandingColorFieldProps {
  name: string;
  label: string;
  /** The colour of the company that shows while none was chosen. */
  branding: 'clientPrimary' | 'clientSecondary';
}

/** A colour that follows the company's until somebody chooses another one. */
function BrandingColorField({ name, label, branding }: BrandingColorFieldProps) {
  const texts = useTexts();
  // Read from the theme at each render and not written to the form, so an unset field shows the
  // new colour when the theme changes. Taking a choice back stores '', which leads here again.
  const brandColor = useAppTheme().colors[branding];
  return (
    <ColorPickerField
      name={name}
      label={label}
      placeholder={texts.get('widgets.config.button.colors.value.branding-color')}
      defaultValue={brandColor}
      unsetText={texts.get('widgets.config.button.colors.value.set-branding-color')}
    />
  );
}

/**
 * Both colours share one label for the option, and each picker adds its own.
 */
interface WidgetColorFieldsProps {
  label: string;
  /** The fields of the background and of the text. */
  names?: [background: string, text: string];
}

/** The two colours of a button or tile. */
export function WidgetColorFields({ label, names = ['bgColor', 'textColor'] }: WidgetColorFieldsProps) {
  // The order of names is fixed: the first goes with clientPrimary as background, the second with
  // clientSecondary as text. Swapped names would store each colour in the other's field.
  const texts = useTexts();
  return (
    <ConfigInputOption label={label}>
      <FieldGroup>
        <ColorPickersContainer>
          <BrandingColorField
            name={names[0]}
            label={texts.get('widgets.config.button.colors.background')}
            branding="clientPrimary"
          />
          <BrandingColorField
            name={names[1]}
            label={texts.get('widgets.config.button.colors.text')}
            branding="clientSecondary"
          />
        </ColorPickersContainer>
      </FieldGroup>
    </ConfigInputOption>
  );
}

/**
 * Each half may shrink below the width of its content, so a long label wraps instead of pushing
 * its neighbour aside.
 */
const ColorPickersContainer = styled.div`
  display: flex;
  gap: 8px;
  margin-top: -6px;

  > * {
    flex: 1 1 50%;
    min-width: 0;
  }
`;
