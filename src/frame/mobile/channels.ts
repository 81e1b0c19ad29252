import { type MenuNodeRecord, MenuNodeType, SidebarChannelListMode } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';

/** News pages list their channels below themselves, unless the tenant wants none. */
export function hasChannelList({
  nodeType,
  restrictedPluginID,
  sidebarChannelList,
}: MenuNodeRecord): boolean {
  const isNewsPage = nodeType === MenuNodeType.FOLDER && restrictedPluginID === 'news';
  return isNewsPage && sidebarChannelList !== SidebarChannelListMode.NEVER;
}

/** Those that have come with the menu. */
export async function knownChannels({ children }: MenuNodeRecord): Promise<MenuNodeRecord[]> {
  return (children?.total && children.data) || [];
}

/** The menu may come with the number of the channels alone. */
export async function getChannels(newsPage: MenuNodeRecord): Promise<MenuNodeRecord[]> {
  const known = await knownChannels(newsPage);
  if (known.length > 0 || !newsPage.children?.total) return known;
  return (await MenuStore.fetchSubMenuItems(newsPage.id)).map(({ raw }) => raw);
}
