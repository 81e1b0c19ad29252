import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { scrollerOf } from '@/design/shared/scrollerOf';
import type { FeedEntry } from '../model/records';

/** Feeds up to this length are drawn whole. */
const SHORT = 20;
/** Entries are drawn as soon as they come so near to the screen (px), and taken away at twice the distance. */
const AHEAD = 1200;
/** Scrolling less than that (px) changes nothing. */
const STEP = 300;
/** So many cards in which something was done last keep it, however far away they are. */
const KEPT = 20;
const USES = ['click', 'input', 'play'];
const USUAL_HEIGHT = 400;

/** By the first entry of their feed: whoever comes back finds each card where it was. */
const knownHeights = new WeakMap<FeedEntry, Map<string, number>>();

export const isLongFeed = (entries: FeedEntry[]): boolean => entries.length > SHORT;

/**
 * What to draw of a feed, each entry with the height of those before it that are left out. Of a long feed that is what
 * is near the screen, whatever scrolls there; its first and last entry, where the keyboard comes in; what the reader has
 * used, and the cards next to the focus. Unlike a `LongList` it follows each move of a scroll bar, and whoever comes back
 * finds the post that they left.
 */
export function useDrawnEntries(feed: RefObject<HTMLElement | null>, entries: FeedEntry[]) {
  const isLong = isLongFeed(entries);
  const [first] = entries;
  const [heights] = useState(() => (first && knownHeights.get(first)) || new Map<string, number>());
  // A feed that grows long goes on with what it shows.
  const [drawn, setDrawn] = useState(() => (isLong ? new Set<string>() : undefined));
  const used = useRef<string[]>([]);
  const lastTop = useRef(0);
  const anchor = useRef<[item: Element, offset: number]>(null);

  const rows: Array<{ entry: FeedEntry; position: number; gap: number }> = [];
  let gap = 0;
  for (const [position, entry] of entries.entries()) {
    const isEnd = position === 0 || position === entries.length - 1;
    if (!isLong || isEnd || (drawn ? drawn.has(entry.id) : position < SHORT)) {
      rows.push({ entry, position, gap });
      gap = 0;
    } else {
      gap += heightOf(entry, heights);
    }
  }

  const update = useEffectEvent((step = 0) => {
    const box = isLong ? feed.current?.getBoundingClientRect() : undefined;
    // Beneath another page nothing has a size.
    if (!box?.width || Math.abs(box.top - lastTop.current) < step) return;
    lastTop.current = box.top;
    anchor.current = null;
    const kept = new Set(used.current);
    // Not every entry has something to show.
    for (const { entry } of rows) heights.set(entry.id, 0);
    let focused = Number.NaN;
    for (const item of feed.current?.children ?? []) {
      const position = positionOf(item);
      const entry = entries[position];
      if (!entry) continue;
      const { top, bottom, height } = item.getBoundingClientRect();
      heights.set(entry.id, height);
      if (bottom > 0) anchor.current ??= [item, top - box.top];
      if (item.contains(document.activeElement)) focused = position;
      // Nobody hears of a press inside the frame of a film.
      if (item.querySelector('.is-playing')) kept.add(entry.id);
    }
    let { top } = box;
    const next = new Set<string>();
    for (const [position, entry] of entries.entries()) {
      const bottom = top + heightOf(entry, heights);
      const reach = drawn?.has(entry.id) ? 2 * AHEAD : AHEAD;
      const isNear = bottom > -reach && top < window.innerHeight + reach;
      if (isNear || kept.has(entry.id) || Math.abs(position - focused) <= 1) next.add(entry.id);
      top = bottom;
    }
    if (drawn?.size !== next.size || [...next].some((id) => !drawn.has(id))) setDrawn(next);
  });

  const keep = useEffectEvent(({ target }: Event) => {
    const item = [...(feed.current?.children ?? [])].find((child) => child.contains(target as Node));
    const id = item && entries[positionOf(item)]?.id;
    if (id) used.current = [...used.current.filter((other) => other !== id), id].slice(-KEPT);
  });

  useEffect(() => {
    const element = feed.current;
    if (!element) return;
    const end = new AbortController();
    const onScroll = ({ target }: Event) => {
      if ((target as Node).contains(element)) update(STEP);
    };
    // On its way down: the feed may stand in any page or dialog that scrolls.
    window.addEventListener('scroll', onScroll, { capture: true, passive: true, signal: end.signal });
    for (const type of USES) element.addEventListener(type, keep, { capture: true, signal: end.signal });
    const size = new ResizeObserver(() => update());
    size.observe(element);
    return () => {
      end.abort();
      size.disconnect();
    };
  }, [feed]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: new entries show at once
  useLayoutEffect(() => {
    if (first) knownHeights.set(first, heights);
    update();
  }, [entries]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: what is drawn above the screen may have another height now
  useLayoutEffect(() => {
    if (!anchor.current?.[0].isConnected || !feed.current || CSS.supports('overflow-anchor', 'auto')) return;
    const [item, offset] = anchor.current;
    const moved = item.getBoundingClientRect().top - feed.current.getBoundingClientRect().top - offset;
    if (Math.abs(moved) < 1) return;
    const scroller = scrollerOf(feed.current);
    (scroller instanceof Element ? scroller : window).scrollBy({ top: moved, behavior: 'instant' });
  }, [drawn]);

  return { rows, isLong };
}

/** What was never drawn is as high as the others on average, and stays so until it is drawn. */
function heightOf({ id }: FeedEntry, heights: Map<string, number>): number {
  const known = heights.get(id);
  if (known !== undefined) return known;
  const sum = [...heights.values()].reduce((total, height) => total + height, 0);
  const height = sum / heights.size || USUAL_HEIGHT;
  heights.set(id, height);
  return height;
}

/** Cards and channels tell their place in the feed. */
function positionOf(item: Element): number {
  const { postIdx, channelIdx } = (item.firstElementChild as HTMLElement | null)?.dataset ?? {};
  return Number(postIdx ?? channelIdx);
}
