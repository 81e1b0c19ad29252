import type { ComponentProps } from 'react';
import type { DeviceVisibility, GroupVisibility } from '@/editor/audience/visibilityConfigUtils';
import { ConfigForm, type ConfigFormProps, useConfigForm } from './ConfigForm';
import { GeneralConfigSection, withCommonConfigDefaults } from './GeneralConfigSection';
import type { LoadGroups } from './GroupSelectField';
import type { FieldRules } from './rules';

/** What every widget has: a title, and who sees it where. */
export interface CommonConfig extends DeviceVisibility, GroupVisibility {
  widgetTitle?: string;
}

export interface GroupChoice {
  /** Only administrators choose groups. */
  isAdmin: boolean;
  loadGroups: LoadGroups;
}

/** What every form of a widget gets. It writes nothing itself. */
export interface WidgetConfigProps<Values> extends GroupChoice {
  /** Those of the edited widget; a new one has none. */
  initialValues?: Partial<Values>;
  /** `former` are the values that the form began with; see `ConfigForm`. */
  onSubmit: (values: Values, former: Values, isFilledIn: boolean) => void;
  onCancel: () => void;
}

/** The state of a widget's form. What every widget has need not be among the values. */
export function useWidgetForm<Values extends CommonConfig>(
  values: Omit<Values, keyof CommonConfig> & Partial<CommonConfig>,
  rules: FieldRules<Values> = {},
) {
  // The compiler does not see that the two halves are the whole.
  return useConfigForm(withCommonConfigDefaults(values) as unknown as Values, rules);
}

type WidgetFormProps<Values extends CommonConfig> = ConfigFormProps<Values> &
  ComponentProps<typeof GeneralConfigSection>;

/** The form of a widget: what every widget has, and the sections of its own. */
export const WidgetForm = <Values extends CommonConfig>({ children, ...props }: WidgetFormProps<Values>) => (
  <ConfigForm {...props}>
    <GeneralConfigSection {...props} />
    {children}
  </ConfigForm>
);
