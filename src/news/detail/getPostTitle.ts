import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { sanitize } from '@/core/util/html';
import { ChannelContentType, type PostRecord } from '../model/records';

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
