/*
 * Edits a list of posts: where they come from, how many are shown and how they look. The watched
 * values decide which fields appear or are disabled, and two effects reset settings that the
 * current choice rules out. The rules use the same conditions, so a hidden number or label is not
 * checked. Less common settings lie in an expander, which is told the names of the checked fields
 * it contains.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { AdvancedSettingsExpander } from '../AdvancedSettingsExpander';
import { ConfigSection } from '../ConfigForm';
import { ConfigInputOption, FieldGroup } from '../ConfigInputOption';
import { type FeedLayout, FeedLayoutField } from '../FeedLayoutField';
import { FormSelectField } from '../FormSelectField';
import { CheckboxField, RadioField, TextInputField } from '../fields';
import { NewsSourceField } from '../NewsSourceField';
import { type NewsSource, NewsSourceType, NO_SOURCE, type SourceLoaders, sourceRules } from '../newsSource';
import type { FieldRules } from '../rules';
import { type CommonConfig, useWidgetForm, type WidgetConfigProps, WidgetForm } from '../WidgetForm';

export interface FeedForm extends CommonConfig, NewsSource {
  scrolling: 'endless' | 'limited';
  postCount: number;
  /** The latest posts, or those of each channel. */
  feedType: 'posts' | 'dashboard';
  offset: number;
  showChannelNames: boolean;
  showAllPosts: boolean;
  showAllPostsLabel: string;
  layout: FeedLayout;
}

export type NewsConfigProps<Values> = WidgetConfigProps<Values> & SourceLoaders;

const TEXTS = 'widgets.config.news-feed';

/**
 * The const assertion keeps values such as 'endless' and 'posts' literal, as the unions in
 * FeedForm require.
 */
const DEFAULTS = {
  ...NO_SOURCE,
  scrolling: 'endless',
  postCount: 5,
  feedType: 'posts',
  offset: 0,
  showChannelNames: false,
  showAllPosts: false,
  showAllPostsLabel: '',
  layout: 'compact',
} as const;

/**
 * The count is checked only for a limited list, and the link text only when the link is wanted.
 * With the defaults neither applies, so the empty showAllPostsLabel is no error.
 */
const RULES: FieldRules<FeedForm> = {
  ...sourceRules,
  postCount: {
    label: `${TEXTS}.number-of-posts`,
    min: 1,
    max: 100,
    applies: ({ scrolling }) => scrolling === 'limited',
  },
  offset: { label: `${TEXTS}.offset`, min: 0 },
  showAllPostsLabel: { label: `${TEXTS}-link-text.label`, applies: ({ showAllPosts }) => showAllPosts },
};

/** Configures the widget that lists posts inside a text. */
export function NewsFeedWidgetConfig(props: NewsConfigProps<FeedForm>) {
  const texts = useTexts();
  const form = useWidgetForm<FeedForm>({ ...DEFAULTS, ...props.initialValues }, RULES);
  const { sourceType, channelId, scrolling, feedType, showAllPosts } = form.watch();
  const isFromChannel = sourceType === NewsSourceType.CHANNEL;
  const { setValue } = form;
  // A single channel allows only the plain list of posts. The select is disabled in that case, so
  // a stored 'dashboard' could not be changed by hand; the effect resets it, even when the flag
  // hides the select.
  useEffect(() => {
    if (isFromChannel) setValue('feedType', 'posts');
  }, [isFromChannel, setValue]);
  // An endless list has no link to all posts. Someone who ticks the box under 'limited' and goes
  // back to 'endless' loses the tick, which also hides the link text and ends its check. Returning
  // to 'limited' leaves the box empty.
  useEffect(() => {
    if (scrolling === 'endless') setValue('showAllPosts', false);
  }, [scrolling, setValue]);

  // Reads two texts for a name: 'offset' gives offset.hint and offset.hint.label. The layout row
  // builds its hint itself, using one text for both parts.
  const hint = (name: string) => ({
    content: texts.get(`${TEXTS}.${name}.hint`),
    ariaLabel: texts.get(`${TEXTS}.${name}.hint.label`),
  });
  // The layout is offered only for a channel of articles, and the channel may still be unset,
  // hence the optional access. A field added to the expander with an entry in RULES should also be
  // named in its fields list, as offset and showAllPostsLabel are.
  return (
    <WidgetForm {...props} title={texts.get(`${TEXTS}.heading`)} name="news-feed" form={form}>
      <ConfigSection title={texts.get(`${TEXTS}.settings`)}>
        <ConfigInputOption label={texts.get(`${TEXTS}.source`)}>
          <NewsSourceField {...props} />
        </ConfigInputOption>
        <ConfigInputOption label={texts.get(`${TEXTS}.type-of-display`)}>
          <ScrollingFields isLimited={scrolling === 'limited'} />
        </ConfigInputOption>
      </ConfigSection>
      <AdvancedSettingsExpander fields={['offset', 'showAllPostsLabel']}>
        {FlagMgr.has('LEGENDARY_DASHBOARD_MODE_WIDGET') && (
          <ConfigInputOption label={texts.get(`${TEXTS}.feed-type`)} hint={hint('feed-type')}>
            <FormSelectField
              name="feedType"
              data-testid="newsfeed-select-feedType"
              disabled={isFromChannel}
              options={['posts', 'dashboard'].map((value) => ({
                value,
                label: texts.get(`${TEXTS}.feed-type.${value}`),
              }))}
            />
          </ConfigInputOption>
        )}
        <ConfigInputOption label={texts.get(`${TEXTS}.offset`)} hint={hint('offset')}>
          <TextInputField name="offset" type="number" min={0} disabled={feedType === 'dashboard'} />
        </ConfigInputOption>
        <ConfigInputOption label={texts.get(`${TEXTS}.show-channel-names`)}>
          <CheckboxField name="showChannelNames" />
        </ConfigInputOption>
        <ConfigInputOption label={texts.get(`${TEXTS}-show-all-posts.label`)}>
          <CheckboxField name="showAllPosts" disabled={scrolling === 'endless'} />
          {showAllPosts && (
            <TextInputField
              name="showAllPostsLabel"
              aria-label={texts.get(`${TEXTS}-link-text.label`)}
              placeholder={texts.get(`${TEXTS}-link-text.placeholder`)}
            />
          )}
        </ConfigInputOption>
        {isFromChannel && channelId?.contentType === 'articles' && (
          <ConfigInputOption
            wrapContent
            label={texts.get(`${TEXTS}.layout`)}
            hint={{
              content: texts.get(`${TEXTS}.layout.hint`),
              ariaLabel: texts.get(`${TEXTS}.layout.hint`),
            }}
          >
            <FeedLayoutField name="layout" />
          </ConfigInputOption>
        )}
      </AdvancedSettingsExpander>
    </WidgetForm>
  );
}

/**
 * The number appears only beside a limited list. Its bounds of 1 and 100 repeat those in RULES:
 * these guide the input in the browser, those decide on the form's errors, so both must change
 * together.
 */
function ScrollingFields({ isLimited }: { isLimited: boolean }) {
  const texts = useTexts();
  const count = texts.get(`${TEXTS}.number-of-posts`);
  return (
    <FieldGroup>
      <RadioField name="scrolling" value="endless" label={texts.get(`${TEXTS}.type-of-display.infinite`)} />
      <RadioField name="scrolling" value="limited" label={texts.get(`${TEXTS}.type-of-display.limit`)} />
      {isLimited && (
        <TextInputField
          name="postCount"
          type="number"
          min={1}
          max={100}
          aria-label={count}
          placeholder={count}
        />
      )}
    </FieldGroup>
  );
}
