/*
 * Names the statistics operations of the platform as tables to be bound to a client. Many rows
 * pass a flat query on; the helpers between the tables take richer options and turn them into such
 * a query, with filter records encoded as expressions. The two analytics trees share some branches
 * and otherwise ask many of the same routes in different ways. Values left undefined, such as a
 * missing `partition`, never reach the address, because the client skips them.
 */
import type { QueryRecord } from '../fetch-client';
import { encodeFilterExpression } from '../filter-expression';
import { json, nothing, text, via } from '../resource';

/**
 * Asks for the second version of a route that also answers without this header. One record serves
 * several rows: each call copies it into new headers.
 */
const V2 = { headers: { 'Accept-Version': '2.0' } };

/** Served under two names: `analytics` is the older tree, `branch.analytics` the newer one. */
const shared = {
  assets: { list: json('GET /api/branch/analytics/assets/latest-materializations') },
  email: {
    getAssetslist: json('GET /api/email-analytics/latest-materializations'),
    getGroupFilter: json('GET /api/email-analytics/groups'),
    getOverview: json('GET /api/email-analytics/overview', 'query'),
    getStats: json('GET /api/email-analytics/aggregated-stats', 'query'),
    getTimeseries: json('GET /api/email-analytics/timeseries', 'query'),
  },
  campaigns: {
    getCampaignStats: via(
      json('GET /api/branch/analytics/campaigns/stats', 'query'),
      (send) =>
        <Value = unknown>(campaignId: string, partition?: string, signal?: AbortSignal) =>
          send<Value>({ campaignId, partition }, signal),
    ),
    getCampaignRanking: via(
      json('GET /api/branch/analytics/campaigns/rankings', 'query'),
      (send) =>
        <Value = unknown>(orderBy?: string, limit = 100, signal?: AbortSignal) =>
          send<Value>({ orderBy, limit }, signal),
    ),
    getEngagementTimeseries: json('GET /api/branch/analytics/campaigns/engagement/timeseries', 'query'),
    getVisibilityTimeseries: json('GET /api/branch/analytics/campaigns/visibility/timeseries', 'query'),
    getVisibilityAccessors: json('GET /api/branch/analytics/campaigns/visibility/accessors', 'query'),
    getVisibilityGroupRanking: json(
      'GET /api/branch/analytics/campaigns/visibility/user-group-ranking',
      'query',
    ),
    getVisibilityContentRanking: json(
      'GET /api/branch/analytics/campaigns/visibility/content-ranking',
      'query',
    ),
    getEngagementGroupRanking: json(
      'GET /api/branch/analytics/campaigns/engagement/user-group-ranking',
      'query',
    ),
    getPostsStats: via(
      json('GET /api/branch/analytics/campaigns/posts/stats', 'query'),
      (send) =>
        <Value = unknown>(campaignId: string, signal?: AbortSignal) =>
          send<Value>({ campaignId }, signal),
    ),
  },
  pages: {
    getStats: json('GET /api/branch/analytics/pages/stats', 'query'),
    getTimeSeries: json('GET /api/branch/analytics/pages/timeseries', 'query'),
    getRanking: json('GET /api/branch/analytics/pages/ranking', 'query'),
    getDetailedPageStats: json('GET /api/branch/analytics/pages/{id}/stats', 'query'),
    getDetailedPageTimeSeries: json('GET /api/branch/analytics/pages/{id}/timeseries', 'query'),
    getDetailedPageGroupRanking: json('GET /api/branch/analytics/pages/{id}/group-ranking', 'query'),
    getDetailedPageTrafficSources: json('GET /api/branch/analytics/pages/{id}/traffic-sources', 'query'),
    getDetailedPageTimeOnPage: json('GET /api/branch/analytics/pages/{id}/histogram', 'query'),
    getDetailedPageClickRanking: json('GET /api/branch/analytics/pages/{id}/click-ranking', 'query'),
  },
};

/**
 * The older tree takes queries as flat records, so a filter has to be encoded by the caller. The
 * search rankings have three rows for one route: without a version, with the second version, and
 * as CSV text. The CSV row puts its defaults before the caller's query, so `{ limit: 10 }`
 * replaces the -1 while `format` and `offset` stay.
 */
export const analytics = {
  assets: shared.assets,
  campaign: shared.campaigns,
  chat: { getChatTimeseries: json('GET /api/branch/analytics/chats/timeseries', 'query') },
  email: shared.email,
  misc: {
    getContentRankings: json('GET /api/branch/analytics/contents/rankings', 'query'),
    getHashtagsInteractions: json('GET /api/branch/analytics/hashtags/contentsVisitsClicks'),
    getUserTimeseries: json('GET /api/branch/analytics/v2/users/timeseries', 'query'),
    getUserCounts: json('GET /api/branch/analytics/users/status', 'query'),
    getAnalyticsDiscovery: json('GET /api/branch/analytics/discover'),
  },
  pages: shared.pages,
  post: {
    getPostRankings: json('GET /api/branch/analytics/posts/rankings', 'query'),
    getPostStatistics: json('GET /api/branch/analytics/posts/stats', 'query'),
    getPostTimeseries: json('GET /api/branch/analytics/posts/timeseries', 'query'),
    getPostInteractions: json('GET /api/branch/analytics/posts/stats/interactions', 'query'),
  },
  search: {
    getSearchRankingDeprecated: json('GET /api/branch/analytics/search/rankings'),
    getSearchRanking: json('GET /api/branch/analytics/search/rankings', 'query', V2),
    getSearchRankingCSV: via(
      text('GET /api/branch/analytics/search/rankings', 'query', V2),
      (send) => (query?: QueryRecord) => send({ format: 'csv', limit: -1, offset: 0, ...query }),
    ),
    getSearchStats: json('GET /api/branch/analytics/search/stats', 'query'),
  },
};

/**
 * `filter` is held apart because it is a record and has to become text; the other parameters go
 * into the query unchanged. Without a filter the name is left out, whereas `{}` is encoded to an
 * empty text and sent as `filter=`.
 */
interface StatisticsOptions {
  filter?: Readonly<Record<string, unknown>>;
  [parameter: string]: unknown;
}

/** A filter record without values is sent as an empty filter. */
const queryOf = ({ filter, ...others }: StatisticsOptions): QueryRecord => ({
  filter: filter && encodeFilterExpression(filter),
  ...(others as QueryRecord),
});

/**
 * Takes `{ filter: { channel: 'c1' }, limit: 5 }` and asks for
 * `?filter=channel%20eq%20%22c1%22&limit=5`. The route must hold no `{id}`: as a plain string it
 * escapes the check of the types, and the query would be taken for the id.
 */
const filtered = (route: string) =>
  via(
    json(route, 'query'),
    (send) =>
      <Value = unknown>(options: StatisticsOptions = {}, signal?: AbortSignal) =>
        send<Value>(queryOf(options), signal),
  );

/**
 * Adds the grouping on top of `filtered`. `['a', 'b']` is joined to `a,b` and sent under one name,
 * where a list left as it is would repeat `groupBy` for each element. Without a grouping the name
 * is left out; an empty list is sent as an empty value.
 */
const ranked = (route: string) =>
  via(
    filtered(route),
    (send) =>
      <Value = unknown>(
        { groupBy, ...options }: StatisticsOptions & { groupBy?: string[] } = {},
        signal?: AbortSignal,
      ) =>
        send<Value>({ groupBy: groupBy?.join(','), ...options }, signal),
  );

/**
 * The newer tree. Rows made by `filtered` and `ranked` take filter records, though their routes
 * are the same as in `analytics`; the plain `json` rows still want a flat query. In
 * `customRankings` the options are spread last, so an `aggregateBy` among them would win over the
 * first argument.
 */
export const branchAnalytics = {
  discover: json('GET /api/branch/analytics/discover'),
  assets: shared.assets,
  campaigns: shared.campaigns,
  chats: { timeseries: json('GET /api/branch/analytics/chats/timeseries', 'query') },
  contents: { rankings: ranked('GET /api/branch/analytics/contents/rankings') },
  email: shared.email,
  hashtags: { contentsVisitsClicks: json('GET /api/branch/analytics/hashtags/contentsVisitsClicks') },
  pages: shared.pages,
  posts: {
    rankings: ranked('GET /api/branch/analytics/posts/rankings'),
    customRankings: via(
      json('GET /api/branch/analytics/posts/rankings/custom', 'query'),
      (send) =>
        <Value = unknown>(aggregateBy: string, options: StatisticsOptions = {}, signal?: AbortSignal) =>
          send<Value>({ aggregateBy, ...queryOf(options) }, signal),
    ),
    timeseries: filtered('GET /api/branch/analytics/posts/timeseries'),
    interactions: filtered('GET /api/branch/analytics/posts/stats/interactions'),
    stats: filtered('GET /api/branch/analytics/posts/stats'),
    visits: json('GET /api/branch/analytics/post/{id}/visits', 'query'),
    primaryVideoViews: json('GET /api/branch/analytics/post/{id}/primaryVideoViews'),
  },
  search: {
    stats: json('GET /api/branch/analytics/search/stats', 'query'),
    rankings: json('GET /api/branch/analytics/search/rankings', 'query'),
    getGroupFilter: json('GET /api/branch/analytics/search/groups'),
  },
  users: {
    timeseries: json('GET /api/branch/analytics/v2/users/timeseries', 'query'),
    countByStatus: json('GET /api/branch/analytics/users/countByStatus', 'query'),
    status: json('GET /api/branch/analytics/users/status', 'query'),
    changelog: json('GET /api/branch/analytics/user/changelog', 'query'),
  },
};

/**
 * Each row takes the id alone, and an abort signal after it.
 */
export const emailPerformance = {
  clicks: json('GET /api/email-performance/{id}/clicks'),
  opens: json('GET /api/email-performance/{id}/opens'),
  recipients: json('GET /api/email-performance/{id}/recipient-count'),
};

/**
 * Callers pass one record, and the campaign is taken out of it for the path: `{ campaignId: '7',
 * days: 30 }` asks for `campaigns/7/` and the rest of the route with `?days=30`. The type of
 * `route` demands an `{id}`, without which the first argument of `send` would not be an id. No
 * signal can be passed.
 */
const ofCampaign = (route: `${string}{id}${string}`) =>
  via(
    json(route, 'query'),
    (send) =>
      <Value = unknown>({ campaignId, ...query }: { campaignId: string; [parameter: string]: unknown }) =>
        send<Value>(campaignId, query as QueryRecord),
  );

/**
 * The campaign goes inside the record here, not before it as the ids of other rows do.
 */
export const sentiment = {
  getSentimentTimeseries: ofCampaign(
    'GET /api/community-insights/campaigns/{id}/comments/sentiment-labels/time-series',
  ),
  getSentimentRanking: ofCampaign('GET /api/community-insights/campaigns/{id}/comments/sentiment-data'),
  getSentimentOverall: ofCampaign(
    'GET /api/community-insights/campaigns/{id}/comments/sentiment-labels/overall',
  ),
};

/**
 * Two ways of calling meet in this table: the sentiment rows take one record with `campaignId` in
 * it, while `overrideSentiment` takes the id of a comment and then the body, and resolves with
 * nothing.
 */
export const communityManagement = {
  listComments: json('GET /api/community-management/comments', 'query'),
  getCommentsCountByStatus: json('GET /api/community-management/comments-count-by-status', 'query'),
  overrideSentiment: nothing('POST /api/community-management/comments/{id}/sentiment-override', 'body'),
  getSentimentTimeseries: ofCampaign(
    'GET /api/community-management/campaigns/{id}/sentiment-labels/timeseries',
  ),
  getSentimentRanking: ofCampaign('GET /api/community-management/campaigns/{id}/sentiment-labels/per-post'),
  getSentimentOverall: ofCampaign('GET /api/community-insights/campaigns/{id}/sentiment-labels/overall'),
};
