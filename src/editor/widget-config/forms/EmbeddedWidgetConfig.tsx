/*
 * Edits the address of an embedded page, its heights and what a reader may do with it. Each height
 * is offered only while the widget is visible on that kind of device. Scrolling depends on
 * interaction: an effect clears it in the form state, and the same flag disables its row.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { CheckboxField, TextInputField, UnitInputField } from '../fields';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface EmbeddedForm extends CommonConfig {
  url: string;
  /** In pixels, as on phones; emptied it is no number. */
  height: number;
  heightMobile: number;
  enableInteraction: boolean;
  enableScrolling: boolean;
  allowFullscreen: boolean;
}

const TEXTS = 'widgets.config.embedded';
const RULES: FieldRules<EmbeddedForm> = { url: { label: `${TEXTS}.target-url.label` } };
/**
 * New widgets start with these, and stored ones take from here whatever they lack.
 */
const DEFAULTS = {
  url: '',
  height: 600,
  heightMobile: 400,
  enableInteraction: true,
  enableScrolling: true,
  allowFullscreen: false,
};

/** Configures the page of another site inside a text. */
export function EmbeddedWidgetConfig(props: WidgetConfigProps<EmbeddedForm>) {
  const texts = useTexts();
  const form = useWidgetForm<EmbeddedForm>({ ...DEFAULTS, ...props.initialValues }, RULES);
  const { webVisibility, mobileVisibility, enableInteraction } = form.watch();
  const { setValue } = form;
  // Disabling the checkbox alone would leave its value true. The effect also runs after the first
  // render, so stored values of { enableInteraction: false } without a scrolling entry, which the
  // defaults fill with true, are corrected at once. Turning interaction on again does not restore
  // scrolling; it has to be ticked anew.
  useEffect(() => {
    if (!enableInteraction) setValue('enableScrolling', false);
  }, [enableInteraction, setValue]);
  // For rows that have a hint; 'target-url' reads its label, hint and hint.aria-label. The height
  // rows have a label only and do not use it.
  const row = (name: string) => ({
    label: texts.get(`${TEXTS}.${name}.label`),
    hint: {
      content: texts.get(`${TEXTS}.${name}.hint`),
      ariaLabel: texts.get(`${TEXTS}.${name}.hint.aria-label`),
    },
  });
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="embedded" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.heading.display-settings`)}>
        <ConfigInputOption {...row('target-url')}>
          <TextInputField name="url" inputMode="url" data-testid="embedded-config-url-field" />
        </ConfigInputOption>
        {webVisibility && (
          <ConfigInputOption label={texts.get(`${TEXTS}.height.label`)}>
            <UnitInputField name="height" unitName="px" min={0} />
          </ConfigInputOption>
        )}
        {mobileVisibility && (
          <ConfigInputOption label={texts.get(`${TEXTS}.height-mobile.label`)}>
            <UnitInputField name="heightMobile" unitName="px" min={0} />
          </ConfigInputOption>
        )}
        <ConfigInputOption {...row('enable-interaction')}>
          <CheckboxField name="enableInteraction" />
        </ConfigInputOption>
        <ConfigInputOption {...row('enable-scrolling')} disabled={!enableInteraction}>
          <CheckboxField name="enableScrolling" disabled={!enableInteraction} />
        </ConfigInputOption>
        <ConfigInputOption {...row('allow-fullscreen')}>
          <CheckboxField name="allowFullscreen" />
        </ConfigInputOption>
      </ConfigSection>
    </WidgetForm>
  );
}
