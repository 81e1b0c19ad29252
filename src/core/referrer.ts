/*
 * Keeps one shared note of where the next post is opened from, and writes and reads the utm
 * parameters that carry such an origin in an address. A click or a caller sets the note, which
 * stays until the next set or reset. On the way out, internal addresses pass through setReferrer,
 * singly or link by link in HTML; on the way in, a query is turned back into the same kind of
 * params. Both directions drop empty values before laying the rest over their defaults.
 */
import { tryReach } from './registry';
import { ReferrerProperties, ReferrerProperty } from './tracking';
import { parseInternalLink } from './ui/links';
import { DomUtil, parseInert } from './util/dom';

/** Where a post or page was opened from, and the channels over which posts are shared. */
export const PostReferrerSource = {
  ARCHIVE: 'archive',
  BOOKMARKS: 'bookmark',
  CHAT: 'chat',
  COMMENT: 'comment',
  COMMENT_NOTIFICATION: 'comment-notification',
  COPY_LINK: 'copylink',
  DEFAULT: 'initial',
  DIRECT_LINK: 'direct-link',
  EMAIL: 'email',
  EXPERIENCE_TOLVANE: 'experienceTolvane',
  FACEBOOK: 'facebook',
  FEED: 'feed',
  FEED_WIDGET: 'feedWidget',
  LINK: 'link',
  LINK_PLUGIN: 'linkplugin',
  LINKEDIN: 'linkedin',
  MS_TEAMS: 'ms-teams',
  NATIVE: 'native-sharing',
  NC: 'notificationCenter',
  NEWSLETTER: 'newsletter',
  POST: 'post',
  PROFILE: 'profile',
  PUSH: 'push',
  QUICKLINK_WIDGET: 'quicklinkwidget',
  RELATED: 'post-related',
  SEARCH: 'search',
  STAGE_WIDGET: 'stageWidget',
  STATIC_PAGE: 'staticPage',
  UNKNOWN: 'unknown',
  VIDEO: 'videoPreview',
  X: 'x',
} as const;
export type PostReferrerSource = (typeof PostReferrerSource)[keyof typeof PostReferrerSource];

export type ReferrerParams = { [property in ReferrerProperty]?: string };

const IN_APP = 'in-app';
/**
 * Fill the gaps when an address is read: a missing medium then means a direct link, whereas
 * setReferrer writes a missing one as unknown.
 */
const DEFAULT_VALUES: ReferrerParams = {
  [ReferrerProperty.UTM_SOURCE]: IN_APP,
  [ReferrerProperty.UTM_MEDIUM]: PostReferrerSource.DIRECT_LINK,
};

/** Containers of clicks, the innermost kinds first. */
const CONTAINERS: Array<[selector: string, referrer: PostReferrerSource]> = [
  ['.comment', PostReferrerSource.COMMENT],
  ['.news-feed', PostReferrerSource.FEED],
  ['.news-feed-wrapper', PostReferrerSource.FEED_WIDGET],
  ['.news-stage-wrapper', PostReferrerSource.STAGE_WIDGET],
  ['.notifications__inbox', PostReferrerSource.NC],
  ['.page.bookmarks', PostReferrerSource.BOOKMARKS],
  ['.page.searchResult, .page.search-results, .search-entries-container', PostReferrerSource.SEARCH],
];

let postReferrer: string = PostReferrerSource.DEFAULT;

/** Keeps where the next post is opened from, and names the origin of internal links in their address. */
export const PostReferrerMgr = {
  get postReferrer(): string {
    return postReferrer || PostReferrerSource.DEFAULT;
  },

  /** Without a value: the page that is shown. */
  setPostReferrer(value?: string | null): void {
    postReferrer = value || tryReach('NavigationMgr')?.getPage()?.id || PostReferrerSource.DEFAULT;
  },

  resetPostReferrer(): void {
    postReferrer = PostReferrerSource.DEFAULT;
  },

  derivePostReferrerFromEvent({ target }: { target: EventTarget | null }): void {
    if (!target) return;
    // The first matching entry in the list wins, so a click in a .comment inside a .news-feed
    // gives 'comment'. Without a match, undefined is passed on and the shown page is set instead.
    const container = CONTAINERS.find(([selector]) => DomUtil.closest(target, selector));
    PostReferrerMgr.setPostReferrer(container?.[1]);
  },

  /** Answers the path, query and fragment of an internal address; any other comes back unchanged. */
  addUTMToInternalURL(address: string, params: ReferrerParams): string {
    const path = parseInternalLink(null, address);
    if (!path) return address;
    // Fragments and addresses of the app's own scheme say nothing about the path they lead to.
    const source = /^(?:https?:|\/)/i.test(address) ? address : path;
    // The origin only completes a path such as /content/x; a full address ignores it, and the
    // origin is left out of the answer either way.
    const url = PostReferrerMgr.setReferrer(new URL(source, location.origin), params);
    return url.pathname + url.search + url.hash;
  },

  // Without params the text comes back untouched; otherwise the browser writes the parsed HTML
  // anew. The href property gives the resolved address, so external links are written back in that
  // form too.
  addUTMToInternalURLForHTMLContent(html: string, params?: ReferrerParams | null): string {
    if (!params) return html;
    const body = parseInert(html);
    for (const anchor of body.querySelectorAll<HTMLAnchorElement>('a[href]')) {
      anchor.setAttribute('href', PostReferrerMgr.addUTMToInternalURL(anchor.href, params));
    }
    return body.innerHTML;
  },

  // Changes the given URL itself. Parameters that have neither a value nor a default are deleted,
  // so a campaign left from an earlier share does not survive beside the new medium.
  setReferrer(url: URL, params: ReferrerParams): URL {
    const values = { utm_source: IN_APP, utm_medium: PostReferrerSource.UNKNOWN, ...present(params) };
    for (const property of ReferrerProperties) {
      const value = (values as ReferrerParams)[property];
      if (value) url.searchParams.set(property, value);
      else url.searchParams.delete(property);
    }
    return url;
  },

  createReferrerSearchParams(
    medium: string,
    campaign?: string,
    term?: string,
    content?: string,
  ): URLSearchParams {
    // Paired by position with ReferrerProperties, so both lists must keep the same order.
    const values = [IN_APP, medium, campaign, term, content];
    const entries = ReferrerProperties.map((property, position) => [property, values[position] ?? '']);
    return new URLSearchParams(entries.filter(([, value]) => value));
  },

  /** Nothing unless the address names its origin. */
  derivePostReferrerFromURL(address: string): ReferrerParams | undefined {
    // Cuts out what lies between the first question mark and the fragment: /p?utm_medium=email#top
    // gives utm_medium=email. A parameter that is there but empty still counts as an origin and
    // takes its default.
    const query = new URLSearchParams(/\?([^#]*)/.exec(address)?.[1]);
    if (!ReferrerProperties.some((property) => query.has(property))) return undefined;
    return PostReferrerMgr.derivePostReferrerFromURLSearchParams(query);
  },

  derivePostReferrerFromURLSearchParams(query: URLSearchParams): ReferrerParams {
    const values = Object.fromEntries(ReferrerProperties.map((property) => [property, query.get(property)]));
    return { ...DEFAULT_VALUES, ...present(values) };
  },
};

/**
 * Without this filter an empty or null entry would overwrite the default it is spread over.
 */
function present(values: Record<string, string | null | undefined>): ReferrerParams {
  return Object.fromEntries(Object.entries(values).filter(([, value]) => value));
}
