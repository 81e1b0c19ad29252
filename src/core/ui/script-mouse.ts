import { Emitter } from '@/core/emitter';
import { register } from '@/core/registry';

interface WatchOptions {
  /** How near (px) an end has to be. */
  threshold?: number;
}

interface WatchEvents {
  scrollstart: [event: Event];
  scrollend: [event: Event];
}

const PAUSE = 50;
const SHARE_OF_HEIGHT = 0.45;

/** Tells when the start or the end of what scrolls comes near. Without an element it follows the window. */
export class ScrollWatcher extends Emitter<WatchEvents> {
  readonly threshold: number;
  #isGlobal: boolean;
  #checkedAt = Number.NEGATIVE_INFINITY;
  #delayed?: ReturnType<typeof setTimeout>;

  constructor(
    readonly context: Element = document.documentElement,
    { threshold }: WatchOptions = {},
  ) {
    super();
    if (!(context instanceof Element)) throw new TypeError('Context MUST be an instance of Element');
    this.#isGlobal = context === document.documentElement;
    this.threshold = threshold ?? context.clientHeight * SHARE_OF_HEIGHT;
    const scroller = this.#isGlobal ? window : context;
    scroller.addEventListener('scroll', this.check, true);
    window.addEventListener('resize', this.check, true);
  }

  /** At most one look in 50 ms, and one after the last event. */
  check = (event: Event): void => {
    clearTimeout(this.#delayed);
    if (performance.now() - this.#checkedAt < PAUSE) {
      this.#delayed = setTimeout(() => this.check(event), PAUSE);
      return;
    }
    this.#checkedAt = performance.now();
    const { scrollHeight, clientHeight } = this.context;
    const offset = this.context.scrollTop || (this.#isGlobal ? window.scrollY : 0);
    if (scrollHeight - offset - clientHeight <= this.threshold) this.emitAsync('scrollend', event);
    if (offset <= this.threshold) this.emitAsync('scrollstart', event);
  };
}

/** Older callers may leave "new" out. */
function createWatcher(context?: Element, options?: WatchOptions): ScrollWatcher {
  return new ScrollWatcher(context, options);
}

register('we.util.Mouse', Object.assign(createWatcher, { global: null }));
