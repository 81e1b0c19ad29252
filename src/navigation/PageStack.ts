import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { load } from '@/core/on-demand';
import { tryReach } from '@/core/registry';
import { blur } from '@/core/ui/forms';
import { isOnTop } from '@/core/ui/layers';
import { scrollToTop } from '@/core/ui/scroll';
import { getTopMostDialog, openDialogs } from '@/design/legacy/openDialogs';
import type { confirmChangeDiscard } from './confirmDiscard';
import type { Sidebar } from './frame';
import { browserHistory } from './history';
import { stripDialogAndPhoto, TRAILING_SLASHES } from './navigationUrlUtil';
import { transitionOf } from './overlayTransitions';
import { PageChrome } from './PageChrome';
import { scrollWindowTo } from './scrollWindowTo';
import { type NavigablePage, NavigationAbortError, type OverlayOptions } from './types';

/** Overlays kept alive on devices that run short of memory. */
const OVERLAY_LIMIT = 5;
const HOME_FOLDER_PAGES = ['feed', 'menuPage'];
const HOME_PLUGIN_PAGES = ['network', 'plugin', 'staticPage'];

interface Transition {
  method: 'showOverlay' | 'hideOverlay';
  page: NavigablePage;
  /** Brings the overlay at once to where it goes. */
  finish: () => void;
}

/** Keeps the pages and the overlays above them, and moves the focus along with them. */
export abstract class PageStack extends PageChrome {
  /** Everything shown, in the order it came; the last entry is on top. */
  history: NavigablePage[] = [];
  mainPage: NavigablePage | null = null;
  prevPage?: NavigablePage;
  /** The address path of the last shown page, on the desktop. */
  pageURL?: string;
  overlayContainer = document.body;
  overlayLimit = OVERLAY_LIMIT;
  /** The overlay that comes or goes at the moment; there is never more than one. */
  isTransitioning: Transition | null = null;
  /** On phones: how far the start page was scrolled when it was left. */
  homeScrollY = 0;
  #stopScrolling = () => {};
  /** What had the focus when an overlay came. */
  #openers = new WeakMap<NavigablePage, Element | null>();
  clientSidebar?: Sidebar;
  hasSidebar = false;

  async show(page: NavigablePage): Promise<void> {
    if (!page.isOverlay) return this.showPage(page);
    const top = this.getPage();
    // Two quick taps on a link ask for one page. Anything else comes, also while another overlay is opening.
    if (page.url && page.url === top?.url && page !== top) {
      page.dispose?.();
      return;
    }
    this.settleTransition();
    this.showOverlay(page);
  }

  async showPage(page: NavigablePage): Promise<void> {
    if (!page) return;
    const widget = page.widget ?? page.getWidget?.();
    if (App.isMobile && !(await this.#mayCover(page)))
      throw new NavigationAbortError('Something is not saved.');
    await this.hidePage(page);
    const previous = this.page;
    markMainRegion(page);
    if (widget) this.#placeWidget(page, widget);
    if (page !== previous) {
      // Overlays that stayed, such as a notice or unsaved changes, still lie above it.
      this.history.unshift(page);
      if (previous?.widget) previous.widget.style.display = 'none';
    }
    page.afterShow?.();
    this.prevPage = previous;
    this.page = page;
    this.showPageIdentifierToDocRootEl(this.getAllOverlays().at(-1) ?? page);
    this.mainPage = this.isMainPage(page) ? page : null;
    if (previous && AuthMgr.isClient()) this.#focusPage(page);
    // A link into the app opens its overlay first, and the page beneath follows.
    if (isOverlay(this.getPage())) this.#ariaHideBelowTopMost();
    this._refreshMainPageClass(this.mainPage !== null);
    if (!App.isMobile) {
      this.restoreScrollPosition();
      this.pageURL = stripDialogAndPhoto(location.pathname).replace(TRAILING_SLASHES, '').replace(/\/1$/, '');
    }
    updateStatusBar();
  }

  /** What would be lost with the page, or above it. On the desktop the editor is a dialog. */
  findChanged(): NavigablePage | undefined {
    const editor = tryReach('corvantel.ui.editor');
    return [...this.history, ...(editor ? [editor] : [])].findLast((page) => page.hasChanged?.());
  }

  confirmChangeDiscard = async (...answers: Parameters<typeof confirmChangeDiscard>): Promise<void> =>
    (await import('./confirmDiscard')).confirmChangeDiscard(...answers);

  /** What lies above the pages closes with the one beneath: nothing of that happens before somebody has agreed. */
  async #mayCover(page: NavigablePage): Promise<boolean> {
    const changed = this.findChanged();
    // What a link has opened stays, and gets its first page beneath it.
    if (!this.page || !changed || changed === page) return true;
    const isAgreed = await new Promise<boolean>((answer) => {
      void this.confirmChangeDiscard(
        () => answer(true),
        () => answer(false),
      );
    });
    if (isAgreed) changed._onClose?.(null, { skipTransition: true, isAgreed });
    return isAgreed;
  }

  /** Takes the current page away before another one is shown. */
  async hidePage(next: NavigablePage): Promise<void> {
    this.removeUniqueIdentifier();
    const { page } = this;
    if (page) {
      if (page === this.mainPage) this.homeScrollY = page.widget?.querySelector('.scrolling')?.scrollTop ?? 0;
      if (App.isMobile && this.hasSidebar) await this.#parkSidebar(next);
      if (App.isMobile) this.hideAllOverlays(null, { skipTransition: 'allExceptLast' });
      this.hideAllDialogs();
      if (next === page) return this.adjustBannerClass(page);
      if (!App.isMobile) page.header?.remove();
      detachPullToRefresh(page);
      page.dispose?.();
      if (AuthMgr.isAdminPanel()) this.docRootEl.classList.remove(`page-${page.id}`);
      this._removeFromHistory(page);
      if (!App.isMobile) {
        scrollToTop();
        blur();
      }
    }
    updateStatusBar();
  }

  /** Opens nothing while another overlay is opening. One that is closing makes room at once. */
  showOverlay(page: NavigablePage): void {
    if (!page || this.isTransitioning?.method === 'showOverlay') return;
    this.settleTransition();
    if (this.history.includes(page)) return;
    const widget = page.widget ?? page.getWidget?.();
    if (!widget) return;
    markMainRegion(page);
    this.showPageIdentifierToDocRootEl(page);
    widget.setAttribute('role', 'dialog');
    widget.setAttribute('aria-label', page.headerTitle || page._headerTitle || page.title || '');
    (page.scroller ?? page.content ?? widget).tabIndex = 0;
    this._refreshMainPageClass(page.isMainPage?.() === true, widget);

    this.#openers.set(page, document.activeElement);
    blur();
    const transition: Transition = { method: 'showOverlay', page, finish: () => {} };
    this.isTransitioning = transition;
    if (widget !== this.overlayContainer.lastElementChild) this.overlayContainer.append(widget);
    widget.style.display = '';
    widget.classList.add('overlay');
    // The browser has to know the closed state, or there is nothing to move from.
    widget.getBoundingClientRect();
    this._addToHistory(page);
    const arrive = () => {
      // First, so that the page may at once open or close something itself.
      this.#endTransition(widget);
      page.afterShow?.();
      if (this.#isSidebarOpen()) this.clientSidebar?.setVisibility(false);
      updateStatusBar();
      this.#focusPage(page);
      this.#ariaHideBelowTopMost();
    };
    transition.finish = transitionOf(widget).open(widget, arrive, () => page._onClose?.());
    this.emit('onOverlayOpened');
  }

  /** Nobody waits for a transition to go back: an overlay that is still sliding in turns round. */
  hideOverlay(page: NavigablePage | null | undefined, options: OverlayOptions = {}): void {
    if (!page || (this.isClosing(page) && !options.skipTransition)) return;
    this.settleTransition();
    if (!this.history.includes(page)) return;
    const widget = page.widget ?? page.getWidget?.();
    if (!widget) return;
    this.removeUniqueIdentifier();
    page.beforeClose?.();
    const overlays = this.getAllOverlays();
    showToAssistiveTechnology(overlays.at(-2)?.widget);
    blur();
    const transition: Transition = { method: 'hideOverlay', page, finish: () => {} };
    this.isTransitioning = transition;
    if (overlays.length === 1 && this.#isSidebarOpen()) {
      this.clientSidebar?.setVisibility(true);
      showToAssistiveTechnology(this.page?.widget);
    }
    const way = transitionOf(widget, Boolean(options.skipTransition || browserHistory.isStepShown));
    transition.finish = way.close(widget, () => this.#finishClosing(page, widget));
    if (App.isMobile && this.getAllOverlays().length <= 1) showToAssistiveTechnology(this.page?.widget);
    updateStatusBar();
  }

  #finishClosing(page: NavigablePage, widget: HTMLElement): void {
    this.#endTransition(widget);
    this._removeFromHistory(page);
    widget.style.display = 'none';
    page.afterClose?.();
    detachPullToRefresh(page);
    page.dispose?.();
    // An open dialog stands in the history, too, but is no page.
    const top = this.getAllOverlays().at(-1) ?? this.page;
    if (top) this.showPageIdentifierToDocRootEl(top);
    this._ariaShowTopMostOverlay();
    const opener = this.#openers.get(page);
    if (opener?.isConnected && isPlaceOpen()) FocusMgr.attemptFocus(opener);
    this.emit('onOverlayClosed');
  }

  /** Asks every overlay but the excepted ones to close; a page may refuse, for example over unsaved changes. */
  hideAllOverlays(except?: NavigablePage | NavigablePage[] | null, options: OverlayOptions = {}): void {
    const kept = [except ?? []].flat();
    const closing = this.getAllOverlays().filter((overlay) => overlay._onClose && !kept.includes(overlay));
    for (const overlay of closing) {
      const isAnimated = options.skipTransition === 'allExceptLast' && overlay === closing.at(-1);
      overlay._onClose?.(null, isAnimated ? {} : options);
    }
  }

  /** The document names what is on top. A page that loads beneath it, or for which it may not give way, is named later. */
  identifyPage(page: NavigablePage): void {
    const top = this.getAllOverlays().at(-1) ?? this.page ?? page;
    if (top === page) this.showPageIdentifierToDocRootEl(page);
  }

  hideTopMostOverlay(): void {
    this.hideOverlay(this.getAllOverlays().at(-1));
  }

  hideNotificationsOverlay(): void {
    const shown = this.getAllOverlays().find(
      ({ id, widget }) => id === 'notifications' && widget?.classList.contains('show-overlay'),
    );
    this.hideOverlay(shown, { skipTransition: true });
  }

  /** Cancels the open legacy dialogs, the newest first. */
  hideAllDialogs(options: { noAnimations?: boolean } = {}): void {
    for (const dialog of Object.values(openDialogs).reverse()) {
      if (options.noAnimations) dialog.options.noAnimations = true;
      // Their page goes: there is nothing left to ask.
      dialog.options.isFilledIn = undefined;
      dialog.cancel();
    }
  }

  /** What is on top and stays; on phones that is the open sidebar, unless an overlay covers it. */
  getPage(): NavigablePage | null {
    const top = this.history.findLast((page) => !this.isClosing(page)) ?? null;
    const isCovered = App.isMobile && this.hasSidebar && this.#isSidebarOpen() && !isOverlay(top);
    return isCovered ? (this.clientSidebar as Sidebar) : top;
  }

  /** What one is on. Open menus and dialogs stand in the history, too, and may close with the press that leads on. */
  getTopPage(): NavigablePage | undefined {
    return this.history.findLast((page) => page.id && !this.isClosing(page));
  }

  getAllOverlays(): NavigablePage[] {
    return this.history.filter(isOverlay);
  }

  isPageShown(ids?: string | string[] | null): NavigablePage | false {
    const wanted = [ids ?? []].flat();
    return this.history.findLast(({ id }) => id && wanted.includes(id)) ?? false;
  }

  isMainPage(page?: NavigablePage | null): boolean {
    if (page?.isMainPage) return page.isMainPage();
    const home = AuthMgr.getHomeMenuItem();
    if (!home || !page?.id || home.id !== page.menuItemID) return false;
    const isFolderPage = HOME_FOLDER_PAGES.includes(page.id) && home.nodeType === 'folder';
    return isFolderPage || HOME_PLUGIN_PAGES.includes(page.id);
  }

  hasSearchOverlay(): boolean {
    if (!App.isMobile || AuthMgr.isAdminPanel()) return false;
    return this.getAllOverlays().some(({ widget }) => widget?.matches('.searchResult, .search-widget'));
  }

  _addToHistory(page: NavigablePage): void {
    this.history.push(page);
    if (!FlagMgr.has('MOBILE_OVERLAY_WORKAROUND')) return;
    for (const oldest of this.getAllOverlays().slice(0, -this.overlayLimit)) {
      this._removeFromHistory(oldest);
      oldest.dispose?.();
    }
  }

  _removeFromHistory(page: NavigablePage): void {
    this.history = this.history.filter((entry) => entry !== page);
  }

  /** Overlays lie relative to the screen: after a rotation, only one that a finger holds has to go back. */
  updateSnapOverlayTransformation(): void {
    for (const { widget } of this.getAllOverlays()) if (widget) widget.style.transform = '';
  }

  restoreScrollPosition(): void {
    if (App.isMobile) return;
    const { scrollY, link } = browserHistory.location.state ?? {};
    const returnToLink = () =>
      typeof link !== 'string' || !isPlaceOpen() || focusLink(this.pageContainer, link);
    this.#stopScrolling();
    const top = typeof scrollY === 'number' ? scrollY : 0;
    this.#stopScrolling = scrollWindowTo(top, this.pageContainer, returnToLink);
  }

  async attachPullToRefresh(page: NavigablePage): Promise<void> {
    const { content, pullToRefresh, disablePullToRefresh, requiresNativeView } = page;
    if (!App.isTouchDevice || !page.refreshOnPull || !content) return;
    if (pullToRefresh || disablePullToRefresh || requiresNativeView) return;
    const { PullToRefreshControl } = await import('@/design/legacy/PullToRefreshControl');
    page.pullToRefresh ??= new PullToRefreshControl(content, {
      ...page.pullToRefreshOptions,
      callback: () => page.refreshOnPull?.(),
    });
  }

  _ariaHideAllOverlays(): void {
    for (const { widget } of this.getAllOverlays()) hideFromAssistiveTechnology(widget);
    this.pageContainer.setAttribute('aria-hidden', 'true');
  }

  _ariaShowTopMostOverlay(): void {
    const top = this.getAllOverlays().at(-1);
    if (top) {
      showToAssistiveTechnology(top.widget);
      this.#focusPage(top);
    } else if (!this.#isSidebarOpen()) {
      this.pageContainer.removeAttribute('aria-hidden');
      if (this.page) this.#focusPage(this.page);
    }
  }

  #ariaHideBelowTopMost(): void {
    if (!App.isMobile || !this.page?.widget) return;
    for (const { widget } of [this.page, ...this.getAllOverlays().slice(0, -1)])
      hideFromAssistiveTechnology(widget);
  }

  #focusPage(page: NavigablePage): void {
    if (!AuthMgr.isClient() || page.scrollToComments) return;
    // Beneath a dialog that stays, nobody can use the page yet.
    if (getTopMostDialog() && !isOnTop(page.widget)) return;
    const { widget, content, scroller, elementToFocus } = page;
    // Whoever has chosen a field while the page was still coming in stays there.
    const { activeElement } = document;
    if (activeElement !== widget && widget?.contains(activeElement)) return;
    if (!page.setFocus && App.isIOS && this.getAllOverlays().length === 0) {
      FocusMgr.focusHeader(widget);
      return;
    }
    keepScrollPosition(page, () => {
      if (page.setFocus) page.setFocus();
      else FocusMgr.attemptFocus(elementToFocus ?? widget ?? content ?? scroller, true);
    });
  }

  isClosing(page: NavigablePage): boolean {
    return this.isTransitioning?.method === 'hideOverlay' && this.isTransitioning.page === page;
  }

  /** Brings the overlay on its way to where it goes. */
  settleTransition(): void {
    this.isTransitioning?.finish();
  }

  #endTransition(widget: HTMLElement): void {
    this.isTransitioning = null;
    if (!App.isIOS || !App.isMobile) return;
    // Without a change of style, the web view goes on painting the moving layer.
    widget.classList.add('transition-done');
    setTimeout(() => widget.classList.remove('transition-done'), 1);
  }

  #isSidebarOpen(): boolean {
    return this.clientSidebar?.isClosed() === false;
  }

  async #parkSidebar(next: NavigablePage): Promise<void> {
    if (next.requiresNativeView) {
      await this.clientSidebar?.open();
      this.clientSidebar?.disableDrawer();
    } else {
      this.clientSidebar?.enableDrawer();
      this.clientSidebar?.close();
    }
  }

  #placeWidget(page: NavigablePage, widget: HTMLElement): void {
    if (!App.isMobile) this.updatePageHeader(page, true);
    widget.style.display = '';
    widget.style.left = '0';
    if (this.pageContainer.contains(widget)) return;
    if (App.isMinimalUI) this.pageContainer.prepend(widget);
    else this.pageContainer.append(widget);
  }
}

function isOverlay(page?: NavigablePage | null): boolean {
  return page?.widget?.classList.contains('overlay') === true;
}

/** Whoever comes back by keyboard goes on at what led away, not at the top, unless something has the focus already. */
const isPlaceOpen = (): boolean =>
  !FocusMgr.isMouseModeActive() && document.activeElement?.matches('body, .page, #content') === true;

/** Answers whether the link is there. */
function focusLink(container: HTMLElement, address: string): boolean {
  const links = [...container.querySelectorAll('a')];
  const found = links.find((link) => link.getAttribute('href') === address);
  found?.focus({ preventScroll: true });
  return found !== undefined;
}

function markMainRegion(page: NavigablePage): void {
  const region = AuthMgr.isClient() && (page.scroller ?? page.widget);
  if (!region) return;
  region.setAttribute('role', 'main');
  region.id = 'content';
}

function detachPullToRefresh(page: NavigablePage): void {
  page.pullToRefresh?.dispose();
  page.pullToRefresh = null;
}

/** The keyboard shall not get there either. */
function hideFromAssistiveTechnology(widget?: HTMLElement | null): void {
  widget?.setAttribute('aria-hidden', 'true');
  widget?.setAttribute('inert', '');
  if (App.isAndroid) widget?.setAttribute('hidden', 'true');
}

function showToAssistiveTechnology(widget?: HTMLElement | null): void {
  for (const name of ['aria-hidden', 'inert', 'hidden']) widget?.removeAttribute(name);
}

/** The browser scrolls to what gets the focus; the user shall find the page where they left it. */
function keepScrollPosition({ widget }: NavigablePage, focus: () => void): void {
  const inPage = widget?.querySelectorAll('.scrolling, .scroller') ?? [];
  const scrollers = [...inPage, document.documentElement, document.body];
  const positions = scrollers.map((element) => element.scrollTop);
  focus();
  scrollers.forEach((element, index) => {
    element.scrollTop = positions[index] ?? 0;
  });
}

function updateStatusBar(): void {
  void load('bridge').then(({ bridge }) => bridge.updateStatusBarColor());
}
