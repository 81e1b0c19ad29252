/*
 * Sends activities, simple events and page views to the tracking API. The lists of names are the
 * source of both the runtime objects and the types, and activities are checked against their list
 * again before they are sent. A page view first becomes an endpoint, chosen from the segments of
 * its path, then waits in a timer that all page views share, and at last goes out as an ordinary
 * activity.
 */
import { getLogger } from './logger';
import { load } from './on-demand';
import { reach } from './registry';

/**
 * A name added here extends the type, the exported object and the runtime check at once.
 */
const ACTIVITIES = [
  'AppLeft',
  'AppLocked',
  'AppOpened',
  'AppUnlocked',
  'ClickCloseAI',
  'ClickLaunchpadApp',
  'CloseAI',
  'ContentReviewCommentsTabOpened',
  'CreateArticleClient',
  'DeleteAccount',
  'EditArticleClient',
  'EditPageClient',
  'EditPageTolvane',
  'EditPluginClient',
  'Error',
  'Generate',
  'HashtagClicked',
  'Insert',
  'OpenLaunchpad',
  'OpenSearchResult',
  'OpenSearchResultsPage',
  'PageClick',
  'PageLeft',
  'PageView',
  'PostStatisticsClose',
  'PostStatisticsOpen',
  'PostStatisticsPlatformClickDesktop',
  'PostStatisticsPlatformClickMobile',
  'PostStatisticsReload',
  'PostStatisticsTrafficSourcesOpen',
  'PrimaryVideoPlayed',
  'Regenerate',
  'SearchBarTyped',
  'SearchFilterApplied',
  'SearchSortingApplied',
  'ShareArticle',
  'ShowArticle',
] as const;

/**
 * These names serve for types and lookup only: nothing compares a simple event with them when it
 * is sent.
 */
const SIMPLE_EVENTS = [
  'AI_Adjust_Tone',
  'AI_Casual_Tone',
  'AI_Confident_Tone',
  'AI_Empathtic_Tone',
  'AI_Friendly_Tone',
  'AI_Magic_Wand',
  'AI_Professional_Tone',
  'AI_Quillmate_ClickAIButton',
  'AI_Quillmate_Close',
  'AI_Quillmate_CreateBulletPoints',
  'AI_Quillmate_InsertBelow',
  'AI_Quillmate_MakeLonger',
  'AI_Quillmate_MakeShorter',
  'AI_Quillmate_Regenerate',
  'AI_Quillmate_ReplaceSelection',
  'AI_Quillmate_Summarize',
  'ChangePrompt',
  'ClickCloseTeaser',
  'ClickCloseTitle',
  'ClickGenerate',
  'CloseDraft',
  'CloseTeaser',
  'CloseTitle',
  'CreateDraft',
  'GenerateIdeas',
  'GenerateTeaser',
  'GenerateTitle',
  'InsertDraft',
  'InsertTeaser',
  'InsertTitle',
  'MergeDev_AllPayslipsViewLoadMoreClicked',
  'MergeDev_AllPayslipsViewSwitchedMonth',
  'MergeDev_ContentWithAllPayslipsViewed',
  'MergeDev_ContentWithTimeOffBalanceViewed',
  'MergeDev_ContentWithTimeOffListViewed',
  'MergeDev_PayslipDetailsModalOpened',
  'MergeDev_PayslipDetailsPageViewed',
  'OFFLINE_PAGE_ADDED',
  'OFFLINE_PAGE_REMOVED',
  'RegenerateDraft',
  'RegenerateTeaser',
  'RegenerateTitle',
  'Shorts_ShortCreated',
  'Shorts_ShortThumbnailClicked',
  'Shorts_VideoCreationFailed',
  'Shorts_VideoUploadFailed',
  'Tasks_MainPageViewed',
  'TriggerAIQuillmate',
  'UsePrompt',
  'UserProfileView',
] as const;

/** The activities that are recorded; each is sent under its own name. */
export const TrackingEvent = named(ACTIVITIES);
export type TrackingEvent = keyof typeof TrackingEvent;

/** The names of simple events. */
export const SimpleTrackingEvent = named(SIMPLE_EVENTS);
export type SimpleTrackingEvent = keyof typeof SimpleTrackingEvent;

export const ReferrerProperty = {
  UTM_SOURCE: 'utm_source',
  UTM_MEDIUM: 'utm_medium',
  UTM_CAMPAIGN: 'utm_campaign',
  UTM_TERM: 'utm_term',
  UTM_CONTENT: 'utm_content',
} as const;
export type ReferrerProperty = (typeof ReferrerProperty)[keyof typeof ReferrerProperty];
export const ReferrerProperties = Object.values(ReferrerProperty);

/** Where a video or picture is shown. */
export const MediaRenderEnvironment = {
  UNIT_TEST: 'test',
  IN_POST: 'in the post',
  SLIDE: 'slide',
  NEWS_FEED_ITEM: 'news feed item',
} as const;
/**
 * A union of the values, such as 'slide', not of the keys.
 */
export type MediaRenderEnvironment = (typeof MediaRenderEnvironment)[keyof typeof MediaRenderEnvironment];

type TrackingData = Record<string, unknown>;

const PAGE_VIEW_DELAY = 1000;
/** Posts count their own views. */
const POST_SEGMENTS = ['article', 'update', 'picture'];

const logger = getLogger('AnalyticsMgr');
/**
 * One timer for the whole module, so that a new page view can cancel the one still waiting.
 */
let pageViewTimer: ReturnType<typeof setTimeout> | undefined;

/** Records what people do. Sending is fire and forget, and happens only where the branch wants it. */
export const AnalyticsMgr = {
  isValidEvent: (event: string): event is TrackingEvent => (ACTIVITIES as readonly string[]).includes(event),
  isObjectId: (text: string): boolean => /^[0-9a-f]{24}$/i.test(text),

  trackActivity(event: TrackingEvent, data?: TrackingData, path?: string): void {
    // The type does not bind callers that cast or pass plain strings, so the name is checked
    // before anything is sent.
    if (!AnalyticsMgr.isValidEvent(event)) throw new Error('Invalid event name specified to track');
    logger.debug(`Tracking event: "${event}" ${JSON.stringify(data)}`);
    reach('we.api').trackEvent(event, data, path);
  },

  // All simple events go out under one fixed name; the whole object, its own name included,
  // becomes the payload. The intersection with an empty object type accepts any string while
  // editors still suggest the known names.
  trackSimpleEvent(event: { name: SimpleTrackingEvent | (string & {}) } & TrackingData): void {
    logger.debug(`Simple event: "${event.name}" ${JSON.stringify(event)}`);
    reach('we.api').trackEvent('simple event', { type: 'simple-event', payload: event });
  },

  /** Records the view of a menu entry or an installation, from the segments of its path. */
  async trackPageView(segments: string[], source?: string): Promise<void> {
    // The first segment is skipped: content/page/x/installation1 gives type page, id x and
    // installation installation1.
    const [, type, id, installation] = segments;
    if (!id) return;
    const { MenuStore } = await load('menuStore');
    // Only root entries have a position. It is -1 for any other id or when there is no menu, and
    // the index is then left undefined.
    const position = MenuStore.getRootMenuItems()?.findIndex((item) => item.id === id) ?? -1;
    // Without this, content/news/article/1 would pass for a view of an installation with the id 1.
    if (POST_SEGMENTS.includes(id) || (type === 'journeys' && id === 'posts')) return;
    const isMenuEntry = AnalyticsMgr.isObjectId(id);
    if (!isMenuEntry && !installation) return;
    // An object id wins even if an installation follows it. It consists of 24 hexadecimal digits
    // and needs no encoding, unlike the installation, which is certain to be there in the other
    // branch.
    const path = isMenuEntry
      ? `api/tracking/view/menu/${id}`
      : `api/tracking/view/installation/${encodeURIComponent(installation ?? '')}`;
    AnalyticsMgr.trackActivityPageView(
      'PageView',
      { index: position < 0 ? undefined : position, type, source },
      path,
    );
  },

  /** Someone who clicks through pages quickly has seen only the last one. */
  trackActivityPageView(event: TrackingEvent, data?: TrackingData, path?: string): void {
    clearTimeout(pageViewTimer);
    // Of two views at 0 and 400 ms only the second is sent, at 1400 ms. An unknown event name
    // throws inside the timer, where the caller cannot catch it.
    pageViewTimer = setTimeout(() => AnalyticsMgr.trackActivity(event, data, path), PAGE_VIEW_DELAY);
  },
};

/**
 * Maps each name to itself. The cast restores the literal names, which Object.fromEntries widens
 * to plain strings.
 */
function named<Name extends string>(names: readonly Name[]): { readonly [Each in Name]: Each } {
  return Object.fromEntries(names.map((name) => [name, name])) as { [Each in Name]: Each };
}
