/*
 * Takes clicks and trigger keys on server content, finds the link around the target and hands it
 * to followLink with its origin and the options for its way out.
 */
import type { KeyboardEvent, MouseEvent } from 'react';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { AS_SHEET, followLink } from '@/core/ui/followLink';

/** Parts that open their links by themselves. */
const OWN_LINKS = '.rich-text, .news-feed-post-link';

/** Opens the links of server content. */
export function handlePageContentClick(event: MouseEvent | KeyboardEvent): void {
  if (!FocusMgr.isTriggerEvent(event) || FocusMgr.cancelEventIfPrevented(event)) return;
  const link = event.target instanceof Element ? event.target.closest('a') : null;
  // closest begins at the link itself, so the class may sit on the anchor or on an element around
  // it.
  if (!link || link.closest(OWN_LINKS) || event.isDefaultPrevented()) return;
  // An origin named in the address wins over LINK: with utm_medium=feed the medium stays feed.
  const named = PostReferrerMgr.derivePostReferrerFromURL(link.getAttribute('href') ?? '');
  followLink(event, {
    origin: named ?? { utm_medium: PostReferrerSource.LINK },
    forceOverlay: App.isMobile,
    outside: link.classList.contains('legal-link') ? AS_SHEET : {},
  });
}
