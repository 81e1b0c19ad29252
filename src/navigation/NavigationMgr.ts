import { isKivMobileMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { ErrorRecord } from '@/auth/session/types';
import { UnreadsMgr } from '@/auth/unreads';
import { setNavigationAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { getLogger } from '@/core/logger';
import { load } from '@/core/on-demand';
import { register } from '@/core/registry';
import { scrollToElementByHash } from '@/core/ui/scroll';
import { uiState } from '@/core/ui/state';
import { isInFrame } from '@/core/util/frame';
import { getRuntimeAdapter } from '@/native/runtime';
import { confirmChangeDiscard } from './confirmDiscard';
import { type HeaderMenu, pageHasData, startFramePart } from './frame';
import { browserHistory, type HistoryAction, type HistoryListener } from './history';
import { countNamed, type Layer, LayerHistory, rememberScroll } from './LayerHistory';
import {
  getLocationSearchParam,
  hasDialogOrPhoto,
  mergeSearch,
  stripDialogAndPhoto,
  stripSlashes,
  toNavigationURL,
  urlToPath,
  withoutCredentials,
} from './navigationUrlUtil';
import { loadDrawer } from './overlayTransitions';
import { PageStack } from './PageStack';
import { applyPageDisplayClasses } from './pageDisplaySettings';
import { scrollPageTo } from './scrollWindowTo';
import type { LoadablePage, NavigablePage, NavigationData } from './types';
import './navigation.css';

export type LoadPage = (
  page?: LoadablePage | null,
  data?: NavigationData,
  targetURL?: string,
  ignoreHasChanged?: boolean,
) => Promise<void>;

/** Chooses the page of a path and hands it to `load`. */
export type NavigationRules = (path: string, load: LoadPage, data: NavigationData) => unknown;

/** A change of the history that is still to come: since when it is expected. */
type Expected = number | boolean;

const MARK_LIFETIME = 200;
const NAVIGATION_DELAY = 10;
/** A page that takes longer (ms) is asked for again. */
const LOADING_TIME = 3000;
const SIGN_IN_PAGE = 'signin';

const logger = getLogger('NavigationMgr');

/**
 * Changes what the user sees. On the desktop every navigation is an entry of the browser's history, and the
 * page follows the address. On phones the address stays; going back closes overlays.
 */
class NavigationManager extends PageStack {
  _currentUrl = '';
  _currentData?: NavigationData;
  _inAppStateChange: Expected = false;
  _correctionalStateChange: Expected = false;
  historyInstance = browserHistory;
  applyNavigationRules?: NavigationRules;
  /** May answer false to keep a navigation from happening. */
  beforeNavigation?: (url: string, data: NavigationData) => unknown;
  initialNavigationCallback?: () => unknown;
  navMenu?: HeaderMenu;
  hasMenu = false;
  hasToolbar = false;
  isLoggedIn = false;
  confirmChangeDiscard = confirmChangeDiscard;
  /** The page loaded last: one that is still getting ready then comes too late. */
  #nextPage?: LoadablePage;
  /** Open windows and menus. On phones most of them stand on the stack of pages. */
  #windows = new Set<Layer>();
  #layers = new LayerHistory(
    () => (this.useHistory ? this.#windows : this.#findPhoneLayers()),
    () => this.useHistory,
  );
  /** On phones: for how many of them the current entry of the history stands. */
  #layersNamed = 0;
  /** Where in the history the page on the screen stands. */
  #pageIndex = 0;
  /** Somebody has agreed to lose what they have changed. */
  #mayLeave = false;
  /** On phones, what led to each page. */
  #addresses = new WeakMap<NavigablePage, string>();
  /** A page whose code is on its way: Back makes do without it. */
  #coming?: Layer;
  #wayHome: Layer = {
    close: () => this.goTo(App.homeLink, { scrollY: this.homeScrollY }),
    closingTime: LOADING_TIME,
  };

  constructor() {
    super();
    // From the first moment: the legal terms are asked for before the navigation starts.
    browserHistory.listen((_location, action) => {
      if (action === 'pop') this.#layers.carryAddress();
      if (this.useHistory) this._onStateChange(browserHistory.location.pathname, action === 'pop');
      else this.#followPhone(action);
    });
  }

  get useHistory(): boolean {
    return !App.isMobile;
  }

  /** Paths that open a dialog and therefore never become an entry of the history. */
  get preventStateChangeURLs(): string[] {
    return FlagMgr.has('MODERN_MY_GROUPS') ? [] : ['/settings/groups'];
  }

  /** Installs the rules and shows the first page; `afterLoad` runs once, when that page is there. */
  async init(rules: NavigationRules, afterLoad: () => unknown): Promise<void> {
    this.isLoggedIn = AuthMgr.hasUser();
    this.#bindListeners();
    this.hasToolbar = shouldLoadClientToolbar();
    this.#markDocument();
    await Promise.all([AuthMgr.getMenuAsync(), App.isIOS && loadDrawer().catch(reportError)]);
    this.applyNavigationRules = rules;
    this.initialNavigationCallback = afterLoad;
    if (this.useHistory) this._onStateChange(browserHistory.location.pathname);
    else this.#loadInitialPageWithoutHistory();
  }

  /** Starts the app frame: header, navigation, notifications and toolbar. */
  async initMenuAndSidebar(): Promise<void> {
    const { embedMode, clientEmbedMode } = uiState;
    const isEmbedded = Boolean(embedMode || clientEmbedMode);
    // The style sheet knows how high the frame of the desktop is.
    if (isEmbedded || App.isMobile) this.docRootEl.style.scrollPaddingTop = isEmbedded ? '0' : '44px';
    if (clientEmbedMode) return;
    if (embedMode) {
      if (embedMode === 'sharepoint') (await load('sharePointBridge')).installSharePointBridge();
      return;
    }
    const isSignedIn = AuthMgr.hasUser();
    await startFramePart(async () => (await load('appHeader')).initAppHeader());
    if (isSignedIn || App.isPublic || !App.isMobile) {
      this.clientSidebar = await startFramePart(async () =>
        (await load('appNavigation')).initializeNavigation(this.getPage()),
      );
      this.hasSidebar = true;
    }
    if (isSignedIn) {
      // Nothing waits for the inbox.
      void startFramePart(async () => {
        await pageHasData();
        await (await load('notifications')).initializeNotifications();
      });
    }
    if (this.hasMenu) {
      await startFramePart(async () => {
        this.navMenu = (await load('userMenu')).userMenu;
        await this.navMenu.init();
      });
    }
    if (this.hasToolbar) await startFramePart(async () => (await load('toolbar')).toolbar.init());
    if (!App.isMobile) this.#followHomeLinks();
  }

  goTo(url: string, data: NavigationData = {}): void {
    if (this.beforeNavigation?.(new URL(url, location.origin).href, data) === false) return;
    const target = split(url, data);
    if (!this.useHistory || this.preventStateChangeURLs.includes(target.path)) {
      void this._navigate(target.path, target.data);
      return;
    }
    this.#layers.whenStill(() => this.#open(target));
  }

  /** Something above the page has opened or closed. */
  followLayers(): void {
    if (this.useHistory) this.#layers.match();
    else this.#followPhone();
  }

  /** Back closes it from now on, as it does with dialogs and, on phones, with the stack of pages. */
  addLayer(layer: Layer): void {
    this.#windows.add(layer);
    this.followLayers();
  }

  removeLayer(layer: Layer): void {
    if (this.#windows.delete(layer)) this.followLayers();
  }

  override _addToHistory(page: NavigablePage): void {
    super._addToHistory(page);
    if (!this.useHistory) this.#followPhone();
  }

  override _removeFromHistory(page: NavigablePage): void {
    super._removeFromHistory(page);
    if (!this.useHistory) this.#followPhone();
  }

  /** Goes on to another address in place of this one, so that Back does not lead here again. */
  redirect(url: string, data: NavigationData = {}): void {
    const target = split(url, data);
    if (this.useHistory) browserHistory.replace(target.path, target.data);
    else void this._navigate(target.path, target.data);
  }

  /** Writes the path that a page shows by itself into the address; no navigation follows. */
  showAddress(path: string, options: { replace?: boolean } = {}): void {
    this.#layers.whenStill(() => {
      this.#expect('_correctionalStateChange');
      browserHistory[options.replace ? 'replace' : 'push'](path, browserHistory.location.state);
    });
  }

  goBack(url?: string | null, event?: Event | null): void {
    event?.preventDefault();
    if (this.useHistory && this.prevPage) {
      this.historyBack();
      return;
    }
    const link = event?.target instanceof Element ? event.target.closest('a') : null;
    const target = url ?? link?.getAttribute('href');
    if (target) this.goTo(target);
  }

  historyBack(): false {
    browserHistory.go(-1);
    return false;
  }

  /** On phones: what leads to the page on top, or to the one beneath it that has an address. */
  getPlace(): string {
    return this.#openAddresses().at(-1) ?? `/${this._currentUrl}`;
  }

  getCurrentURL(): string {
    return this._currentUrl || (this.useHistory && !this._currentData ? location.href : '');
  }

  onLocationChange(listener: HistoryListener): () => void {
    return browserHistory.listen(listener);
  }

  removeURLSearchParameter(name: string): void {
    const data = this._currentData;
    const parameters = new URLSearchParams(data?.search);
    if (!data || !parameters.has(name)) return;
    parameters.delete(name);
    data.search = parameters.size > 0 ? `?${parameters}` : '';
    if (this.useHistory) this.emit('onUpdateQueryString', data.search);
    this.redirect(this._currentUrl, data);
  }

  refreshTopMostPage(ids?: string | string[]): void {
    const page = ids ? this.isPageShown(ids) : this.getPage();
    if (page) page.refresh?.();
  }

  refreshAllPages(): void {
    for (const page of [...this.history]) page.refresh?.();
  }

  async openMenu(): Promise<void> {
    if (!this.hasMenu) return;
    // The button may be pressed before the frame has started all of its parts.
    this.navMenu ??= (await load('userMenu')).userMenu;
    await this.navMenu.open();
  }

  async closeMenu(): Promise<void> {
    if (this.hasMenu) await this.navMenu?.close();
  }

  async openSidebar(event?: Event): Promise<void> {
    if (!App.isMobile || isKivMobileMenu()) return;
    if (App.isIOS && !App.isNative) event?.stopPropagation();
    const page = this.getPage();
    this.clientSidebar = await (await load('appNavigation')).loadClientSidebar(page);
    if (!this.clientSidebar) return;
    this.hasSidebar = true;
    await this.clientSidebar.open();
  }

  canOpenSidebar(): boolean {
    return App.isMobile && this.hasSidebar && this.clientSidebar?.isClosed() === true;
  }

  removeSidebar(): void {
    if (this.hasSidebar) this.clientSidebar?.dispose?.();
  }

  async hideAllTabs(): Promise<void> {
    await getRuntimeAdapter().closeAllTabs();
  }

  /** For a page that has to be seen: dialogs give way to it, and on phones also sheets, menus and native tabs. */
  async uncoverPages(): Promise<void> {
    this.hideAllDialogs({ noAnimations: true });
    // Sheets and menus stand in the history as a way back alone.
    const above = this.history.filter((page) => !page.widget && !page.getWidget && !page.isScreen);
    for (const entry of above.reverse()) entry._onClose?.();
    await this.hideAllTabs();
  }

  /** Desktop: decides what a change of the address means. */
  _onStateChange(pathname: string, isStep = false): void {
    const isLayerStep = isStep && this.#layers.arrive();
    if (!this.applyNavigationRules) {
      this.#matchLayers(isStep && !isLayerStep);
      return;
    }
    const path = comparedPath(pathname);
    if (we.currentURL && we.currentURL !== path && this.preventStateChangeURLs.includes(path)) {
      this.historyBack();
      return;
    }
    const isSamePage = path === we.currentURL;
    const isNavigation = !isSamePage && !this._correctionalStateChange && !this.#isInsidePage(path);
    we.currentURL = path;
    if (!isNavigation) {
      const isBack = isStep && !isLayerStep && !this._correctionalStateChange;
      if (isSamePage && !this._correctionalStateChange) this.#followQuery();
      this._inAppStateChange = false;
      this._correctionalStateChange = false;
      this.#matchLayers(isBack);
      this.#notePlace();
      return;
    }
    this._inAppStateChange = Boolean(this._inAppStateChange);
    const { search, hash, state } = browserHistory.location;
    const target = split(path + search + hash, state);
    setTimeout(() => this._navigate(target.path, target.data), NAVIGATION_DELAY);
    this.#layers.goOn();
  }

  /** A search may lead to the page that is open, with other words to look for there. */
  #followQuery(): void {
    const { pathname, hash, state } = browserHistory.location;
    const query = shownQuery();
    const data = this._currentData;
    // Dialogs and places on the page leave the query as it is.
    const isPlace = !query && (hash || state?.hash);
    if (!data || isPlace || hasDialogOrPhoto(pathname) || query === (data.search ?? '')) return;
    data.search = query;
    this.emit('onUpdateQueryString', query);
  }

  #isInsidePage(path: string, page = this.page): boolean {
    const own = page?.innerPaths;
    return own !== undefined && `${path}/`.startsWith(`${own}/`);
  }

  #open({ path, data }: Target): void {
    this.#expect('_inAppStateChange');
    const isOnLayer = countNamed() > 0;
    if (!isOnLayer) rememberScroll();
    if (data.hash && path === location.pathname) void scrollToElementByHash(data.hash);
    // A link to the page that is open leads at most to a place on it, which is no step that Back would undo. Back from
    // a page that a layer led to leads to the page beneath the layer.
    if (isOnLayer || isShown({ path, data })) browserHistory.replace(path, data);
    else browserHistory.push(path, data);
  }

  /** Hands a path to the rules. */
  async _navigate(url: string, data: NavigationData): Promise<void> {
    const path = stripSlashes(url);
    logger.debug(`Called _navigate('${path}', ${describe(data)})`);
    if (/[?#]/.test(path))
      logger.warn(`Called _navigate with query params or hashes: ${withoutSecrets(path)}`);
    if (path.startsWith('external')) {
      const { IframePage } = await load('iframePage');
      return this._load(new IframePage(), data, '/external');
    }
    const language = getLocationSearchParam('language', data.search ?? '');
    if (language !== null) i18n.setLanguageOverwrite(language || null);
    if (!this.applyNavigationRules) return;
    this._currentUrl = path;
    this.emit('onUpdateQueryString', data.search);
    this._currentData = data;
    // Another address may have been opened while the code of this page was on its way. On phones, where two may open
    // one above the other, the page that led here counts; beneath one that came by a link, there has to be a page in any
    // case.
    const opener = this.getTopPage();
    let isWanted = true;
    const giveUpWaiting = () => {
      isWanted = false;
      this.#endWaiting();
    };
    if (hasBrowserBack() && !this.useHistory && `/${path}` !== App.homeLink) {
      this.#coming = { close: giveUpWaiting };
      this.#followPhone();
    }
    const isHere = () => isWanted && (!opener || !this.page || this.history.includes(opener) || App.isLocked);
    const loadCurrent: LoadPage = async (page, ...rest) => {
      // The editor gets its subject along with the navigation: no address leads there.
      if (page && !this.useHistory && path !== 'editor')
        this.#addresses.set(page, `/${path}${withoutCredentials(data.search)}`);
      if (this.useHistory ? this._currentData === data : isHere()) await this._load(page, ...rest);
      else {
        this.#giveUp(page);
        this.#endWaiting();
      }
    };
    await this.applyNavigationRules(path, loadCurrent, data);
  }

  /** Loads the page that the rules chose, unless unsaved changes or the page itself object. */
  _load: LoadPage = async (page, data = {}, targetURL = '', ignoreHasChanged = false) => {
    if (!page) return this._finishFirstNavigation();
    const mayAsk = this.useHistory && !ignoreHasChanged && !data.ignoreHasChanged && !this.#mayLeave;
    this.#mayLeave = false;
    if (mayAsk && this.page?.hasChanged?.()) {
      return this.#askBeforeLeaving(() => this._load(page, data, targetURL, true));
    }
    this._inAppStateChange = false;
    this.#nextPage = page;
    try {
      await page.beforeShow?.(data);
      if (this.useHistory && this.#nextPage !== page) return this.#giveUp(page);
      // Only now: a page that keeps its place keeps its width, too.
      applyPageDisplayClasses();
      if (page !== this.page && !page.isOverlay && !data.forceOverlay) this._emptyContextualToolbar();
      // Its own entry takes the place of this one.
      this.#coming = undefined;
      await page.show(data);
    } catch (error) {
      this._finishFirstNavigation();
      // Pages of plugins know this error by its name alone.
      if ((error as Error | null)?.name !== 'NavigationAbortError') throw error;
      return this.#giveUp(page);
    }
    void this.attachPullToRefresh(page);
    this.emit('onNavigate', { page, targetURL, parentID: data.parentID ?? page.menuItemID });
    this._finishFirstNavigation();
    void this.closeMenu();
    if (!this.useHistory) {
      if (data.scrollY && page.widget) scrollPageTo(Number(data.scrollY), page.widget);
      return;
    }
    this.updateTitle(page);
    this.#notePlace();
    this.#layers.whenStill(() => this.#correctAddress(targetURL, data));
  };

  #correctAddress(targetURL: string, data: NavigationData): void {
    const target = targetURL && toNavigationURL(targetURL).pathname;
    if (target && target !== (stripDialogAndPhoto(location.pathname) || '/')) {
      this.#expect('_correctionalStateChange');
      browserHistory.replace(targetURL + location.search, data);
    } else {
      // A dialog that stays above the new page keeps an entry of its own.
      this.#layers.match();
    }
  }

  /** Some pages are one object for the whole client, which another address may be showing. */
  #giveUp(page?: LoadablePage | null): void {
    if (page && !this.history.includes(page)) page.dispose?.();
  }

  /** The app frame starts after the first page, also when that page failed. */
  _finishFirstNavigation(): void {
    this.#endWaiting();
    const callback = this.initialNavigationCallback;
    this.initialNavigationCallback = undefined;
    callback?.();
  }

  /** After a Back the page's own entry comes back first: the question gets its entry above that one. */
  async #askBeforeLeaving(leave: () => unknown): Promise<void> {
    const wasInApp = Boolean(this._inAppStateChange);
    this._inAppStateChange = false;
    if (wasInApp) return this.confirmChangeDiscard(leave, () => this.returnToPage());
    const steps = browserHistory.location.index - this.#pageIndex;
    this.returnToPage();
    await this.confirmChangeDiscard(() => {
      this.#mayLeave = true;
      browserHistory.go(steps);
    });
  }

  /** The address already names a page that does not open: takes it back without a navigation. */
  returnToPage(): void {
    const steps = this.#pageIndex - browserHistory.location.index;
    if (!this.useHistory || !this.page) return;
    this._correctionalStateChange = true;
    if (steps !== 0) browserHistory.go(steps);
    else browserHistory.replace(this.pageURL || '/');
  }

  #notePlace(): void {
    this.#pageIndex = browserHistory.location.index - countNamed();
  }

  #matchLayers(isBack: boolean): void {
    if (isBack) this.#layers.closeUnnamed();
    this.#layers.match();
    this.#layers.goOn();
    this.updateTitle(this.getPage());
  }

  /** In a phone's browser the address stays as it is, and each thing that one can go back from has its entry. */
  #followPhone(action?: HistoryAction): void {
    // Between two pages, and before the first one, nobody knows what there is to go back from.
    if (!hasBrowserBack() || this.history.length === 0) return;
    // The chat and the search write addresses of their own.
    if (action === 'replace' && browserHistory.location.state?.layers === undefined)
      browserHistory.remember({ layers: this.#layersNamed });
    if (action === 'pop' && !this.#layers.arrive()) this.#layers.closeUnnamed();
    this.#layers.match();
    this.#layers.goOn();
    this.#layersNamed = countNamed();
    if (!this.#layers.isStepping) this.#keepPlace();
  }

  #endWaiting(): void {
    this.#coming = undefined;
    if (!this.useHistory) this.#followPhone();
  }

  *#findPhoneLayers(): Generator<Layer> {
    const { page } = this;
    const isStart = !page || this.mainPage || this.#addresses.get(page) === App.homeLink;
    if (!isStart && (AuthMgr.hasUser() || App.isPublic)) yield this.#wayHome;
    for (const entry of this.history)
      if (entry !== page && entry._onClose && !this.isClosing(entry)) yield entry;
    yield* this.#windows;
    if (this.#coming) yield this.#coming;
  }

  #openAddresses(): string[] {
    const { pathname } = browserHistory.location;
    return this.history.flatMap((page) =>
      this.#isInsidePage(pathname, page) ? pathname : (this.#addresses.get(page) ?? []),
    );
  }

  /** For a reload: the address names the page on top only where that page writes it. */
  #keepPlace(): void {
    const { pathname, state } = browserHistory.location;
    const open = this.#openAddresses();
    const top = open.at(-1);
    if (!top) return;
    const isNamed = (address: string) => {
      const path = toNavigationURL(address).pathname;
      return pathname !== '/' && (pathname.startsWith(path) || path.startsWith(pathname));
    };
    const place = isNamed(top) || this.getTopPage() === this.mainPage ? undefined : top;
    if (pathname !== '/' && !open.some(isNamed)) browserHistory.replace('/', { ...state, place });
    else if (state?.place !== place) browserHistory.remember({ place });
  }

  /** Marks a change of the history that follows at once. */
  #expect(mark: '_inAppStateChange' | '_correctionalStateChange'): void {
    const since = Date.now();
    this[mark] = since;
    setTimeout(() => {
      if (this[mark] === since) this[mark] = false;
    }, MARK_LIFETIME);
  }

  async #loadInitialPageWithoutHistory(): Promise<void> {
    const place = urlToPath(new URL(location.href));
    const { path, data } = split(place, {});
    const { layers = 0 } = browserHistory.location.state ?? {};
    if (!App.isNative) browserHistory.replace(App.isMinimalUI ? path : '/', { ...data, layers, place });
    await this._navigate(path, data);
    if (!App.isNative) document.title = i18n.get('app.title');
  }

  #markDocument(): void {
    const { embedMode, clientEmbedMode } = uiState;
    const classes = [
      embedMode && 'embed-mode',
      embedMode && `embed-env-${embedMode}`,
      clientEmbedMode && 'client-embed-mode',
      AuthMgr.hasUser() ? 'loggedin' : 'loggedout',
      AuthMgr.getUserId() && `user-${AuthMgr.getUserId()}`,
    ];
    // The address says which host it is, and a class cannot hold a blank.
    for (const name of classes) if (name) this.docRootEl.classList.add(name.replace(/\s+/g, '-'));
  }

  #bindListeners(): void {
    if (!AuthMgr.isClient()) return;
    if (this.useHistory && AuthMgr.hasUser()) {
      UnreadsMgr.on('hasUnreadsChanged', () => this.updateTitle(this.page));
    }
    AuthMgr.on('branchConfigChanged', () => this._refreshPageTitle(this.mainPage));
    AuthMgr.on('menuChanged', () => this.#followMenu());
  }

  #followMenu(): void {
    this.hasToolbar ||= shouldLoadClientToolbar();
    const mainPage = this.page && this.isMainPage(this.page) ? this.page : null;
    if (Boolean(mainPage) !== Boolean(this.mainPage)) {
      this.mainPage = mainPage;
      this._refreshMainPageClass(mainPage !== null);
      this._refreshPageTitle(this.page);
      this.emit('onMainPageChange', mainPage);
    }
    setTimeout(() => this.#checkPageVisibility(), NAVIGATION_DELAY);
  }

  /** Leaves a page that the menu, or the session, no longer offers. */
  async #checkPageVisibility(): Promise<void> {
    const { page } = this;
    if (!page) return;
    if (!AuthMgr.getUser() && !App.isPublic && page.id !== SIGN_IN_PAGE) {
      this.hideAllOverlays(null, { skipTransition: true });
      await this.uncoverPages();
      setTimeout(() => this.goTo('/login'), NAVIGATION_DELAY);
      return;
    }
    const { menuItemID, menuItemData } = page;
    if (!menuItemID || !menuItemData) return;
    const isGone =
      menuItemData.level === 1 ? !AuthMgr.getMenuItem(menuItemID) : await isMenuItemGone(menuItemID);
    if (isGone) this.goTo(App.homeLink);
  }

  #followHomeLinks(): void {
    this.pageHeaderContainer.addEventListener('click', (event) => {
      if (!(event.target instanceof Element) || !event.target.closest('header .home-link')) return;
      event.preventDefault();
      this.goTo(App.homeLink);
    });
  }
}

/** Query and hash travel in the record, the address has the path alone. */
interface Target {
  path: string;
  data: NavigationData;
}

function split(url: string, data: NavigationData = {}): Target {
  const { pathname, search, hash } = toNavigationURL(url);
  const navigation = { ...data, hash: data.hash || hash };
  if (search) navigation.search = mergeSearch(search, data.search);
  return { path: pathname, data: navigation };
}

const isShown = ({ path, data }: Target): boolean =>
  path === browserHistory.location.pathname && (data.search ?? '') === shownQuery();

/** The query stands in the address of a few pages, else beside it. */
function shownQuery(): string {
  const { search, state } = browserHistory.location;
  return search || ((state as NavigationData | undefined)?.search ?? '');
}

/** The address that decides whether the page changes: dialogs and photos do not count. */
function comparedPath(pathname: string): string {
  const path = stripDialogAndPhoto(toNavigationURL(pathname).pathname);
  return `/${(AuthMgr.isClient() ? path : path.replace(/\/1$/, '')).replace(/^\//, '')}`;
}

function shouldLoadClientToolbar(): boolean {
  if (FlagMgr.has('MOBILE_QUICKLINKS_V2') || !App.isMobile) return false;
  const isForMembers = AuthMgr.hasUser() && AuthMgr.hasFlag('preview_client_toolbar');
  return isForMembers || (App.isPublic && AuthMgr.hasFlag('preview_client_toolbar_public'));
}

/** Only the platform's own word counts: a lost connection says nothing about the menu. */
async function isMenuItemGone(id: string): Promise<boolean> {
  try {
    const { MenuApi } = await load('menuApi');
    await new MenuApi().getMenuItem(id, undefined, true);
    return false;
  } catch (error) {
    // A reply without a record is none of the platform's.
    return /^40[34]/.test(String((error as ErrorRecord | null)?.identifier));
  }
}

function withoutSecrets(path: string): string {
  const { pathname, search, hash } = toNavigationURL(path);
  return pathname + withoutCredentials(search) + hash;
}

/** Whether Back is the browser's on phones: native shells and hosts have a way of their own. */
export function hasBrowserBack(): boolean {
  const { embedMode, clientEmbedMode } = uiState;
  const isHosted = App.isMinimalUI || embedMode || clientEmbedMode || (isInFrame() && !we.simulated);
  return !App.isNative && !isHosted;
}

/** Pages may hand over records that refer to themselves. */
function describe(data: NavigationData): string {
  try {
    return JSON.stringify({ ...data, search: withoutCredentials(data.search) });
  } catch {
    return `{${Object.keys(data).join(', ')}}`;
  }
}

declare module '@/core/registry' {
  interface Registered {
    NavigationMgr: NavigationManager;
  }
}

export type { NavigationManager };

export const NavigationMgr = register('NavigationMgr', new NavigationManager());

setNavigationAdapter({
  getCurrentURL: () => `/${NavigationMgr._currentUrl}`,
  goTo: (url, state) => NavigationMgr.goTo(url, state as NavigationData),
  pushToHistory: (entry) =>
    NavigationMgr.useHistory ? NavigationMgr.addLayer(entry) : NavigationMgr._addToHistory(entry),
  removeFromHistory: (entry) =>
    NavigationMgr.useHistory ? NavigationMgr.removeLayer(entry) : NavigationMgr._removeFromHistory(entry),
  hideTopMostOverlay: () => NavigationMgr.hideTopMostOverlay(),
});
