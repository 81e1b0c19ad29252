/*
 * Describes where a news widget takes its posts from, a page or a channel, and which of the two
 * fields a form has to apply for the chosen type. Reading a stored widget looks up the record
 * behind its id and returns a complete source with a label for the select.
 */
import { i18n } from '@/core/i18n';
import type { ChannelRecord } from '@/news/model/records';
import {
  installationsApi,
  type LoadSources,
  menuApi,
  type SourceOption,
  titleOf,
} from '@/pages/legacy-widgets/legacyWidgetSupport';
import type { FieldRules } from './rules';

export const NewsSourceType = { PAGE: 'page', CHANNEL: 'channel' } as const;
export type NewsSourceType = (typeof NewsSourceType)[keyof typeof NewsSourceType];

/** Where a news widget takes its posts from. The other source stays chosen, in case the type changes back. */
export interface NewsSource {
  sourceType: NewsSourceType;
  channelId: SourceOption | null;
  newsPageId: SourceOption | null;
}

export interface SourceLoaders {
  loadChannelOptions: LoadSources;
  loadNewsPageOptions: LoadSources;
}

const TEXTS = 'widgets.config.news-feed.source-type';

export const NO_SOURCE: NewsSource = { sourceType: NewsSourceType.PAGE, channelId: null, newsPageId: null };

export const sourceRules: FieldRules<NewsSource> = {
  channelId: {
    label: `${TEXTS}.channel`,
    applies: ({ sourceType }) => sourceType === NewsSourceType.CHANNEL,
  },
  newsPageId: { label: `${TEXTS}.page`, applies: ({ sourceType }) => sourceType === NewsSourceType.PAGE },
};

/** The source whose id a widget stores. One that cannot be loaded keeps its id; `texts` tell that it is missing. */
export async function readNewsSource(
  { newspageId, channelId }: { newspageId?: string; channelId?: string },
  texts: string,
): Promise<NewsSource> {
  // The request is already running when it is handed in, but it is awaited inside the try, so a
  // rejection becomes a label instead of an error. The id is returned in both cases, and
  // confirming the form does not lose it.
  const find = async <Source extends object>(
    type: NewsSourceType,
    value: string,
    request: Promise<Source>,
  ) => {
    try {
      const record = await request;
      const { contentType } = record as Partial<ChannelRecord>;
      return { value, label: titleOf(record), contentType };
    } catch {
      return { value, label: i18n.get(`${texts}.${type}.not-available.label`) };
    }
  };
  const { PAGE, CHANNEL } = NewsSourceType;
  // A page id wins if both ids are stored. With neither, the type is channel, unlike in NO_SOURCE,
  // which starts with page.
  if (newspageId) {
    const newsPageId = await find(PAGE, newspageId, menuApi.getMenuItem(newspageId));
    return { ...NO_SOURCE, sourceType: PAGE, newsPageId };
  }
  if (!channelId) return { ...NO_SOURCE, sourceType: CHANNEL };
  const channel = await find(CHANNEL, channelId, installationsApi.getById<ChannelRecord>(channelId));
  return { ...NO_SOURCE, sourceType: CHANNEL, channelId: channel };
}
