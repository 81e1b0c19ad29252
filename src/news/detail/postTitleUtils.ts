import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { sanitize } from '@/core/util/html';
import { ChannelContentType, type PagedList, type PostRecord, PrimaryMediaLayout } from '../model/records';

/** The title of a post's page: what kind of post it is and, where there is room, its own title. */
export function getPostTitle(record?: PostRecord | null, title?: string): string {
  if (!record?.contents) return '';
  const { contents, contentType } = record;
  const ownTitle = title ?? sanitize(i18n.getContent(contents)?.title, 'flat');
  if (!contentType || !Object.values(ChannelContentType).includes(contentType)) return ownTitle;
  const kind = i18n.get(`post.title.${contentType.replace(/s$/, '')}`);
  if (App.isMobile || contentType === ChannelContentType.Updates || !ownTitle) return kind;
  return kind + i18n.get('post.title.collection.separator') + ownTitle;
}

/** A post as the search finds it. */
export type PostSearchItem = Record<string, unknown>;

/** The fields of a hit by those of a record. */
const HIT_FIELDS: Record<string, string> = {
  id: 'id',
  authorID: 'authorID',
  branchID: 'branchId',
  channelID: 'channelId',
  campaignId: 'campaignID',
  contents: 'contents',
  notificationChannels: 'notificationChannels',
  highlighted: 'isHighlighted',
  highlightingAllowed: 'isHighlightingAllowed',
  hashtags: 'hashtags',
  contentType: 'contentType',
  acknowledgingAllowed: 'isAcknowledgingAllowed',
  acknowledgingEnabled: 'isAcknowledgingEnabled',
  commentingAllowed: 'isCommentingAllowed',
  commentingEnabled: 'isCommentingEnabled',
  likingAllowed: 'isLikingAllowed',
  likingEnabled: 'isLikingEnabled',
  sharingAllowed: 'isSharingAllowed',
  sharingEnabled: 'isSharingEnabled',
  sharingURLs: 'sharingUrls',
  created: 'created',
  updated: 'updated',
  published: 'published',
  entityType: 'entityType',
};

/** Lets the hits of a search stand in feeds. */
export function mapSearchItemsToPostRecords(items?: PostSearchItem[] | null): PostRecord[] | undefined {
  return items?.map((item) => {
    const fields = Object.entries(HIT_FIELDS).map(([field, hitField]) => [field, item[hitField]]);
    const rest = {
      layout: { primaryMedia: PrimaryMediaLayout.Small },
      ...{ likes: [], comments: [], rights: [], links: {} },
    };
    // The table above names the fields of a record.
    return { ...Object.fromEntries(fields), ...rest } as unknown as PostRecord;
  });
}

export const getFirstPageTotal = (pages?: Array<Partial<PagedList<unknown>>>): number =>
  pages?.[0]?.total || 0;
