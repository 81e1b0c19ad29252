import { LinksStore } from '@/api/links';
import type { Person } from '@/core/ui/people';

/** The most that a source shows at once. */
const PAGE_SIZE = 10;

export interface EntityOption {
  value: string;
  label: string;
  type: 'user' | 'group';
  user?: Person;
}

/** Where a picker finds people or groups. It shows each source under its label. */
export interface EntitySource {
  id?: string;
  label: string;
  loadOptions: (
    query: string,
    selected?: readonly EntityOption[] | null,
  ) => Promise<{ options: EntityOption[]; moreOptionsAvailable: boolean }>;
}

/** A page of people or groups, as the platform lists them. */
interface Listing<Entry> {
  data: Entry[];
  total?: number;
  offset?: number;
  limit?: number;
  cursor?: string;
}

interface SourceRequest<Entry> {
  type: EntityOption['type'];
  request: (params: Record<string, unknown>) => PromiseLike<Listing<Entry>>;
  toOption: (entry: Entry) => EntityOption;
  /** Of what the platform has found; absent: all. */
  filter?: (entry: Entry, query: string) => boolean;
}

/** The options of one page. A source that fails has none; the picker goes on with the others. */
export const loadFrom =
  <Entry>({ type, request, toOption, filter }: SourceRequest<Entry>): EntitySource['loadOptions'] =>
  async (query, selected) => {
    // The platform may list them among the first.
    const known = Array.isArray(selected) ? selected.filter((option) => option.type === type).length : 0;
    try {
      const page = await request({ limit: PAGE_SIZE + known, offset: 0, query: query.toLowerCase() });
      const found = filter ? page.data.filter((entry) => filter(entry, query)) : page.data;
      return { options: found.slice(0, PAGE_SIZE).map(toOption), moreOptionsAvailable: hasMore(page) };
    } catch {
      return { options: [], moreOptionsAvailable: false };
    }
  };

function hasMore(page: Listing<unknown>): boolean {
  const { total = 0, offset = 0, limit = 0, cursor } = page;
  return LinksStore.hasAction(page, 'next') || Boolean(cursor) || total > offset + limit;
}
