/** The beginnings of the query keys of news data. They nest: `SINGLE_POST` alone reaches the lists, too. */
export const NEWS_QUERY_KEYS = {
  SINGLE_POST: ['news', 'posts'],
  SINGLE_COMMENT: ['news', 'comments'],
  COMMENT_TRANSLATION: ['news', 'translations', 'comment'],
  POST_COMMENTS_LIST: ['news', 'comments', 'post'],
  SUB_COMMENTS_LIST: ['news', 'comments', 'comment'],
  USER_COMMENTS_LIST: ['news', 'comments', 'user'],
  CHANNEL_POST_LIST: ['news', 'posts', 'channel'],
  DASHBOARD: ['news', 'dashboard'],
  RECENT: ['news', 'recent'],
  STATS: ['news', 'stats'],
  NEWSPAGE_RIGHTS: ['news', 'newspage', 'rights'],
  CONTRIBUTABLE_CHANNELS: ['news', 'newspage', 'channels'],
  UTM_SOURCE_AND_MEDIUM: ['news', 'utm'],
  VIDEO_CLICKS: ['news', 'videoclicks'],
  CHANNELS_LIST: ['news', 'channels'],
} as const;

/**
 * These lie outside the `news` keys, so renewing news data leaves them alone. The two beginnings
 * differ in their first word, so neither reaches the other.
 */
export const INSTALLATION_QUERY_KEYS = {
  ACCESSOR_COUNT: ['installations', 'accessor'],
  INSTALLATION: ['installation'],
} as const;

/** `newsKey('SINGLE_POST', post.id)`. */
export const newsKey = (name: keyof typeof NEWS_QUERY_KEYS, ...values: unknown[]) =>
  [...NEWS_QUERY_KEYS[name], ...values] as const;

/**
 * `installationKey('INSTALLATION', 'c1')` gives `['installation', 'c1']`. `keepChannel` writes
 * under the same key that `useInstallation` reads, which is how a changed channel reaches its
 * views.
 */
export const installationKey = (name: keyof typeof INSTALLATION_QUERY_KEYS, id: string) =>
  [...INSTALLATION_QUERY_KEYS[name], id] as const;
