/*
 * Turns a downward pull on an element into a refresh and shows its progress. The class holds the
 * state and the timing, while one of two drawings, chosen by platform in the constructor, listens
 * to touches, sets `isActivated` and calls `load`. From there `showLoading` stamps the time and
 * `callback` runs; its owner must call `afterLoad`, which keeps the loading state for the rest of
 * the minimum time and then ends it through `finish`. The drawings read and write the control's
 * flags directly, so a change to a flag concerns both sides.
 */
import { we } from '@/core/device';
import { DomUtil } from '@/core/util/dom';
import { ICON_GLYPHS } from '../shared/icons/IconGlyph';
import { Loader } from './Loader';
import './pullToRefresh.css';

interface PullToRefreshOptions {
  /** Starts the refresh and calls `afterLoad` in any case when it is done. */
  callback?: (event?: Event) => unknown;
  /** How far the page may be scrolled when a pull begins; not on iOS. */
  androidAllowedScrollOffset?: number;
}

const MINIMUM_LOADING_TIME = 1000;

/** The pull to refresh of older pages. */
export class PullToRefreshControl {
  parent: HTMLElement | null;
  options: Required<Pick<PullToRefreshOptions, 'androidAllowedScrollOffset'>> & PullToRefreshOptions;
  el: HTMLElement | null = null;
  isLoading = false;
  isActivated = false;
  isDisabled = false;
  started = 0;
  #drawing: Drawing | null = null;
  #listeners = new AbortController();

  constructor(parent?: HTMLElement | null, options: PullToRefreshOptions = {}) {
    this.parent = parent ?? null;
    // A copy, so that `updateScrollOffset` leaves the caller's object alone.
    this.options = { androidAllowedScrollOffset: 0, ...options };
    if (!parent) return;
    this.el = DomUtil.createEl('div', 'pull-to-refresh');
    this.#drawing = (we.platform === 'ios' ? drawArrow : drawBar)(
      this,
      parent,
      this.el,
      this.#listeners.signal,
    );
    parent.prepend(this.el);
  }

  /**
   * A call during loading runs the callback again but keeps the first start time.
   */
  load(event?: Event): unknown {
    if (this.isDisabled) return undefined;
    if (!this.isLoading) this.showLoading();
    return this.options.callback?.(event);
  }

  /** The loading state shows for at least a second. */
  afterLoad(): void {
    if (!this.isLoading) return;
    const elapsed = Date.now() - this.started;
    // After 250 ms of loading 750 ms are left to wait; from 1000 ms on it ends at once.
    if (elapsed < MINIMUM_LOADING_TIME) setTimeout(() => this.finish(), MINIMUM_LOADING_TIME - elapsed);
    else this.finish();
  }

  showLoading(): void {
    if (this.isDisabled) return;
    this.isLoading = true;
    this.started = Date.now();
    this.#drawing?.showLoading();
  }

  hideLoading(): void {
    if (this.el) this.#drawing?.hideLoading();
    this.isLoading = false;
  }

  finish(): void {
    this.hideLoading();
  }

  disable(): void {
    if (this.isDisabled) return;
    this.finish();
    this.#drawing?.reset();
    this.isActivated = false;
    this.isDisabled = true;
  }

  enable(): void {
    this.isDisabled = false;
  }

  updateScrollOffset(offset: number): void {
    this.options.androidAllowedScrollOffset = offset;
  }

  /**
   * A load younger than a second still ends later by its timer. By then `el` is null, so
   * `hideLoading` only clears the flag and touches no drawing.
   */
  dispose(): void {
    this.afterLoad();
    this.#listeners.abort();
    this.el?.remove();
    this.#drawing = null;
    this.el = null;
    this.parent = null;
    this.options = { androidAllowedScrollOffset: 0 };
  }
}

export default PullToRefreshControl;

/** What the two platforms show of the pull. */
interface Drawing {
  showLoading(): void;
  hideLoading(): void;
  reset(): void;
}

type Draw = (
  control: PullToRefreshControl,
  parent: HTMLElement,
  element: HTMLElement,
  signal: AbortSignal,
) => Drawing;

const ARROW_TURNS_FROM = 100 / 3;
const ARROW_TURNED_AT = 50;

/** iOS pulls the content beyond its top; an arrow there turns until letting go refreshes. */
const drawArrow: Draw = (control, parent, element, signal) => {
  const arrow = DomUtil.createEl(
    'span',
    'arrow we-icon',
    ICON_GLYPHS.leftArrow,
    { 'aria-hidden': true },
    element,
  );
  let spinner: Loader | undefined;
  const showArrow = (isShown: boolean) => {
    arrow.style.display = isShown ? '' : 'none';
  };

  const onMove = () => {
    if (control.isDisabled || control.isLoading || parent.scrollTop >= 0) return;
    const overscroll = -parent.scrollTop;
    showArrow(true);
    requestAnimationFrame(() => {
      arrow.style.transform = `rotate(${arrowAngle(overscroll)}deg)`;
    });
    // At exactly 50 px the earlier state stays: 51 arms, 49 disarms, and a move to 50 changes
    // neither.
    if (overscroll !== ARROW_TURNED_AT) control.isActivated = overscroll > ARROW_TURNED_AT;
  };
  const onEnd = (event: Event) => {
    if (!control.isActivated) return;
    // Cleared first, so that a later touch without a new pull does not load again.
    control.isActivated = false;
    control.load(event);
  };
  parent.addEventListener('touchmove', onMove, { signal, passive: true });
  parent.addEventListener('touchend', onEnd, { signal });

  return {
    showLoading() {
      showArrow(false);
      if (spinner) spinner.showOrAdd(element);
      else spinner = new Loader({ parent: element });
      // In the flow the element takes up room for the spinner; `hideLoading` takes it out again.
      element.style.position = 'static';
    },
    hideLoading() {
      element.style.position = 'absolute';
      spinner?.hide();
    },
    reset: () => showArrow(false),
  };
};

function arrowAngle(overscroll: number): number {
  if (overscroll <= ARROW_TURNS_FROM) return 270;
  if (overscroll > ARROW_TURNED_AT) return 90;
  // About 10.8 degrees per pixel. At 40 px the arrow is 6.67 px past the start, so it has turned
  // by 72 degrees, from 270 to 198.
  const degreesPerPixel = 180 / (ARROW_TURNED_AT - ARROW_TURNS_FROM);
  return Math.round(270 - degreesPerPixel * (overscroll - ARROW_TURNS_FROM));
}

/**
 * In pixels; divided by 0.9 this gives a width of 100%, and 45 px give 50%.
 */
const FULL_PULL = 90;
/** Refreshes before the finger is lifted. */
const LONG_PULL = 100;
/**
 * Longer than the 0.2 s of the width transition, which would otherwise be cut off.
 */
const BAR_TRANSITION = 300;

/** Elsewhere a bar grows across the top while the finger moves down. */
const drawBar: Draw = (control, parent, element, signal) => {
  let startY: number | null = null;

  const onStart = ({ touches }: TouchEvent) => {
    if (control.isDisabled || parent.scrollTop > control.options.androidAllowedScrollOffset) return;
    startY = touches[0]?.clientY ?? null;
  };
  const onMove = (event: TouchEvent) => {
    const distance = startY === null ? 0 : (event.touches[0]?.clientY ?? startY) - startY;
    if (control.isDisabled || distance <= 0 || parent.scrollTop > 0) return;
    // Comes before the loading check, so that a new pull during loading does not scroll the page
    // either.
    if (event.cancelable) event.preventDefault();
    if (control.isLoading) return;
    control.isActivated = distance >= FULL_PULL;
    requestAnimationFrame(() => {
      if (!control.isLoading) element.style.width = `${Math.min(distance, FULL_PULL) / 0.9}%`;
    });
    if (distance >= LONG_PULL) release(event, true);
  };
  const release = (event: Event, isActivated = control.isActivated) => {
    if (startY === null) return;
    // Further moves and the `touchend` of a pull that has already refreshed find no start and do
    // nothing.
    startY = null;
    control.isActivated = false;
    if (isActivated) control.load(event);
    else if (!control.isLoading) control.finish();
  };
  parent.addEventListener('touchstart', onStart, { signal, passive: true });
  // Not passive, because `preventDefault` has no effect in a passive listener.
  parent.addEventListener('touchmove', onMove, { signal, passive: false });
  parent.addEventListener('touchend', (event) => release(event), { signal });
  parent.addEventListener('touchcancel', (event) => release(event, false), { signal });

  return {
    showLoading() {
      requestAnimationFrame(() => {
        element.style.width = '';
        element.classList.add('loading');
      });
    },
    hideLoading() {
      element.style.transition = 'width 0.2s';
      requestAnimationFrame(() => {
        element.style.width = '0';
        element.classList.remove('loading');
      });
      setTimeout(() => {
        element.style.transition = '';
      }, BAR_TRANSITION);
    },
    // Nothing to do: `disable` calls `finish` first, and that brings the width to 0.
    reset: () => {},
  };
};
