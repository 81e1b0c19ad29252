import type { LinkDescription } from '@/api/links';
import type { Installation, Localized } from '@/auth/session/types';
import type { UnreadMarker } from '@/auth/unreads';
import type { ImageValue, VideoValue } from '@/media/values';

/** The kind of a channel and of its posts; it decides how a post looks in a feed. */
export const ChannelContentType = { Articles: 'articles', Updates: 'updates', Pictures: 'pictures' } as const;
export type ChannelContentType = (typeof ChannelContentType)[keyof typeof ChannelContentType];

/** How large feeds show the main picture or video of a post. */
export const PrimaryMediaLayout = {
  Small: 'small',
  Big: 'big',
  BigFirst: 'big-first',
  /** Articles become rows without a picture. */
  Hidden: 'hidden',
  /** Articles become rows with a thumbnail. */
  Minimal: 'minimal',
} as const;
export type PrimaryMediaLayout = (typeof PrimaryMediaLayout)[keyof typeof PrimaryMediaLayout];

/** The place in which the main picture or video of a post stands. */
export const PostMediaLayout = {
  DETAIL: 'DETAIL',
  LARGE: 'LARGE',
  SMALL: 'SMALL',
  /** Fills its container. */
  NAKED: 'NAKED',
  MINIMAL: 'MINIMAL',
} as const;
export type PostMediaLayout = (typeof PostMediaLayout)[keyof typeof PostMediaLayout];

/** One page of a list; the link "next" leads to the following one. */
export interface PagedList<Entry> {
  data: Entry[];
  total: number;
  links?: Record<string, LinkDescription>;
}

/** A news channel: an installation of the news plugin. */
export interface ChannelRecord extends Installation {
  entityType?: string;
  contentType?: ChannelContentType;
  config?: { localization?: Localized<{ title?: string }>; [setting: string]: unknown };
  layout?: { primaryMedia?: PrimaryMediaLayout };
  rights?: string[] | null;
  displayAuthor?: boolean;
  spaceID?: string;
  unreadMarker?: UnreadMarker | null;
  /** Its newest posts, in the overview of a news page. */
  articles?: PagedList<PostRecord>;
}

/** One language of a post. */
export interface PostLocalization {
  title?: string;
  teaser?: string;
  /** HTML of the editor, with widgets and media. */
  content?: string;
  kicker?: string;
  imageCaption?: string;
  primaryMediaAltText?: string;
  image?: ImageValue | null;
  video?: VideoValue | null;
  /** What feeds show in place of the fields above. */
  feedTitle?: string;
  feedTeaser?: string;
  feedImage?: ImageValue | null;
  feedVideo?: VideoValue | null;
  /** Set by the client on languages that a translation on demand has added. */
  translated?: boolean;
}

export type PostAction =
  'acknowledging' | 'commenting' | 'liking' | 'sharing' | 'internalSharing' | 'externalSharing';

/** What its channel allows and what is switched on for a post. */
export type PostSwitches = {
  [Name in `${PostAction}${'Allowed' | 'Enabled'}` | 'highlightingAllowed']?: boolean;
};

/** A post as the platform sends it. Caches and views share the object, and some write to it: never freeze it. */
export interface PostRecord extends PostSwitches {
  id: string;
  /** Its id in an outside source. */
  externalID?: string;
  entityType?: string;
  channelID?: string;
  channel?: ChannelRecord | null;
  contentType?: ChannelContentType;
  contents?: Record<string, PostLocalization>;
  layout?: { primaryMedia?: PrimaryMediaLayout };
  /** Absent on posts of outside sources. */
  authorID?: string;
  source?: PostSource;
  published?: string | null;
  updated?: string;
  /** Set by the client, which then knows nothing else of the post. */
  deleted?: true;
  highlighted?: boolean;
  acknowledgements?: { isAcknowledged?: boolean; total?: number };
  comments?: { total?: number; rights?: string[] };
  likes?: { total?: number; isLiked?: boolean };
  sharingURLs?: { default?: string };
  links?: Record<string, LinkDescription>;
  notificationChannels?: unknown;
  /** The post that this one passes on. */
  repostId?: string;
  repostObject?: PostRecord;
}

export interface PostSource {
  /** "demo" marks demo content. */
  type?: string;
  name?: string;
  externalLink?: string;
}

/** Feeds mix posts with whole channels. */
export type FeedEntry = PostRecord | ChannelRecord;

export interface CommentRecord {
  id: string;
  /** The post, or the comment that this one answers. */
  parentID?: string;
  parentType?: 'post' | 'comment';
  /** The post, for answers too. */
  rootID?: string;
  authorID?: string;
  text?: string | null;
  image?: ImageValue | null;
  created?: string;
  /** Absent when the comment cannot be liked. */
  likes?: { isLiked?: boolean; total?: number };
  /** The answers; once they are loaded, the latest page of them. */
  comments?: Partial<PagedList<CommentRecord>> & { rights?: string[] };
  rights?: string[];
  status?: string;
  reportsCount?: number;
  links?: Record<string, LinkDescription>;
}
