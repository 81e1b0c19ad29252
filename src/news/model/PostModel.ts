import { LinksStore } from '@/api/links';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { PostReferrerMgr, type ReferrerParams } from '@/core/referrer';
import {
  getMediaBoxData,
  getMediaBoxFragments,
  type MediaBoxEntry,
  mediaBoxFragmentSelector,
} from '@/core/text/media-box';
import { optimizeImages } from '@/core/ui/content-images';
import { getShareURL, sanitizeURL } from '@/core/ui/links';
import { parseInert } from '@/core/util/dom';
import { OUTSIDE_RULES, type SanitizeRules, sanitize } from '@/core/util/html';
import type { ImageValue, VideoValue } from '@/media/values';
import { ChannelModel } from './ChannelModel';
import {
  ChannelContentType,
  type ChannelRecord,
  type PostAction,
  type PostLocalization,
  type PostRecord,
  type PostSource,
  PrimaryMediaLayout,
} from './records';

export interface SplitContent {
  /** HTML without media. */
  content: string;
  media: MediaBoxEntry[];
}

/**
 * Updates and pictures come from many who are no editors: text, lists and tables with simple formatting, links and
 * mentions. With classes or blocks one of them could cover the page, or bring somebody else's into the feed; of a style
 * the cleaning leaves what `wordFormats` has.
 */
const UPDATE_RULES: SanitizeRules = {
  ...OUTSIDE_RULES,
  ALLOWED_TAGS: [...OUTSIDE_RULES.ALLOWED_TAGS, 'mention-block', 'hashtag-block'],
  ALLOWED_ATTR: [...OUTSIDE_RULES.ALLOWED_ATTR, 'title', 'dir', 'style', 'user-id', 'label'],
};

type TextField = 'title' | 'teaser' | 'kicker' | 'imageCaption' | 'primaryMediaAltText';

/** Views make a model anew each time they are drawn, and to clean a very long text takes seconds. */
const splits = new WeakMap<PostRecord, SplitContent & { text: string; limit: number }>();

/** Where a post stands in the client. */
export const getPostAddress = (id: string, contentType?: ChannelContentType): string =>
  `/content/news/${contentType?.replace(/s$/, '') || 'post'}/${id}`;

/** A post prepared for showing: texts in the reader's language, fit for the document, as markup. */
export class PostModel {
  readonly channel?: ChannelModel;
  /** So much of the text of an update is shown, in characters of markup. */
  protected readonly longestText: number = Number.POSITIVE_INFINITY;

  constructor(readonly data: PostRecord) {
    const channel = data.channel ?? (data.channelID ? AuthMgr.getInstallation(data.channelID) : null);
    if (channel) this.channel = new ChannelModel(channel as ChannelRecord);
  }

  static _removeContentMedia(html: string): string {
    return without(mediaBoxFragmentSelector, html);
  }

  get localization(): PostLocalization | null {
    return i18n.getContent(this.data.contents);
  }
  get title(): string {
    return this.#flat('title');
  }
  get teaser(): string {
    return this.#flat('teaser');
  }
  get kicker(): string {
    return this.#flat('kicker');
  }
  get imageCaption(): string {
    return this.#flat('imageCaption');
  }
  get primaryMediaAltText(): string {
    return this.#flat('primaryMediaAltText');
  }

  get content(): string {
    const { content, title } = this.localization ?? {};
    if (this.contentType === ChannelContentType.Updates) return this._getSplitUpdateContent().content;
    if (this.contentType !== ChannelContentType.Pictures) return sanitize(content);
    return (FlagMgr.has('HASHTAGS') && sanitize(content, UPDATE_RULES)) || sanitize(title, UPDATE_RULES);
  }

  /** The pictures, videos and files of an update, which stand apart from its text. */
  get mediaBox(): MediaBoxEntry[] | undefined {
    const isUpdate = this.contentType === ChannelContentType.Updates;
    return isUpdate ? this._getSplitUpdateContent().media : undefined;
  }

  get image(): ImageValue | null | undefined {
    return this.localization?.image;
  }
  get video(): VideoValue | null | undefined {
    return this.localization?.video;
  }
  get contentType(): ChannelContentType | undefined {
    return this.data.contentType ?? this.channel?.contentType;
  }
  get primaryMediaLayout(): PrimaryMediaLayout {
    return this.data.layout?.primaryMedia || this.channel?.primaryMediaLayout || PrimaryMediaLayout.BigFirst;
  }

  get id() {
    return this.data.id;
  }
  get channelId() {
    return this.data.channelID;
  }
  get published() {
    return this.data.published;
  }
  get updated() {
    return this.data.updated;
  }
  get links() {
    return this.data.links;
  }
  get notificationChannels() {
    return this.data.notificationChannels;
  }

  get hasBadges(): boolean {
    return this.isHighlighted || this.canAcknowledge;
  }
  get isHighlighted(): boolean {
    return Boolean(this.data.highlightingAllowed && this.data.highlighted);
  }
  /** Visitors of the public area have nothing to confirm. */
  get canAcknowledge(): boolean {
    return !App.isPublic && this.#offers('acknowledging');
  }
  /** A post without an answer for this reader counts as acknowledged. */
  get isAcknowledged(): boolean {
    return this.canAcknowledge && this.data.acknowledgements?.isAcknowledged !== false;
  }

  get commentCount(): number {
    return this.data.comments?.total ?? 0;
  }
  get commentsActive(): boolean {
    return this.#offers('commenting');
  }
  get commentRights(): string[] {
    return this.data.comments?.rights ?? [];
  }
  get likeCount(): number {
    return this.data.likes?.total ?? 0;
  }
  get likesActive(): boolean {
    return this.#offers('liking');
  }
  get likedByMe(): boolean {
    return this.data.likes?.isLiked ?? false;
  }
  get shareActive(): boolean {
    return this.#offers('sharing');
  }
  get internalShareActive(): boolean {
    return this.#offers('internalSharing');
  }
  get externalShareActive(): boolean {
    return this.#offers('externalSharing');
  }
  /** To colleagues or to everybody. */
  get isShareable(): boolean {
    return this.internalShareActive || this.externalShareActive;
  }
  get shareUrl(): string | undefined {
    return this.data.sharingURLs?.default || getShareURL(this.data);
  }

  get rawLink(): string {
    return getPostAddress(this.id, this.contentType);
  }
  get channelLink(): string | undefined {
    return ChannelModel.getChannelLink(this.channelId, this.contentType);
  }
  get channelTitle(): string {
    return this.channel?.title ?? '';
  }

  /** Cleaned on the record itself, which others read, too. */
  get source(): PostSource | undefined {
    const { source } = this.data;
    if (source?.name) source.name = sanitize(source.name, 'flat');
    if (source?.externalLink) source.externalLink = sanitizeURL(source.externalLink);
    return source;
  }
  get isDemoContent(): boolean {
    return this.source?.type === 'demo';
  }
  get authorLink(): string | undefined {
    return this.data.authorID ? `/profile/${this.data.authorID}` : this.source?.externalLink;
  }

  /** Only feeds shorten their posts. */
  get shouldRenderReadMore(): boolean {
    return false;
  }
  get accessorsHypermedia() {
    return LinksStore.getAction(this.data, 'accessors');
  }

  /** The post's address in the client, with where it was opened from. */
  getLink(referrer: ReferrerParams = {}): string {
    return PostReferrerMgr.addUTMToInternalURL(this.rawLink + location.search, referrer);
  }

  _getSplitUpdateContent(): SplitContent {
    const { content, title, teaser } = this.localization ?? {};
    const text = content || title || teaser || '';
    const limit = Math.min(text.length, this.longestText);
    const known = splits.get(this.data);
    if (known?.text === text && known.limit === limit) return known;
    const html = optimizeImages(text, this.contentType);
    const written = withoutMediaBoxes(PostModel._removeContentMedia(html));
    const split = {
      text,
      limit,
      content: sanitize(written.slice(0, this.longestText), UPDATE_RULES),
      media: getMediaBoxData(getMediaBoxFragments(html), null, true).imageData,
    };
    splits.set(this.data, split);
    return split;
  }

  #flat(field: TextField): string {
    return sanitize(this.localization?.[field], 'flat');
  }

  /** Whether the channel allows it and the post has it switched on. */
  #offers(action: PostAction): boolean {
    return Boolean(this.data[`${action}Allowed`] && this.data[`${action}Enabled`]);
  }
}

/** The boxes in which the media of an update stand beside its text. */
export const withoutMediaBoxes = (html: string): string => without('div[class="media-box"]', html);

function without(selector: string, html: string): string {
  const body = parseInert(html);
  for (const element of body.querySelectorAll(selector)) element.remove();
  return body.innerHTML;
}
