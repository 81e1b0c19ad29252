/*
 * Turns a post into what other services take: an address marked with where it was shared, a
 * subject and a teaser as plain text, and a link for each network. The links are built in
 * generateProviders, which getProviderLink and through it shareOnProvider run afresh for the post
 * they are given, so nothing is kept between calls. The order of the steps matters: markup is
 * sanitized and cut first, then decoded to text, and encoded for a URL last. Otherwise entities
 * would be seen by the reader, or an ampersand in a title would split the query.
 */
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

export type ShareProvider = 'facebook' | 'x' | 'linkedin' | 'email' | 'ms-teams';

export interface ShareProviderEntry {
  id: ShareProvider;
  text: string;
  link: string;
}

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

/** What a post looks like outside the client: its address, plain texts, and the links of the networks. */
export const PostShareUtil = {
  /** The address with where it is shared; addresses that lead elsewhere stay as they are. */
  createShareUrl(address: string, source?: PostReferrerSource): string {
    if (parseInternalLink(null, address) === null) return address;
    // A relative address counts from the current origin. Because set replaces a parameter that is
    // already there, marking an address twice does not pile them up. With the source 'copylink',
    // '/openlink/content/news/post/p1' ends in '?utm_source=copylink&utm_medium=sharing'.
    const url = new URL(address, location.origin);
    if (source) url.searchParams.set('utm_source', source);
    url.searchParams.set('utm_medium', SHARING);
    return url.href;
  },

  /** Editors may have a post lead to another page. */
  shareUrlPointsToSelf({ id, shareUrl, rawLink }: PostModel): boolean {
    if (!shareUrl || parseInternalLink(null, rawLink) === null) return false;
    // What follows the last slash has to be the bare id: '/post/p1' belongs to the post p1, but
    // with a query behind it the comparison would fail.
    return shareUrl.slice(shareUrl.lastIndexOf('/') + 1) === id;
  },

  shareSubject(post: PostModel, authorName?: string, options?: TextOptions): string {
    const isUpdate = post.contentType === ChannelContentType.Updates;
    // The name is plain text and becomes markup here, because plainText decodes whatever it gets.
    // Without a name the prefix stands alone.
    const subject = isUpdate
      ? i18n.get('post.title.update.prefix') + textToMarkup(authorName ?? '')
      : sanitize(post.localization?.title, 'flat');
    return plainText(subject, options);
  },

  shareContent(post: PostModel, options?: TextOptions): string {
    return plainText(sanitize(teaserOf(post), 'flat'), options);
  },

  /** For the share sheet of the device. */
  shareInfoNative(post: PostModel, authorName?: string): ShareInfo | null {
    const { shareUrl } = post;
    if (!shareUrl) return null;
    if (!PostShareUtil.shareUrlPointsToSelf(post)) return { url: shareUrl };
    return {
      url: PostShareUtil.createShareUrl(getShareURL(post.data) ?? shareUrl, PostReferrerSource.NATIVE),
      subject: PostShareUtil.shareSubject(post, authorName),
      text: PostShareUtil.shareContent(post, { length: 200 }),
    };
  },

  generateProviders(post: PostModel, authorName?: string): ShareProviderEntry[] | undefined {
    const address = post.shareUrl;
    if (!address) return undefined;
    // The marked address has a question mark and an ampersand of its own. Unencoded, its
    // utm_medium would be read as a parameter of the network's link.
    const shared = (source: PostReferrerSource) =>
      encodeURIComponent(PostShareUtil.createShareUrl(address, source));
    const isOwn = PostShareUtil.shareUrlPointsToSelf(post);
    const content = (length: number) => encodeURIComponent(PostShareUtil.shareContent(post, { length }));
    const subject = encodeURIComponent(PostShareUtil.shareSubject(post, authorName, { length: 200 }));
    // Mail carries the address without the utm parameters. Its subject stays even if the post
    // leads elsewhere, unlike the texts for X and LinkedIn.
    const body = encodeURIComponent(i18n.get('post.share.email') + address);
    const xText = isOwn ? `&text=${content(100)}` : '';
    const linkedInTexts = isOwn ? `&title=${subject}&summary=${content(256)}` : '';
    // The order of the keys is the order of the entries. A new member of ShareProvider does not
    // compile until it has a link here, and its label is looked up under 'post.share.provider.'
    // and the id.
    const links: Record<ShareProvider, string> = {
      facebook: `https://www.facebook.com/sharer/sharer.php?u=${shared(PostReferrerSource.FACEBOOK)}`,
      x: `https://x.com/intent/tweet?url=${shared(PostReferrerSource.X)}${xText}`,
      linkedin: `https://www.linkedin.com/shareArticle?url=${shared(PostReferrerSource.LINKEDIN)}${linkedInTexts}`,
      email: `mailto:?subject=${subject}&body=${body}`,
      'ms-teams': shared(PostReferrerSource.MS_TEAMS),
    };
    return Object.entries(links).map(([id, link]) => ({
      id: id as ShareProvider,
      text: i18n.get(`post.share.provider.${id}`),
      link,
    }));
  },

  getProviderLink(id: ShareProvider, post: PostModel, authorName?: string): string | undefined {
    return PostShareUtil.generateProviders(post, authorName)?.find((provider) => provider.id === id)?.link;
  },

  shareOnProvider(id: ShareProvider, post: PostModel, authorName?: string): void {
    const link = PostShareUtil.getProviderLink(id, post, authorName);
    if (!link) showGrowl(i18n.get('post.share.error'), { type: 'error' });
    else if (App.isMobile) void _openNativeLink(link);
    else openShareWindow(id, link);
  },
};

export function openShareWindow(id: string, link: string): void {
  // The name of the window depends on the network: a second share there loads into the window that
  // is still open, while another network gets its own.
  window.open(link, `${id}-share-dialog`, WINDOW);
}

/** Cut as markup, where a character counts once, and then read as text: outside, nobody decodes it. */
function plainText(markup: string, { length }: TextOptions = {}): string {
  // A length of 0 cuts nothing, just like no length.
  return decodeHTML(length ? limitStringLength(markup, length) : markup).trim();
}

/**
 * The result may still be markup, so shareContent sanitizes and decodes it. For articles the
 * choice between feedTeaser and teaser falls before the tags go; if nothing is left of the chosen
 * one, the content takes over.
 */
function teaserOf({ contentType, localization }: PostModel): string {
  const { title, teaser, feedTeaser, content } = localization ?? {};
  const options = { cleanWhitespace: true, convertOwnTags: true };
  if (contentType === ChannelContentType.Articles) {
    return stripTags(feedTeaser || teaser) || stripTags(content, options);
  }
  if (contentType !== ChannelContentType.Updates) return stripTags(title);
  return stripTags(withoutMediaBoxes(content || title || ''), { ...options, keepOtherTags: true });
}
