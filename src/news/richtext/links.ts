import type { KeyboardEvent, MouseEvent } from 'react';
import { isKivMobileMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import type { ReferrerParams } from '@/core/referrer';
import { asInTexts, followLink } from '@/core/ui/followLink';
import { parseInternalLink } from '@/core/ui/links';
import { ms365Elements, trackPageClick } from '@/pages/legacy-widgets/pageClicks';

/** Opens a link of a text. */
export function followContentLink(event: MouseEvent | KeyboardEvent, origin: ReferrerParams): void {
  if (!FocusMgr.isTriggerEvent(event) || FocusMgr.cancelEventIfPrevented(event)) return;
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  if (!link || event.isDefaultPrevented() || belongsToWidget(link)) return;
  const targetURL = link.getAttribute('href') ?? '';
  const isInside = parseInternalLink(link) !== null;
  // The browser makes a click of the key.
  if (event.type === 'keydown' && !isInside) return;
  if (isInside || !link.closest(ms365Elements))
    trackPageClick({ targetType: 'link', targetURL, targetTitle: link.textContent?.trim() || undefined });
  if (isInside) event.stopPropagation();
  followLink(event, {
    origin,
    forceOverlay: (App.isMobile && isKivMobileMenu()) || undefined,
    outside: asInTexts(),
  });
}

/** The widget manager looks after the links of widgets, but feeds are part of the news. */
function belongsToWidget(link: Element): boolean {
  return link.closest('.content-widget-wrapper') !== null && !link.closest('.news-feed-wrapper');
}
