import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { limitStringLength, stripTags } from '@/core/text/html-text';
import { getShareURL, parseInternalLink } from '@/core/ui/links';
import { _openNativeLink } from '@/core/ui/open-link';
import { decodeHTML, sanitize, textToMarkup } from '@/core/util/html';
import { showGrowl } from '@/design/legacy/Growl';
import { type PostModel, withoutMediaBoxes } from '@/news/model/PostModel';
import { ChannelContentType } from '@/news/model/records';

// What a post looks like outside the client: its address, plain texts, and the links of the networks.

export type ShareProvider = 'facebook' | 'x' | 'linkedin' | 'email' | 'ms-teams';

/** The texts are absent where the address leads to another page. */
interface ShareInfo {
  url: string;
  subject?: string;
  text?: string;
}

interface TextOptions {
  /** The most characters; the last word stays whole. */
  length?: number;
}

const SHARING = 'sharing';
const WINDOW = 'width=600,height=300,left=400,top=200';

/** The link of each network, in the order in which they are offered. None for a post without an address. */
export function shareLinks(post: PostModel, authorName?: string): Record<ShareProvider, string> | undefined {
  const address = post.shareUrl;
  if (!address) return undefined;
  const shared = (source: PostReferrerSource) => encodeURIComponent(createShareUrl(address, source));
  const isOwn = shareUrlPointsToSelf(post);
  const content = (length: number) => encodeURIComponent(shareContent(post, { length }));
  const subject = encodeURIComponent(shareSubject(post, authorName, { length: 200 }));
  const body = encodeURIComponent(i18n.get('post.share.email') + address);
  const xText = isOwn ? `&text=${content(100)}` : '';
  const linkedInTexts = isOwn ? `&title=${subject}&summary=${content(256)}` : '';
  return {
    facebook: `https://www.facebook.com/sharer/sharer.php?u=${shared(PostReferrerSource.FACEBOOK)}`,
    x: `https://x.com/intent/tweet?url=${shared(PostReferrerSource.X)}${xText}`,
    linkedin: `https://www.linkedin.com/shareArticle?url=${shared(PostReferrerSource.LINKEDIN)}${linkedInTexts}`,
    email: `mailto:?subject=${subject}&body=${body}`,
    'ms-teams': shared(PostReferrerSource.MS_TEAMS),
  };
}

/** For the share sheet of the device. */
export function shareInfoNative(post: PostModel, authorName?: string): ShareInfo | null {
  const { shareUrl } = post;
  if (!shareUrl) return null;
  if (!shareUrlPointsToSelf(post)) return { url: shareUrl };
  return {
    url: createShareUrl(getShareURL(post.data) ?? shareUrl, PostReferrerSource.NATIVE),
    subject: shareSubject(post, authorName),
    text: shareContent(post, { length: 200 }),
  };
}

/** The address with where it is shared; addresses that lead elsewhere stay as they are. */
export function createShareUrl(address: string, source?: PostReferrerSource): string {
  if (parseInternalLink(null, address) === null) return address;
  const url = new URL(address, location.origin);
  if (source) url.searchParams.set('utm_source', source);
  url.searchParams.set('utm_medium', SHARING);
  return url.href;
}

export function openShareLink(id: ShareProvider, link?: string): void {
  if (!link) showGrowl(i18n.get('post.share.error'), { type: 'error' });
  else if (App.isMobile) void _openNativeLink(link);
  else openShareWindow(id, link);
}

export function openShareWindow(id: string, link: string): void {
  window.open(link, `${id}-share-dialog`, WINDOW);
}

/** Editors may have a post lead to another page. */
function shareUrlPointsToSelf({ id, shareUrl, rawLink }: PostModel): boolean {
  if (!shareUrl || parseInternalLink(null, rawLink) === null) return false;
  return shareUrl.slice(shareUrl.lastIndexOf('/') + 1) === id;
}

export function shareSubject(post: PostModel, authorName?: string, options?: TextOptions): string {
  const isUpdate = post.contentType === ChannelContentType.Updates;
  const subject = isUpdate
    ? i18n.get('post.title.update.prefix') + textToMarkup(authorName ?? '')
    : sanitize(post.localization?.title, 'flat');
  return plainText(subject, options);
}

export function shareContent(post: PostModel, options?: TextOptions): string {
  return plainText(sanitize(teaserOf(post), 'flat'), options);
}

/** Cut as markup, where a character counts once, and then read as text: outside, nobody decodes it. */
function plainText(markup: string, { length }: TextOptions = {}): string {
  return decodeHTML(length ? limitStringLength(markup, length) : markup).trim();
}

function teaserOf({ contentType, localization }: PostModel): string {
  const { title, teaser, feedTeaser, content } = localization ?? {};
  const options = { cleanWhitespace: true, convertOwnTags: true };
  if (contentType === ChannelContentType.Articles) {
    return stripTags(feedTeaser || teaser) || stripTags(content, options);
  }
  if (contentType !== ChannelContentType.Updates) return stripTags(title);
  return stripTags(withoutMediaBoxes(content || title || ''), { ...options, keepOtherTags: true });
}
