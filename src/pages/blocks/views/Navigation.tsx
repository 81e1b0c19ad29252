/*
 * Draws a part of the menu as nested lists, beginning at the folder the block names or at the
 * menu's root. Levels and entries call each other: a level loads the items below one folder, each
 * item becomes an entry, and an entry for an expandable folder holds the next level. The same
 * settings are handed down through all of them. Opening a folder enables the query of its level,
 * which takes items from the menu's store where it has them.
 */
import { useQuery } from '@tanstack/react-query';
import { type ReactNode, useState } from 'react';
import { AppQueryProvider } from '@/api/query/client';
import LoaderComponent from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { getMenuItemLink } from '@/frame/menu/links';
import { logoAddress, type MenuItem, MenuNodeType, withoutDividers } from '@/frame/menu/MenuItem';
import { MenuStore } from '@/frame/menu/MenuStore';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { type AttributeValues, parseAttributes } from '../attributes';
import { blockAttributes } from '../definitions';
import type { ViewProps } from '../kinds';
import { ChevronIcon } from '../widgetIcons';
import { ComingWidget } from './ComingWidget';

/**
 * What each level and entry needs besides its own item: the block's attributes, the mode, and the
 * menu item of the page being read.
 */
interface TreeSettings extends AttributeValues<(typeof blockAttributes)['navigation-block']> {
  isInEditor: boolean;
  currentId?: string | null;
}

/** A part of the menu as a tree whose folders open in their place. */
export function Navigation({ block, isInEditor }: ViewProps) {
  const settings = {
    ...parseAttributes(block, blockAttributes['navigation-block']),
    isInEditor,
    currentId: NavigationMgr.getPage()?.menuItemID,
  };
  return (
    <AppQueryProvider>
      <div className="navigation-tree">
        <Level parentId={settings.rootId} isOpen {...settings} />
      </div>
    </AppQueryProvider>
  );
}

/** The entries below a folder, asked for when it is opened, and again if they could not be loaded then. */
function Level({ parentId, isOpen, ...settings }: TreeSettings & { parentId: string; isOpen: boolean }) {
  const { data: items, isFetching } = useQuery({
    queryKey: ['navigation-block', parentId],
    queryFn: () => loadItems(parentId),
    enabled: isOpen,
    // The menu has its own copy, and knows when it changes.
    gcTime: 0,
  });
  // Only a first load shows a placeholder. When items are already there, fetching them again
  // leaves the list standing.
  if (!items && isFetching) {
    // The large placeholder is kept for the first level outside the editor. Folders further down,
    // and the editor, get the small loader.
    const isWholeTree = parentId === settings.rootId && !settings.isInEditor;
    return isWholeTree ? <ComingWidget /> : <LoaderComponent asRelative />;
  }
  // An empty folder and a failed load both end here and draw nothing.
  if (!items?.length) return null;
  // Titles stand in one line, whether or not each has an icon.
  const hasIcons = settings.showIcons && items.some((item) => item.icon || item.getLogo(true));
  return (
    <ul>
      {items.map((item) => (
        <li key={item.id}>
          <Entry item={item} hasIcons={hasIcons} {...settings} />
        </li>
      ))}
    </ul>
  );
}

/**
 * An empty parentId stands for the root of the menu. For a folder the store's copy is used first,
 * and an empty list there counts as an answer, so only null or undefined leads to a fetch.
 */
async function loadItems(parentId: string): Promise<MenuItem[]> {
  const items = parentId
    ? (MenuStore.getSubMenuItems(parentId) ?? (await MenuStore.fetchSubMenuItems(parentId)))
    : ((await MenuStore.getOrFetchRootMenuItems()) ?? []);
  // One level ahead, so that folders open at once.
  MenuStore.prefetchChildren(items);
  return withoutDividers(items);
}

function Entry({ item, hasIcons, ...settings }: TreeSettings & { item: MenuItem; hasIcons: boolean }) {
  const { expandableFolders, highlightCurrentPage, isInEditor, currentId } = settings;
  const isCurrent = highlightCurrentPage && item.id === currentId;
  const label = (
    <>
      {hasIcons && <EntryIcon item={item} />}
      <span className={isCurrent ? 'title current' : 'title'}>{item.title}</span>
    </>
  );
  // When folders are not expandable, they fall through and are drawn like other entries, without
  // their children.
  if (item.nodeType === MenuNodeType.FOLDER && expandableFolders) {
    return <Folder item={item} label={label} {...settings} />;
  }
  if (isInEditor) return <span className="navigation-entry">{label}</span>;
  // The link's type is a list of class names, joined below with the entry's own.
  const { type, attrs } = getMenuItemLink(item);
  return (
    <a
      {...attrs}
      className={`navigation-entry ${type.join(' ')}`}
      aria-current={isCurrent ? 'page' : undefined}
      target="_blank"
      rel="noopener noreferrer"
    >
      {label}
    </a>
  );
}

/**
 * The browser opens and closes the details element itself, and the toggle event copies that into
 * state to enable the query. The level stays mounted when the folder closes, so its items survive
 * although unused queries are dropped at once.
 */
function Folder({ item, label, ...settings }: TreeSettings & { item: MenuItem; label: ReactNode }) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <details onToggle={({ currentTarget }) => setIsOpen(currentTarget.open)}>
      <summary className="navigation-entry">
        {label}
        {item.hasChildren && <ChevronIcon className="navigation-expander" />}
      </summary>
      {item.hasChildren && <Level parentId={item.id} isOpen={isOpen} {...settings} />}
    </details>
  );
}

/**
 * A logo goes before the icon character, which is used when there is no logo address.
 */
function EntryIcon({ item }: { item: MenuItem }) {
  const address = logoAddress(item.getLogo(true));
  if (address) return <img className="icon" src={address} alt="" />;
  return <IconGlyph className="icon" char={item.icon} />;
}
