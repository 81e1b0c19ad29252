import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { getPublicLoginHint } from '@/core/ui/login-hint';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system';
import { type MenuNodeRecord, SidebarChannelListMode } from '../menu/MenuItem';
import { renderMenuEntry } from '../menu/renderMenuEntry';
import { type getChannels, hasChannelList } from './channels';
import { openMobileSearch } from './openMobileSearch';
import { hasIconMenu } from './profileHeader';

/** The entries of the sidebar, with those channels of the news pages that `channelsOf` answers. */
export async function createMenuList(channelsOf: typeof getChannels): Promise<HTMLElement> {
  const list = DomUtil.createEl('div', 'plugin-list');
  const parts = await Promise.all(AuthMgr.getMenu().map((record) => createEntry(record, channelsOf)));
  list.append(...parts.flat());
  if (!AuthMgr.getUser()) addLoginSection(list);
  // Android keeps the user's own pages behind a button of the header.
  else if (App.isMobile && !App.isAndroid && !hasIconMenu()) await addUserMenu(list);
  if (App.isMobile) list.prepend(createSearchButton());
  return list;
}

function createSearchButton(): HTMLElement {
  const button = DomUtil.createEl('button', 'mobile-search', null, { type: 'button' });
  DomUtil.createEl('span', 'we-icon', 'S', { 'aria-hidden': true }, button);
  button.append(i18n.get('search.placeholder', [i18n.get('app.title')]));
  button.addEventListener('click', openMobileSearch);
  return button;
}

/** An entry, and after a news page its channels. */
async function createEntry(record: MenuNodeRecord, channelsOf: typeof getChannels): Promise<HTMLElement[]> {
  const entry = renderMenuEntry(record, { preferLightIcon: App.isMobile });
  if (!hasChannelList(record)) return [entry];
  // Without them the page can still be opened; the next change of the menu asks again.
  const channels = await channelsOf(record).catch((error) => {
    reportError(error);
    return [];
  });
  entry.classList.add('channel-item');
  if (channels.length === 0) return [entry];
  const isFolded = record.sidebarChannelList === SidebarChannelListMode.ACTIVE;
  entry.classList.toggle('with-channels-when-selected', isFolded && App.isTouchDevice);
  const list = DomUtil.createEl('div', cx('channel-list', isFolded && 'visible-when-selected'), null, {
    'data-menuitem-id': record.id,
  });
  for (const channel of channels) renderMenuEntry(channel, { parent: list });
  return [entry, list];
}

/** Leaves a gap after what is in the list so far. */
function beginCategory(list: HTMLElement): void {
  [...list.children].findLast((entry) => entry.matches('.item'))?.classList.add('last-of-category');
}

/** What visitors of the public area find besides its pages. */
function addLoginSection(list: HTMLElement): void {
  beginCategory(list);
  if (!App.isAndroid) {
    const about = {
      id: 'about',
      title: i18n.get('menu.about'),
      config: { icon: 'i' },
      marker: AuthMgr.isUpdateAvailable(),
    };
    renderMenuEntry(about, { parent: list });
  }
  const hint = getPublicLoginHint({ buttonClass: App.isMobile ? 'neutral' : 'positive' });
  if (FlagMgr.has('LOGIN_BUTTON_ABOVE_MENU')) list.prepend(hint);
  else list.append(hint);
}

/** Copies of the user menu's entries: its own list stays where it is. The bell has its place in the header. */
async function addUserMenu(list: HTMLElement): Promise<void> {
  const { userMenu } = await import('../header/UserMenu');
  beginCategory(list);
  const entries = userMenu.getList()?.querySelectorAll(':scope > .item') ?? [];
  for (const entry of entries) list.append(entry.cloneNode(true));
}
