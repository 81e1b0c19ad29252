import { App } from './app';
import { FlagMgr } from './flags';
import { DomUtil } from './util/dom';

/** Keeps the keyboard focus inside a container; see `trapFocus`. */
export interface FocusTrap {
  el: HTMLElement;
  lastFocused: Element | null;
  handler: (event: FocusEvent) => void;
  sentinels: HTMLElement[];
}

/** Clicks inside elements of this class are cancelled. */
export const PREVENT_CLICKS_CLASS = 'prevent-clicks';
/** The rich-text editor opens its menus and dialogs at the end of the body, in an element of this class. */
const EDITOR_POPUPS_CLASS = 'rich-text-editor-popups';

const MOUSE_CLASS = 'using-mouse';
const SENTINEL_CLASS = 'focus-trap-sentinel';
const TRIGGER_KEYS = ['space', 'spacebar', ' ', 'enter'];
const BUTTON_ROLES = ['button', 'listitem', 'checkbox', 'option', 'tab'];
const OUTSIDE_TRAPS = [
  `.${EDITOR_POPUPS_CLASS}`,
  '.multi-language-chooser-add-remove-language-modal-open',
  // Menus and modals of the design system stand at the end of the body and hold the focus themselves.
  '[data-floating-ui-portal]',
].join(', ');

let ignoresFocusChanges = false;
let isMouseMode = true;
let hasGlobalListeners = false;
/** Newest first; only the newest listens. */
const traps: FocusTrap[] = [];

/** Makes the client usable with a keyboard and a screen reader. */
export const FocusMgr = {
  /** Names the element that gets the focus when its container is next rendered. */
  focusElementSelector: '',

  /** Style sheets and scripts of tenants ask for it. The client itself is the same for everybody. */
  get accessibilityModeEnabled(): boolean {
    return !App.isMobile || FlagMgr.hasOne(['ACCESSIBILITY', 'ACCESSIBILITY_V2']);
  },

  get ignoreFocusChanges(): boolean {
    return ignoresFocusChanges;
  },

  isMouseModeActive: (): boolean => isMouseMode,
  isKeyboardEvent,
  isTriggerKey,
  isKeyboardNavEvent,
  isKeyboardSubmitEvent,

  /** A click, or a key that counts as one. */
  isTriggerEvent(event?: unknown): boolean {
    return Boolean(event) && (!isKeyboardEvent(event) || isTriggerKey(event));
  },

  shouldActAsButton(element: Element): boolean {
    return BUTTON_ROLES.includes(element.getAttribute('role') ?? '');
  },

  cancelEventIfPrevented(event: Pick<Event, 'target' | 'stopPropagation' | 'preventDefault'>): boolean {
    if (!DomUtil.closest(event.target, `.${PREVENT_CLICKS_CLASS}`)) return false;
    event.stopPropagation();
    event.preventDefault();
    return true;
  },

  /** Tells mouse users from keyboard users, and lets elements that look like buttons react to their keys. */
  setupGlobalListeners(): void {
    if (hasGlobalListeners) return;
    document.body.classList.add(MOUSE_CLASS);
    hasGlobalListeners = true;
    document.body.addEventListener('mousedown', () => setMouseMode(true));
    document.body.addEventListener('keyup', (event) => {
      if (isKeyboardNavEvent(event)) setMouseMode(false);
    });
    document.addEventListener('keydown', (event) => {
      const { target } = event;
      // An element that has acted on the key itself has prevented its default action.
      if (event.defaultPrevented || !isKeyboardSubmitEvent(event)) return;
      if (!(target instanceof Element) || !FocusMgr.shouldActAsButton(target)) return;
      event.preventDefault();
      target.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true, view: window }));
    });
  },

  isFocusable,
  attemptFocus,

  focusFirstDescendant(container: Node, force = false): boolean {
    for (const child of container.childNodes) {
      if (attemptFocus(child, force) || FocusMgr.focusFirstDescendant(child, force)) return true;
    }
    return false;
  },

  focusLastDescendant(container: Node, force = false): boolean {
    for (const child of [...container.childNodes].reverse()) {
      if (attemptFocus(child, force) || FocusMgr.focusLastDescendant(child, force)) return true;
    }
    return false;
  },

  focusHeader(element?: Element | null): void {
    if (element && App.isIOS) FocusMgr.focusFirstDescendant(element);
  },

  restoreFocusElement(container: ParentNode): void {
    if (!FocusMgr.focusElementSelector) return;
    container.querySelector<HTMLElement>(FocusMgr.focusElementSelector)?.focus();
    FocusMgr.focusElementSelector = '';
  },

  hideFromScreenreader(element: Element): void {
    element.setAttribute('aria-hidden', 'true');
    element.setAttribute('tabindex', '-1');
  },

  showToScreenreader(element: Element, focusable = false): void {
    element.removeAttribute('aria-hidden');
    if (focusable) element.setAttribute('tabindex', '0');
    else element.removeAttribute('tabindex');
  },

  /** Dialogs and overlays hold the focus; the trap of the newest one counts. */
  trapFocus(container: HTMLElement, force = false): FocusTrap {
    const sentinels = [createSentinel(), createSentinel()];
    container.prepend(sentinels[0] as HTMLElement);
    container.append(sentinels[1] as HTMLElement);
    const trap: FocusTrap = {
      el: container,
      lastFocused: document.activeElement,
      handler: (event) => holdFocus(trap, event, force),
      sentinels,
    };
    FocusMgr.suspendTrap();
    traps.unshift(trap);
    listen(trap);
    return trap;
  },

  untrapFocus(trap?: FocusTrap | null): void {
    if (!trap) return;
    release(trap);
    if (!traps.includes(trap)) return;
    const [newest] = traps;
    const remaining = traps.filter((other) => other !== trap && other.el.isConnected);
    for (const ended of traps) if (!remaining.includes(ended)) release(ended);
    traps.splice(0, traps.length, ...remaining);
    if (trap === newest) FocusMgr.resumeTrap();
    else if (traps[0] && traps[0] !== newest) listen(traps[0]);
  },

  /** Lets the focus leave the newest trap, for editors whose own pop-ups open outside it. */
  suspendTrap(): void {
    if (traps[0]) document.removeEventListener('focus', traps[0].handler, true);
  },

  resumeTrap(): void {
    const newest = traps[0];
    if (!newest) return;
    listen(newest);
    // Somebody may have led the focus back already.
    const focused = document.activeElement;
    if (focused !== newest.el && newest.el.contains(focused)) newest.lastFocused = focused;
    const target = newest.lastFocused?.isConnected ? newest.lastFocused : newest.el;
    (target as HTMLElement).focus({ preventScroll: true });
  },
};

function isKeyboardEvent(event: unknown): event is KeyboardEvent {
  return typeof (event as KeyboardEvent | null | undefined)?.key === 'string';
}

function isTriggerKey(event: { key: string }): boolean {
  return TRIGGER_KEYS.includes(event.key.toLowerCase());
}

function isKeyboardSubmitEvent(event: unknown): boolean {
  return isKeyboardEvent(event) && isTriggerKey(event);
}

function isKeyboardNavEvent(event: { code?: string; key?: string }): boolean {
  return event.code === 'Tab' || event.key === 'Tab';
}

function setMouseMode(on: boolean): void {
  isMouseMode = on;
  document.body.classList.toggle(MOUSE_CLASS, on);
}

function isFocusable(element: unknown): boolean {
  if (!(element instanceof HTMLElement)) return false;
  if (element.tabIndex > 0 || (element.tabIndex === 0 && element.hasAttribute('tabindex'))) return true;
  const role = element.getAttribute('role') ?? '';
  const isEnabled = !(element as HTMLButtonElement).disabled;
  if (element instanceof HTMLAnchorElement) return Boolean(element.href) && element.rel !== 'ignore';
  if (element instanceof HTMLInputElement || role === 'input') {
    return isEnabled && !['hidden', 'file'].includes((element as HTMLInputElement).type);
  }
  const isControl = element.matches('button, select, textarea');
  return isEnabled && (isControl || ['button', 'select', 'textbox'].includes(role));
}

/** Focuses an element that can take the focus, or with `force` any element; answers whether it has it now. */
function attemptFocus(node: unknown, force = false): boolean {
  if (!(node instanceof HTMLElement) || node.classList.contains(SENTINEL_CLASS)) return false;
  if (!force && !isFocusable(node)) return false;
  ignoresFocusChanges = true;
  const takesFocus = node.matches(
    'button, a[href], input:enabled:not([type="hidden"]), select, textarea, [tabindex]',
  );
  if (!takesFocus) node.tabIndex = -1;
  node.focus();
  ignoresFocusChanges = false;
  return document.activeElement === node;
}

function createSentinel(): HTMLElement {
  return DomUtil.createEl('div', `${SENTINEL_CLASS} sr-only`, null, { tabindex: 0, 'aria-hidden': true });
}

function listen(trap: FocusTrap): void {
  document.addEventListener('focus', trap.handler, true);
}

function release(trap: FocusTrap): void {
  document.removeEventListener('focus', trap.handler, true);
  for (const sentinel of trap.sentinels) sentinel.remove();
}

function holdFocus(trap: FocusTrap, { target }: FocusEvent, force: boolean): void {
  if (ignoresFocusChanges || !(target instanceof Element) || target.closest(OUTSIDE_TRAPS)) return;
  const [leading, trailing] = trap.sentinels;
  if (trap.el.contains(target) && target !== leading && target !== trailing) {
    trap.lastFocused = target;
    return;
  }
  if (target.classList.contains('dialog-inner')) return;
  const wasInside = trap.lastFocused !== trap.el && trap.el.contains(trap.lastFocused);
  // From elsewhere, and from the container itself, the first step leads in, not back.
  if (target === leading && wasInside) FocusMgr.focusLastDescendant(trap.el, force);
  else FocusMgr.focusFirstDescendant(trap.el, force);
  const isWhereItWas = target !== trailing && document.activeElement === trap.lastFocused;
  if (isWhereItWas) FocusMgr.focusLastDescendant(trap.el, force);
  trap.lastFocused = document.activeElement;
}
