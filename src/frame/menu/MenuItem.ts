import { isKivDesktopMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { MenuNode, MenuLogo as SessionMenuLogo } from '@/auth/session/types';
import type { UnreadMarker } from '@/auth/unreads';
import { i18n } from '@/core/i18n';
import { mediaAddress } from '@/core/ui/picture-elements';
import { decodeHTML, plainText } from '@/core/util/html';

/** A node of the menu as the platform sends it. */
export type MenuNodeRecord = MenuNode;
export type MenuLogo = SessionMenuLogo;

export const MenuNodeType = {
  DIVIDER: 'divider',
  FOLDER: 'folder',
  INSTALLATION: 'installation',
  OTHER: 'internal-page',
} as const;

/** When the older sidebar lists the channels of a news page. "never" also keeps flyouts away. */
export const SidebarChannelListMode = { ALWAYS: 'always', NEVER: 'never', ACTIVE: 'active' } as const;

/** A menu node prepared for showing: its texts chosen and decoded. Never changed after it was made. */
export class MenuItem {
  readonly id: string;
  readonly nodeType?: string;
  readonly title: string;
  /** Absent when the node has no texts in any language. */
  readonly description?: string;
  readonly image?: string;
  readonly icon?: string;
  readonly logo?: MenuLogo;
  readonly logoDark?: MenuLogo;
  readonly logoDesktopMenu?: MenuLogo;
  readonly marker?: unknown;
  readonly unreadMarker?: UnreadMarker | null;
  readonly restrictedPluginId?: string;
  readonly sidebarChannelList?: string;
  readonly feedTypes: string[];
  readonly dashboardChannelPostLimit?: number | null;
  readonly parentId?: string;
  readonly installationId?: string;
  readonly pluginId?: string;
  readonly spaceId?: string;
  readonly hasChildren: boolean;

  static fromResponseItem(record: MenuNodeRecord): MenuItem {
    return new MenuItem(record);
  }

  constructor(readonly raw: MenuNodeRecord) {
    const content = i18n.getContent(raw.config?.localization);
    this.id = raw.id;
    this.nodeType = raw.nodeType;
    this.title = decodeHTML(content?.title) || titleOfInternalPage(raw);
    this.description = content ? plainText(content.description) : undefined;
    this.image = mediaAddress(content?.image?.compact?.url);
    this.icon = raw.config?.icon;
    this.logo = raw.config?.logo;
    this.logoDark = raw.config?.logoDark;
    this.logoDesktopMenu = raw.config?.logoDesktopMenu;
    this.marker = raw.marker;
    this.unreadMarker = raw.unreadMarker;
    this.restrictedPluginId = raw.restrictedPluginID;
    this.sidebarChannelList = raw.sidebarChannelList;
    this.feedTypes = raw.feedTypes ?? [];
    this.dashboardChannelPostLimit = raw.dashboardChannelPostLimit;
    this.parentId = raw.parentID;
    this.installationId = raw.installationID;
    this.pluginId = raw.pluginID;
    this.spaceId = raw.spaceID;
    this.hasChildren = (raw.children?.total ?? 0) > 0;
  }

  get isTopLevelItem(): boolean {
    return !this.parentId || this.parentId === AuthMgr.getBranch(true)?.id;
  }

  getLogo(isForDesktopMenu = false): MenuLogo | undefined {
    const { logo, logoDark, logoDesktopMenu } = this;
    if (!isForDesktopMenu) return logo ?? logoDark;
    if (!isKivDesktopMenu()) return logoDark ?? logo;
    return this.isTopLevelItem
      ? (logoDesktopMenu ?? logoDark ?? logo)
      : (logoDark ?? logoDesktopMenu ?? logo);
  }
}

/** The client's own pages need no title from the platform. */
function titleOfInternalPage({ id, nodeType }: MenuNodeRecord): string {
  return nodeType === MenuNodeType.OTHER ? i18n.get(`menu.${id}`, null, '') : '';
}

/** Only the sidebar draws the lines between entries. */
export const withoutDividers = <Entry extends Pick<MenuNodeRecord, 'nodeType'>>(entries: Entry[]): Entry[] =>
  entries.filter(({ nodeType }) => nodeType !== MenuNodeType.DIVIDER);

/** The address of a logo: its small rendition, or the picture as it was uploaded. */
export const logoAddress = (logo?: MenuLogo): string | undefined =>
  mediaAddress(logo?.icon?.url ?? logo?.original?.url);
