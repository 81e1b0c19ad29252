/*
 * Keeps a single list of the user's pages and redraws it in place whenever the menu changes. The
 * list is made with the widget, while the menu element around it is built at the first opening.
 * Opening and closing combine a class for the transition, the display style, a timer and an entry
 * among NavigationMgr's layers. What the list contains depends on platform, flags and user.
 */
import { isNotificationCenterAvailable } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { register } from '@/core/registry';
import { uiState } from '@/core/ui/state';
import { DomUtil } from '@/core/util/dom';
import type { HeaderMenu } from '@/navigation/frame';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { routeMenuClick } from '../menu/clicks';
import type { MenuEntry } from '../menu/links';
import { redraw } from '../menu/redraw';
import { renderMenuEntry } from '../menu/renderMenuEntry';

/**
 * Milliseconds the menu stays displayed after losing its "open" class, so that it does not vanish
 * at once.
 */
const CLOSING_TIME = 150;

/** One element for all renderings of the list. */
let bell: Promise<HTMLElement | undefined> | undefined;

/** The user's own pages on phones: behind the header's menu button, or as a list in the sidebar. */
class UserMenuWidget implements HeaderMenu {
  readonly id = 'menu';
  widget?: HTMLElement;
  #list?: HTMLElement;
  #closing?: number;

  constructor() {
    // Without a user there is no list and no listener; getList then gives undefined, and init
    // builds a menu without entries.
    if (!AuthMgr.getUser()) return;
    const list = DomUtil.createEl('div', 'menu-list', null, { role: 'menu', 'aria-haspopup': 'menu' });
    DomUtil.on(list, 'click', 'a', (event) => routeMenuClick(event));
    const render = () =>
      redraw(list, () => {
        // Only the children are replaced. The list element has to remain the same, since the menu
        // or the sidebar may be holding it.
        list.replaceChildren();
        void renderItems(list);
      });
    render();
    AuthMgr.on('menuChanged', render);
    this.#list = list;
  }

  /** The one list element; the sidebar may have taken it. */
  getList(): HTMLElement | undefined {
    return this.#list;
  }

  async init(): Promise<void> {
    // Nothing in here is awaited, so the widget is set as soon as the first call returns, and
    // later calls change nothing.
    if (this.widget) return;
    this.widget = DomUtil.createEl('menu', null, null, { id: this.id });
    // On Android, unless the app is public, the menu is placed in the body, and a click anywhere
    // inside it, entries included, closes it.
    const isDropdown = App.isAndroid && !App.isPublic;
    if (isDropdown) this.widget.addEventListener('click', () => this.close());
    // Appending moves the element, so a list that stood elsewhere leaves that place.
    if (!App.isPublic && this.#list) this.widget.append(this.#list);
    (isDropdown ? document.body : uiState.wrapperEl).prepend(this.widget);
  }

  async open(): Promise<void> {
    await this.init();
    const { widget } = this;
    if (!widget) return;
    // A hiding still pending from close would otherwise strike the reopened menu: closed at 0 ms
    // and opened at 100, it would disappear at 150.
    clearTimeout(this.#closing);
    widget.style.display = 'block';
    // The menu has to stand there before its transition can begin.
    widget.getBoundingClientRect();
    widget.classList.add('open');
    NavigationMgr.addLayer(this);
    if (App.isMobile) widget.setAttribute('aria-hidden', 'false');
    this.#list?.querySelector<HTMLElement>('.item')?.focus();
  }

  close(): void {
    const { widget } = this;
    if (!widget) return;
    widget.classList.remove('open');
    NavigationMgr.removeLayer(this);
    if (App.isMobile) widget.setAttribute('aria-hidden', 'true');
    clearTimeout(this.#closing);
    this.#closing = window.setTimeout(() => {
      // Takes back the inline "block", so that the style sheet decides again.
      widget.style.display = '';
    }, CLOSING_TIME);
  }

  /** How the device's Back button closes it. */
  _onClose(): void {
    this.close();
  }
}

async function renderItems(list: HTMLElement): Promise<void> {
  const hideTitle = App.isIOS && App.isCompact;
  const hasBell = App.isIOS && isNotificationCenterAvailable();
  // Everything up to the await below runs at once, so the entries are in the list before the bell
  // is loaded.
  for (const item of listItems(hasBell)) {
    const entry = renderMenuEntry(item, { parent: list, hideTitle });
    // Entries without a visible title still need a name for screen readers. One that brings no
    // title, such as settings, takes its text from "menu.settings".
    if (hideTitle) entry.setAttribute('aria-label', item.title ?? i18n.get(`menu.${item.id}`));
  }
  if (!hasBell) return;
  // The promise is kept rather than the element, so renderings that overlap share one loading.
  bell ??= load('notificationBell').then(({ renderNotificationBell }) => renderNotificationBell?.());
  const element = await bell;
  // An element can have only one place, so when two renderings both arrive here the bell is moved
  // to the end, not doubled.
  if (element) list.append(element);
}

function listItems(hasBell: boolean): MenuEntry[] {
  // An entry that leads to Android's home page is left out: with a homeLink of "/profile/42",
  // isHome('/profile') is true and the profile entry goes.
  const isHome = (path: string) => App.isAndroid && App.homeLink.startsWith(path);
  const profilePage = App.isIOS ? '/page' : '';
  // Gives "/bookmarks/page" on iOS when it is not compact, and plain "/bookmarks" elsewhere.
  const page = App.isIOS && !App.isCompact ? '/page' : '';
  const marker = AuthMgr.isUpdateAvailable();
  const items: Array<MenuEntry & { isShown: boolean }> = [
    {
      id: 'profile',
      config: { icon: 'p' },
      title: App.isMobile ? undefined : ' ',
      link: `/profile/${AuthMgr.getUserId()}${profilePage}`,
      isShown: !isHome('/profile') && !(App.isIOS && App.isCompact),
    },
    {
      id: 'bookmarks',
      config: { icon: '{' },
      title: i18n.get('menu.bookmarks'),
      link: `/bookmarks${page}`,
      isShown: true,
    },
    {
      id: 'groups',
      config: { icon: 'g' },
      title: i18n.get('settings.groups.manage'),
      link: FlagMgr.has('MODERN_MY_GROUPS') ? '/mygroups' : `/settings/groups${page}`,
      isShown: AuthMgr.hasGroups(),
    },
    { id: 'settings', config: { icon: 'a' }, link: `/settings${page}`, marker, isShown: true },
    {
      id: 'about',
      config: { icon: 'i' },
      title: i18n.get('menu.about'),
      marker,
      isShown: !hasBell && !isHome('/about') && !AuthMgr.hasUser(),
    },
  ];
  return items.filter(({ isShown }) => isShown);
}

/**
 * The constructor runs when this module is first loaded, so whether there is a list depends on the
 * user known at that moment.
 */
export const userMenu = register('we.ui.nav.menu', new UserMenuWidget());
