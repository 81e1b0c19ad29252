import { App } from '@/core/app';
import type { Drawer } from './drawer';

/** Ends a transition before its time. */
type Finish = () => void;

/** How an overlay comes and goes. Each calls `done` once the overlay has arrived, or has left the screen. */
export interface OverlayTransition {
  open(widget: HTMLElement, done: () => void, onSwipedAway: () => void): Finish;
  close(widget: HTMLElement, done: () => void): Finish;
}

const OPENED = 'show-overlay';
const OVERLAY_CLASSES = ['overlay', OPENED, 'after-show-overlay', 'overlay-hiding'];

const none: OverlayTransition = {
  open(widget, done) {
    widget.classList.add(OPENED);
    done();
    return () => {};
  },
  close(widget, done) {
    widget.classList.remove(...OVERLAY_CLASSES);
    widget.removeAttribute('style');
    done();
    return () => {};
  },
};

/** The style sheet moves the overlay as soon as it gets, or loses, the class. */
const css: OverlayTransition = {
  open(widget, done) {
    widget.classList.add(OPENED);
    return afterTransition(widget, () => {
      widget.classList.add('after-show-overlay');
      done();
    });
  },
  close(widget, done) {
    if (App.isAndroid) widget.classList.add('overlay-hiding');
    widget.classList.remove(OPENED);
    return afterTransition(widget, () => {
      widget.classList.remove(...OVERLAY_CLASSES);
      done();
    });
  },
};

const drawers = new WeakMap<HTMLElement, Drawer>();
let createDrawer: ((widget: HTMLElement) => Drawer) | undefined;

/** Only the iOS app has drawers. */
export async function loadDrawer(): Promise<void> {
  const { Drawer } = await import('./drawer');
  createDrawer = (widget) => new Drawer(widget);
}

/** A panel that the finger may push away again. */
const drawer: OverlayTransition = {
  open(widget, done, onSwipedAway) {
    const panel = drawers.get(widget) ?? createDrawer?.(widget);
    if (!panel) return css.open(widget, done, onSwipedAway);
    drawers.set(widget, panel);
    panel.onSwipedAway = onSwipedAway;
    widget.classList.add(OPENED);
    return panel.slideIn(() => {
      widget.classList.add('after-show-overlay');
      done();
    });
  },
  close(widget, done) {
    const panel = drawers.get(widget);
    if (!panel) return css.close(widget, done);
    return panel.slideOut(() => {
      widget.classList.remove(...OVERLAY_CLASSES);
      done();
    });
  },
};

export function transitionOf(widget: HTMLElement, skip = false): OverlayTransition {
  const { classList } = widget;
  if (skip || classList.contains('skip-transition')) return none;
  if (classList.contains('slide-right')) return App.isIOS ? drawer : css;
  return classList.contains('slide-bottom') || classList.contains('scale') ? css : none;
}

/**
 * Children send their own "transitionend" through the element, and without a transition (reduced motion, a
 * hidden tab) none ever comes: the longest duration that the style sheet names ends the wait as well.
 */
function afterTransition(element: HTMLElement, done: () => void): Finish {
  const { transitionDuration, transitionDelay } = getComputedStyle(element);
  const end = (event?: Event) => {
    if (event && event.target !== element) return;
    clearTimeout(timer);
    element.removeEventListener('transitionend', end);
    done();
  };
  const timer = setTimeout(end, longest(transitionDuration) + longest(transitionDelay) + 50);
  element.addEventListener('transitionend', end);
  return end;
}

function longest(durations: string): number {
  return Math.max(0, ...durations.split(',').map((text) => Number.parseFloat(text) * 1000 || 0));
}
