/*
 * Edits a button's text, its target, its colours and whether it opens in the mobile browser.
 * Stored values are laid over the defaults, and the fields then read and write the form state by
 * name. The chosen target type also picks the placeholder of the address field, so that field is
 * drawn anew whenever the type changes.
 */
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import type { LinkTargetType } from '@/pages/blocks/linkTarget';
import { WidgetColorFields } from '../ColorField';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { FormSelectField } from '../FormSelectField';
import { TextInputField } from '../fields';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';
import { OpenInMobileBrowserField } from './OpenInMobileBrowserField';

export interface ButtonForm extends CommonConfig {
  /** Text, which may hold some formatting and placeholders. */
  label: string;
  targetType: LinkTargetType;
  targetUrl: string;
  openInMobileBrowser: boolean;
  /** Without one the button has the company's colours. */
  bgColor?: string;
  textColor?: string;
}

const TEXTS = 'widgets.config.button';
/**
 * The order here is the order in the select. Each value also ends two text keys: 'email' gives
 * target.value.email for the option and target.placeholder.email for the address field, so a new
 * type needs both texts.
 */
const TARGET_TYPES: LinkTargetType[] = ['link', 'email', 'phone'];
/**
 * The const assertion keeps 'link' a literal; as a plain string it would not fit LinkTargetType.
 */
const DEFAULTS = { label: '', targetType: 'link', targetUrl: '', openInMobileBrowser: false } as const;
const RULES: FieldRules<ButtonForm> = {
  label: { label: `${TEXTS}.label.label` },
  targetUrl: { label: `${TEXTS}.target.label` },
};

/** Configures a button that leads to an address, an e-mail or a call. */
export function ButtonWidgetConfig(props: WidgetConfigProps<ButtonForm>) {
  const texts = useTexts();
  // Defaults come first in the spread, so a stored value wins over them.
  const form = useWidgetForm<ButtonForm>({ ...DEFAULTS, ...props.initialValues }, RULES);
  const target = texts.get(`${TEXTS}.target.label`);
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="button" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.settings-heading`)}>
        <ConfigInputOption label={texts.get(`${TEXTS}.label.label`)}>
          <TextInputField name="label" placeholder={texts.get(`${TEXTS}.label.placeholder`)} />
        </ConfigInputOption>
        <ConfigInputOption label={target}>
          <TargetContentWrapper>
            <FormSelectField
              name="targetType"
              className="ui-commons__button-widget-config__target-type-select"
              aria-label={texts.get(`${TEXTS}.target.type`)}
              id={undefined}
              options={TARGET_TYPES.map((value) => ({
                value,
                label: texts.get(`${TEXTS}.target.value.${value}`),
              }))}
            />
            <TextInputField
              name="targetUrl"
              placeholder={texts.get(`${TEXTS}.target.placeholder.${form.watch('targetType')}`)}
            />
          </TargetContentWrapper>
        </ConfigInputOption>
        <OpenInMobileBrowserField />
        <WidgetColorFields label={texts.get(`${TEXTS}.colors.label`)} />
      </ConfigSection>
    </WidgetForm>
  );
}

/**
 * The widths go by position, not by name: the select must stay the first child, with its fixed
 * 118px, and the address field the last, which takes the remaining width.
 */
const TargetContentWrapper = styled.div`
  display: flex;
  gap: 8px;
  align-items: flex-start;

  > :first-child {
    flex: 0 0 118px;
  }

  > :last-child {
    flex: 1;
    min-width: 0;
  }
`;
