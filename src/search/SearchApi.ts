import { segment } from '@/api/path';
import { RestApiBase } from '@/api/service/rest-api-base';
import { withoutNulls } from '@/api/withoutNulls';
import type {
  HashtagSuggestions,
  SearchDiscovery,
  SearchEntry,
  SearchErrorResult,
  SearchRequest,
  SearchResponse,
  SearchSettings,
} from './types';

/** Every search goes to this one service. */
export class SearchApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/search' });
  }

  discover(signal?: AbortSignal): Promise<SearchDiscovery> {
    return this.get({ endpoint: '/discover', signal });
  }

  settings(signal?: AbortSignal): Promise<SearchSettings> {
    return this.get({ endpoint: '/settings', signal });
  }

  async search(body: SearchRequest, signal?: AbortSignal): Promise<SearchResponse> {
    const reply = await this.post<SearchResponse>({ body, signal });
    const { request = body, cursor } = reply;
    const entries = reply.entries?.map(toHit) ?? [];
    return { ...reply, entries, nextRequest: cursor ? { ...request, cursor } : { ...request } };
  }

  /** Searches for one text in several ways at once. One that fails leaves the others their hits. */
  searchMulti(
    q: string,
    requests: SearchRequest[],
    signal?: AbortSignal,
  ): Promise<Array<SearchResponse | SearchErrorResult>> {
    const searches = requests.map((each) => {
      const request = { q, ...each };
      return this.search(request, signal).catch((error) => ({ error, entries: [], request, total: 0 }));
    });
    return Promise.all(searches);
  }

  /** Hashtags that begin with a word, which comes without its "#". */
  suggestHashtags(word: string, signal?: AbortSignal): Promise<HashtagSuggestions> {
    return this.post({ endpoint: `/filters/hashtag/suggest/${segment(word)}`, signal });
  }

  /** The groups that the signed-in user manages, everywhere or in one space. */
  async getManagedGroups(
    q = '',
    spaceId?: string,
    extra?: SearchRequest,
    signal?: AbortSignal,
  ): Promise<SearchResponse> {
    const filters = spaceId ? { space: [spaceId] } : undefined;
    const reply = await this.search({ q, types: ['adminUserGroup'], filters, ...extra }, signal);
    reply.entries.sort((a, b) => a.title.localeCompare(b.title));
    return reply;
  }
}

export const searchApi = new SearchApi();

/** Whoever shows a hit knows absent fields only. One from a connected system may have no title, either. */
export const toHit = (entry: SearchEntry): SearchEntry => ({
  ...withoutNulls(entry),
  title: entry.title ?? '',
});
