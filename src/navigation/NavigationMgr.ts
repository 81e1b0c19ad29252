import { AuthMgr } from '@/auth/session/AuthMgr';
import { setNavigationAdapter } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { getLogger } from '@/core/logger';
import { load } from '@/core/on-demand';
import { register } from '@/core/registry';
import { getRuntimeAdapter } from '@/native/runtime';
import { AppFrame } from './AppFrame';
import { DesktopHistory } from './DesktopHistory';
import { browserHistory, type HistoryListener } from './history';
import type { Layer } from './LayerEntries';
import {
  getLocationSearchParam,
  splitAddress,
  stripSlashes,
  toNavigationURL,
  withoutCredentials,
} from './navigationUrlUtil';
import { loadDrawer } from './overlayTransitions';
import { PhoneHistory } from './PhoneHistory';
import { applyPageDisplayClasses } from './pageDisplaySettings';
import type { AddressOptions, LoadablePage, NavigablePage, NavigationData, PageHistory } from './types';
import './navigation.css';

export type LoadPage = (
  page?: LoadablePage | null,
  data?: NavigationData,
  targetURL?: string,
  ignoreHasChanged?: boolean,
) => Promise<void>;

/** Chooses the page of a path and hands it to `load`. */
export type NavigationRules = (path: string, load: LoadPage, data: NavigationData) => unknown;

const logger = getLogger('NavigationMgr');

/** Changes what the user sees. Scripts and plugins call it by name. */
class NavigationManager extends AppFrame {
  _currentUrl = '';
  _currentData?: NavigationData;
  historyInstance = browserHistory;
  applyNavigationRules?: NavigationRules;
  /** May answer false to keep a navigation from happening. */
  beforeNavigation?: (url: string, data: NavigationData) => unknown;
  initialNavigationCallback?: () => unknown;
  isLoggedIn = false;
  #places?: PageHistory;

  get useHistory(): boolean {
    return !App.isMobile;
  }

  /** Where somebody is, and how Back leads on. */
  get places(): PageHistory {
    this.#places ??= this.useHistory ? new DesktopHistory(this) : new PhoneHistory(this);
    return this.#places;
  }

  /** Paths that open a dialog and therefore never become an entry of the history. */
  get preventStateChangeURLs(): string[] {
    return FlagMgr.has('MODERN_MY_GROUPS') ? [] : ['/settings/groups'];
  }

  /** Installs the rules and shows the first page; `afterLoad` runs once, when that page is there. */
  async init(rules: NavigationRules, afterLoad: () => unknown): Promise<void> {
    this.isLoggedIn = AuthMgr.hasUser();
    this.startFrame();
    await Promise.all([AuthMgr.getMenuAsync(), App.isIOS && loadDrawer().catch(reportError)]);
    this.applyNavigationRules = rules;
    this.initialNavigationCallback = afterLoad;
    void this.places.start();
  }

  goTo(url: string, data: NavigationData = {}): void {
    if (this.beforeNavigation?.(new URL(url, location.origin).href, data) === false) return;
    const target = splitAddress(url, data);
    if (this.preventStateChangeURLs.includes(target.path)) void this._navigate(target.path, target.data);
    else this.places.open(target);
  }

  /** Goes on to another address in place of this one, so that Back does not lead here again. */
  redirect(url: string, data: NavigationData = {}): void {
    this.places.redirect(splitAddress(url, data));
  }

  /** Writes the path that a page shows by itself into the address; no navigation follows. */
  showAddress(path: string, options?: AddressOptions): void {
    this.places.showAddress(path, options);
  }

  /** The address names a page that does not open: that of the page on the screen comes back. */
  returnToPage(): void {
    void this.places.returnToPage();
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
    browserHistory.press(-1);
    return false;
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

  /** Something above the page has opened or closed. */
  followLayers(): void {
    this.places.match();
  }

  /** Back closes it from now on, unless it is a menu of the desktop, which goes with its page. */
  addLayer(layer: Layer): void {
    this.places.addLayer(layer);
  }

  removeLayer(layer: Layer): void {
    this.places.removeLayer(layer);
  }

  override _addToHistory(page: NavigablePage): void {
    super._addToHistory(page);
    this.followLayers();
  }

  override _removeFromHistory(page: NavigablePage): void {
    super._removeFromHistory(page);
    this.followLayers();
  }

  refreshTopMostPage(ids?: string | string[]): void {
    const page = ids ? this.isPageShown(ids) : this.getPage();
    if (page) page.refresh?.();
  }

  refreshAllPages(): void {
    for (const page of [...this.history]) page.refresh?.();
  }

  async hideAllTabs(): Promise<void> {
    await getRuntimeAdapter().closeAllTabs();
  }

  /** For a page that has to be seen: dialogs give way to it, and on phones also sheets, menus and native tabs. */
  async uncoverPages(): Promise<void> {
    this.hideAllDialogs({ noAnimations: true });
    // Sheets and menus stand in the history as a way back alone.
    const above = this.history.filter((page) => !page.widget && !page.getWidget && page.kind !== 'screen');
    for (const entry of above.reverse()) entry._onClose?.();
    await this.hideAllTabs();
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
    const isWanted = this.places.expect(path, data);
    const loadWanted: LoadPage = async (page, ...rest) => {
      if (isWanted(page)) return this._load(page, ...rest);
      this.#giveUp(page);
      this.places.endWaiting();
    };
    await this.applyNavigationRules(path, loadWanted, data);
  }

  /** Loads the page that the rules chose, unless unsaved changes or the page itself object. */
  _load: LoadPage = async (page, data = {}, targetURL = '', ignoreHasChanged = false) => {
    if (!page) return this._finishFirstNavigation();
    const isAgreed = ignoreHasChanged || data.ignoreHasChanged;
    if (!isAgreed && !this.places.mayLeave(() => this._load(page, data, targetURL, true))) return;
    const isNext = this.places.prepare();
    try {
      await page.beforeShow?.(data);
      if (!isNext()) return this.#giveUp(page);
      // Only now: a page that keeps its place keeps its width, too.
      applyPageDisplayClasses();
      if (page !== this.page && !page.isOverlay && !data.forceOverlay) this._emptyContextualToolbar();
      await page.show(data);
    } catch (error) {
      this._finishFirstNavigation();
      // Pages of plugins know this error by its name alone.
      if ((error as Error | null)?.name !== 'NavigationAbortError') throw error;
      this.returnToPage();
      return this.#giveUp(page);
    }
    void this.attachPullToRefresh(page);
    this.emit('onNavigate', { page, targetURL, parentID: data.parentID ?? page.menuItemID });
    this._finishFirstNavigation();
    void this.closeMenu();
    if (isNext()) this.places.arrive(page, data, targetURL);
    else this.places.comeTooLate();
  };

  /** The app frame starts after the first page, also when that page failed. */
  _finishFirstNavigation(): void {
    this.places.endWaiting();
    const callback = this.initialNavigationCallback;
    this.initialNavigationCallback = undefined;
    callback?.();
  }

  /** Some pages are one object for the whole client, which another address may be showing. */
  #giveUp(page?: LoadablePage | null): void {
    if (page && !this.history.includes(page)) page.dispose?.();
  }
}

function withoutSecrets(path: string): string {
  const { pathname, search, hash } = toNavigationURL(path);
  return pathname + withoutCredentials(search) + hash;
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
