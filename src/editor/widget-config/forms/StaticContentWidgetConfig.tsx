/*
 * Offers a single setting, an optional background colour, in a form that starts from a copy of the
 * stored values. It passes neither defaults nor rules, so a widget without a colour starts with
 * the field undefined.
 */
import { useTexts } from '@/core/adapters';
import { ColorPickerField } from '../ColorField';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface StaticContentForm extends CommonConfig {
  backgroundColor?: string;
}

const TEXTS = 'widgets.config.static-content';

/** Configures a piece of text of the older kind. */
export function StaticContentWidgetConfig(props: WidgetConfigProps<StaticContentForm>) {
  const texts = useTexts();
  const form = useWidgetForm<StaticContentForm>({ ...props.initialValues });
  // One text is both the content of the hint and its accessible label, although its key names only
  // the label.
  const hint = texts.get(`${TEXTS}.color.aria-label`);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="static-content" form={form}>
      <ConfigSection title={texts.get('editor.toolbar.advance.title')}>
        <ConfigInputOption label={texts.get(`${TEXTS}.color`)} hint={{ content: hint, ariaLabel: hint }}>
          <ColorPickerField name="backgroundColor" />
        </ConfigInputOption>
      </ConfigSection>
    </WidgetForm>
  );
}
