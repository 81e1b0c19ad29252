/*
 * Edits a button for joining or leaving a group: the group, both labels and the colours. The
 * labels start with translated standard texts, which stored ones replace. The group is picked in a
 * searchable select that is bound to the form by a controller, and the constants below it restyle
 * that select to look like a search box.
 */
import { useState } from 'react';
import { useController } from 'react-hook-form';
import { type ControlProps, components, type GroupBase, type StylesConfig } from 'react-select';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { selectStyles, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { colors } from '@/design/shared/theme';
import { publicGroupsSource } from '@/editor/audience/groupEntitySources';
import { AudienceEntitySelect, type AudienceOption } from '../AudienceEntitySelect';
import { WidgetColorFields } from '../ColorField';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { FormErrorMessage, TextInputField, useSelectAttributes } from '../fields';
import { FieldComponentWrapper } from '../frame';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface GroupSubscriptionForm extends CommonConfig {
  /**
   * Holds the whole option and not just an id, since the select needs it back as its value.
   */
  group?: AudienceOption | null;
  joinLabel: string;
  leaveLabel: string;
  /** Without one the button has the company's colours. */
  backgroundColor?: string;
  textColor?: string;
}

const TEXTS = 'widgets.config.group-subscription';
const RULES: FieldRules<GroupSubscriptionForm> = {
  group: { label: `${TEXTS}.group` },
  joinLabel: { label: `${TEXTS}.join-label` },
  leaveLabel: { label: `${TEXTS}.leave-label` },
};

/** Configures the button with which people join a group. */
export function GroupSubscriptionWidgetConfig(props: WidgetConfigProps<GroupSubscriptionForm>) {
  const texts = useTexts();
  // Both labels are required by RULES, so a new widget begins with usable texts instead of two
  // errors.
  const labels = {
    joinLabel: i18n.get('widgets.group-subscription.label.join'),
    leaveLabel: i18n.get('widgets.group-subscription.label.leave'),
  };
  const form = useWidgetForm<GroupSubscriptionForm>({ ...labels, ...props.initialValues }, RULES);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="group-subscription" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.button-settings`)}>
        <ConfigInputOption label={texts.get(`${TEXTS}.group`)}>
          <GroupField />
        </ConfigInputOption>
        <ConfigInputOption label={texts.get(`${TEXTS}.join-label`)}>
          <TextInputField name="joinLabel" />
        </ConfigInputOption>
        <ConfigInputOption label={texts.get(`${TEXTS}.leave-label`)}>
          <TextInputField name="leaveLabel" />
        </ConfigInputOption>
        <WidgetColorFields
          label={texts.get(`${TEXTS}.join-color`)}
          names={['backgroundColor', 'textColor']}
        />
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * Works only below WidgetForm: the controller gets no control and finds the form through context.
 */
function GroupField() {
  const texts = useTexts();
  const { field } = useController<GroupSubscriptionForm, 'group'>({ name: 'group' });
  // The initializer runs once, so the select receives the same array on every render. Calling
  // publicGroupsSource directly in the body would hand it a new source each time.
  const [sources] = useState(() => [publicGroupsSource()]);
  const placeholder = texts.get(`${TEXTS}.group.search`);
  return (
    <FieldComponentWrapper>
      <AudienceEntitySelect
        {...useSelectAttributes('group')}
        entities={sources}
        isSingleSelect
        defaultOptions
        renderOptionIcon={undefined}
        components={PARTS}
        styles={STYLES}
        placeholder={placeholder}
        value={field.value}
        onChange={field.onChange}
        onBlur={field.onBlur}
      />
      <FormErrorMessage name="group" />
    </FieldComponentWrapper>
  );
}

/**
 * Puts the search icon before the select's own content. It is defined outside GroupField because a
 * component created during rendering would be a new type each time, and React would remount the
 * input and lose its focus.
 */
const Control = ({
  children,
  ...props
}: ControlProps<AudienceOption, boolean, GroupBase<AudienceOption>>) => (
  <components.Control {...props}>
    <SearchIcon name="search" />
    {children}
  </components.Control>
);

/**
 * A null part is left out by the overrides, so neither the arrow nor the line beside it is drawn.
 */
const PARTS = { Control, DropdownIndicator: null, IndicatorSeparator: null };
const STYLES = {
  ...selectStyles,
  // Keeps the taller control and adds the space between the icon and the text. The object is
  // checked against the general style type first and then cast to the option type of this select.
  control: (base, state) => ({ ...tallSelectStyles.control(base, state), gap: 8 }),
} satisfies StylesConfig as unknown as StylesConfig<AudienceOption, boolean>;

/**
 * Control refers to this constant before its declaration, which works because it is read only when
 * rendering, after the module has loaded.
 */
const SearchIcon = styled(IconGlyph)`
  color: ${colors.textTertiary};
  font-size: 16px;
`;
