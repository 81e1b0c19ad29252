import { createRef, type ReactNode, useEffect } from 'react';
import { AppQueryProvider } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { onDemand } from '@/core/react/onDemand';
import { scrollToElementByHash } from '@/core/ui/scroll';
import { AppThemeScope } from '@/design/shared/theme';
import { isOfflinePagesEnabled } from '@/native/offline-pages';
import { createMemoryHistory } from '../history';
import { NavigationMgr } from '../NavigationMgr';
import { type NavigablePage, NavigationAbortError, type NavigationData } from '../types';
import { PageBase } from './PageBase';
import { PageContext, type PageContextValue, type PageIdentity, type Refreshable } from './PageContext';
import { PageHostRouter, usePageRouter } from './PageHostRouter';
import { fetchPage, PageRouteTable } from './PageRouteTable';
import { trackPathTime } from './trackPathTime';

/** The state that the navigation manager keeps in an element's class. */
const KEPT_CLASSES = ['overlay', 'show-overlay', 'after-show-overlay', 'on-main-page'];
const LOADER_DELAY = 100;

/** Only native apps keep pages, and their code lies on the device. */
const OfflineSwitchBanner = onDemand(async () => (await import('./OfflineSwitchBanner')).OfflineSwitchBanner);

/** Shows a page of the route table; one host for each navigation. */
export class RoutedPageHost extends PageBase implements NavigablePage {
  title = '';
  header?: HTMLElement;
  menuItemID?: string;
  menuItemData?: NavigablePage['menuItemData'];
  installationData?: NavigablePage['installationData'];
  channelData?: NavigablePage['channelData'];
  post?: NavigablePage['post'];
  scrollToComments?: boolean;
  refreshRef = createRef<Refreshable>();

  constructor(
    readonly url: string,
    readonly routingData: NavigationData,
    id = 'page',
  ) {
    // A page from the start: until its code has come, the loader stands in its middle and the bar below it.
    super(id, id === 'page');
    this.menuItemID = typeof routingData.menuItemID === 'string' ? routingData.menuItemID : undefined;
    this.scrollToComments = routingData.postOptions?.scrollToComments;
  }

  /** How people hear of it when it opens, which may be before it has come. */
  get headerTitle(): string {
    return this.title || i18n.get('page.loading');
  }

  async beforeShow(data: NavigationData): Promise<void> {
    this.checkIfPageIsAlreadyOpenedOnTop(data);
    this.header = document.createElement('div');
    this.header.className = 'page-header-wrapper';
    // React keeps a loader for a while once it shows: code that comes at once needs none.
    const code = fetchPage(this.url).catch(() => {});
    await this.updateIsOverlay();
    await Promise.race([code, new Promise((goOn) => setTimeout(goOn, LOADER_DELAY))]);
  }

  /** On phones, tapping a link to the page on top leaves that page as it is. */
  checkIfPageIsAlreadyOpenedOnTop(data: NavigationData): void {
    if (!App.isMobile || !data.url) return;
    const urls = [NavigationMgr.getPage()?.url ?? []].flat();
    if (!urls.includes(data.url)) return;
    if (data.hash) void scrollToElementByHash(data.hash);
    throw new NavigationAbortError("Stop navigation as it's already fulfilled!");
  }

  async getIsOverlay(): Promise<boolean> {
    const { forceOverlay } = this.routingData;
    if (!App.isMobile) return false;
    if (typeof forceOverlay === 'boolean') return forceOverlay;
    if (NavigationMgr.hasSearchOverlay()) return true;
    return this.menuItemID !== undefined && isBelowRootMenu(this.menuItemID);
  }

  async updateIsOverlay(): Promise<void> {
    const isOverlay = await this.getIsOverlay();
    if (isOverlay === this.isOverlay) return;
    this.isOverlay = isOverlay;
    this.setClassName([]);
  }

  isMainPage(): boolean {
    const home = AuthMgr.getHomeMenuItem();
    return Boolean(home?.id) && home?.id === this.menuItemID;
  }

  setTitle = (title: string): void => {
    this.title = title;
    this.widget?.setAttribute('aria-label', this.headerTitle);
    NavigationMgr.updateTitle(this);
  };

  identify = ({ classes, attributes = {}, properties }: PageIdentity): void => {
    if (classes) this.setClassName(classes);
    for (const [name, value] of Object.entries(attributes)) this.setAttribute(name, value);
    if (!properties) return;
    for (const [name, value] of Object.entries(properties)) this.setPageProperty(name, value);
    NavigationMgr.identifyPage(this);
  };

  setClassName(classes: NonNullable<PageIdentity['classes']>): void {
    const { widget } = this;
    if (!widget) return;
    const kept = KEPT_CLASSES.filter((name) => widget.classList.contains(name));
    const mode = [this.isOverlay && this.overlayOpenMode, isInterfaceRtl() && 'interface-direction-rtl'];
    widget.className = ['page', ...kept, ...mode, ...classes].filter(Boolean).join(' ');
  }

  setAttribute(name: string, value: unknown): void {
    if (value || value === 0) this.widget?.setAttribute(name, String(value));
    else this.widget?.removeAttribute(name);
  }

  setPageProperty(name: string, value: unknown): void {
    Object.assign(this, { [name]: value });
    if (name === 'post' || name === 'channelData') NavigationMgr.emit('onPagePostChanged', this);
  }

  setFocus(): void {
    const { elementToFocus, widget } = this;
    const header = widget?.querySelector('header');
    if (elementToFocus) elementToFocus.focus();
    // On iOS the header, unless it is still loading: a field of the content would bring up the keyboard.
    else if (!(App.isIOS && header && FocusMgr.focusFirstDescendant(header)))
      FocusMgr.attemptFocus(widget, true);
  }

  refresh(): void {
    this.refreshRef.current?.refresh();
  }

  render(): ReactNode {
    const history = createMemoryHistory(this.url);
    // What a page shows by itself stands in the address on the desktop; no navigation follows from it.
    if (!App.isMobile) {
      history.listen(({ pathname }, action) =>
        NavigationMgr.showAddress(pathname, { replace: action === 'replace' }),
      );
    }
    const context: PageContextValue = {
      header: this.header,
      locationSearch: this.routingData.search,
      hash: this.routingData.hash,
      isOverlay: this.isOverlay,
      isMainPage: this.isMainPage(),
      isCovered: () => NavigationMgr.getTopPage() !== this,
      setTitle: this.setTitle,
      identify: this.identify,
      refreshRef: this.refreshRef,
      pushHistoryEntry: App.isMobile ? (path) => history.push(path) : undefined,
    };
    return (
      <AppThemeScope>
        <AppQueryProvider>
          <PageContext value={context}>
            <PageHostRouter history={history}>
              <PathObserver />
              <PageRouteTable />
            </PageHostRouter>
          </PageContext>
        </AppQueryProvider>
        {isOfflinePagesEnabled() && <OfflineSwitchBanner path={this.url} />}
      </AppThemeScope>
    );
  }

  override dispose(): void {
    super.dispose();
    this.header?.remove();
    this.header = undefined;
  }
}

function PathObserver() {
  const { path } = usePageRouter();
  useEffect(() => trackPathTime(path), [path]);
  return null;
}

async function isBelowRootMenu(menuItemID: string): Promise<boolean> {
  try {
    const { MenuStore } = await load('menuStore');
    const items = await MenuStore.getOrFetchRootMenuItems();
    return items !== undefined && !items.some(({ id }) => id === menuItemID);
  } catch {
    return false;
  }
}
