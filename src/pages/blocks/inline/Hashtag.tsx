/*
 * Draws a stored hashtag for readers from the label of its block. The cleaned word decides the
 * result: an invalid one gives way to plain text, a valid one becomes a link, or just text while
 * the HASHTAGS flag is off. A click is tracked first and then either follows the link or opens the
 * mobile search.
 */
import { type MouseEvent, useLayoutEffect } from 'react';
import { clientStore, setMobileSearchQuery } from '@/api/store';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { AnalyticsMgr, TrackingEvent } from '@/core/tracking';
import { openMobileSearch } from '@/frame/mobile/openMobileSearch';
import type { ViewProps } from '../kinds';
import { addressOfHashtag, cleanHashtag, isValidHashtag, withSign } from './hashtag';

const SOURCES = { comment: '.comment', post: '.feed-post-detail', page: '.staticPage' };

/** A hashtag as readers see it: it leads to everything that carries it. */
export function Hashtag({ block }: ViewProps) {
  const written = block.getAttribute('label') ?? '';
  const label = cleanHashtag(written);
  const isValid = isValidHashtag(label);
  // What is no hashtag is text like any other.
  useLayoutEffect(() => {
    if (!isValid) block.replaceWith(withSign(written));
  }, [block, isValid, written]);
  if (!isValid) return null;
  if (!FlagMgr.has('HASHTAGS')) return `#${label}`;
  const press = (event: MouseEvent) => {
    const source = Object.entries(SOURCES).find(([, place]) => block.closest(place))?.[0] ?? 'other';
    const { HashtagClicked } = TrackingEvent;
    const data = { type: 'hashtag', event: HashtagClicked, source, hashtag: label };
    AnalyticsMgr.trackActivity(HashtagClicked, data);
    // The browser follows the link in all these cases. Otherwise the word goes into the store
    // before the search opens, and the page stays.
    if (FlagMgr.has('HASHTAGS_EXPLORE_PAGE') || !App.isMobile || !AuthMgr.isClient()) return;
    event.preventDefault();
    clientStore.dispatch(setMobileSearchQuery(label));
    openMobileSearch();
  };
  return (
    <a href={addressOfHashtag(label)} className="clickable internal-link" onClick={press}>
      #{label}
    </a>
  );
}
