import { getPluginLink } from '@/api/legacy/links';
import { menuFeatureKeys } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { parseInternalLink, sanitizeURL } from '@/core/ui/links';
import { requiresNativeView } from '@/integrations/plugins/requiresNativeView';
import { type MenuItem, type MenuNodeRecord, MenuNodeType, SidebarChannelListMode } from './MenuItem';

/** How a click on a link is handled; style sheets know these classes too. */
type LinkClass = 'link-internal' | 'link-external' | 'link-external-simple' | 'default-link-handling';

/** The classes and attributes of a menu entry's anchor. An attribute that is null is not written. */
export interface MenuLink {
  type: LinkClass[];
  attrs: LinkAttributes;
}

interface LinkAttributes {
  href: string;
  'aria-label'?: string;
  [name: string]: string | number | null | undefined;
}

/** A node of the menu, or an entry that a menu makes by itself. */
export interface MenuEntry extends MenuNodeRecord {
  title?: string;
  link?: string;
}

interface LinkRules {
  /** The older menus know no content types, and tell the native app how to open a link. */
  older?: boolean;
  /** Shows a news page as a plain folder of channels. */
  newsFolderAsMenu?: boolean;
  /** Links into the client do not name the menu as their origin. */
  withoutReferrer?: boolean;
}

type LinkParts = { type?: LinkClass[]; href: string } & Record<string, unknown>;

/** The link of every menu entry, whoever draws it. */
export function linkOf(entry: MenuEntry, rules: LinkRules = {}): MenuLink {
  const { type = [], ...attrs } = partsOf(entry, rules);
  return { type, attrs: { tabIndex: 0, 'data-menu-item-id': entry.id, ...attrs } };
}

function partsOf(entry: MenuEntry, rules: LinkRules): LinkParts {
  const { id, nodeType, pluginID, restrictedPluginID } = entry;
  if (nodeType === MenuNodeType.FOLDER) {
    const isMenu = !restrictedPluginID || (restrictedPluginID === 'news' && rules.newsFolderAsMenu);
    const section = isMenu ? 'menu' : restrictedPluginID;
    return {
      href: `/content/${section}/${id}`,
      'data-plugin-type': pluginID ?? restrictedPluginID ?? null,
      'data-page-id': `${section}-${id}`,
    };
  }
  if (nodeType === MenuNodeType.INSTALLATION) {
    return {
      ...installationParts(entry, rules),
      'data-plugin-type': pluginID ?? null,
      'data-page-id': `item-${id}`,
      'data-installation-id': entry.installationID,
    };
  }
  return { href: (rules.older && entry.link) || `/${id}`, 'data-page-id': id };
}

function installationParts(entry: MenuEntry, rules: LinkRules): LinkParts {
  const { id, pluginID, installationID, contentType } = entry;
  if (pluginID === 'link') return linkPluginParts(entry, rules);
  if (pluginID === 'news') {
    const content = (!rules.older && contentType) || 'posts';
    return { href: `/content/news/channel/${installationID}/${content}/0${App.isMobile ? '/page' : ''}` };
  }
  if (!App.isNative && requiresNativeView(pluginID)) {
    const type: LinkClass[] = ['link-external', 'link-external-simple'];
    return { type, href: getPluginLink(entry) ?? '', target: '_blank' };
  }
  return { href: `/content/${pluginID || 'plugin'}/${id}` };
}

function linkPluginParts({ target }: MenuEntry, { older = false, withoutReferrer }: LinkRules): LinkParts {
  const url = target?.url ?? '';
  const mobile = target?.mobile;
  const type: LinkClass[] = mobile?.enforceNewWindow === true ? ['default-link-handling'] : [];
  const device = older && {
    'data-show-ios-navbar': App.isIOS ? mobile?.iosNavbar : null,
    'data-enable-basic-auth': App.isNative ? mobile?.basicAuth : null,
  };
  const path = parseInternalLink(null, url, true);
  if (path) {
    const referrer = { utm_medium: PostReferrerSource.LINK_PLUGIN };
    const href = withoutReferrer ? path : PostReferrerMgr.addUTMToInternalURL(path, referrer);
    return { type: [...type, 'link-internal'], href, ...device };
  }
  return {
    type: [...type, 'link-external'],
    href: sanitizeURL(url),
    target: '_blank',
    ...(older && { rel: 'noopener noreferrer' }),
    ...device,
  };
}

/** The link of an item in the newer menus. */
export function getMenuItemLink(item: MenuItem, newsFolderAsMenu = false): MenuLink {
  const link = linkOf(item.raw, { newsFolderAsMenu });
  if (item.nodeType === MenuNodeType.INSTALLATION) {
    link.attrs['aria-label'] = item.title || i18n.get(`menu.${item.pluginId}`);
  }
  return link;
}

interface Quicklink {
  link?: string | null;
  enforceNewWindow?: boolean;
  localization?: Record<string, { name?: string } | undefined>;
}

export function getQuicklinkLink({ link, enforceNewWindow, localization }: Quicklink): MenuLink {
  const path = parseInternalLink(null, link ?? '', true);
  const staysInside = path && !enforceNewWindow;
  return {
    type: [
      ...(enforceNewWindow ? (['default-link-handling'] as const) : []),
      staysInside ? 'link-internal' : 'link-external',
    ],
    attrs: {
      tabIndex: 0,
      href: path ?? sanitizeURL(link ?? ''),
      'aria-label': i18n.getContent(localization)?.name,
      target: enforceNewWindow ? '_blank' : null,
    },
  };
}

export const isDesktopQuicklinksV2 = (): boolean => FlagMgr.has('DESKTOP_QUICKLINKS_V2');

export const isNewsFolder = (item: MenuItem): boolean => item.restrictedPluginId === 'news';

/** Tenants can make plain folders mere headings of their dropdowns. */
export function isFolderClickable(item: MenuItem): boolean {
  const isPlainFolder = item.nodeType === MenuNodeType.FOLDER && !isNewsFolder(item);
  return !isPlainFolder || !AuthMgr.hasFlag(menuFeatureKeys.FOLDER_CLICKABILITY_FLAG);
}

export const hasNoFlyout = (item: MenuItem): boolean =>
  !item.hasChildren || item.sidebarChannelList === SidebarChannelListMode.NEVER;
