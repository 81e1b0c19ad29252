import { type MouseEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useClientStore } from '@/api/store';
import { isFloatingNavigation } from '@/auth/frameChecks';
import { cx, designTokens } from '@/design/system';
import { routeMenuClick } from '../menu/clicks';
import { flyoutRowHeight, positionFlyout } from '../menu/flyoutLayout';
import { isNewsFolder } from '../menu/links';
import { type MenuItem, withoutDividers } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';
import { DropdownFolderItem } from './DropdownFolderItem';
import { DropdownPreview, PREVIEW_WIDTH } from './DropdownPreview';
import { hasIconColumn, MenuList } from './menuList';
import { ShowAll } from './ShowAll';

const MOST_ROWS = 14;
/** Header, menu bar and the paddings around the rows. */
const TAKEN_HEIGHT = 185;
const TAKEN_HEIGHT_FLOATING = 240;

interface FolderDropdownProps {
  folder: MenuItem;
  close: () => void;
  /** The folder stands in the right half of the window: its flyouts open to the left. */
  mirrored?: boolean;
}

/** The panel under a folder of the menu bar; nothing until its entries are known. */
export function FolderDropdown({ folder, close, mirrored = false }: FolderDropdownProps) {
  const items = useSubMenu(folder.id);
  const panel = useRef<HTMLDivElement>(null);
  const isReady = items !== undefined;
  useLayoutEffect(() => {
    if (isReady && panel.current) positionFlyout(panel.current);
  }, [isReady]);
  if (!items) return null;

  const visible = items.slice(0, countVisibleRows(window.innerHeight, flyoutRowHeight()));
  const newsChannel = isNewsFolder(folder);
  const hasPreview = !newsChannel && Boolean(folder.image || folder.description);
  const onClick = (event: MouseEvent) => {
    routeMenuClick(event, { parentID: folder.id });
    close();
  };
  return (
    <StyledDropdown
      ref={panel}
      className={cx('folder-dropdown', mirrored && 'mirrored')}
      data-folder-id={folder.id}
      data-space-id={folder.spaceId}
      $hasPreview={hasPreview}
    >
      <StyledDropdownInner className="second-level-flyout">
        {hasPreview && <DropdownPreview folder={folder} />}
        <MenuList
          className="drop-down-ul"
          role="menu"
          aria-label={folder.title}
          $hasIcons={hasIconColumn(visible, newsChannel)}
        >
          {visible.map((item, index) => (
            <DropdownFolderItem
              key={item.id}
              item={item}
              index={index}
              newsChannel={newsChannel}
              onClick={onClick}
            />
          ))}
          {items.length > visible.length && <ShowAll folder={folder} onClick={onClick} />}
        </MenuList>
        <DropdownUnderlay />
      </StyledDropdownInner>
    </StyledDropdown>
  );
}

/** Reading the entries also loads what their flyouts will show. */
function useSubMenu(id: string): MenuItem[] | undefined {
  const [items, setItems] = useState(() => MenuStore.getSubMenuItems(id));
  const isKnown = items !== undefined;
  useEffect(() => {
    if (isKnown) return;
    let isShown = true;
    const show = () => {
      if (isShown) setItems(MenuStore.getSubMenuItems(id) ?? []);
    };
    // The platform's client tells of a failure; the dropdown stays away, and the next opening tries again.
    MenuStore.fetchSubMenuItems(id).then(show, () => {});
    return () => {
      isShown = false;
    };
  }, [id, isKnown]);
  return items && withoutDividers(items);
}

export function countVisibleRows(windowHeight: number, rowHeight: number): number {
  const taken = isFloatingNavigation() ? TAKEN_HEIGHT_FLOATING : TAKEN_HEIGHT;
  return Math.min(MOST_ROWS, Math.max(0, Math.ceil((windowHeight - taken) / rowHeight)));
}

/**
 * While a flyout is open the pointer may pass below the dropdown without leaving the folder. Hidden, not removed:
 * nobody hears that the pointer has left an element that is gone.
 */
function DropdownUnderlay() {
  const isShown = useClientStore(({ menu }) => menu.dropdownUnderlayVisibility);
  return <StyledDropdownUnderlay hidden={!isShown} />;
}

const { color, shadow } = designTokens;

const StyledDropdown = styled.div<{ $hasPreview: boolean }>`
  position: absolute;
  top: 55px;
  z-index: 1;
  min-width: 250px;
  cursor: default;

  /* Where the preview comes first, the list still stands under its folder. */
  &:not(.mirrored):dir(ltr),
  &.mirrored:dir(rtl) {
    margin-inline-start: ${({ $hasPreview }) => ($hasPreview ? -PREVIEW_WIDTH : 0)}px;
  }
`;

/* The flyouts slide out from beneath the ground of this element: it must not be positioned. */
const StyledDropdownInner = styled.div`
  display: flex;
  background: ${color.neutralBackgroundSurface};
  border-radius: 0 0 8px 8px;
  box-shadow: ${shadow.level1};
  color: ${color.neutralTextStrong};

  /* The flyouts stand on one side of the list, the preview on the other. */
  .mirrored > &,
  &:dir(rtl) {
    flex-direction: row-reverse;
  }

  .mirrored > &:dir(rtl) {
    flex-direction: row;
  }

  .kiv-header-activated & {
    margin-block-start: 4px;
    border-radius: 12px;
  }
`;

const StyledDropdownUnderlay = styled.div`
  position: absolute;
  inset: 100% 0 auto;
  height: 100vw;
  opacity: 0;
`;
