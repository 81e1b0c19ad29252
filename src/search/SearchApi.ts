import { RestApiBase } from '@/api/service/rest-api-base';

export interface SearchRequest {
  q?: string;
  types?: string[];
  /** Ids by the key of the filter, such as "space". */
  filters?: Record<string, string[]>;
  sort?: Array<{ type: string; asc: boolean }>;
  limit?: number;
  /** Where the last page ended. */
  cursor?: string;
}

export interface SearchEntry {
  id: string;
  type: string;
  title: string;
}

export interface SearchResponse {
  entries: SearchEntry[];
  total: number | null;
  /** Absent or empty on the last page. */
  cursor?: string;
}

/** Every search goes to this one service. */
export class SearchApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api/search' });
  }

  search(body: SearchRequest, signal?: AbortSignal): Promise<SearchResponse> {
    return this.post({ body, signal });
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
