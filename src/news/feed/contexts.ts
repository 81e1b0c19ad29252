import { createContext } from 'react';
import type { PrimaryMediaLayout } from '../model/records';

interface FeedDisplay {
  /** Each post names its channel. */
  perPostChannelLinks: boolean;
  /** Whole channels have a headline, and a link to their older posts. */
  channelHeadlines: boolean;
  showArchiveLink: boolean;
  /** In place of the layouts of the posts and their channels. */
  primaryMediaLayout?: PrimaryMediaLayout;
}

export const feedDisplayDefaults: FeedDisplay = {
  perPostChannelLinks: true,
  channelHeadlines: true,
  showArchiveLink: true,
};

/** What a feed shows of its entries. */
export const FeedDisplayContext = createContext(feedDisplayDefaults);

interface NewsStageDisplay {
  showChannelNames: boolean;
  showKicker: boolean;
  showTeaser: boolean;
  showSocialActions: boolean;
  renderStaticForSingleEntry: boolean;
  layout: 'gradient' | 'overlay';
  /** The slider stops a film when its slide leaves. */
  registerVideo?: (video: { pause(): void } | null) => void;
  onVideoStartPlaying?: () => void;
}

export const newsStageDisplayDefaults: NewsStageDisplay = {
  showChannelNames: false,
  showKicker: true,
  showTeaser: false,
  showSocialActions: false,
  renderStaticForSingleEntry: true,
  layout: 'gradient',
};

/** What a news slider shows of its posts. */
export const NewsStageDisplayContext = createContext(newsStageDisplayDefaults);

export const GalleryContext = createContext({ collapseGalleries: true });
