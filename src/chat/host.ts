/*
 * Connects the chat to the app around it: navigation, page tracking, error notices, links, images,
 * unread markers and the bottom bar. Each call of createHost builds its own callbacks for a menu
 * item, but all hosts share one toolbarManager and one isBarWanted. Since showing the bar may have
 * to wait for code loaded on demand, that flag keeps the latest wish, and showBar consults it
 * again when the answer arrives.
 */
import { hasBottomBar, isKivMobileMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { UnreadsMgr } from '@/auth/unreads';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { PostReferrerSource } from '@/core/referrer';
import { AnalyticsMgr } from '@/core/tracking';
import { asInTexts, followLink } from '@/core/ui/followLink';
import { showGrowl } from '@/design/legacy/Growl';
import { hideToolbar, showToolbar } from '@/frame/mobile/toolbarVisibility';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { getPageObjects } from '@/navigation/rules/pageObjects';
import type { ChatContract } from './contract';

type Host = Pick<
  ChatContract,
  | 'onOpenSidebar'
  | 'onOpenMenu'
  | 'onChatChange'
  | 'onError'
  | 'openLinkFromEvent'
  | 'onOpenProfile'
  | 'onOpenImage'
  | 'onReadConversation'
  | 'toolbarManager'
>;

/** What the app does for a chat: the same for both front ends. */
export function createHost(menuItemId: string): Host {
  return {
    ...(!isKivMobileMenu() && {
      // Spreading false adds nothing, so under isKivMobileMenu both callbacks are absent, not
      // empty functions.
      onOpenSidebar: () => void NavigationMgr.openSidebar(),
      onOpenMenu: () => void NavigationMgr.openMenu(),
    }),
    // flat() drops the empty array that stands for no conversation: the path then has three parts,
    // and with an id four.
    onChatChange: (conversationId) =>
      void AnalyticsMgr.trackPageView(['content', 'chat', menuItemId, conversationId ?? []].flat()),
    onError(_error, { message }) {
      if (message) showGrowl(message);
    },
    openLinkFromEvent: (event) =>
      followLink(event, {
        origin: { utm_medium: PostReferrerSource.CHAT },
        outside: asInTexts(),
      }),
    onOpenProfile(userId) {
      const path = `/profile/${userId}`;
      // From the admin panel the profile opens in a new tab, so the panel stays where it is.
      if (AuthMgr.isAdminPanel()) window.open(location.origin + path, '_blank', 'noopener');
      else NavigationMgr.goTo(path);
    },
    onOpenImage: async (image) => (await import('./openImage')).openImage(image),
    onReadConversation: (conversation) => UnreadsMgr.discoveredUnreadMarker(conversation),
    toolbarManager,
  };
}

/** Whether the chat wants the bar now: the older one takes a moment to say whether there is one. */
let isBarWanted = true;

const toolbarManager: ChatContract['toolbarManager'] = {
  hide() {
    // Set before the platform check, and enough to stop a showBar that is still waiting.
    isBarWanted = false;
    if (App.isMobile) hideToolbar();
  },
  show() {
    isBarWanted = true;
    void showBar();
  },
  disableRendering: () => void leaveBarToChat(true),
  enableRendering: () => void leaveBarToChat(false),
};

/**
 * If hide() is called during either wait, isBarWanted is false by the time shouldShow has
 * answered, and the bar stays hidden. Under the flag nothing is awaited, so no second look is
 * needed.
 */
async function showBar(): Promise<void> {
  if (!App.isMobile || !hasBottomBar()) return;
  if (FlagMgr.has('MOBILE_QUICKLINKS_V2')) {
    showToolbar();
    return;
  }
  const { toolbar } = await load('toolbar');
  if ((await toolbar.shouldShow()) && isBarWanted) showToolbar();
}

/** The older bar shows whenever the menu changes; a profile over the chat shows and hides it by itself. */
async function leaveBarToChat(isLeft: boolean): Promise<void> {
  if (!App.isMobile) return;
  if (!FlagMgr.has('MOBILE_QUICKLINKS_V2')) {
    const { toolbar } = await load('toolbar');
    if (isLeft) toolbar.disableRendering();
    else toolbar.enableRendering();
  }
  // Needed with either bar. The switches run in opposite directions: when the bar is left to the
  // chat, the older bar's rendering is disabled, but the profile's managing is enabled.
  const profile = (await (await getPageObjects()).UserProfilePage()) as ToolbarManagingPage;
  if (isLeft) profile.enableToolbarManaging?.();
  else profile.disableToolbarManaging?.();
}

interface ToolbarManagingPage {
  enableToolbarManaging?(): void;
  disableToolbarManaging?(): void;
}
