import type { FeedLayout } from '@/editor/widget-config/FeedLayoutField';
import type { FeedForm } from '@/editor/widget-config/forms/NewsFeedWidgetConfig';
import type { StageForm } from '@/editor/widget-config/forms/NewsStageWidgetConfig';
import { type NewsSource, NewsSourceType, readNewsSource } from '@/editor/widget-config/newsSource';
import type { CommonConfig } from '@/editor/widget-config/WidgetForm';
import { PrimaryMediaLayout } from '@/news/model/records';
import { applyCommon, designOf, readCommon } from './commonForm';
import type { WidgetValues } from './options';

/** What both widgets keep, beside what the forms know by the same name. */
interface StoredNews extends WidgetValues {
  newspageId?: string;
  channelId?: string;
  limit?: number;
}

interface StoredFeed extends StoredNews {
  endlessScrolling?: boolean;
  showAllLink?: string;
  primaryMediaLayout?: PrimaryMediaLayout;
}

const FEED_LAYOUTS: Record<FeedLayout, PrimaryMediaLayout> = {
  enhanced: PrimaryMediaLayout.Big,
  standard: PrimaryMediaLayout.BigFirst,
  compact: PrimaryMediaLayout.Small,
  minimal: PrimaryMediaLayout.Minimal,
  hidden: PrimaryMediaLayout.Hidden,
};

/** What the form of a feed begins with when its widget is edited. */
export async function readFeedForm(stored: StoredFeed): Promise<Partial<FeedForm>> {
  const { endlessScrolling, showAllLink, primaryMediaLayout = PrimaryMediaLayout.BigFirst } = stored;
  const layouts = Object.keys(FEED_LAYOUTS) as FeedLayout[];
  return {
    ...(await readNewsForm<FeedForm>(stored, 'news-feed')),
    scrolling: endlessScrolling ? 'endless' : 'limited',
    showAllPosts: Boolean(showAllLink),
    showAllPostsLabel: showAllLink ?? '',
    layout: layouts.find((name) => FEED_LAYOUTS[name] === primaryMediaLayout),
  };
}

export const readStageForm = (stored: StoredNews): Promise<Partial<StageForm>> =>
  readNewsForm<StageForm>(stored, 'news-stage');

/** The values of a feed after its form was confirmed; `former` are those of the widget that is being edited. */
export const applyFeedForm = (form: FeedForm, former?: WidgetValues | null): WidgetValues => ({
  ...applyNewsForm(form, former),
  endlessScrolling: form.scrolling === 'endless' || undefined,
  limit: form.scrolling === 'limited' ? form.postCount : undefined,
  feedType: form.feedType,
  offset: form.offset,
  primaryMediaLayout: FEED_LAYOUTS[form.layout],
  showAllLink: form.showAllPosts ? form.showAllPostsLabel : undefined,
});

/** The same for a stage. */
export const applyStageForm = (form: StageForm, former?: WidgetValues | null): WidgetValues => ({
  ...applyNewsForm(form, former),
  limit: form.postCount,
  layout: form.layout,
  effect: form.effect,
  showArrows: form.showArrows,
  showDots: form.showDots,
  showTeaser: form.showTeaser,
  showKicker: form.showKicker,
  showSocialActions: form.showSocialActions,
  autoplay: form.autoplay,
});

type NewsForm = CommonConfig & NewsSource & { postCount: number; showChannelNames: boolean };

async function readNewsForm<Form extends NewsForm>(
  stored: StoredNews,
  widget: string,
): Promise<Partial<Form>> {
  const [source, common] = await Promise.all([
    readNewsSource(stored, `widgets.config.${widget}.source`),
    readCommon(stored),
  ]);
  const own = { postCount: stored.limit ?? 5, ...source, ...common };
  // The switches and choices have the same names here and there.
  return { ...stored, ...own } as unknown as Partial<Form>;
}

/** What the form leaves empty takes the former value with it. */
const applyNewsForm = (form: NewsForm, former?: WidgetValues | null): WidgetValues => ({
  ...(former ?? { hideIfEmpty: true }),
  ...applyCommon(form),
  design: designOf(former),
  channelId: form.sourceType === NewsSourceType.CHANNEL ? form.channelId?.value : undefined,
  newspageId: form.sourceType === NewsSourceType.PAGE ? form.newsPageId?.value : undefined,
  showChannelNames: form.showChannelNames,
});
