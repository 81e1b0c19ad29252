import type { Localized } from '@/core/i18n';

/** What a request can ask for. Connected systems stand under the name of their target. */
export const SearchType = {
  content: 'content',
  files: 'files',
  installation: 'installation',
  launchpadApp: 'launchpadApp',
  ms365: 'ms365',
  post: 'post',
  user: 'user',
  adminUserGroup: 'adminUserGroup',
  googleWorkspace: 'googleWorkspace',
  serviceNow: 'serviceNow',
  atlassian: 'confluence',
  box: 'box',
} as const;
export type SearchType = (typeof SearchType)[keyof typeof SearchType];

/** What a hit can be. Hits of a connected system begin with its search type. */
export const SearchResultType = {
  installation: 'installation',
  launchpadApp: 'launchpadApp',
  medium: 'medium',
  ms365Site: 'ms365.site',
  ms365File: 'ms365.listitem',
  post: 'post',
  user: 'user',
  files: 'files',
  adminUserGroup: 'adminUserGroup',
  googleDriveFile: 'googleWorkspace.driveItem',
} as const;
export type SearchResultType = (typeof SearchResultType)[keyof typeof SearchResultType];

/** The filters of the search pages. The two dates take a range, all others a list of ids. */
export const SearchFilterKey = {
  author: 'author',
  hashtag: 'hashtag',
  newsChannel: 'newsChannel',
  mimeTypeCategory: 'mimeTypeCategory',
  referencedOn: 'referencedOn',
  updatedAt: 'updatedAt',
  uploadedAt: 'uploadedAt',
} as const;
export type SearchFilterKey = (typeof SearchFilterKey)[keyof typeof SearchFilterKey];

export const DATE_FILTER_KEYS: readonly string[] = [SearchFilterKey.updatedAt, SearchFilterKey.uploadedAt];

/** ISO texts; an absent end is open. */
export interface DateRange {
  from?: string;
  to?: string;
}

export interface SearchRequest {
  q?: string;
  types?: string[];
  /** Ids by the key of the filter, such as "space". */
  filters?: Record<string, string[] | DateRange>;
  sort?: Array<{ type: string; asc: boolean }>;
  include?: { filterSuggestions?: boolean; filterDescriptions?: boolean };
  limit?: number;
  /** Where the last page ended. */
  cursor?: string;
}

/** A glyph of an icon font, or a picture. */
export interface SearchIcon {
  type?: 'image' | 'font';
  href?: string;
  char?: string;
  /** The class of the glyph's font. */
  fontFamily?: string;
}

export interface SearchBreadcrumb {
  title: string;
  link: string;
}

/** Title and content are markup. */
export interface SearchEntry {
  id: string;
  type: string;
  title: string;
  content?: string;
  /** A path of the client or a full address. */
  link?: string;
  image?: SearchIcon;
  icon?: SearchIcon;
  authorId?: string;
  updatedAt?: string;
  publishedAt?: string;
  breadcrumbs?: SearchBreadcrumb[];
  score?: number;
  enforceNewWindow?: boolean;
}

/** A value that hits can be narrowed to. */
export interface FilterOption {
  id: string;
  title: string;
}

export interface SearchResponse {
  entries: SearchEntry[];
  /** Null when the hits are not counted. */
  total: number | null;
  /** Absent or empty on the last page. */
  cursor?: string;
  /** The request as the platform carried it out. */
  request?: SearchRequest;
  /** Values of each filter that occur among the hits. */
  filterSuggestions?: Record<string, FilterOption[]>;
  /** The values that the request names, by filter and id. */
  filterDescriptions?: Record<string, Record<string, FilterOption>>;
  /** Asks for the next page. Means something only while there is a cursor. */
  nextRequest?: SearchRequest;
}

/** Stands where one of several searches failed. */
export interface SearchErrorResult extends SearchResponse {
  error: unknown;
}

export interface HashtagSuggestions {
  suggestions: Record<'installation' | 'post', Array<{ title: string }>>;
}

/** How the tenant has set up its search. */
export interface SearchSettings {
  general?: {
    showFlyout?: boolean;
    /** An address with "{query}" in it: searches lead there instead of to the results page. */
    redirectUrl?: string;
    redirectUrlMobile?: string;
    localizations?: Localized<SearchTexts>;
  };
  internalSections?: SectionSetting[] | null;
  integrationSections?: SectionSetting[] | null;
}

/** The tenant's own words for parts of the search. "{0}" stands for the title of a section. */
export type SearchTexts = Partial<
  Record<
    | 'title'
    | 'searchBy'
    | 'allResults'
    | 'integrations'
    | 'showAll'
    | 'showAllResults'
    | 'flyoutShowAll'
    | 'flyoutTopResults'
    | 'flyoutPeopleResults'
    | 'flyoutIntegrationResults',
    string
  >
>;

export type DatePrefix = 'updated' | 'published';

export interface SectionSetting {
  id: string;
  enabled: boolean;
  title: Localized<string>;
  /** The search types that the section asks for. */
  metaTypes: string[];
  /** Its place among the sections of its kind. */
  orderId: number;
  displayType: 'standard' | 'people' | 'apps' | (string & {});
  pageSize: number;
  /** The date that hits show. */
  datePrefix?: DatePrefix;
  sortingOptions?: SortingOption[];
  /** Connected systems only, as are the next two. */
  searchable?: boolean;
  integration?: string;
  iconUrl?: string;
}

export interface SortingOption {
  title: Localized<string>;
  key: string;
  asc: boolean;
}

/** What can be searched here, with the filters that apply to each kind. */
export interface SearchDiscovery {
  types?: Array<{ id: string; filters?: string[] }>;
  filters?: Record<string, { id: string; title: Localized<string> }>;
}
