/*
 * Edits which user a profile widget shows. The form holds nothing of its own but the user's id;
 * the inner field connects the picker to it by name, and shows the error for the same name. No
 * default is given, so a new widget starts without a user.
 */
import { useController } from 'react-hook-form';
import { useTexts } from '@/core/adapters';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { FormErrorMessage } from '../fields';
import { FieldComponentWrapper } from '../frame';
import type { FieldRules } from '../rules';
import { UserPicker } from '../UserPicker';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface UserProfileForm extends CommonConfig {
  userId?: string;
}

const TEXTS = 'widgets.config.user-profile';
const RULES: FieldRules<UserProfileForm> = { userId: { label: `${TEXTS}.user.label` } };

/** Configures the profile of one person. */
export function UserProfileWidgetConfig(props: WidgetConfigProps<UserProfileForm>) {
  const texts = useTexts();
  const form = useWidgetForm<UserProfileForm>({ ...props.initialValues }, RULES);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="user-profile" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.data-heading`)}>
        <ConfigInputOption label={texts.get(`${TEXTS}.user.label`)}>
          <UserField />
        </ConfigInputOption>
      </ConfigSection>
    </WidgetForm>
  );
}

function UserField() {
  const { field } = useController<UserProfileForm, 'userId'>({ name: 'userId' });
  // Blur is handled on the wrapper because the picker gets no handler of its own. React lets blur
  // events bubble, so leaving an element inside the picker is reported to the field too.
  return (
    <FieldComponentWrapper onBlur={field.onBlur}>
      <UserPicker value={field.value} onChange={field.onChange} />
      <FormErrorMessage name="userId" />
    </FieldComponentWrapper>
  );
}
