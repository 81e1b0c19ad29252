import { type InfiniteData, infiniteQueryOptions } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { publicProfileQuery } from '@/api/query/profiles';
import type { User } from '@/auth/session/types';
import { FlagMgr } from '@/core/flags';
import { InstallationsApi } from '@/news/data/InstallationsApi';
import { SearchApi } from '@/search/SearchApi';
import { plainValue } from '../profile/fieldValues';
import { buildFilterExpression, type DirectoryFilter } from './selection';

/** Somebody in the directory. Hits of the search bring their description along. */
export interface DirectoryPerson extends User {
  content?: string;
}

interface DirectoryPage {
  people: DirectoryPerson[];
  total: number;
  /** Where the next page begins; absent on the last one. */
  next?: Position;
  /** The profile fields by which the people of this search differ. */
  suggestions?: string[];
}

type Position = string | number | undefined;

interface Request {
  installationId: string;
  term: string;
  selection: DirectoryFilter;
  position: Position;
  signal: AbortSignal;
}

const LISTS = ['directory', 'people'];
const PAGE_LENGTH = 15;
const FILTER_PREFIX = 'user-profile-';

export const hasSearchService = (): boolean => FlagMgr.has('EMPLOYEE_DIRECTORY_V3');

/** The people who match a term and a selection, a page at a time. A newer search ends an older one. */
export const directoryQuery = (installationId: string, term: string, selection: DirectoryFilter) => {
  const ask = hasSearchService() ? askSearch : askInstallation;
  return infiniteQueryOptions({
    queryKey: [...LISTS, installationId, term, selection],
    queryFn: ({ pageParam: position, signal }) => ask({ installationId, term, selection, position, signal }),
    initialPageParam: undefined as Position,
    getNextPageParam: ({ next }: DirectoryPage) => next,
    // Otherwise each page would be compared with all before it.
    structuralSharing: false,
    // Whoever comes back finds the list as it was. Anew, all its pages would be asked for, one after the other.
    staleTime: Number.POSITIVE_INFINITY,
  });
};

/** How many people there are altogether. */
export const directorySizeQuery = (installationId: string) => ({
  queryKey: ['directory', 'size', installationId],
  queryFn: async ({ signal }: { signal: AbortSignal }) => {
    const body = { limit: 0, offset: 0, filter: '' };
    return (await new InstallationsApi().getNetworkUsers(installationId, body, signal)).total ?? 0;
  },
  enabled: !hasSearchService(),
});

/** Shows somebody's new name and picture in the lists that are already there. */
export function updateDirectoryPerson(user: User): void {
  const update = (person: DirectoryPerson) => (person.id === user.id ? { ...person, ...user } : person);
  appQueryClient.setQueriesData<InfiniteData<DirectoryPage>>(
    { queryKey: LISTS },
    (known) =>
      known && {
        ...known,
        pages: known.pages.map((page) => ({ ...page, people: page.people.map(update) })),
      },
  );
}

async function askInstallation(request: Request): Promise<DirectoryPage> {
  const { installationId, term, selection, position = 0, signal } = request;
  const offset = Number(position);
  const body = {
    limit: PAGE_LENGTH,
    offset,
    ...(term && { query: term }),
    filter: buildFilterExpression(selection, 'profile.'),
  };
  const { data = [], total = 0 } = await new InstallationsApi().getNetworkUsers(installationId, body, signal);
  const end = offset + data.length;
  return { people: data, total, next: data.length > 0 && end < total ? end : undefined };
}

interface Hit {
  id: string;
  /** Markup. */
  title: string;
  content?: string;
}

interface SearchReply {
  entries: Hit[];
  total: number | null;
  cursor?: string;
  filterSuggestions?: Record<string, unknown>;
}

async function askSearch({ term, selection, position, signal }: Request): Promise<DirectoryPage> {
  const filters = Object.entries(selection).map(([slug, values]) => [FILTER_PREFIX + slug, values]);
  const body = {
    q: term || undefined,
    limit: PAGE_LENGTH,
    cursor: position as string | undefined,
    types: ['user'],
    filters: Object.fromEntries(filters),
    sort: [{ type: 'alphabetical', asc: true }],
    include: { filterSuggestions: true, filterDescriptions: true },
  };
  const reply: SearchReply = await new SearchApi().search(body, signal);
  return {
    people: await Promise.all(reply.entries.map(withProfile)),
    total: reply.total ?? 0,
    next: reply.entries.length > 0 ? reply.cursor : undefined,
    suggestions: Object.keys(reply.filterSuggestions ?? {})
      .filter((key) => key.includes(FILTER_PREFIX))
      .map((key) => key.slice(key.indexOf(FILTER_PREFIX) + FILTER_PREFIX.length))
      .sort((a, b) => a.localeCompare(b)),
  };
}

/** Whose profile cannot be read stands there under the title of the hit. */
async function withProfile({ id, title, content }: Hit): Promise<DirectoryPerson> {
  try {
    const { avatarUrl, ...profile } = await appQueryClient.fetchQuery({
      ...publicProfileQuery(id),
      retry: false,
    });
    const avatar = avatarUrl ? { thumb: { url: avatarUrl } } : undefined;
    return { content, ...profile, avatar };
  } catch {
    return { id, content, firstName: plainValue(title) };
  }
}
