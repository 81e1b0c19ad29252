/*
 * Adds the search operations to the `search` object of the links module itself, so they read the
 * same `available` that a session reply sets. Searches for people and spaces answer null without a
 * request when there is no text to look for; those for posts and installations ask in any case.
 */
import { reach } from '@/core/registry';
import { type ApiResult, call, resolvedWith } from '../call';
import { search as access, followLink } from '../links';
import { send } from './send';

interface SearchQuery {
  query?: string;
  offset?: number;
  limit?: number;
  groupID?: string;
  status?: string;
  extended?: boolean;
  sourceType?: string;
  filter?: string;
  sections?: string;
  /** Asks the general endpoint although the session names a link of its own. */
  skipLink?: boolean;
}

/**
 * A new object for each call, so no two requests share their options.
 */
const GET = () => ({ type: 'GET' });
const nothing = () => resolvedWith(null);

/**
 * Zero counts as not given: `{ offset: 0, limit: 20 }` keeps the limit and leaves the offset
 * undefined.
 */
const page = ({ query, offset, limit }: SearchQuery) => ({
  query,
  offset: offset || undefined,
  limit: limit || undefined,
});
/**
 * `extended` becomes a plain true or false; a value such as 1 or `'true'` counts as false.
 */
const people = (query: SearchQuery) => ({
  ...page(query),
  groupID: query.groupID,
  status: query.status,
  extended: query.extended === true,
  sourceType: query.sourceType,
});

export const search = Object.assign(access, {
  posts: (query: SearchQuery = {}): ApiResult => call('posts', page(query), GET()),

  installations: (query: SearchQuery = {}): ApiResult => call('installations', page(query), GET()),

  users(query?: SearchQuery | null): ApiResult {
    if (!access.available || !query?.query) return nothing();
    const params = { ...people(query), filter: query.filter };
    // A link of the session goes first, and both ways get the same params. A link without an
    // address falls back to the general endpoint.
    const link = query.skipLink ? undefined : reach('we.authMgr').getUserSearchLink();
    return link?.href ? followLink(link, { options: params }) : call('users', params, GET());
  },

  spaces(query?: SearchQuery | null): ApiResult {
    if (!query?.query) return nothing();
    // Taken as they are, so here an offset of 0 stays 0.
    const { limit, offset, sections } = query;
    return call('spaces', { limit, offset, query: query.query, sections }, GET());
  },

  installationUsers(installationId?: string | null, query?: SearchQuery | null): ApiResult {
    if (!access.available || !installationId || !query?.query) return nothing();
    return send('GET installations/{id}/users', 'params')(installationId, people(query));
  },
});
