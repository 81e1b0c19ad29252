import { useTexts } from '@/core/adapters';
import { ColorPickerField } from '../ColorField';
import { ConfigForm, ConfigSection, useConfigForm } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import {
  type CommonConfig,
  GeneralConfigSection,
  type WidgetConfigProps,
  withCommonConfigDefaults,
} from '../GeneralConfigSection';

export interface StaticContentForm extends CommonConfig {
  backgroundColor?: string;
}

const TEXTS = 'widgets.config.static-content';

/** Configures a piece of text of the older kind. */
export function StaticContentWidgetConfig(props: WidgetConfigProps<StaticContentForm>) {
  const texts = useTexts();
  const form = useConfigForm<StaticContentForm>(withCommonConfigDefaults({ ...props.initialValues }), {});
  const hint = texts.get(`${TEXTS}.color.aria-label`);
  return (
    <ConfigForm {...props} title={texts.get(`${TEXTS}.heading`)} name="static-content" form={form}>
      <GeneralConfigSection {...props} />
      <ConfigSection title={texts.get('editor.toolbar.advance.title')}>
        <ConfigInputOption label={texts.get(`${TEXTS}.color`)} hint={{ content: hint, ariaLabel: hint }}>
          <ColorPickerField name="backgroundColor" />
        </ConfigInputOption>
      </ConfigSection>
    </ConfigForm>
  );
}
