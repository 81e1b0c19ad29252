import { useTexts } from '@/core/adapters';
import { ConfigForm, useConfigForm } from '../ConfigForm';
import {
  type CommonConfig,
  GeneralConfigSection,
  type WidgetConfigProps,
  withCommonConfigDefaults,
} from '../GeneralConfigSection';

/** Configures the columns of a page: they have no more than every widget has. */
export function SectionWidgetConfig(props: WidgetConfigProps<CommonConfig>) {
  const texts = useTexts();
  const form = useConfigForm<CommonConfig>(withCommonConfigDefaults({ ...props.initialValues }), {});
  return (
    <ConfigForm {...props} title={texts.get('widgets.config.section.heading')} name="section" form={form}>
      <GeneralConfigSection {...props} />
    </ConfigForm>
  );
}
