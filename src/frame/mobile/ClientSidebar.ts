import { isKivMobileMenu, isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { tryReach } from '@/core/registry';
import { blur } from '@/core/ui/forms';
import { uiState } from '@/core/ui/state';
import { updateStatusBarColor } from '@/core/ui/theme';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system';
import type { Sidebar } from '@/navigation/frame';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { LoadablePage, NavigablePage } from '@/navigation/types';
import { routeMenuClick } from '../menu/clicks';
import { redraw } from '../menu/redraw';
import { resetUnreadMarker } from '../menu/unread';
import { getChannels, knownChannels } from './channels';
import { onLongPress } from './longPress';
import { findEntryOf, isOverlay, markSelected } from './pageEntry';
import { createProfileHeader } from './profileHeader';
import { SidebarDrawer } from './sidebarDrawer';
import { createMenuList } from './sidebarList';
import './sidebar.css';

/** What has been open for so long counts as read. */
const READING_TIME = 3000;
const FOLDED_NEWS_PAGE = '.with-channels-when-selected:not(.selected, .channel-selected)';

/** The older menu: a column beside the pages on the desktop, a drawer beneath them on phones. */
class SidebarWidget implements Sidebar {
  widget?: HTMLElement;
  #list?: HTMLElement;
  #drawer?: SidebarDrawer;
  #start?: Promise<void>;
  #refreshes = 0;
  /** The channels are there as well. */
  #isComplete = false;
  #unsubscribe: Array<() => void> = [];

  /** Builds the sidebar once. Where another menu has taken its place there is nothing to build. */
  init(page?: NavigablePage | null): Promise<void> {
    const isNeeded = AuthMgr.hasUser() || App.isPublic;
    if (!isNeeded || (App.isMobile && isKivMobileMenu())) return Promise.resolve();
    this.#start ??= this.#build(page);
    return this.#start;
  }

  async #build(page?: NavigablePage | null): Promise<void> {
    const classes = cx(
      App.isMobile && 'no-header scrolling',
      App.isAndroid && 'at-left',
      isInterfaceRtl() && 'interface-direction-rtl',
    );
    const widget = DomUtil.createEl('nav', classes, null, {
      id: 'sidebar',
      'aria-label': i18n.get('sidebar.title'),
      'data-testid': 'client-sidebar',
    });
    this.widget = widget;
    document.documentElement.classList.add('with-sidebar');
    onLongPress(widget, FOLDED_NEWS_PAGE, (entry) => entry.classList.add('channel-selected'));
    DomUtil.on(widget, 'click', 'a', (event) => routeMenuClick(event, { forceOverlay: false }));
    if (App.isMobile && !App.isPublic) widget.append(createProfileHeader());
    if (!App.isMobile && !FlagMgr.has('LOGIN_BUTTON_ABOVE_MENU')) {
      DomUtil.createEl('h3', null, i18n.get('sidebar.title'), { 'aria-level': 2 }, widget);
    }
    if (App.isMobile) this.#beginDrawer(widget);
    else uiState.wrapperEl.prepend(widget);
    this.#unsubscribe = [
      AuthMgr.on('menuChanged', () => this.#refresh()),
      NavigationMgr.on('onNavigate', ({ page: shown, targetURL }) => this.#select(shown, targetURL)),
      // A page learns its channel from the platform.
      NavigationMgr.on('onPagePostChanged', (shown) => this.#select(shown)),
    ];
    // Channels may have to be fetched: neither the drawer nor the other menus wait for them.
    this.#refresh().catch(reportError);
    if (!page?.requiresNativeView) return;
    this.open();
    this.disableDrawer();
  }

  async #refresh(): Promise<void> {
    const refresh = ++this.#refreshes;
    // The menu may change again meanwhile, or the sidebar go.
    const isCurrent = () => refresh === this.#refreshes && this.widget !== undefined;
    if (!this.#list) {
      // Until the channels are there, the first list does without them.
      const list = await createMenuList(knownChannels);
      if (isCurrent()) this.#place(list);
    }
    const list = await createMenuList(getChannels);
    if (!isCurrent()) return;
    const isFirst = !this.#isComplete;
    this.#isComplete = true;
    this.#place(list, () => this.#mark(NavigationMgr.page, isFirst));
  }

  /** Whoever reads the menu stays where they are, with the channels that they have unfolded. */
  #place(list: HTMLElement, mark?: () => void): void {
    const { widget } = this;
    if (!widget) return;
    const { scrollTop } = widget;
    const unfolded = [...widget.querySelectorAll<HTMLElement>('.channel-selected')].map(idOf);
    redraw(widget, () => {
      this.#list?.remove();
      widget.append(list);
    });
    this.#list = list;
    for (const entry of list.querySelectorAll<HTMLElement>('.channel-item'))
      entry.classList.toggle('channel-selected', unfolded.includes(idOf(entry)));
    mark?.();
    if (scrollTop > 0) widget.scrollTop = scrollTop;
  }

  #select(page: NavigablePage, address?: string): void {
    this.#mark(page, true, address);
  }

  /** Marks the entry of a page, and the news page that a channel belongs to. */
  #mark(page: NavigablePage | undefined, isNavigation: boolean, address?: string): void {
    if (!this.#list || !page?.widget || isOverlay(page)) return;
    const entries = [...this.#list.querySelectorAll<HTMLElement>('a.item')];
    const selected = findEntryOf(page, entries, address);
    const newsPage = selected?.closest('.visible-when-selected')?.previousElementSibling;
    markSelected(entries, selected);
    if (isNavigation) for (const entry of entries) entry.classList.remove('channel-selected');
    newsPage?.classList.add('channel-selected');
    if (!selected) return;
    if (App.isMobile && isNavigation) selected.scrollIntoView({ block: 'nearest' });
    setTimeout(() => resetUnreadMarker(selected), READING_TIME);
  }

  #beginDrawer(widget: HTMLElement): void {
    const cover = DomUtil.createEl('div', 'drawer-overlay');
    cover.addEventListener('click', () => this.#uncoverPage());
    uiState.wrapperEl.prepend(cover);
    document.body.prepend(widget);
    widget.inert = true;
    widget.addEventListener('keydown', ({ key }) => key === 'Escape' && this.close());
    // The last entry has been passed.
    uiState.wrapperEl.addEventListener('focusin', () => this.close());
    let opener: HTMLElement | null = null;
    this.#drawer = new SidebarDrawer(uiState.wrapperEl, (isOpen) => {
      cover.classList.toggle('over-pages', isOpen);
      widget.classList.toggle('open', isOpen);
      const focused = document.querySelector<HTMLElement>(':focus-visible');
      blur();
      this.setVisibility(isOpen);
      if (isOpen) NavigationMgr.addLayer(this);
      else NavigationMgr.removeLayer(this);
      // Whoever uses the keyboard goes on in the sidebar, and afterwards where they opened it.
      if (focused) (isOpen ? widget.querySelector<HTMLElement>('a, button') : opener)?.focus();
      opener = isOpen ? focused : null;
    });
  }

  /** A page that the device draws itself has to be asked to come back; the others only slide. */
  #uncoverPage(): void {
    const { page } = NavigationMgr;
    if (!App.isNative || !page?.requiresNativeView || !page.data) {
      this.close();
      return;
    }
    // Only pages that a path leads to are drawn natively.
    (page as LoadablePage).show(page.data);
  }

  open(): void {
    if (!this.#drawer || !this.isClosed()) return;
    this.#drawer.toggle(true);
    if (AuthMgr.getUser() && isNotificationCenterAvailable()) {
      void tryReach('we.notificationsMgr')?.startLiveUpdate();
    }
  }

  close(): void {
    this.#drawer?.toggle(false);
  }

  isClosed(): boolean {
    return !this.#drawer?.isOpen;
  }

  enableDrawer(): void {
    if (this.#drawer) this.#drawer.isDisabled = false;
  }

  disableDrawer(): void {
    if (this.#drawer) this.#drawer.isDisabled = true;
  }

  /** Assistive technology finds either the sidebar or the pages. */
  setVisibility(isVisible: boolean): void {
    if (!App.isMobile || !this.widget) return;
    this.widget.inert = !isVisible;
    const { pageContainer } = NavigationMgr;
    if (isVisible) pageContainer.setAttribute('aria-hidden', 'true');
    else if (NavigationMgr.getAllOverlays().length === 0) pageContainer.removeAttribute('aria-hidden');
    if (isVisible) FocusMgr.focusFirstDescendant(this.widget);
    updateStatusBarColor();
  }

  /** For good: whoever asks for the sidebar again gets none. */
  dispose(): void {
    this.#start = Promise.resolve();
    for (const unsubscribe of this.#unsubscribe) unsubscribe();
    this.#drawer?.dispose();
    this.#drawer = undefined;
    this.widget?.remove();
    this.widget = undefined;
    document.documentElement.classList.remove('with-sidebar');
  }
}

const idOf = ({ dataset }: HTMLElement) => dataset.menuItemId;

export const ClientSidebar = new SidebarWidget();
