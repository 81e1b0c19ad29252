import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { uiState } from '@/core/ui/state';
import { isInFrame } from '@/core/util/frame';
import { browserHistory, type Pen } from './history';
import { findDialogs, type Layer, LayerEntries } from './LayerEntries';
import type { NavigationManager } from './NavigationMgr';
import {
  isWithin,
  splitAddress,
  stripSlashes,
  type Target,
  toNavigationURL,
  urlToPath,
  withoutCredentials,
} from './navigationUrlUtil';
import { followScrolling, scrollPageTo } from './scrollWindowTo';
import type { NavigablePage, NavigationData, PageHistory } from './types';

/**
 * On phones pages lie on a stack, and the address stays as it is. In a browser each thing that one can go back from has
 * an entry in the history; native shells and hosts have a way back of their own.
 */
export class PhoneHistory implements PageHistory {
  /** Open windows and menus; most of them stand on the stack of pages. */
  readonly #windows = new Set<Layer>();
  readonly #layers = new LayerEntries(() => this.#findLayers(), false);
  /** What led to each page. */
  readonly #addresses = new WeakMap<NavigablePage, string>();
  /** A page whose code is on its way: Back makes do without it. */
  #coming?: Layer;
  readonly #wayHome: Layer = {
    // After a reload only the entry still knows the place.
    close: () => {
      const { scrolledTo } = browserHistory.location.state ?? {};
      this.navigation.goTo(App.homeLink, { scrollY: this.navigation.homeScrollY || scrolledTo });
    },
  };

  constructor(readonly navigation: NavigationManager) {
    browserHistory.listen((_location, action) => {
      if (action === 'pop' && navigation.history.length > 0) this.#layers.closeUnnamed();
      this.match();
    });
    followScrolling((scroller) => {
      if (scroller === this.#findScroller()) browserHistory.remember({ scrolledTo: scroller.scrollTop });
    });
  }

  async start(): Promise<void> {
    const { state, ...address } = browserHistory.location;
    const { path, data } = splitAddress(urlToPath(address));
    const { layers, scrolledTo } = state ?? {};
    if (!App.isNative)
      browserHistory.replace(App.isMinimalUI ? path : '/', {
        ...data,
        layers,
        place: urlToPath(address),
        scrolledTo,
      });
    await this.navigation._navigate(path, scrolledTo ? { ...data, scrollY: scrolledTo } : data);
    if (!App.isNative) document.title = i18n.get('app.title');
  }

  open({ path, data }: Target): void {
    const { navigation } = this;
    const page = navigation.getTopPage();
    const isCovered = navigation.getPage() === navigation.clientSidebar;
    if (page?.showInside && !isCovered && isWithin(path, page.innerPaths)) {
      void navigation.uncoverPages();
      page.showInside(path.slice(page.innerPaths?.length) || '/');
    } else void navigation._navigate(path, data);
  }

  redirect(target: Target): void {
    this.open(target);
  }

  /** The page on top may write where it is, for a reload. */
  showAddress(path: string, { replace = false, state = {} } = {}): void {
    browserHistory.inTurn((pen) => {
      const page = this.navigation.getTopPage();
      if (page) this.#addresses.set(page, path);
      pen[replace ? 'replace' : 'push'](path, { ...browserHistory.location.state, ...state });
    });
  }

  addLayer(layer: Layer): void {
    this.#windows.add(layer);
    this.match();
  }

  removeLayer(layer: Layer): void {
    if (this.#windows.delete(layer)) this.match();
  }

  match(): void {
    // Between two pages, and before the first one, nobody knows what there is to go back from.
    if (this.navigation.history.length === 0) return;
    this.#layers.match();
    browserHistory.inTurn((pen) => this.#keepPlace(pen));
  }

  /**
   * Where two pages may open one above the other, the one that led here counts. Beneath one that came by a link, there
   * has to be a page in any case.
   */
  expect(path: string, data: NavigationData): (page?: NavigablePage | null) => boolean {
    const { navigation } = this;
    const opener = navigation.getTopPage();
    let isWanted = true;
    if (`/${path}` !== App.homeLink) {
      const close = () => {
        isWanted = false;
        this.endWaiting();
      };
      if (opener) browserHistory.remember({ scrolledTo: this.#findScroller()?.scrollTop });
      this.#coming = { close };
      this.match();
    }
    return (page) => {
      // The editor gets its subject along with the navigation: no address leads there.
      if (page && path !== 'editor') this.#addresses.set(page, `/${path}${withoutCredentials(data.search)}`);
      return isWanted && (!opener || !navigation.page || navigation.history.includes(opener) || App.isLocked);
    };
  }

  /** Pages with changes ask by themselves, when another one would take their place. */
  mayLeave(): boolean {
    return true;
  }

  /** The page's own entry takes the place of the one that it was awaited with. */
  prepare(): () => boolean {
    this.#coming = undefined;
    return () => true;
  }

  arrive(page: NavigablePage, data: NavigationData): void {
    if (data.scrollY && page.widget) scrollPageTo(Number(data.scrollY), page.widget);
  }

  comeTooLate(): void {}

  endWaiting(): void {
    this.#coming = undefined;
    this.match();
  }

  /** What leads to the page on top, or to the one beneath it that has an address. */
  getPlace(): string {
    return this.#openAddresses().at(-1) ?? `/${this.navigation._currentUrl}`;
  }

  async returnToPage(): Promise<void> {
    this.navigation._currentUrl = stripSlashes(toNavigationURL(this.getPlace()).pathname);
  }

  *#findLayers(): Generator<Layer> {
    const { page, history } = this.navigation;
    // In a host only the chat has entries, for its conversations and what lies above them.
    const first = hasBrowserBack() ? 0 : history.findLastIndex(({ innerPaths }) => innerPaths) + 1;
    if (first === 0 && !hasBrowserBack()) return;
    if (first === 0 && this.#hasWayHome()) yield this.#wayHome;
    for (const entry of history.slice(first))
      if (entry !== page && entry._onClose && !this.navigation.isClosing(entry)) yield entry;
    yield* this.#windows;
    if (this.#coming) yield this.#coming;
    yield* findDialogs();
  }

  #hasWayHome(): boolean {
    const { page, mainPage, _currentUrl } = this.navigation;
    if (!page || mainPage || !(AuthMgr.hasUser() || App.isPublic)) return false;
    return ![this.#addresses.get(page), `/${_currentUrl}`].includes(App.homeLink);
  }

  #openAddresses(): string[] {
    return this.navigation.history.flatMap((page) => {
      // Some are opened without a navigation.
      const own = typeof page.url === 'string' && page.url.startsWith('/') ? page.url : [];
      return this.#addresses.get(page) ?? own;
    });
  }

  /** For a reload. The address itself names the pages that write it, and is taken back after them. */
  #keepPlace(pen: Pen): void {
    const { pathname, state } = browserHistory.location;
    const open = this.#openAddresses();
    const top = open.at(-1);
    if (!top || App.isNative) return;
    const place = this.navigation.getTopPage() === this.navigation.mainPage ? undefined : top;
    const isNamed = open.some((address) => toNavigationURL(address).pathname.startsWith(pathname));
    if (!isNamed && !App.isMinimalUI) pen.replace('/', { ...state, place });
    else if (state?.place !== place) pen.remember({ place, scrolledTo: this.#findScroller()?.scrollTop });
  }

  #findScroller(): Element | null | undefined {
    return this.navigation.getTopPage()?.widget?.querySelector('.scrolling');
  }
}

/** Whether Back is the browser's on phones: native shells and hosts have a way of their own. */
function hasBrowserBack(): boolean {
  const { embedMode, clientEmbedMode } = uiState;
  const isHosted = App.isMinimalUI || embedMode || clientEmbedMode || (isInFrame() && !we.simulated);
  return !App.isNative && !isHosted;
}
