import { LinksStore } from '@/api/links';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { dateDistanceInDays, formatDate } from '@/core/text/dates';
import { parseURLs } from '@/core/text/written-addresses';
import { sanitizeLinkElAttributes } from '@/core/ui/links';
import { parseInert } from '@/core/util/dom';
import { OUTSIDE_RULES, sanitize } from '@/core/util/html';
import type { CommentRecord } from '@/news/model/records';
import { CommentStatus } from './commentStatus';
import { isMarkup, linkAddresses, readComment } from './storedComment';

/** What can be written in a comment's own field, and nothing else. Older comments that hold more keep its words. */
const COMMENT_RULES = {
  ...OUTSIDE_RULES,
  ALLOWED_TAGS: [
    ...['a', 'p', 'br', 'strong', 'b', 'i', 'em', 'u', 'span'],
    'mention-block',
    'hashtag-block',
    '#text',
  ],
  ALLOWED_ATTR: ['href', 'style', 'user-id', 'label'],
};

const HALF_TAG = /<[^<>]*$/;
/** Keeps the paragraph of a comment without text from collapsing. */
const EMPTY = '&nbsp;';

/** Comments are written and shown with formatting, mentions and hashtags, or else as plain text. */
export const isRichCommentMode = (): boolean =>
  FlagMgr.hasOne(['MENTIONS_POC', 'AT_MENTIONS_FOR_NEWS', 'HASHTAGS']);

/** What a comment looks like, and what the reader may do with it. */
export class CommentModel {
  constructor(
    readonly raw: CommentRecord,
    /** What the reader sees in place of its text. */
    readonly translation?: CommentRecord,
  ) {}

  get id() {
    return this.raw.id;
  }
  get parentId() {
    return this.raw.parentID;
  }
  get postId() {
    return this.raw.rootID;
  }
  get authorId() {
    return this.raw.authorID;
  }
  get isOwnComment(): boolean {
    const userId = AuthMgr.getUserId();
    return Boolean(userId) && userId === this.authorId;
  }

  get isReply(): boolean {
    return this.raw.parentType === 'comment';
  }
  get isRootComment(): boolean {
    return this.raw.parentType === 'post';
  }
  get replyCount(): number {
    return this.raw.comments?.total ?? 0;
  }
  get hasReplies(): boolean {
    return this.replyCount > 0;
  }
  get replyRights() {
    return this.raw.comments?.rights;
  }

  /** As stored, in the reader's words. A picture may stand alone. */
  get text(): string {
    return (this.translation ?? this.raw).text ?? '';
  }
  /** Markup, fit for the document. */
  get content(): string {
    return this.getContent(this.text.length);
  }
  /** The same of no more than the text's first characters. */
  getContent(length: number): string {
    const { text } = this;
    if (!isMarkup(text)) return plainContent(text.slice(0, length));
    const start = text.length > length ? text.slice(0, length).replace(HALF_TAG, '') : text;
    // What has been cut off may have been all that told it from plain text.
    return isRichCommentMode() ? richContent(start) : plainContent(readComment(`${start}</b>`).text);
  }
  get image() {
    return this.raw.image;
  }
  get hasContent(): boolean {
    return Boolean(this.image || this.raw.text);
  }
  get creationDate(): string {
    const { created = '' } = this.raw;
    // A device whose clock is late would say that somebody writes it tomorrow.
    const relative = dateDistanceInDays(new Date(created)) < 1;
    return formatDate(created, { relative, shortMonth: App.isMobile });
  }

  get allowsLikes(): boolean {
    return Boolean(this.raw.likes);
  }
  get isLiked(): boolean {
    return this.raw.likes?.isLiked === true;
  }
  get likeCount(): number {
    return Math.max(0, this.raw.likes?.total ?? 0);
  }
  get likesLink(): string {
    return `/content/news/article/${this.postId}/comments/${this.id}/likes?utm_medium=${PostReferrerSource.COMMENT}`;
  }

  get status() {
    return this.raw.status;
  }
  get reportsCount() {
    return this.raw.reportsCount;
  }
  get isHiddenForModeration(): boolean {
    return this.status === CommentStatus.HiddenForModeration;
  }
  get isRemoved(): boolean {
    return this.status === CommentStatus.Removed;
  }
  get isRemovedByAuthor(): boolean {
    return this.status === CommentStatus.RemovedByAuthor;
  }
  get isApproved(): boolean {
    return this.status === CommentStatus.Approved;
  }

  /** Answers have no answers. */
  get allowsReplies(): boolean {
    return this.isRootComment && (this.replyRights?.includes('CREATE') ?? false);
  }
  get allowsEditing(): boolean {
    return this.isOwnComment && (this.raw.rights?.includes('MODIFY') ?? false);
  }
  get allowsTranslation(): boolean {
    return !this.translation && this.offers('translate');
  }
  get allowsRetranslation(): boolean {
    return Boolean(this.translation) || this.offers('retranslate');
  }

  /** Whether the platform sends the link of an action along. */
  offers(action: string): boolean {
    return LinksStore.hasAction(this.raw, action);
  }
}

function richContent(text: string): string {
  const body = parseInert(sanitize(text, COMMENT_RULES) || EMPTY);
  linkAddresses(body);
  for (const anchor of body.querySelectorAll('a')) {
    sanitizeLinkElAttributes(anchor);
    if (!anchor.classList.contains('internal-link')) continue;
    const origin = { utm_medium: PostReferrerSource.COMMENT };
    const address = anchor.getAttribute('href') ?? '';
    anchor.setAttribute('href', PostReferrerMgr.addUTMToInternalURL(address, origin));
  }
  return body.innerHTML;
}

/** A bracket that opens no tag, as in "p<q": read as markup, the rest of the text would go with it. */
const LONE_BRACKET = /<(?![^<>]*>)/g;

function plainContent(text: string): string {
  const plain = sanitize(text.replace(LONE_BRACKET, '&lt;'), 'flat');
  return sanitize(parseURLs(plain).replace(/\r?\n/g, '<br>'), 'formatOnly') || EMPTY;
}
