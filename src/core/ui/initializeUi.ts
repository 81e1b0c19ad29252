import { App } from '../app';
import { we } from '../device';
import { FlagMgr } from '../flags';
import { load } from '../on-demand';
import { tryReach } from '../registry';
import { AppStorage, StorageKey } from '../storage';
import { DomUtil } from '../util/dom';
import { linkPatterns } from '../util/link-patterns';
import { blur } from './forms';
import { openPhotoViewer } from './state';

const PRESS_DELAY = 50;
const RELEASE_DELAY = 10;
/** A second click that comes sooner after a tap was never meant. */
const GHOST_TIME = 500;

/** Prepares the page for the device it runs on. Called once, when the client starts. */
export function initializeUi(): void {
  const root = document.documentElement;
  if (App.isWhitelabelApp) root.classList.add('whitelabel-app');
  restoreDocumentClasses();
  if (we.touch) followTouches();
  void load('growl');
}

/** Classes that a host gives the document outlive a reload and the way through a sign-in page. */
function restoreDocumentClasses(): void {
  const parameter = App.urlParameters.classes;
  const classes = parameter ? parameter.split(',') : storedClasses();
  if (classes.length === 0) return;
  const names = classes.map((name) => String(name).replace(linkPatterns.CLASS_NAME_FILTER, ''));
  document.documentElement.classList.add(...names.filter(Boolean));
  we._classes = classes;
  AppStorage.setItem(StorageKey.Classes, null);
}

export function keepDocumentClasses(): void {
  // Written as text within text, as other versions of the client read them.
  if (we._classes) AppStorage.setItem(StorageKey.Classes, JSON.stringify(we._classes));
}

/** The list, or its JSON as a text. */
function storedClasses(): unknown[] {
  try {
    const stored = AppStorage.getItem(StorageKey.Classes);
    const list = typeof stored === 'string' ? JSON.parse(stored) : stored;
    return Array.isArray(list) ? list : [];
  } catch {
    return [];
  }
}

function followTouches(): void {
  _activateFocusState();
  // Without double taps to wait for, a tap is a click at once.
  document.body.style.touchAction = 'manipulation';
  if (App.isAndroid) dropGhostClicks();
  if (App.isAndroid && App.isNative && App.isCompact) {
    for (const type of ['fullscreenchange', 'webkitfullscreenchange']) {
      document.addEventListener(type, (event) => {
        const hasPage = App.isInPublicSimulationMode || tryReach('we.authMgr')?.hasUser();
        if (hasPage) _handleFullscreenChange(document, event);
      });
    }
  }
  if (App.isIOS) window.addEventListener('orientationchange', fitToOrientation);
  if (we.os === 'ios' && App.isWeb) {
    const closeKeyboard = () => {
      if (FlagMgr.has('MOBILE_TOOLBAR_VISIBILITY')) blur();
    };
    document.body.addEventListener('touchstart', closeKeyboard, { passive: true });
  }
  const ignoringDrags = '[data-snap-ignore-onfocus]:is(input, textarea)';
  DomUtil.on(document.body, 'focusin', ignoringDrags, (event) =>
    (event.target as Element).setAttribute('data-snap-ignore', 'true'),
  );
  DomUtil.on(document.body, 'focusout', ignoringDrags, (event) =>
    (event.target as Element).removeAttribute('data-snap-ignore'),
  );
}

/** Shows pressed buttons as such, unless the press is the beginning of a scroll. */
export function _activateFocusState(): void {
  let pressed: { element: HTMLElement; timer: ReturnType<typeof setTimeout> } | undefined;
  DomUtil.on(document.body, 'pointerdown', 'button, .clickable', function () {
    pressed ??= { element: this, timer: setTimeout(() => this.classList.add('active'), PRESS_DELAY) };
  });
  const release = () => {
    if (!pressed) return;
    const { element, timer } = pressed;
    pressed = undefined;
    clearTimeout(timer);
    setTimeout(() => element.classList.remove('active'), RELEASE_DELAY);
  };
  for (const type of ['pointermove', 'pointerup', 'pointercancel', 'lostpointercapture']) {
    document.body.addEventListener(type, release, true);
  }
}

/** Android sends the click of a tap again when another button has appeared under the finger. */
function dropGhostClicks(): void {
  let touch: Event | undefined;
  let lastClickAt = performance.now();
  const drop = (event: Event) => {
    event.stopImmediatePropagation();
    event.preventDefault();
  };
  document.addEventListener(
    'touchstart',
    (event) => {
      touch = event;
    },
    { capture: true, passive: true },
  );
  document.addEventListener(
    'click',
    (event) => {
      const [clicked, touched] = [event.target, touch?.target] as Array<Element | null | undefined>;
      const isOther = clicked !== touched && clicked?.nodeName === touched?.nodeName;
      if (touch && isOther && event.timeStamp - touch.timeStamp < GHOST_TIME) return drop(event);
      const isOldAndroid = document.documentElement.classList.contains('android-old');
      if (isOldAndroid && we.browser !== 'moz' && event.timeStamp - lastClickAt < GHOST_TIME)
        return drop(event);
      lastClickAt = event.timeStamp;
    },
    true,
  );
}

function fitToOrientation(): void {
  tryReach('NavigationMgr')?.updateSnapOverlayTransformation();
  const updateViewer = () => openPhotoViewer()?.updateSize();
  setTimeout(updateViewer, 200);
  if (App.isNative && !App.isCompact) setTimeout(updateViewer, 1000);
}

/** Films may turn with the device, the app itself stays upright. */
export function _handleFullscreenChange(page: Document | null | undefined, event: Event): void {
  if ((event.target as Element | null)?.nodeName === 'IFRAME') return;
  const shown = (page ?? document) as Document & { webkitFullscreenElement?: Element | null };
  const isFullscreen = Boolean(shown.fullscreenElement ?? shown.webkitFullscreenElement);
  void load('bridge').then(({ bridge }) =>
    isFullscreen ? bridge.allowAnyOrientation() : bridge.forcePortrait(),
  );
}
