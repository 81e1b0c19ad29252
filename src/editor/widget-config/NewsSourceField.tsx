/*
 * Offers two radio buttons for the kind of source and, below them, a paged select for the source
 * itself. The kind and the two possible sources are separate fields of the surrounding form:
 * sourceType decides whether channelId or newsPageId gets a select, and switching it writes to
 * neither of them here.
 */
import { useController, useWatch } from 'react-hook-form';
import type { StylesConfig } from 'react-select';
import { useTexts } from '@/core/adapters';
import { PagedSelect } from '@/design/shared/controls/PagedSelect';
import { renderOptionLabel, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import type { SourceOption } from '@/pages/legacy-widgets/legacyWidgetSupport';
import { FieldGroup } from './ConfigInputOption';
import { FormErrorMessage, RadioField, useFieldAttributes } from './fields';
import { type NewsSource, NewsSourceType, type SourceLoaders } from './newsSource';

const TEXTS = 'widgets.config';
const { PAGE, CHANNEL } = NewsSourceType;

/** Chooses a news page or a channel. */
export function NewsSourceField({ loadChannelOptions, loadNewsPageOptions }: SourceLoaders) {
  const texts = useTexts();
  // Watching the field renders the component again when a radio button changes it. A value other
  // than CHANNEL, undefined included, leads to the select for pages.
  const sourceType = useWatch<NewsSource, 'sourceType'>({ name: 'sourceType' });
  // The two selects have different keys, so React mounts a new one on a switch. With a shared key,
  // the search text and options loaded for channels could linger in the select for pages.
  return (
    <FieldGroup data-testid="source-wrapper">
      {[PAGE, CHANNEL].map((value) => (
        <RadioField
          key={value}
          name="sourceType"
          value={value}
          label={texts.get(`${TEXTS}.news-feed.source-type.${value}`)}
        />
      ))}
      {sourceType === CHANNEL ? (
        <SourceSelect
          key={CHANNEL}
          name="channelId"
          aria-label={texts.get(`${TEXTS}.news-feed.source-type.channel`)}
          loadOptions={loadChannelOptions}
          placeholder={texts.get(`${TEXTS}.news-feed.source.channel.placeholder`)}
        />
      ) : (
        <SourceSelect
          key={PAGE}
          name="newsPageId"
          aria-label={texts.get(`${TEXTS}.news-feed.source-type.page`)}
          loadOptions={loadNewsPageOptions}
          placeholder={texts.get(`${TEXTS}.create-post.source.page.placeholder`)}
        />
      )}
    </FieldGroup>
  );
}

interface SourceSelectProps {
  name: 'channelId' | 'newsPageId';
  loadOptions: SourceLoaders['loadChannelOptions'];
  placeholder: string;
  'aria-label': string;
}

/**
 * The label is taken out of the rest because it goes through useFieldAttributes, whose result is
 * spread last and so wins over the attributes before it.
 */
function SourceSelect({ name, 'aria-label': label, ...select }: SourceSelectProps) {
  // The field holds the chosen option with its label, not the id alone, so a stored source can be
  // shown before a page of options is loaded.
  const { field } = useController<NewsSource, typeof name>({ name });
  return (
    <>
      <PagedSelect
        {...select}
        value={field.value}
        onChange={field.onChange}
        onBlur={field.onBlur}
        formatOptionLabel={renderOptionLabel}
        styles={tallSelectStyles as unknown as StylesConfig<SourceOption, false>}
        {...useFieldAttributes(name, label)}
      />
      <FormErrorMessage name={name} />
    </>
  );
}
