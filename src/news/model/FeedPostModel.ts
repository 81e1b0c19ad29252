import { App } from '@/core/app';
import { limitStringLength, stripTags } from '@/core/text/html-text';
import { sanitize } from '@/core/util/html';
import type { ImageValue, VideoValue } from '@/media/values';
import { PostModel } from './PostModel';
import { ChannelContentType, type PostRecord, PrimaryMediaLayout } from './records';

const TEASER_LENGTH = 300;
const COMPACT_TEASER_LENGTH = 150;
const INLINE_MEDIA = /<img|<a class="attachment plugin/;

/** A post on a card of a feed: what editors chose for feeds, with a short teaser. */
export class FeedPostModel extends PostModel {
  readonly teaserLength: number;
  /** A card shows the first lines only, and one enormous post must not hold up the feed. */
  protected override readonly longestText = 20_000;
  #strippedTeaser?: string;

  constructor(record: PostRecord) {
    super(record);
    const isShort = App.isCompact && record.contentType !== ChannelContentType.Updates;
    this.teaserLength = isShort ? COMPACT_TEASER_LENGTH : TEASER_LENGTH;
  }

  override get title(): string {
    return sanitize(this.localization?.feedTitle || this.localization?.title, 'flat');
  }
  override get teaser(): string {
    return limitStringLength(this.#fullTeaser, this.teaserLength);
  }
  override get image(): ImageValue | null | undefined {
    return this.localization?.feedImage ?? this.localization?.image;
  }
  override get video(): VideoValue | null | undefined {
    return this.localization?.feedVideo ?? this.localization?.video;
  }

  override get shouldRenderReadMore(): boolean {
    if (App.isTouchDevice) return false;
    const isUpdate = this.contentType === ChannelContentType.Updates;
    const { content, feedTeaser, teaser } = this.localization ?? {};
    if (!isUpdate && (feedTeaser || teaser)) return Boolean(content);
    const isLong = this.#fullTeaser.length > this.teaserLength;
    return isLong || (!isUpdate && INLINE_MEDIA.test(content || ''));
  }

  /** Whether the card at this place of its list shows its media above the text. */
  shouldUseBigFeedMedia(index: number): boolean {
    if (this.contentType === ChannelContentType.Pictures) return true;
    const layout = this.primaryMediaLayout;
    return layout === PrimaryMediaLayout.Big || (layout === PrimaryMediaLayout.BigFirst && index === 0);
  }

  /** Updates keep their formatting, all others are plain text. */
  get #fullTeaser(): string {
    const isUpdate = this.contentType === ChannelContentType.Updates;
    this.#strippedTeaser ??= stripTags(this.#teaserSource()?.slice(0, this.longestText), {
      convertOwnTags: true,
      keepOtherTags: isUpdate,
      cleanWhitespace: !isUpdate,
    });
    return this.#strippedTeaser;
  }

  #teaserSource(): string | undefined {
    const { feedTitle, title, feedTeaser, teaser, content } = this.localization ?? {};
    if (this.contentType === ChannelContentType.Updates) return this._getSplitUpdateContent().content;
    if (this.contentType === ChannelContentType.Pictures) return feedTitle || title;
    return feedTeaser || teaser || content;
  }
}
