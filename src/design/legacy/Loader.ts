import { Spinner, type SpinnerOptions } from 'spin.js';
import { we } from '@/core/device';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system/classes';

export interface LoaderOptions {
  /** Covers the page. */
  blocking?: boolean;
  parent?: Element | null;
  /** Told to screen readers while the loader shows. */
  message?: string;
  cssClass?: string;
  callback?: () => void;
}

export interface SpinOptions extends SpinnerOptions {
  hwaccel?: boolean;
  useCssAnimations?: boolean;
}

/** The last time that somebody had to wait. A loader that comes right after another goes on with it. */
const wait = { since: 0, until: 0 };
const PAUSE = 100;

/** The spinner of the older core: shows itself when created, until `hide`. */
export class Loader {
  readonly options: LoaderOptions;
  readonly spinOptions: SpinOptions;
  loader: Spinner | null = null;
  wrapper: HTMLElement | null = null;

  constructor(options: LoaderOptions = {}, spinOptions: SpinOptions = {}) {
    const blocking = options.blocking === true;
    this.options = Object.assign(options, {
      blocking,
      parent: (!blocking && options.parent) || document.body,
      message: options.message ?? '',
      cssClass: options.cssClass ?? '',
    });
    const inOffice = !we.mobile && ['admin', 'control'].includes(we.component);
    this.spinOptions = Object.assign(spinOptions, {
      className: 'loader',
      color: '#888',
      speed: 1.2,
      width: 2,
      radius: 5,
      length: 4,
      lines: 11,
      ...(inOffice && { zIndex: 'initial' }),
      ...definedOnly(spinOptions),
      hwaccel: spinOptions.hwaccel !== false,
    });
    this.show();
  }

  show(): void {
    const { blocking, parent, message, cssClass } = this.options;
    this.loader = new Spinner(this.spinOptions).spin();
    const classes = cx('loader-wrapper', cssClass, blocking && 'blocking');
    this.wrapper = DomUtil.createEl('div', classes);
    const now = performance.now();
    if (now - wait.until > PAUSE) wait.since = now;
    this.wrapper.style.animationDelay = `${wait.since - now}ms`;
    const drawing = this.loader.el as HTMLElement;
    // A progress bar without a name and value tells nothing; the message does.
    drawing.removeAttribute('role');
    drawing.setAttribute('aria-hidden', 'true');
    if (we.platform === 'android' && document.documentElement.classList.contains('android-old')) {
      for (const line of drawing.children) line.append('.');
    }
    this.wrapper.append(drawing);
    parent?.append(this.wrapper);
    if (message) {
      DomUtil.createEl(
        'p',
        'sr-only',
        message,
        { role: 'status', 'aria-live': 'polite', 'aria-atomic': 'true' },
        this.wrapper,
      );
    }
  }

  /** Shows the loader in another place; callers also move its wrapper themselves. */
  showOrAdd(parent?: Element | null): void {
    if (!parent) return;
    if (!this.loader) {
      this.options.parent = parent;
      this.show();
    }
    if (!this.wrapper) return;
    if (!this.wrapper.hasChildNodes() && this.loader?.el) this.wrapper.append(this.loader.el);
    parent.append(this.wrapper);
  }

  hide(): void {
    if (!this.loader) return;
    this.loader.stop();
    this.loader = null;
    wait.until = performance.now();
    this.wrapper?.remove();
    if (typeof this.options.callback === 'function') this.options.callback();
  }

  /** The lines are styled one by one, so the drawing itself carries the style. */
  getStyleEl(): HTMLElement | undefined {
    return this.loader?.el;
  }
}

export default Loader;

function definedOnly(options: SpinOptions): SpinOptions {
  return Object.fromEntries(Object.entries(options).filter(([, value]) => value !== undefined));
}
