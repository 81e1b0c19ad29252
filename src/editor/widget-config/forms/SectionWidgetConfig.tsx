import { useTexts } from '@/core/adapters';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

/** Configures the columns of a page: they have no more than every widget has. */
export function SectionWidgetConfig(props: WidgetConfigProps<CommonConfig>) {
  const texts = useTexts();
  const form = useWidgetForm<CommonConfig>({ ...props.initialValues });
  return (
    <WidgetForm {...props} title={texts.get('widgets.config.section.heading')} name="section" form={form} />
  );
}
