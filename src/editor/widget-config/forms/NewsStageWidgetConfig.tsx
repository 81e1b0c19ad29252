/*
 * Builds the settings form of a post carousel. Stored values are laid over the defaults and held
 * in one form state, which the fields reach by name. Two option flags decide which advanced rows
 * are drawn, but they do not touch the form values, so a setting without a row keeps its stored
 * value or its default. Two small helpers make the rows for choices and for plain checkboxes, and
 * derive the text keys from what they are given.
 */
import { useTexts } from '@/core/adapters';
import { AdvancedSettingsExpander } from '../AdvancedSettingsExpander';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption } from '../ConfigInputOption';
import { FormSelectField } from '../FormSelectField';
import { CheckboxField, TextInputField } from '../fields';
import { NewsSourceField } from '../NewsSourceField';
import { type NewsSource, NO_SOURCE, sourceRules } from '../newsSource';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, WidgetForm } from '../WidgetForm';
import type { NewsConfigProps } from './NewsFeedWidgetConfig';

export interface StageForm extends CommonConfig, NewsSource {
  postCount: number;
  layout: string;
  effect: string;
  showDots: boolean;
  showChannelNames: boolean;
  showKicker: boolean;
  showTeaser: boolean;
  showSocialActions: boolean;
  showArrows: boolean;
  autoplay: boolean;
}

interface NewsStageWidgetConfigProps extends NewsConfigProps<StageForm> {
  options?: {
    /** The newer slider has more settings. */
    supportsNewsSlider?: boolean;
    supportsKickerField?: boolean;
  };
}

const TEXTS = 'widgets.config.news-stage';

/**
 * Spread before the initial values, so a default holds only for a key that those leave out. A key
 * that is present but undefined still replaces its default.
 */
const DEFAULTS = {
  ...NO_SOURCE,
  postCount: 5,
  layout: 'gradient',
  effect: 'slide',
  showDots: true,
  showChannelNames: false,
  showKicker: false,
  showTeaser: false,
  showSocialActions: false,
  showArrows: true,
  autoplay: true,
} as const;

/**
 * The number field repeats the lower bound of 1, so the two have to change together.
 */
const RULES: FieldRules<StageForm> = {
  ...sourceRules,
  postCount: { label: `${TEXTS}.number-of-posts`, min: 1 },
};

/**
 * Each value is what the form stores and also the end of a text key: 'fade' under effect is
 * labelled by widgets.config.news-stage.effect.fade. A new value therefore needs a text, and the
 * defaults for both settings have to stay in these lists.
 */
const CHOICES = {
  layout: ['gradient', 'overlay'],
  effect: ['slide', 'fade', 'coverflow'],
};

/** Configures the widget that shows posts as a carousel. */
export function NewsStageWidgetConfig({ options = {}, ...props }: NewsStageWidgetConfigProps) {
  const texts = useTexts();
  const form = useWidgetForm<StageForm>({ ...DEFAULTS, ...props.initialValues }, RULES);
  // Without options both flags are undefined, and the rows for layout, effect, kicker, teaser and
  // social actions are left out. The kicker needs both flags.
  const { supportsNewsSlider: isSlider, supportsKickerField } = options;
  const count = texts.get(`${TEXTS}.number-of-posts`);
  const autoplayHint = texts.get(`${TEXTS}.autoplay.hint`);
  const choice = (name: keyof typeof CHOICES) => (
    <ConfigInputOption label={texts.get(`${TEXTS}.${name}`)}>
      <FormSelectField
        name={name}
        options={CHOICES[name].map((value) => ({ value, label: texts.get(`${TEXTS}.${name}.${value}`) }))}
      />
    </ConfigInputOption>
  );
  // Name and key are passed apart because form values are in camel case and text keys are
  // hyphenated, as with showDots and show-dots. The type admits any key of the form, so it does
  // not stop a checkbox for postCount.
  const toggle = (name: keyof StageForm, key: string) => (
    <ConfigInputOption label={texts.get(`${TEXTS}.${key}`)}>
      <CheckboxField name={name} />
    </ConfigInputOption>
  );
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="news-stage" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.settings`)}>
        <ConfigInputOption label={texts.get(`${TEXTS}.source`)}>
          <NewsSourceField {...props} />
        </ConfigInputOption>
        <ConfigInputOption label={count}>
          <TextInputField name="postCount" type="number" min={1} placeholder={count} />
        </ConfigInputOption>
      </ConfigSection>
      <AdvancedSettingsExpander>
        {isSlider && choice('layout')}
        {isSlider && choice('effect')}
        {toggle('showDots', 'show-dots')}
        {toggle('showChannelNames', 'show-channel-names')}
        {toggle('showArrows', 'show-arrows')}
        {isSlider && supportsKickerField && toggle('showKicker', 'show-kicker')}
        {isSlider && toggle('showTeaser', 'show-teaser')}
        {isSlider && toggle('showSocialActions', 'show-social-actions')}
        <ConfigInputOption
          label={texts.get(`${TEXTS}.autoplay`)}
          hint={{ content: autoplayHint, ariaLabel: autoplayHint }}
        >
          <CheckboxField name="autoplay" />
        </ConfigInputOption>
      </AdvancedSettingsExpander>
    </WidgetForm>
  );
}
