/*
 * Turns one menu entry into a DOM element: a divider becomes an hr, anything else an anchor whose
 * classes and attributes come from linkOf. Title, spoken label, unread bubble and icon are added
 * in turn, and the finished anchor joins the parent last. Folders and installations take their
 * title and icon by other rules than the remaining entries. Nothing is remembered between calls,
 * so a changed entry has to be drawn again.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { AnalyticsMgr } from '@/core/tracking';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { cx } from '@/design/system/classes';
import { linkOf, type MenuEntry } from './links';
import { MenuNodeType } from './MenuItem';
import { renderMenuItemIcon } from './menuItemIcon';
import { createUnreadBubble, withUnreadText } from './unread';

interface RenderOptions {
  parent?: Element | null;
  preferLightIcon?: boolean;
  hideTitle?: boolean;
}

const MIDDLE_BUTTON = 1;

/** Draws an entry for the menus that are built by hand. */
export function renderMenuEntry(entry: MenuEntry, options: RenderOptions = {}): HTMLElement {
  const { parent, hideTitle = false, preferLightIcon } = options;
  const classes = ['item', App.isTouchDevice && 'clickable', Boolean(entry.marker) && 'with-marker'];
  if (entry.id === 'divider') {
    return DomUtil.createEl('hr', cx(...classes), null, { 'aria-hidden': true }, parent);
  }
  const { type, attrs } = linkOf(entry, { older: true });
  const anchor = DomUtil.createEl('a', cx(...classes, ...type), null, attrs);
  const title = hideTitle ? '' : plainText(titleOf(entry));
  let label = title;

  // Only level 1 counts as top level; an entry without a level is treated as 0 and so gets the
  // bullet form.
  const isBulletNode = (entry.level ?? 0) !== 1;
  const bubble = createUnreadBubble(entry.unreadMarker, { isBulletNode });
  if (bubble && entry.unreadMarker) {
    anchor.classList.add('with-unread-count');
    label = withUnreadText(title, entry.unreadMarker);
    anchor.append(bubble);
  }
  const plugin = AuthMgr.getPlugin(entry.pluginID ?? '');
  const icon = hasIcon(entry) && renderMenuItemIcon(entry, { plugin, preferLightIcon });
  if (icon) anchor.append(icon);
  if (!hideTitle) DomUtil.createEl('span', 'menu-item-title', null, null, anchor).textContent = title;
  if (!App.isMobile && entry.id === 'profile' && label === ' ') label = i18n.get('menu.profile');
  anchor.setAttribute('aria-label', label);
  if (entry.pluginID === 'link') trackVisits(anchor, entry);
  parent?.append(anchor);
  return anchor;
}

function isNode({ nodeType }: MenuEntry): boolean {
  return nodeType === MenuNodeType.FOLDER || nodeType === MenuNodeType.INSTALLATION;
}

function titleOf(entry: MenuEntry): string {
  if (isNode(entry)) return i18n.getContent(entry.config?.localization)?.title ?? '';
  // An empty title falls through as well: an entry with the id "profile" and no title reads the
  // text "menu.profile".
  return entry.title || i18n.get(`menu.${entry.id}`);
}

function hasIcon(entry: MenuEntry): boolean {
  if (isNode(entry)) return entry.pluginID !== 'news';
  // Entries that are no nodes go without an icon for signed-in users, except on iOS or where the
  // app is public.
  return App.isPublic || App.isIOS || (!App.isMobile && !AuthMgr.hasUser());
}

/** Links of the menu leave the client, so that no page view would tell of them. */
function trackVisits(anchor: HTMLElement, { id }: MenuEntry): void {
  const track = () => void AnalyticsMgr.trackPageView(['content', 'link', id]);
  anchor.addEventListener('click', track);
  // A middle click raises auxclick and not click. The right button raises auxclick too, hence the
  // check.
  anchor.addEventListener('auxclick', ({ button }) => {
    if (button === MIDDLE_BUTTON) track();
  });
}
