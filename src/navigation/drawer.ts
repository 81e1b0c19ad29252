const DURATION = 300;
const EASING = 'cubic-bezier(.1, .5, .1, 1)';
/** A drag counts as one once it has moved this far; faster than this (pixels a millisecond) it is a flick. */
const THRESHOLD = 8;
const FLICK = 0.5;

interface Drag {
  /** Whether a drag that moves so far (pixels to the right) is meant for this. */
  begins(x: number): boolean;
  moves(x: number): void;
  ends(x: number, isFlick: boolean): void;
}

/** Follows a finger that moves sideways over an element, until the returned function is called. */
export function followDrags(handle: HTMLElement, { begins, moves, ends }: Drag): () => void {
  const follow = (down: PointerEvent) => {
    // What scrolls sideways by itself, such as a wide table, is marked.
    const isIgnored = (down.target as Element).closest('[data-snap-ignore="true"]');
    if (!down.isPrimary || down.pointerType === 'mouse' || isIgnored) return;
    let isDrag = false;
    const stop = new AbortController();
    const options = { signal: stop.signal };

    const move = (event: PointerEvent) => {
      const x = event.clientX - down.clientX;
      const isVertical = Math.abs(event.clientY - down.clientY) > THRESHOLD;
      const isSideways = Math.abs(x) > THRESHOLD;
      // Scrolling the page, and drags the other way, belong to the content.
      if (!isDrag && (isVertical || (isSideways && !begins(x)))) return stop.abort();
      isDrag ||= isSideways;
      if (isDrag) moves(x);
    };

    const end = (event: PointerEvent) => {
      stop.abort();
      if (!isDrag) return;
      const x = event.clientX - down.clientX;
      const isFlick = Math.abs(x) / (event.timeStamp - down.timeStamp) > FLICK;
      // A cancelled drag goes back to where it began.
      if (event.type === 'pointerup') ends(x, isFlick);
      else ends(0, false);
    };

    window.addEventListener('pointermove', move, options);
    window.addEventListener('pointerup', end, options);
    window.addEventListener('pointercancel', end, options);
  };
  handle.addEventListener('pointerdown', follow);
  return () => handle.removeEventListener('pointerdown', follow);
}

/** Moves an element sideways. At rest it carries no transform, so that fixed elements inside it stay fixed. */
export function slide(element: HTMLElement, from: number, to: number): Animation {
  const calm = matchMedia('(prefers-reduced-motion: reduce)').matches;
  element.style.transform = to === 0 ? '' : at(to);
  return element.animate([{ transform: at(from) }, { transform: at(to) }], {
    duration: calm ? 0 : DURATION,
    easing: EASING,
  });
}

/**
 * Slides a panel in from the right edge. Once open, a finger can push it back to the right; the panel's owner
 * then closes it.
 */
export class Drawer {
  onSwipedAway: () => void = () => {};
  #animation?: Animation;
  /** How far the finger has pushed the panel away. */
  #offset = 0;

  constructor(private readonly panel: HTMLElement) {
    // The panel has to keep up with the finger.
    panel.style.transition = 'none';
    followDrags(panel, {
      begins: (x) => x > 0 && this.#animation?.playState !== 'running',
      moves: (x) => {
        this.#offset = Math.max(0, x);
        panel.style.transform = at(this.#offset);
      },
      ends: (x, isFlick) => {
        if (x > 0 && (isFlick || x > panel.clientWidth / 2)) this.onSwipedAway();
        // The owner may keep the page, for example while it holds unsaved changes.
        if (this.#offset > 0) this.#slide(this.#offset, 0, () => {});
      },
    });
  }

  /** Answers how to end the move before its time. */
  slideIn(done: () => void): () => void {
    return this.#slide(this.#width, 0, done);
  }

  /** From wherever the panel is: a finger may have pushed it, or it may still be on its way in. */
  slideOut(done: () => void): () => void {
    const { m41: position } = new DOMMatrix(getComputedStyle(this.panel).transform);
    return this.#slide(position, this.#width, done);
  }

  get #width(): number {
    return this.panel.clientWidth || window.innerWidth;
  }

  #slide(from: number, to: number, done: () => void): () => void {
    this.#animation?.cancel();
    this.#offset = 0;
    const animation = slide(this.panel, from, to);
    this.#animation = animation;
    animation.onfinish = done;
    return () => {
      animation.onfinish = null;
      done();
    };
  }
}

export const at = (x: number): string => `translate3d(${x}px, 0, 0)`;
