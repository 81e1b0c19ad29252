/*
 * Turns search parameters held as lists into the comma-separated strings that the query carries,
 * beside plain routes for the other searches.
 */
import type { QueryRecord } from '../fetch-client';
import { json, via } from '../resource';

interface SearchParameters {
  types?: string[];
  sort?: Array<{ type: string; asc: boolean }>;
  [parameter: string]: unknown;
}

/** It stands apart, so that the search does not load the whole tree. */
export const search = {
  discover: json('GET /api/search/discover'),
  get: via(
    json('GET /api/search', 'query'),
    (send) =>
      <Value = unknown>({ types, sort, ...others }: SearchParameters = {}, signal?: AbortSignal) => {
        // An ascending order is the bare type, a descending one gets a suffix: `title` with `asc:
        // false` becomes `title_desc`.
        const orders = sort?.map(({ type, asc }) => (asc ? type : `${type}_desc`));
        const lists = { types: types?.join(','), sort: orders?.join(',') };
        return send<Value>({ ...lists, ...(others as QueryRecord) }, signal);
      },
  ),
  post: json('POST /api/search', 'body'),
  hybrid: json('POST /api/search/hybrid', 'body'),
};
