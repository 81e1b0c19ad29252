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

/** The menu may come with the number of the channels alone. */
export async function getChannels({ id, children }: MenuNodeRecord): Promise<MenuNodeRecord[]> {
  if (!children?.total) return [];
  if (children.data?.length) return children.data;
  return (await MenuStore.fetchSubMenuItems(id)).map(({ raw }) => raw);
}
