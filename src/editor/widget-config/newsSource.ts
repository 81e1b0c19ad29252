import type { LoadSources, SourceOption } from '@/pages/legacy-widgets/legacyWidgetSupport';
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
