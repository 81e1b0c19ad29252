import type { KeyboardEvent, MouseEvent } from 'react';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { handleLocalAnchorLink, isLocalAnchorLink, parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { NavigationMgr } from '../NavigationMgr';

/** Parts that open their links by themselves. */
const OWN_LINKS = '.rich-text, .news-feed-post-link';

/** Opens the links of server content: inside the client where they lead there, else as the device does. */
export function handlePageContentClick(event: MouseEvent | KeyboardEvent): void {
  if (!FocusMgr.isTriggerEvent(event) || FocusMgr.cancelEventIfPrevented(event)) return;
  const anchor = event.target instanceof Element ? event.target.closest('a') : null;
  if (!anchor || anchor.closest(OWN_LINKS)) return;
  const useDefault = !App.isNative;
  if (anchor.classList.contains('legal-link')) {
    openLink({ animation: 'slide-bottom', useDefault, iosNavbar: false }, event.nativeEvent);
    return;
  }
  const address = anchor.getAttribute('href') ?? '';
  const path = parseInternalLink(null, address);
  if (!path) {
    openLink({ useDefault }, event.nativeEvent);
    return;
  }
  event.preventDefault();
  event.stopPropagation();
  if (isLocalAnchorLink(address, NavigationMgr.getPage()?.menuItemID)) {
    handleLocalAnchorLink(address);
    return;
  }
  PostReferrerMgr.derivePostReferrerFromEvent(event);
  const referrer = PostReferrerMgr.derivePostReferrerFromURL(path) ?? { utm_medium: PostReferrerSource.LINK };
  NavigationMgr.goTo(PostReferrerMgr.addUTMToInternalURL(path, referrer), { forceOverlay: App.isMobile });
}
