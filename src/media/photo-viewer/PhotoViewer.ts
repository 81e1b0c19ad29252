import PhotoSwipe, { type UIElementData } from 'photoswipe';
import 'photoswipe/photoswipe.css';
import { App } from '@/core/app';
import { FocusMgr, type FocusTrap } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { mediaAddress } from '@/core/ui/picture-elements';
import { openPhotoViewer } from '@/core/ui/state';
import { OUTSIDE_RULES, sanitize } from '@/core/util/html';
import { bridge, type ImageRecord } from '@/native/bridge';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import './photoViewer.css';

export interface PhotoViewerItem extends ImageRecord {
  alt?: string;
}

interface PhotoViewerOptions {
  /** The picture to begin with. */
  index?: number;
  onClose?: () => void;
}

const RESIZE_DELAY = 100;
const FULLSCREEN_ICONS = {
  enter: 'M8 12V8h4M20 8h4v4M24 20v4h-4M12 24H8v-4',
  exit: 'M12 8v4H8M24 12h-4V8M20 24v-4h4M8 20h4v4',
};

/** Pictures one at a time over the whole page. Only one viewer is open, and it can be reached as a page global. */
export class PhotoViewer {
  #items: PhotoViewerItem[];
  #options: PhotoViewerOptions;
  #focused: Element | null = null;
  #trap?: FocusTrap;

  constructor(items?: PhotoViewerItem[] | null, options: PhotoViewerOptions = {}) {
    this.#items = items ?? [];
    this.#options = options;
    if (this.#items.length > 0 && !openPhotoViewer()) this.show();
  }

  show(): void {
    const isCalm = window.matchMedia('(prefers-reduced-motion: reduce)').matches;
    const viewer = new Lightbox({
      dataSource: this.#items.map(({ src, w, h, title, alt }) => ({
        src: mediaAddress(src),
        width: w,
        height: h,
        title,
        alt,
      })),
      index: this.#options.index ?? 0,
      loop: true,
      bgOpacity: 1,
      closeOnVerticalDrag: App.isTouchDevice,
      showHideAnimationType: isCalm ? 'none' : 'fade',
      // Done below, the way dialogs and overlays do it.
      trapFocus: false,
      returnFocus: false,
      closeTitle: i18n.get('media.viewer.close'),
      zoomTitle: i18n.get('media.viewer.zoom'),
      arrowPrevTitle: i18n.get('media.viewer.previous'),
      arrowNextTitle: i18n.get('media.viewer.next'),
      errorMsg: i18n.get('media.viewer.error'),
    });
    viewer.on('uiRegister', () => {
      // Phones, and sites that show the client in a frame, may have none.
      if (document.fullscreenEnabled) viewer.ui?.registerElement(fullscreenButton);
      viewer.ui?.registerElement(caption);
    });
    viewer.on('destroy', () => this.destroy());
    setActiveViewer(viewer);
    viewer.init();
    viewer.element?.setAttribute('aria-label', i18n.get('media.viewer.title'));
    void makeRoom(viewer);
    if (viewer.element) this.#takeFocus(viewer.element);
    NavigationMgr.followLayers();
  }

  /** Runs when the viewer has closed, in whatever way. */
  destroy(): void {
    NavigationMgr._ariaShowTopMostOverlay();
    FocusMgr.untrapFocus(this.#trap);
    this.#options.onClose?.();
    setActiveViewer(undefined);
    this.#items = [];
    this.#options = {};
    void giveRoomBack();
    NavigationMgr.followLayers();
    const giveFocusBack = () => FocusMgr.attemptFocus(this.#focused);
    // Nothing else takes the focus as long as the pictures fill the screen.
    if (document.fullscreenElement) document.exitFullscreen().then(giveFocusBack, giveFocusBack);
    else giveFocusBack();
  }

  #takeFocus(element: HTMLElement): void {
    this.#focused = document.activeElement;
    NavigationMgr._ariaHideAllOverlays();
    this.#trap = FocusMgr.trapFocus(element);
    FocusMgr.focusFirstDescendant(element);
  }
}

/** Also closes when it is told to on its way in: Back must not be lost. */
class Lightbox extends PhotoSwipe {
  /** Until it has faded. */
  readonly closingTime = 1000;

  override close(): void {
    if (this.opener.isOpen) super.close();
    else this.on('openingAnimationEnd', () => super.close());
  }

  /** On the way in or out it would stop that for good. */
  override toggleZoom(): void {
    if (this.opener.isOpen) super.toggleZoom();
  }
}

function setActiveViewer(viewer?: PhotoSwipe): void {
  (window as { activePhotoViewer?: PhotoSwipe }).activePhotoViewer = viewer;
}

/** Pictures may turn with the phone, and have the place of the status bar. */
async function makeRoom(viewer: PhotoSwipe): Promise<void> {
  if (App.isNative && App.isCompact) await bridge.allowAnyOrientation();
  await bridge.setStatusBarVisible(false);
  if (App.isAndroid && App.isCompact) setTimeout(() => viewer.updateSize(), RESIZE_DELAY);
}

async function giveRoomBack(): Promise<void> {
  if (App.isNative && App.isCompact) await bridge.forcePortrait();
  await bridge.setStatusBarVisible(true);
}

const fullscreenButton: UIElementData = {
  name: 'fullscreen',
  className: 'pswp__button--fullscreen',
  order: 19,
  isButton: true,
  appendTo: 'bar',
  onInit: (button, viewer) => {
    showFullscreenState(button);
    // The keyboard leaves full screen, too.
    viewer.events.add(document, 'fullscreenchange', () => showFullscreenState(button));
  },
  onClick: (_event, _button, viewer) => {
    const change = document.fullscreenElement
      ? document.exitFullscreen()
      : viewer.element?.requestFullscreen();
    // A device may refuse; the pictures stay as large as the window then.
    change?.catch(() => {});
  },
};

function showFullscreenState(button: HTMLElement): void {
  const action = document.fullscreenElement ? 'exit' : 'enter';
  const label = i18n.get(`media.viewer.fullscreen.${action}`);
  button.title = label;
  button.setAttribute('aria-label', label);
  const path = `d="${FULLSCREEN_ICONS[action]}"`;
  button.innerHTML = `<svg class="pswp__icn" aria-hidden="true" viewBox="0 0 32 32" width="32" height="32"><path class="pswp__icn-shadow" ${path}/><path ${path}/></svg>`;
}

const caption: UIElementData = {
  name: 'caption',
  className: 'pswp__caption',
  order: 21,
  appendTo: 'root',
  onInit: (element, viewer) => {
    viewer.on('change', () => {
      const title: unknown = viewer.currSlide?.data.title;
      const text = document.createElement('span');
      // Names, and titles of posts: whoever wrote them has no use for styles and blocks over the whole page.
      text.innerHTML = sanitize(title, OUTSIDE_RULES).trim();
      element.replaceChildren(...(text.innerHTML ? [text] : []));
    });
  },
};
