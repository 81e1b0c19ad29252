import { we } from '@/core/device';
import { scrollToElementByHash } from '@/core/ui/scroll';
import { browserHistory, type HistoryAction, type HistoryState, type Pen } from './history';
import {
  countNamed,
  findDialogs,
  type Layer,
  LayerEntries,
  rememberScroll,
  withoutLayers,
} from './LayerEntries';
import type { NavigationManager } from './NavigationMgr';
import {
  comparedPath,
  hasDialogOrPhoto,
  isWithin,
  splitAddress,
  stripDialogAndPhoto,
  type Target,
  toNavigationURL,
  urlToPath,
} from './navigationUrlUtil';
import { followScrolling } from './scrollWindowTo';
import type { NavigablePage, NavigationData, PageHistory } from './types';

/** Where a page stands in the history, and what led to it. */
interface Place {
  page?: NavigablePage;
  index: number;
  path: string;
  address: string;
  state: HistoryState;
  asked: Pick<NavigationManager, '_currentUrl' | '_currentData'>;
}

/** On the desktop each page is an address, and so an entry of the history: the page follows the address. */
export class DesktopHistory implements PageHistory {
  /** As on any site they have no entry, and go with the page that they were opened on. */
  readonly #menus = new Map<Layer, NavigationData | undefined>();
  readonly #windows = new Set<Layer>();
  readonly #layers = new LayerEntries(() => [...this.#windows, ...findDialogs()], true);
  /** That of the page on the screen. The address may already name the next one. */
  #shown?: Place;

  constructor(readonly navigation: NavigationManager) {
    browserHistory.listen((_location, action) => this.#follow(action));
    navigation.on('onNavigate', () => this.#closeMenus(navigation._currentData));
    // A press into a frame reaches no listener of the page. Some browsers name the frame a moment later.
    window.addEventListener('blur', () =>
      setTimeout(() => document.activeElement?.matches('iframe') && this.#closeMenus()),
    );
    followScrolling((scroller) => {
      if (scroller === document.documentElement && !this.#isComing() && countNamed() === 0)
        browserHistory.remember({ scrolledTo: scroller.scrollTop });
    });
  }

  start(): void {
    this.#openAddress(true);
  }

  /** Decides what a change of the address means. */
  #follow(action: HistoryAction): void {
    const { navigation } = this;
    const isStep = action === 'pop';
    if (isStep) this.#closeMenus();
    const { index, pathname } = browserHistory.location;
    const path = comparedPath(pathname);
    if (we.currentURL && we.currentURL !== path && navigation.preventStateChangeURLs.includes(path)) {
      browserHistory.press(-1);
      return;
    }
    const isComing = this.#isComing();
    // What was on its way is no longer wanted.
    const isReturn = isComing && this.#isThere() && this.#shown?.index === index && this.#shown.path === path;
    if (isReturn) this.#takeBack();
    else if (path === we.currentURL) {
      if (isStep) recallScroll();
      this.#followQuery();
    } else if (isWithin(path, navigation.page?.innerPaths)) we.currentURL = path;
    else if (navigation.applyNavigationRules) {
      this.#openAddress(isStep);
      return;
    }
    if (isStep) this.#layers.closeUnnamed();
    this.match();
    if (!isComing) this.#shown = this.#findPlace();
    navigation.updateTitle(navigation.getPage());
  }

  open({ path, data }: Target): void {
    browserHistory.inTurn((pen) => {
      if (data.hash && path === location.pathname) void scrollToElementByHash(data.hash);
      // A link to the page that is open leads at most to a place on it, which is no step that Back would undo.
      if (isOpen({ path, data })) pen.replace(path, data);
      else writeNext(pen, path, data);
    });
  }

  redirect({ path, data }: Target): void {
    browserHistory.replace(path, data);
  }

  showAddress(path: string, { replace = false, state = {} } = {}): void {
    browserHistory.inTurn((pen) => {
      const isComing = this.#isComing();
      const { state: current } = browserHistory.location;
      const { search } = toNavigationURL(path);
      if (search && this.navigation._currentData) this.navigation._currentData.search = search;
      we.currentURL = comparedPath(path);
      if (replace) pen.replace(path, { ...current, ...state });
      else {
        const place = { scrolledTo: undefined, scrollY: undefined, link: undefined };
        writeNext(pen, path, { ...withoutLayers(current), ...place, ...state });
      }
      if (!isComing) this.#shown = this.#findPlace();
    });
  }

  addLayer(layer: Layer): void {
    if (layer.kind === 'window') {
      this.#windows.add(layer);
      this.match();
    } else if (layer.kind !== 'screen') this.#menus.set(layer, this.navigation._currentData);
  }

  removeLayer(layer: Layer): void {
    this.#menus.delete(layer);
    if (this.#windows.delete(layer)) this.match();
  }

  match(): void {
    this.#layers.match();
  }

  expect(): () => boolean {
    return this.prepare();
  }

  mayLeave(load: () => unknown): boolean {
    const changed = this.navigation.findChanged();
    if (changed) void this.#askBeforeLeaving(changed, load);
    return !changed;
  }

  /** Another address may be opened while the code of a page, or what it shows, is on its way. */
  prepare(): () => boolean {
    const { _currentData: asked } = this.navigation;
    return () => this.navigation._currentData === asked;
  }

  /** Somebody went back to the page that was just giving way. */
  comeTooLate(): void {
    if (!this.#isComing() && !this.#isThere()) this.#openAddress(true);
  }

  arrive(page: NavigablePage, data: NavigationData, targetURL: string): void {
    this.navigation.updateTitle(page);
    this.#shown = this.#findPlace();
    browserHistory.inTurn(() => {
      const target = targetURL && toNavigationURL(targetURL).pathname;
      if (target && target !== stripDialogAndPhoto(location.pathname))
        this.showAddress(targetURL + location.search, { replace: true, state: data });
      // A dialog that stays above the new page keeps an entry of its own.
      else this.match();
    });
  }

  endWaiting(): void {}

  getPlace(): string {
    return urlToPath(browserHistory.location);
  }

  /** The address names a page that does not open: that of the page on the screen comes back. */
  async returnToPage(): Promise<void> {
    const place = this.#shown;
    if (!place) return;
    this.#takeBack();
    await new Promise<void>((done) => {
      browserHistory.inTurn(async (pen) => {
        const goThere = async () => {
          const steps = place.index - browserHistory.location.index;
          return steps !== 0 && pen.go(steps);
        };
        // Somebody may press Back once more meanwhile.
        if (!(await goThere()) && !(await goThere())) pen.replace(place.address, place.state);
        done();
      });
    });
    this.match();
  }

  #findPlace(): Place {
    const here = browserHistory.location;
    const layers = countNamed(here);
    const { page, _currentUrl, _currentData } = this.navigation;
    return {
      page,
      index: here.index - layers,
      path: comparedPath(here.pathname),
      address: stripDialogAndPhoto(here.pathname) + here.search + here.hash,
      state: withoutLayers(here.state),
      asked: { _currentUrl, _currentData },
    };
  }

  /** First the page's own entry is there again, then the question comes. */
  async #askBeforeLeaving(changed: NavigablePage, load: () => unknown): Promise<void> {
    const asked = browserHistory.location;
    const steps = asked.index - (this.#shown?.index ?? asked.index);
    const isNamed = comparedPath(asked.pathname) !== this.#shown?.path;
    await this.returnToPage();
    await this.navigation.confirmChangeDiscard(async () => {
      changed._onClose?.(null, { isAgreed: true });
      const target = splitAddress(urlToPath(asked), { ...asked.state, ignoreHasChanged: true });
      if (!isNamed) load();
      else if (steps > 0) this.open(target);
      else if (steps === 0) this.redirect(target);
      // The page before is where it was, with all that it remembers.
      else if (await browserHistory.go(steps)) this.#openAddress(false, { ignoreHasChanged: true });
    });
  }

  /** Nobody has to agree twice, but whoever comes back later is asked again. */
  #openAddress(isStep: boolean, extra: NavigationData = {}): void {
    const { pathname, search, hash, state } = browserHistory.location;
    const path = comparedPath(pathname);
    we.currentURL = path;
    recallScroll();
    const data = { ...state, ...(isStep && { ignoreHasChanged: undefined }), ...extra };
    const target = splitAddress(path + search + hash, data);
    void this.navigation._navigate(target.path, target.data);
  }

  #isComing(): boolean {
    return we.currentURL !== this.#shown?.path;
  }

  #isThere(): boolean {
    return this.navigation.page === this.#shown?.page;
  }

  #takeBack(): void {
    we.currentURL = this.#shown?.path;
    Object.assign(this.navigation, this.#shown?.asked);
  }

  /** A search may lead to the page that is open, with other words to look for there. */
  #followQuery(): void {
    const { pathname, hash, state } = browserHistory.location;
    const query = shownQuery();
    const data = this.navigation._currentData;
    // Dialogs and places on the page leave the query as it is.
    const isPlace = !query && (hash || state?.hash);
    if (!data || isPlace || hasDialogOrPhoto(pathname) || query === (data.search ?? '')) return;
    data.search = query;
    this.navigation.emit('onUpdateQueryString', query);
  }

  #closeMenus(kept?: NavigationData): void {
    for (const [menu, page] of [...this.#menus]) {
      if (kept && page === kept) continue;
      if (menu._onClose) menu._onClose();
      else menu.close?.();
    }
  }
}

/** The next entry. Back from what a window led to leads to the page beneath the window. */
function writeNext(pen: Pen, path: string, state: HistoryState): void {
  if (countNamed() > 0) {
    pen.replace(path, state);
    return;
  }
  rememberScroll(pen);
  pen.push(path, state);
}

/** Whoever comes back, also by a reload, reads on where they were. */
function recallScroll(): void {
  const { state } = browserHistory.location;
  if (state && 'scrolledTo' in state) browserHistory.remember({ scrollY: state.scrolledTo });
}

const isOpen = ({ path, data }: Target): boolean =>
  path === browserHistory.location.pathname && (data.search ?? '') === shownQuery();

/** The query stands in the address of a few pages, else beside it. */
function shownQuery(): string {
  const { search, state } = browserHistory.location;
  return search || ((state as NavigationData | undefined)?.search ?? '');
}
