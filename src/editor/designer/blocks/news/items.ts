import type { ImageVariant } from '@/media/values';
import picture from './placeholder.png?inline';
import type { NewsSourceType } from './settings';

/** A post as news blocks show it. */
export interface NewsItem {
  id: string;
  title: string;
  teaser: string;
  /** The crop is shown where there is one. */
  image?: { original?: ImageVariant; crop?: ImageVariant };
  imageCount: number;
  primaryMediaAltText?: string;
  /** Ready to be read. */
  date: string;
  channel: string;
  channelLink: string;
  /** Somebody who is gone is called "deleted-user". */
  author: { name: string; initials?: string; avatarUrl?: string };
  reactions: { type: 'LIKE' | 'CELEBRATE' | 'SUPPORT' | 'INSIGHTFUL' | 'THANKS'; count: number }[];
  comments: { count: number };
  highlighted: boolean;
  acknowledgingEnabled: boolean;
  acknowledged: boolean;
  contentType: 'articles' | 'updates' | 'pictures';
  likingAllowed: boolean;
  likingEnabled: boolean;
  commentingEnabled: boolean;
  commentingAllowed: boolean;
}

/** A page or channel. */
export interface NewsSourceOption {
  id: string;
  label: string;
}

/** What the owner of a designer knows of news. */
export interface NewsOptions {
  /** All pages or channels; the query is empty, since the settings filter by themselves. */
  fetchSources: (sourceType: NewsSourceType, query: string) => Promise<NewsSourceOption[]>;
  /** The newest posts first. */
  fetchItems: (
    sourceType: NewsSourceType,
    source: string,
    totalPosts: number,
    skipPosts: number,
  ) => Promise<NewsItem[]>;
}

/** Stand for posts as long as nobody has chosen where they come from. */
export const placeholderItems = (count: number): NewsItem[] =>
  Array.from({ length: count }, (_, index) => ({ ...PLACEHOLDER, id: String(index + 1) }));

const AVATAR =
  "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg' width='32' height='32'%3E%3Crect width='32' height='32' fill='%23c7c7cc'/%3E%3Ccircle cx='16' cy='12' r='5' fill='%23fff'/%3E%3Cpath d='M5 30a11 11 0 0 1 22 0Z' fill='%23fff'/%3E%3C/svg%3E";

const PLACEHOLDER: NewsItem = {
  id: '',
  title: 'Placeholder post, your title will be displayed here',
  teaser:
    'Your teaser text appears here. A teaser is a short summary of your news post, designed to catch readers attention.',
  image: { original: { url: picture, width: 260, height: 195 } },
  imageCount: 1,
  date: 'Date and time',
  channel: 'Channel name',
  channelLink: 'example-link',
  author: { name: 'Example Author', initials: 'EA', avatarUrl: AVATAR },
  reactions: (['LIKE', 'CELEBRATE', 'INSIGHTFUL', 'SUPPORT', 'THANKS'] as const).map((type) => ({
    type,
    count: 0,
  })),
  comments: { count: 0 },
  highlighted: false,
  acknowledgingEnabled: false,
  acknowledged: false,
  contentType: 'articles',
  likingAllowed: false,
  likingEnabled: false,
  commentingEnabled: true,
  commentingAllowed: true,
};
