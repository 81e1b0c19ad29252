import { debounce } from '@/core/util/common';

/** What brings people back to a place at the moment. */
let returning = AbortSignal.abort();

const OWN_MOVES = ['wheel', 'touchstart', 'pointerdown', 'keydown'];
/** What stands above the page, such as its breadcrumbs, changes a moment (ms) after it. */
const SETTLING = 500;

/**
 * Scrolls the window to a place that the page, still loading its content, may not have yet: it goes on as the page
 * grows, until the place is reached and stays, somebody moves by themselves or the returned function is called.
 * `onArrival` answers whether it has found what it looks for there, which may come later still.
 */
export function scrollWindowTo(top: number, page: HTMLElement, onArrival: () => boolean): () => void {
  const end = new AbortController();
  returning = end.signal;
  const stop = () => end.abort();
  let isThere = false;
  const goOn = () => {
    if (!isThere) window.scrollTo({ top, behavior: 'instant' });
    if (!isThere && window.scrollY < Math.floor(top)) return;
    const isDone = onArrival();
    const settle = () => {
      isThere = true;
      if (isDone) stop();
    };
    if (top > 0) setTimeout(settle, SETTLING);
    else settle();
  };
  const growth = new ResizeObserver(goOn);
  // What takes the room that was kept for it changes no sizes.
  const content = new MutationObserver(goOn);
  end.signal.addEventListener('abort', () => {
    growth.disconnect();
    content.disconnect();
  });
  for (const type of OWN_MOVES) window.addEventListener(type, stop, { capture: true, signal: end.signal });
  window.scrollTo({ top, behavior: 'instant' });
  growth.observe(page);
  content.observe(page, { childList: true, subtree: true });
  return stop;
}

/** The same for a page of phones, which scrolls within itself. */
export function scrollPageTo(top: number, page: HTMLElement): void {
  const end = new AbortController();
  returning = end.signal;
  const scroll = () => {
    const scroller = page.querySelector('.scrolling');
    scroller?.scrollTo({ top, behavior: 'instant' });
    if (scroller && scroller.scrollTop >= Math.floor(top)) setTimeout(() => end.abort(), SETTLING);
  };
  // Pictures, and the bar below the page, take their room when they have come.
  const sizes = new ResizeObserver(scroll);
  const follow = () => {
    const scroller = page.querySelector('.scrolling');
    if (scroller) for (const part of [scroller, ...scroller.children]) sizes.observe(part);
  };
  const growth = new MutationObserver(follow);
  end.signal.addEventListener('abort', () => {
    growth.disconnect();
    sizes.disconnect();
  });
  for (const type of OWN_MOVES)
    window.addEventListener(type, () => end.abort(), { capture: true, signal: end.signal });
  growth.observe(page, { childList: true, subtree: true });
  follow();
}

/** How long (ms) a page rests before its place counts. Browsers count how often the history is written. */
const REST = 500;

/** Tells where people have scrolled to: the whole document, or a part of the page. */
export function followScrolling(tell: (scroller: Element) => void): void {
  const rest = debounce((target: EventTarget | null) => {
    const scroller = target === document ? document.documentElement : target;
    if (returning.aborted && scroller instanceof Element) tell(scroller);
  }, REST);
  document.addEventListener('scroll', ({ target }) => rest(target), { capture: true, passive: true });
}
