/*
 * Wraps a channel record and works out its title, links and rights each time they are read, so a
 * change in the record shows at once.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { decodeHTML } from '@/core/util/html';
import { type ChannelRecord, PrimaryMediaLayout } from './records';

/** A news channel prepared for showing. */
export class ChannelModel {
  constructor(readonly raw: ChannelRecord) {}

  /** The channel's archive, from a post on; the query of the current address stays. */
  static getChannelLink(id?: string, contentType?: string, offset?: number): string | undefined {
    if (!id) return undefined;
    // For the id `c1` alone this gives `/content/news/archive/c1/posts/0` plus the current query.
    return `/content/news/archive/${id}/${contentType || 'posts'}/${offset || 0}${location.search}`;
  }

  get localization() {
    return i18n.getContent(this.raw.config?.localization);
  }
  get title(): string {
    // Entities are decoded, so the result is plain text: `&lt;b&gt;` becomes `<b>` and must not be
    // inserted as markup.
    return decodeHTML(this.localization?.title);
  }
  get id() {
    return this.raw.id;
  }
  get contentType() {
    return this.raw.contentType;
  }
  get articles() {
    return this.raw.articles;
  }
  get displayAuthor() {
    return this.raw.displayAuthor;
  }
  get primaryMediaLayout(): PrimaryMediaLayout {
    // `PostModel` asks for this when a post has no layout of its own.
    return this.raw.layout?.primaryMedia || PrimaryMediaLayout.BigFirst;
  }
  get link() {
    return ChannelModel.getChannelLink(this.id, this.contentType);
  }
  get adminLink(): string | undefined {
    return this.allowsFullEdit ? `/admin/plugin/news/${this.id}/new` : undefined;
  }

  get allowsContribution(): boolean {
    return AuthMgr.hasRight('CONTRIBUTE', this.raw.rights);
  }
  get allowsManagement(): boolean {
    return AuthMgr.hasRight('CONTENT', this.raw.rights);
  }
  get allowsFullEdit(): boolean {
    // The first right is asked of the user, the second with the channel's own list; both are
    // needed.
    return AuthMgr.hasRight('ACCESS_ADMIN') && this.allowsManagement;
  }
}
