import { isKivMobileMenu, isToolbarAllowed } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { cx } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage } from '@/navigation/types';
import { inboxSignals } from '@/notifications/inboxSignals';
import { routeMenuClick } from '../menu/clicks';
import { linkOf, type MenuEntry } from '../menu/links';
import type { MenuNodeRecord } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';
import { renderMenuItemIcon } from '../menu/menuItemIcon';
import { redraw } from '../menu/redraw';
import { createUnreadBubble, resetUnreadMarker, withUnreadText } from '../menu/unread';
import { createMenuEntry, followUnread } from './menuEntry';
import { findEntryOf, isOverlay, markSelected } from './pageEntry';
import { hideToolbar, measureToolbar, showToolbar, yieldToKeyboard } from './toolbarVisibility';
import './bottomBar.css';

/** With the entry that leads to the menu page, when there is one. */
export const MAX_ITEM_COUNT = 5;

/** The older bar at the bottom of the phone: the menu items that the tenant marked for it. */
export class Toolbar {
  readonly id = 'toolbar';
  widget?: HTMLElement;
  /** Keeps the bar as it is; its entries stay up to date. */
  renderingDisabled = false;
  #entries: MenuEntry[] = [];
  #drawn = '';
  #isStarted = false;

  async init(): Promise<void> {
    if (!App.isMobile) return;
    if (!this.#isStarted) this.#start();
    // Also while the menu cannot be loaded there is a way to its own page, where one can try again.
    this.render();
    this.refresh(await this.getMenuItems());
  }

  #start(): void {
    this.#isStarted = true;
    // The first page may want it for itself already.
    this.renderingDisabled ||= this.toolbarDisabled();
    this.adjustMobileAppHeight();
    matchMedia('(orientation: portrait)').addEventListener('change', () => this.adjustMobileAppHeight());
    yieldToKeyboard();
    AuthMgr.on('menuChanged', (records) => this.refresh(records));
    NavigationMgr.on('onNavigate', ({ page }) => this.#select(page, true));
    // A page learns its channel from the platform.
    NavigationMgr.on('onPagePostChanged', (page) => this.#select(page, true));
    inboxSignals.on('finishedLoading', async () => this.refresh(await this.getMenuItems()));
    // What is unread is known a moment after the menu.
    followUnread(() => this.render());
  }

  async getMenuItems(): Promise<MenuNodeRecord[]> {
    // Without a menu there is the way to its page, which says what has failed.
    const items = await MenuStore.getOrFetchRootMenuItems().catch(() => undefined);
    return (items ?? []).map(({ raw }) => raw);
  }

  refresh(records: MenuNodeRecord[]): void {
    const places = isKivMobileMenu() ? MAX_ITEM_COUNT - 1 : MAX_ITEM_COUNT;
    this.#entries = records
      .filter(isForToolbar)
      .sort((a, b) => positionOf(a) - positionOf(b))
      .slice(0, places);
    this.render();
  }

  render(): void {
    const entries = isKivMobileMenu() ? [...this.#entries, createMenuEntry()] : this.#entries;
    if (entries.length === 0) {
      this.hide();
      return;
    }
    this.widget ??= DomUtil.createEl(
      'menu',
      'bottom-bar',
      null,
      { id: this.id, role: 'none' },
      DomUtil.createEl('nav', null, null, { 'aria-label': i18n.get('toolbar.title') }, uiState.wrapperEl),
    );
    this.#place(this.widget, entries.map(createAnchor));
    this.#select(NavigationMgr.page, false);
    measureToolbar(this.widget);
    if (!this.renderingDisabled) void this.show();
  }

  /** Each look into the inbox leads here: what has not changed stays, and with it whoever is reading it. */
  #place(widget: HTMLElement, anchors: HTMLElement[]): void {
    const drawn = anchors.map(({ outerHTML }) => outerHTML).join('');
    if (drawn === this.#drawn) return;
    this.#drawn = drawn;
    redraw(widget, () => widget.replaceChildren(...anchors));
  }

  async show(): Promise<void> {
    if (await this.shouldShow()) showToolbar();
  }

  hide(): void {
    hideToolbar();
  }

  /** Tablets that show the app as on the desktop have its menus. */
  toolbarDisabled(): boolean {
    return App.tabletDesktopRendering && !isKivMobileMenu();
  }

  async hasContent(): Promise<boolean> {
    return isKivMobileMenu() || (await this.getMenuItems()).some(isForToolbar);
  }

  async shouldShow(): Promise<boolean> {
    return !this.toolbarDisabled() && isToolbarAllowed() && (await this.hasContent());
  }

  disableRendering(): void {
    this.renderingDisabled = true;
  }

  enableRendering(): void {
    this.renderingDisabled = this.toolbarDisabled();
  }

  /** Phone browsers change the height of the window while the page scrolls; the app does not follow. */
  adjustMobileAppHeight(): void {
    if (!document.documentElement.matches('.mobile.browser')) return;
    document.body.style.height = `${window.innerHeight}px`;
  }

  /** Marks the entry of the page. What is opened by navigating to it counts as read. */
  #select(page: NavigablePage | undefined, isNavigation: boolean): void {
    if (!this.widget || !page?.widget || isOverlay(page)) return;
    const anchors = [...this.widget.children] as HTMLElement[];
    const selected = findEntryOf(page, anchors);
    markSelected(anchors, selected);
    if (isNavigation && selected?.classList.contains('with-unread-marker')) resetUnreadMarker(selected);
  }
}

const isForToolbar = ({ config }: MenuNodeRecord): boolean => config?.showInToolbar === true;

const positionOf = ({ config }: MenuNodeRecord): number =>
  Number.parseInt(String(config?.toolbarPosition), 10) || 0;

function createAnchor(entry: MenuEntry): HTMLElement {
  const { type, attrs } = linkOf(entry, { withoutReferrer: true });
  const icon = renderMenuItemIcon(entry, { preferLightIcon: false });
  const title = titleOf(entry);
  // An icon alone still says where it leads.
  const label = title || titleOf(entry, 'title');
  const bubble = createUnreadBubble(entry.unreadMarker);
  const classes = ['toolbar-item', 'clickable', ...type, !icon && 'no-icon', !title && 'no-title'];
  const anchor = DomUtil.createEl('a', cx(...classes, bubble && 'with-unread-marker'), null, {
    ...attrs,
    'data-show-ios-navbar': entry.target?.mobile?.iosNavbar,
    'aria-label':
      entry.unreadMarker && bubble ? withUnreadText(label, entry.unreadMarker) : title ? null : label,
  });
  icon?.classList.add('toolbar-item-icon');
  if (icon) anchor.append(icon);
  if (title)
    DomUtil.createEl('span', 'toolbar-item-title', null, { dir: 'auto' }, anchor).textContent = title;
  if (bubble) anchor.append(bubble);
  anchor.addEventListener('click', (event) => routeMenuClick(event, { forceOverlay: false }));
  return anchor;
}

function titleOf({ config, title }: MenuEntry, preferred: 'shortTitle' | 'title' = 'shortTitle'): string {
  const texts = i18n.getContent(config?.localization);
  return plainText(texts?.[preferred] ?? texts?.title ?? title).trim();
}

export const toolbar = new Toolbar();
