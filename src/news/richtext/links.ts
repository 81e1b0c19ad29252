import type { KeyboardEvent, MouseEvent } from 'react';
import { isKivMobileMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { PostReferrerMgr, type ReferrerParams } from '@/core/referrer';
import { handleLocalAnchorLink, isLocalAnchorLink, parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { ms365Elements, trackPageClick } from '@/pages/legacy-widgets/pageClicks';

/** Opens a link of a text: inside the client where it leads there, else as the device does. */
export function followContentLink(event: MouseEvent | KeyboardEvent, origin: ReferrerParams): void {
  if (!FocusMgr.isTriggerEvent(event) || FocusMgr.cancelEventIfPrevented(event)) return;
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  if (!link || event.isDefaultPrevented() || belongsToWidget(link)) return;
  const address = link.getAttribute('href') ?? '';
  const path = parseInternalLink(link, address);
  const track = () =>
    trackPageClick({
      targetType: 'link',
      targetURL: address,
      targetTitle: link.textContent?.trim() || undefined,
    });

  if (!path) {
    // The browser makes a click of the key.
    if (event.type === 'keydown') return;
    if (!link.closest(ms365Elements)) track();
    openLink({ useDefault: !(App.isIOS && App.isNative) }, event.nativeEvent);
    return;
  }
  event.preventDefault();
  event.stopPropagation();
  PostReferrerMgr.derivePostReferrerFromEvent(event);
  track();
  if (isLocalAnchorLink(address, NavigationMgr.getPage()?.menuItemID)) {
    handleLocalAnchorLink(address);
    return;
  }
  const forceOverlay = (App.isMobile && isKivMobileMenu()) || undefined;
  NavigationMgr.goTo(PostReferrerMgr.addUTMToInternalURL(path, origin), { forceOverlay });
}

/** The widget manager looks after the links of widgets, but feeds are part of the news. */
function belongsToWidget(link: Element): boolean {
  return link.closest('.content-widget-wrapper') !== null && !link.closest('.news-feed-wrapper');
}
