/*
 * Builds a tree of request functions, bound to their routes when the module loads. A string after
 * the route tells whether the argument behind the path values travels as query or as body. Where
 * callers get another order of arguments, a default or a list in place of a joined string, `via`
 * stands in between: its callback receives `send` and returns the function that callers use. That
 * function hands `send` the path values in the order of the route's placeholders, then the query
 * or body, then the signal.
 */
import type { QueryRecord } from '../fetch-client';
import { json, nothing, reply, text, via } from '../resource';
import { ApprovalSourceType } from '../values';

/**
 * Fills the `{type}` placeholder when a caller names no type, and has nothing to do with the HTTP
 * verb that opens some of the routes. As a default parameter it also steps in for `undefined`, so
 * a caller who needs the signal but not another type can write `getCurrent('42', undefined,
 * signal)`.
 */
const POST = ApprovalSourceType.post;

/**
 * Callers give the id first, because the type can mostly be left out, while the route wants the
 * type first; the callback swaps the two. `getContent('42')` thus calls `send('POST', '42',
 * undefined)`, which asks for `/api/approval/POST/42/content`. Both values are strings, so the
 * compiler would not notice if they changed places in `send`. The template type of `route` accepts
 * a route only if it holds `{type}/{id}` in this order, which keeps the swap right for each route
 * passed in.
 */
const approval = (route: `${string}{type}/{id}${string}`) =>
  via(
    json(route),
    (send) =>
      <Value = unknown>(id: string, type: string = POST, signal?: AbortSignal) =>
        send<Value>(type, id, signal),
  );
/**
 * The counterpart for routes that take a body, with the same swap: `create('42', body)` calls
 * `send('POST', '42', body)`. The body is required and therefore stands before the type, which
 * keeps its default. There is no signal here, so these requests cannot be aborted by the caller; a
 * third argument is the type.
 */
const changedApproval = (route: `${string}{type}/{id}${string}`) =>
  via(
    json(route, 'body'),
    (send) =>
      <Value = unknown>(id: string, body: object, type: string = POST) =>
        send<Value>(type, id, body),
  );

/** How content comes about: approvals, briefings, campaigns, plans and surveys. */
export const workflow = {
  approvals: {
    list: approval('GET /api/approval/{type}/{id}/requests'),
    getApproversList: via(
      json('GET /api/approval/{type}/{id}/approvers', 'query'),
      (send) =>
        <Value = unknown>(id: string, query?: QueryRecord, type: string = POST, signal?: AbortSignal) =>
          send<Value>(type, id, query, signal),
    ),
    getContent: approval('GET /api/approval/{type}/{id}/content'),
    getCurrent: approval('GET /api/approval/{type}/{id}/requests/current'),
    create: changedApproval('POST /api/approval/{type}/{id}/requests'),
    updateCurrent: changedApproval('PUT /api/approval/{type}/{id}/requests/current'),
  },
  briefings: {
    list: json('GET /api/briefings', 'query'),
    get: json('GET /api/briefings/{id}'),
    create: json('POST /api/briefings', 'body'),
    delete: reply('DELETE /api/briefings/{id}'),
    update: reply('PUT /api/briefings/{id}', 'body'),
    associateContent: reply('PUT /api/briefings/{id}/content', 'body'),
  },
  campaigns: {
    create: json('POST /api/campaigns', 'body'),
    list: via(
      json('GET /api/campaigns', 'query'),
      (send) =>
        <Value = unknown>(
          { alignmentSurveyStatus, ...query }: QueryRecord & { alignmentSurveyStatus?: string[] } = {},
          signal?: AbortSignal,
        ) =>
          send<Value>({ ...query, alignmentSurveyStatus: alignmentSurveyStatus?.join(',') }, signal),
    ),
    get: json('GET /api/campaigns/{id}'),
    update: json('PUT /api/campaigns/{id}', 'body'),
    delete: nothing('DELETE /api/campaigns/{id}'),
    getReferences: via(
      json('GET /api/campaigns/{campaignId}/references', 'query'),
      (send) =>
        <Value = unknown>(
          source: { campaignId: string; sourceTypes?: string[]; [parameter: string]: unknown },
          query?: QueryRecord,
          signal?: AbortSignal,
        ) => {
          // The id goes into the path and must not appear in the query as well, and the list has
          // to be joined, so both are taken out before the rest is spread. Later spreads win:
          // `query` overrides what `source` holds, even a `sourceTypes` of its own over the joined
          // one. With `{ campaignId: 'c1', sourceTypes: ['A', 'B'], limit: 5 }` and `{ limit: 10
          // }`, the path gets `c1` and the query `sourceTypes: 'A,B'` and `limit: 10`. A missing
          // list stays `undefined`, while an empty one becomes an empty string.
          const { campaignId, sourceTypes, ...others } = source;
          return send<Value>(
            campaignId,
            { sourceTypes: sourceTypes?.join(','), ...(others as QueryRecord), ...query },
            signal,
          );
        },
    ),
    upsertReference: via(
      json('PUT /api/campaigns/{id}/references', 'body'),
      (send) =>
        <Value = unknown>(
          campaignId: string,
          { sourceType, sourceId }: { sourceType: string; sourceId: string },
          signal?: AbortSignal,
        ) =>
          send<Value>(campaignId, { sourceType, sourceId }, signal),
    ),
    deleteReference: reply('DELETE /api/campaigns/{id}/references/{sourceType}/{sourceId}'),
    getManagers: json('GET /api/campaigns/managers'),
    updateManagers: json('POST /api/campaigns/managers', 'body', {
      headers: { Accept: 'application/vnd.corvantel.campaign-managers.extended-managers.v1+json' },
    }),
  },
  editorialCalendar: {
    entries: json('POST /api/editorial-calendar/entries/search', 'body'),
    entriesOverview: json('POST /api/editorial-calendar/entries/overview', 'body'),
    createEvent: json('POST /api/editorial-calendar/events', 'body'),
    updateEvent: json('PUT /api/editorial-calendar/events/{id}', 'body'),
    deleteEvent: nothing('DELETE /api/editorial-calendar/events/{id}'),
  },
  calendarPosts: { list: json('GET /api/editorial-calendar/posts', 'query') },
  planning: { discover: json('GET /api/planning/discover') },
  events: {
    list: json('GET /api/companyevents', 'query'),
    get: json('GET /api/companyevents/{id}'),
    create: json('POST /api/companyevents', 'body'),
    update: nothing('PATCH /api/companyevents/{id}', 'body'),
    delete: nothing('DELETE /api/companyevents/{id}'),
  },
  surveys: {
    installations: {
      create: json('POST /api/surveys/installations/{id}'),
      publish: json('POST /api/surveys/installations/{id}/publish', 'body'),
      feedback: nothing('POST /api/surveys/installations/{id}/feedback', 'body'),
      setOneTimeSchedule: json('POST /api/surveys/installations/{id}/one-time-schedule', 'body'),
      setResultSharing: nothing('PATCH /api/surveys/installations/{id}/result-sharing', 'body'),
      export: via(
        text('GET /api/surveys/installations/{id}/export', 'query'),
        (send) => (id: string, locale: string) => send(id, { locale }),
      ),
      results: json('GET /api/surveys/installations/{id}/results', 'query'),
      schedule: {
        create: json('POST /api/surveys/installations/{id}/schedule', 'body'),
        delete: json('DELETE /api/surveys/installations/{id}/schedule'),
      },
      questions: {
        list: json('GET /api/surveys/installations/{id}/questions'),
        create: json('POST /api/surveys/installations/{id}/questions', 'body'),
        delete: nothing('DELETE /api/surveys/installations/{id}/questions/{questionId}'),
        get: json('GET /api/surveys/installations/{id}/questions/{questionId}'),
        update: json('PATCH /api/surveys/installations/{id}/questions/{questionId}', 'body'),
        position: nothing('PATCH /api/surveys/installations/{id}/questions/{questionId}/position', 'body'),
      },
      surveys: {
        list: json('GET /api/surveys/installations/{id}/surveys'),
        active: json('GET /api/surveys/installations/{id}/surveys/active'),
        latest: json('GET /api/surveys/installations/{id}/surveys/latest'),
        updateClosedAt: json('PATCH /api/surveys/installations/{id}/surveys/closed-at', 'body'),
        filters: json('GET /api/surveys/installations/{id}/surveys/{surveyId}/filters'),
        participants: json('GET /api/surveys/installations/{id}/surveys/{surveyId}/participants', 'query'),
        questions: json('GET /api/surveys/installations/{id}/surveys/{surveyId}/questions'),
        results: json('GET /api/surveys/installations/{id}/surveys/{surveyId}/results', 'query'),
      },
    },
  },
};
