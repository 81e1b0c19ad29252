/*
 * Builds the entries of a post's share menu as plain data: a text, an icon, perhaps a link, and a
 * `run` that does the sharing. One list leads to colleagues and leaves out Teams and the device's
 * sheet where they are not available; the other leads to the public networks. Addresses and texts
 * come from shareLinks, and the runs count the share themselves, except for copying, where
 * copyPostLink does so after a success.
 */
import type { HTMLAttributes, ReactElement } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { getShareURL } from '@/core/ui/links';
import { decodeHTML } from '@/core/util/html';
import { useMs365Integration } from '@/media/ms365/queries';
import { getRuntimeAdapter } from '@/native/runtime';
import type { PostModel } from '@/news/model/PostModel';
import { shareIcons } from './icons';
import { copyPostLink, shareWithDevice, trackShare } from './shareActions';
import { createShareUrl, openShareLink, shareInfoNative, shareLinks } from './shareLinks';

/** One way to pass a post on. */
export interface ShareItem {
  id: string;
  text: string;
  icon: ReactElement;
  /** Makes a link of the item. */
  link?: string;
  /** The network's sign says enough. */
  isUnlabelled?: boolean;
  hasPopup?: boolean;
  /** Attributes of the entry around the item. */
  place?: HTMLAttributes<HTMLElement> & Record<`data-${string}`, string | undefined>;
  /**
   * May answer with a promise, as copying and the device's sheet do.
   */
  run(): unknown;
}

const TEAMS = 'ms-teams';
const TEAMS_WINDOW = 'width=700,height=600';
const TEAMS_BROWSERS = ['edge', 'chrome'];
/**
 * Sets the order of the items. Each name is also a key of shareLinks and of the icons, the end of
 * a text key, and the provider that is tracked.
 */
const NETWORKS = ['facebook', 'linkedin', 'x'] as const;

/** The ways to colleagues. */
export function useColleagueItems(post: PostModel, authorName: string | undefined, close: () => void) {
  const mayUseTeams =
    !App.isMobile &&
    AuthMgr.hasUser() &&
    FlagMgr.has('M365_ENABLE_TEAMS_COLLABORATION') &&
    TEAMS_BROWSERS.includes(App.browser);
  // Called even where Teams is ruled out, because React needs the same hooks on every render. The
  // condition goes in as an argument instead.
  const { isAuthenticated } = useMs365Integration(mayUseTeams);
  return [
    copyLinkItem(post, close),
    emailItem(post),
    ...(mayUseTeams && isAuthenticated ? [teamsItem(post, authorName)] : []),
    ...(getRuntimeAdapter().isShareAvailable() ? [deviceItem(post, authorName)] : []),
  ];
}

/** The ways to everybody else. */
export function networkItems(post: PostModel, authorName?: string): ShareItem[] {
  // Undefined for a post without an address. The items are listed even then, and a press makes
  // openShareLink show an error.
  const links = shareLinks(post, authorName);
  return NETWORKS.map((id) => ({
    id: `share-${id}`,
    text: i18n.get(`post.share.provider.${id}`),
    icon: shareIcons[id],
    link: links?.[id],
    isUnlabelled: true,
    run() {
      openShareLink(id, links?.[id]);
      trackShare(post, id);
    },
  }));
}

const copyLinkItem = (post: PostModel, close: () => void): ShareItem => ({
  id: 'share-copy-link',
  text: i18n.get('post.share.copy-link'),
  icon: shareIcons.copy,
  // copyPostLink answers false only when the link came out empty, and then `close` is called. A
  // success answers true, and so does a clipboard that refused a real link, so neither of them
  // calls it.
  async run() {
    if (!(await copyPostLink(post, getShareURL(post.data)))) close();
  },
});

function emailItem(post: PostModel): ShareItem {
  const address = createShareUrl(getShareURL(post.data) ?? '', PostReferrerSource.EMAIL);
  // The title is decoded before it is encoded: `Q&amp;A` becomes `Q&A` and then `Q%26A`. Without
  // the encoding, the `&` between the address's own parameters would end the body early.
  const link = `mailto:?subject=${encodeURIComponent(decodeHTML(post.title))}&body=${encodeURIComponent(address)}`;
  return {
    id: 'share-email',
    text: i18n.get('post.share.mailto'),
    icon: shareIcons.email,
    link,
    run() {
      location.href = link;
      trackShare(post, 'email');
    },
  };
}

function teamsItem(post: PostModel, authorName?: string): ShareItem {
  // This entry of shareLinks is the encoded address alone, not a whole link. teamsLink appends it
  // as it is; encoding it again would turn `%3A` into `%253A`.
  const address = shareLinks(post, authorName)?.[TEAMS] ?? '';
  return {
    id: 'share-teams',
    text: i18n.get('post.share.MS'),
    icon: shareIcons.teams,
    place: {
      className: 'teams-share-button',
      'data-href': address,
      'data-icon-px-size': '64',
      'data-preview': 'true',
    },
    run() {
      trackShare(post, TEAMS);
      // The fixed window name lets a second press reuse a popup that is still open.
      window.open(teamsLink(address), 'ms-teams-share-popup', TEAMS_WINDOW);
    },
  };
}

/** The address is encoded already. */
export const teamsLink = (address: string): string => `https://teams.microsoft.com/share?href=${address}`;

const deviceItem = (post: PostModel, authorName?: string): ShareItem => ({
  id: 'share-native',
  text: i18n.get('post.share.native'),
  icon: App.isIOS ? shareIcons.ios : shareIcons.android,
  hasPopup: true,
  place: {
    className: 'native-share-button',
    'data-testid': App.isIOS ? 'IOSIcon' : 'AndroidIcon',
    'data-icon-px-size': '64',
    'data-preview': 'true',
  },
  // Passes on the address alone, while sharePost adds the title and text. A post without an
  // address returns before anything is counted.
  run() {
    const info = shareInfoNative(post, authorName);
    if (!info) return;
    trackShare(post, PostReferrerSource.NATIVE);
    return shareWithDevice({ url: info.url });
  },
});
