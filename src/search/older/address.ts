/*
 * Translates between the address of the results page and an immutable state of text, type and
 * filters. Reading cleans each value and drops unknown parameters; each replace method gives a
 * state to use in place of the old one, and writing builds the address from it.
 */
import { decodeHTML, sanitize } from '@/core/util/html';
import { decode } from '@/core/util/url-parameters';
import { DATE_FILTER_KEYS, SearchFilterKey } from '../types';

/** What is chosen: ids, or for dates a range. */
export type Filters = Record<string, string[] | Record<string, string>>;

const FILTER_KEYS: readonly string[] = Object.values(SearchFilterKey);

/** What the address of the older results page says, such as "/search/budget?type=post&author=a,b". */
export class SearchState {
  readonly searchTerm: string;

  constructor(
    searchTerm?: string | null,
    readonly type?: string,
    readonly filters: Filters = {},
  ) {
    this.searchTerm = clean(searchTerm, 'basic');
  }

  static fromUrl(address: string): SearchState {
    const { pathname, searchParams } = new URL(address);
    // Only the last two parts of the path count. "/search/budget" gives "search" and "budget",
    // while "/search" gives an empty place and "search", and so no text.
    const [place, segment = ''] = pathname.split('/').slice(-2);
    const term = place === 'search' ? decode(decodeHTML(segment)) : '';
    const type = clean(searchParams.get('type')) || undefined;
    const filters: Filters = {};
    for (const [name, value] of searchParams) {
      const [key = '', part] = name.split('.', 2);
      if (name === 'type') continue;
      if (!FILTER_KEYS.includes(key)) continue;
      // A plain name holds a list split at commas. A name with a dot is one part of a date range,
      // and parts with the same key are merged into one record.
      if (part === undefined) filters[name] = value.split(',').map((piece) => clean(piece));
      else if (DATE_FILTER_KEYS.includes(key)) filters[key] = { ...filters[key], [part]: clean(value) };
    }
    return new SearchState(term, type, filters);
  }

  replaceSearchTerm(term: string): SearchState {
    return new SearchState(term, this.type, this.filters);
  }

  /** Each type has filters of its own. */
  replaceType(type?: string): SearchState {
    // Returning the same object for the same type keeps its filters and lets React skip the
    // update.
    return type === this.type ? this : new SearchState(this.searchTerm, type);
  }

  replaceFilters(type: string | undefined, filters: Filters): SearchState {
    return new SearchState(this.searchTerm, type, filters);
  }

  toUrl(base: string): string {
    const term = encodeURIComponent(this.searchTerm);
    // The path starts at the root, so only the origin of the base is kept, not its path or query.
    const url = new URL(term ? `/search/${term}` : '/search', base);
    if (this.type) url.searchParams.append('type', this.type);
    for (const [key, value] of Object.entries(this.filters)) {
      if (Array.isArray(value)) url.searchParams.append(key, value.join(','));
      else for (const [part, date] of Object.entries(value)) url.searchParams.append(`${key}.${part}`, date);
    }
    // The search parameters encode commas; turning them back keeps lists readable, as in
    // "author=a,b".
    return url.href.replaceAll('%2C', ',');
  }
}

const clean = (text?: string | null, mode: 'basic' | 'flat' = 'flat'): string =>
  decodeHTML(sanitize(text, mode));
