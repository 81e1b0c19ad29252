export type NewsSourceType = 'page' | 'channel';

/** Where the posts of a news block come from. */
interface NewsContent {
  sourceType?: NewsSourceType;
  /** The id of the page or channel. */
  source?: string;
  showAllPostsLink?: boolean;
  /** How many of the newest ones are left out. */
  skipPosts?: number;
}

/** How the posts of a news block show. What is absent is off. */
export interface NewsDesign {
  /** Of the stage. */
  appearance?: 'wide' | 'card';
  layout?: 'feed' | 'stage';
  totalPosts?: number;
  author?: boolean;
  channelName?: boolean;
  image?: boolean;
  teaser?: boolean;
  publicationDate?: boolean;
  interactionCounters?: boolean;
  feedAppearance?: 'regular' | 'card';
  direction?: 'vertical' | 'horizontal';
  interactionButtons?: boolean;
}

export interface NewsBlockSettings {
  content: NewsContent;
  design: NewsDesign;
}

export const DEFAULT_SETTINGS: NewsBlockSettings = {
  content: { sourceType: 'channel', showAllPostsLink: true, skipPosts: 0 },
  design: {
    appearance: 'wide',
    layout: 'feed',
    totalPosts: 2,
    author: true,
    channelName: true,
    image: true,
    teaser: true,
    publicationDate: true,
    interactionCounters: true,
    feedAppearance: 'card',
    direction: 'vertical',
    interactionButtons: true,
  },
};

/** In the order in which they are stored. */
const FIELDS = {
  content: ['sourceType', 'source', 'showAllPostsLink', 'skipPosts'],
  design: Object.keys(DEFAULT_SETTINGS.design),
};

/** The known settings of a stored block, and nothing else that it may hold. */
export function copySettings(settings: unknown): NewsBlockSettings {
  const groups = (settings ?? {}) as Record<string, Record<string, unknown> | undefined>;
  const copy = (name: keyof typeof FIELDS) => {
    const group = groups[name] ?? {};
    const known = FIELDS[name].filter((field) => group[field] !== undefined);
    return Object.fromEntries(known.map((field) => [field, group[field]]));
  };
  return { content: copy('content'), design: copy('design') };
}

export const MAX_POSTS = 31;
/** More do not fit beside each other. */
const MAX_POSTS_IN_ROW = 4;

export const maxTotalPosts = (direction: NewsDesign['direction']): number =>
  direction === 'horizontal' ? MAX_POSTS_IN_ROW : MAX_POSTS;
