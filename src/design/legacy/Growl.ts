import { we } from '@/core/device';
import { type ErrorRecord, i18n } from '@/core/i18n';
import { register, tryReach } from '@/core/registry';
import { stripTags } from '@/core/text/html-text';
import { openLink } from '@/core/ui/open-link';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';

export interface GrowlOptions {
  /** Class words of the notice: "error", "success", "warning", "light with-loader". */
  type?: string;
  hideOnClick?: boolean;
  /** Stays until it is clicked or a newer notice comes. */
  sticky?: boolean;
  /** In milliseconds; long texts stay longer. */
  duration?: number;
  callback?: () => void;
  hideExisting?: boolean;
  role?: string;
  ariaLive?: string;
  immediateContent?: boolean;
}

export type GrowlMessage = string | ErrorRecord | null | undefined;

const DEFAULT_DURATION = 5000;
/** The least time (ms) for texts longer than a number of characters. */
const READING_TIMES: Array<[characters: number, duration: number]> = [
  [175, 12_500],
  [150, 10_000],
  [110, 7500],
];
const FADE_TIME = 300;
const GAP = 8;
const COVERS = '.dialog.show, [data-floating-ui-portal]';
/** Screen readers announce what changes in a live region, so the region has to stand there first. */
const CONTENT_DELAY = 100;

const notices = new Map<number, Notice>();
let nextId = 0;

/**
 * Shows a short text, or the text of an error record, over the page for some seconds. Answers the notice's element, for
 * those who put more into it or take it away.
 */
export function showGrowl(message: string | ErrorRecord, options?: GrowlOptions): HTMLElement;
export function showGrowl(message: unknown, options?: GrowlOptions): HTMLElement | undefined;
export function showGrowl(message: unknown, options: GrowlOptions = {}): HTMLElement | undefined {
  return message ? new Notice(message as string | ErrorRecord, options).show() : undefined;
}

/** What the notices told is settled. */
export function hideGrowls(): void {
  for (const notice of [...notices.values()]) notice.hide();
}

/** Takes one notice away, by its element. */
export function hideGrowl(element: HTMLElement): void {
  for (const notice of [...notices.values()]) if (notice.el === element) notice.hide();
}

interface GrowlConstructor {
  new (message: GrowlMessage, options?: GrowlOptions): HTMLElement;
}

/** As scripts call it: `new Growl(…)`. */
export const Growl = register('we.ui.widget.Growl', function Growl(
  message: GrowlMessage,
  options?: GrowlOptions,
) {
  return showGrowl(message, options);
} as unknown as GrowlConstructor);

export default Growl;

class Notice {
  readonly id = nextId++;
  readonly message: string;
  readonly options: ReturnType<typeof fillDefaults>;
  el?: HTMLElement;
  timer?: ReturnType<typeof setTimeout>;

  constructor(message: Exclude<GrowlMessage, null | undefined>, options: GrowlOptions) {
    this.options = fillDefaults(options);
    if (typeof message === 'object' && message.afterAppResume) this.options.type = 'warning';
    this.message = typeof message === 'object' ? i18n.getErrorMessage(message) : message;
    this.options.duration = Math.max(this.options.duration, readingTime(this.message));
    if (this.options.hideExisting) hideGrowls();
    notices.set(this.id, this);
  }

  show(): HTMLElement {
    const { type, hideOnClick, role, ariaLive, immediateContent, sticky, duration } = this.options;
    const element = DomUtil.createEl('div', `growl ${type}${hideOnClick ? ' clickable' : ''}`, null, {
      role,
      'aria-atomic': 'true',
      'aria-live': ariaLive,
      tabindex: hideOnClick ? 0 : undefined,
    });
    this.el = element;
    container(this.options).append(element);

    // Callers may have put a loader into the element by then.
    const fill = () => {
      element.insertAdjacentHTML('afterbegin', sanitize(this.message));
      this.#moveBelowOthers(element);
    };
    if (immediateContent) fill();
    else setTimeout(fill, CONTENT_DELAY);

    element.getBoundingClientRect();
    element.style.opacity = '1';
    if (!sticky) this.timer = setTimeout(() => this.hide(), duration);
    element.addEventListener('click', (event) => this._onClick(event));
    element.addEventListener('keydown', (event) => {
      if (hideOnClick && event.target === element && ['Enter', ' ', 'Escape'].includes(event.key))
        this.hide();
    });
    return element;
  }

  hide(): void {
    if (!notices.delete(this.id)) return;
    clearTimeout(this.timer);
    if (this.el) this.el.style.opacity = '';
    setTimeout(() => this._callback(), FADE_TIME);
  }

  _onClick(event: MouseEvent): void {
    const target = event.target as Element;
    if (target.closest('.legal-link')) {
      openLink({ animation: 'slide-bottom', useDefault: !we.native, iosNavbar: false }, event);
    }
    if (this.options.hideOnClick && !target.closest('a')) this.hide();
  }

  #moveBelowOthers(element: HTMLElement): void {
    const others = [...notices.values()].flatMap(({ id, el }) => (el && id < this.id ? el : []));
    const bottom = Math.max(...others.map((other) => other.getBoundingClientRect().bottom));
    if (others.length > 0) element.style.top = `${bottom + GAP}px`;
  }

  _callback(): void {
    this.el?.remove();
    if (typeof this.options.callback === 'function') this.options.callback();
  }
}

/** Callers read the completed options from their own record. */
function fillDefaults(options: GrowlOptions) {
  const role = options.role ?? 'alert';
  return Object.assign(options, {
    type: options.type ?? 'error',
    hideOnClick: options.hideOnClick !== false,
    sticky: Boolean(options.sticky),
    duration: options.duration || DEFAULT_DURATION,
    hideExisting: options.hideExisting !== false,
    role,
    ariaLive: options.ariaLive ?? (role === 'alert' ? undefined : 'assertive'),
    immediateContent: Boolean(options.immediateContent),
  });
}

function readingTime(message: string): number {
  const { length } = stripTags(message);
  return READING_TIMES.find(([characters]) => length > characters)?.[1] ?? 0;
}

/**
 * On phones a notice belongs to its page and leaves with it, unless a dialog or a sheet hides the page. A success
 * stays, as its page is often closing, and so does what only its caller takes away.
 */
function container({ type, hideOnClick }: Notice['options']): HTMLElement {
  const outlivesPage = type === 'success' || !hideOnClick;
  const belongsToPage = we.mobile && !we.minimalUI && !outlivesPage && !document.querySelector(COVERS);
  const page = belongsToPage ? tryReach('NavigationMgr')?.getPage() : null;
  return page?.widget ?? document.body;
}
