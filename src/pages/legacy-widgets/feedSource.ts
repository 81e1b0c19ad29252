/** Where the posts of a news widget come from; a channel goes before a news page. */
export type FeedSource =
  | { type: 'Channel'; channelId: string }
  | { type: 'NewsPageRecent' | 'NewsPageDashboard'; newsPageId: string };

interface SourceOptions {
  channelId: string;
  newspageId: string;
  feedType: 'dashboard' | 'posts';
}

export function getFeedSource({ channelId, newspageId, feedType }: SourceOptions): FeedSource | null {
  if (channelId) return { type: 'Channel', channelId };
  if (!newspageId) return null;
  return { type: feedType === 'posts' ? 'NewsPageRecent' : 'NewsPageDashboard', newsPageId: newspageId };
}

/** The page that shows all posts, to which the widget's title may lead. There the news page goes first. */
export function getSourceLink({
  channelId,
  newspageId,
}: Omit<SourceOptions, 'feedType'>): string | undefined {
  if (newspageId) return `/content/news/${newspageId}`;
  return channelId ? `/content/news/channel/${channelId}/posts/0` : undefined;
}
