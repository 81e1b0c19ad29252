/*
 * Turns the choice of a news page or channel into a JSON string and back. The parent owns that
 * string, and type and id are derived from it on each render. Local state adds what the string
 * cannot tell: the kind picked while no source is set, and the label of the option chosen last.
 * For another stored id, a query looks up the title.
 */
import { useQuery } from '@tanstack/react-query';
import { useState } from 'react';
import type { StylesConfig } from 'react-select';
import { useTexts } from '@/core/adapters';
import { type OptionLoader, PagedSelect } from '@/design/shared/controls/PagedSelect';
import { renderOptionLabel, tallSelectStyles } from '@/design/shared/controls/selectStyles';
import { newsApi } from '@/news/data/NewsApi';
import { ChannelContentType } from '@/news/model/records';
import { parseShortsSource } from '@/pages/blocks/markup/shortsSource';
import {
  loadNewsPageOptions,
  menuApi,
  type SourceOption,
  titleOf,
} from '@/pages/legacy-widgets/legacyWidgetSupport';
import { RadioSelectButton } from './fields';

type ShortsSourceType = 'newspage' | 'channel';

interface ShortsSourcePickerProps {
  /** JSON, as the widget keeps it. */
  value?: string;
  /**
   * Gets both keys each time, at most one of them filled: {"channelId":"7","newspageId":null}.
   * After clearing or a change of kind both are null.
   */
  onChange: (value: string) => void;
}

const TEXTS = 'widgets.config';
const PAGE_LENGTH = 10;

/** Short videos are pictures that move: only channels for pictures have them. */
const loadChannelOptions: OptionLoader<SourceOption, string> = async (query, _loaded, cursor) => {
  const sort = { contentType: ChannelContentType.Pictures };
  const page = await newsApi.getChannels(query, sort, { limit: PAGE_LENGTH, cursor });
  const options = page.data.map((channel) => ({ value: channel.id, label: titleOf(channel) }));
  // The cursor returned here comes back as the third argument of the next call; a page without one
  // ends the list.
  return { options, hasMore: Boolean(page.cursor), additional: page.cursor };
};

const TYPES = {
  newspage: {
    label: `${TEXTS}.news-feed.source-type.page`,
    placeholder: `${TEXTS}.create-post.source.page.placeholder`,
    loadOptions: loadNewsPageOptions as OptionLoader<SourceOption>,
    find: async (id: string) => titleOf(await menuApi.getMenuItem(id)),
  },
  channel: {
    label: `${TEXTS}.news-feed.source-type.channel`,
    placeholder: `${TEXTS}.news-feed.source.channel.placeholder`,
    loadOptions: loadChannelOptions as OptionLoader<SourceOption>,
    find: async (id: string) => titleOf(await newsApi.getChannel(id)),
  },
};

/** Chooses the news page or the channel whose short videos a widget shows. */
export function ShortsSourcePicker({ value, onChange }: ShortsSourcePickerProps) {
  const texts = useTexts();
  const { channelId, newspageId } = parseShortsSource(value) ?? {};
  const [chosenType, setChosenType] = useState<ShortsSourceType>('newspage');
  // A stored id outweighs the radio button picked last, and a channel outweighs a page if both are
  // set. With newspageId "12" alone the type is "newspage", even if chosenType says "channel".
  const type = (channelId && 'channel') || (newspageId && 'newspage') || chosenType;
  const [chosen, setChosen] = useState<SourceOption | null>(null);
  const id = (type === 'channel' ? channelId : newspageId) ?? '';
  // True right after a choice, when the label is at hand and no request is needed. If the parent
  // passes in another id, the comparison fails and the query runs.
  const isKnown = chosen?.value === id;
  // The type belongs in the key because a page and a channel could have the same id.
  const { data: title, isLoading } = useQuery({
    queryKey: ['shorts-source', type, id],
    queryFn: () => TYPES[type].find(id),
    enabled: id !== '' && !isKnown,
  });
  const store = (next: string | null) =>
    onChange(
      JSON.stringify({
        channelId: type === 'channel' ? next : null,
        newspageId: type === 'newspage' ? next : null,
      }),
    );
  // Stands in for the option while its title is on the way, and also if the lookup fails or yields
  // an empty title, so the stored id stays selected.
  const stored = {
    value: id,
    label: title || texts.get(`${TEXTS}.shorts-video.source.${isLoading ? 'loading' : 'not-found'}`),
  };
  // The select is keyed by type, so a switch mounts a new one without the options of the other
  // kind.
  return (
    <>
      {(['newspage', 'channel'] as const).map((name) => (
        <RadioSelectButton
          key={name}
          name="sourceType"
          value={name}
          label={texts.get(TYPES[name].label)}
          checked={type === name}
          onChange={() => {
            // Both ids have to be cleared along with this: a remaining id would decide the type
            // again, and the radio button would jump back.
            setChosenType(name);
            onChange(JSON.stringify({ channelId: null, newspageId: null }));
          }}
        />
      ))}
      <PagedSelect
        key={type}
        name="shorts-source"
        aria-label={texts.get(`${TEXTS}.shorts-video.source.label`)}
        placeholder={texts.get(TYPES[type].placeholder)}
        loadingMessage={() => texts.get(`${TEXTS}.shorts-video.source.loading`)}
        loadOptions={TYPES[type].loadOptions}
        value={id ? (isKnown ? chosen : stored) : null}
        onChange={(option) => {
          // Remembers the whole option, since the JSON keeps nothing but its id.
          setChosen(option);
          store(option?.value ?? null);
        }}
        formatOptionLabel={renderOptionLabel}
        styles={tallSelectStyles as unknown as StylesConfig<SourceOption, false>}
      />
    </>
  );
}
