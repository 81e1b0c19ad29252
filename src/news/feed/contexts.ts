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
