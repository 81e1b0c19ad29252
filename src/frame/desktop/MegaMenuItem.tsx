/*
 * Renders the entries of the menu bar, either as a plain link or as a folder that can open a
 * dropdown. Both share one styled li and hand the drawing of the link to NavigationItem. For a
 * folder, useRootFolder holds the open state and supplies the ref and event handlers for the li,
 * and the dropdown exists only while that state is open.
 */
import type { MouseEvent } from 'react';
import styled from 'styled-components';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { hasNoFlyout, isFolderClickable } from '../menu/links';
import type { MenuItem } from '../menu/MenuItem';
import { FolderDropdown } from './FolderDropdown';
import { menuBarColors, menuStyle } from './menuStyle';
import { NavigationItem } from './NavigationItem';
import { useRootFolder } from './rootItems';

const HOVER_DELAY = 200;
/**
 * Pixels at most for the title; NavigationItem cuts a longer one off with an ellipsis.
 */
const LABEL_WIDTH = 152;

interface MegaMenuItemProps {
  item: MenuItem;
  selected: boolean;
  onClick: (event: MouseEvent) => void;
}

export function MegaMenuInstallationItem({ item, selected, onClick }: MegaMenuItemProps) {
  return (
    <StyledMegaMenuItem
      role="none"
      className={cx('menu-bar-item', selected && 'active')}
      data-id={item.id}
      data-testid="mega-menu-installation-item"
    >
      <NavigationItem item={item} maxWidth={LABEL_WIDTH} inMegaMenu onClick={onClick} />
    </StyledMegaMenuItem>
  );
}

export function MegaMenuFolderItem({ item, selected, onClick }: MegaMenuItemProps) {
  // Such a folder keeps its place in the bar but gets neither an arrow nor an active hook. Without
  // the arrow NavigationItem draws no toggle button either, so nothing offers a dropdown.
  const isPlainLink = hasNoFlyout(item);
  const { ref, isOpen, mirrored, close, toggle, handlers } = useRootFolder<HTMLLIElement>({
    hoverDelay: HOVER_DELAY,
    isDisabled: isPlainLink,
  });
  // The click is routed first and the dropdown closed afterwards. For a folder that is not
  // clickable NavigationItem puts its own handler in place of this one, so neither step runs.
  const follow = (event: MouseEvent) => {
    onClick(event);
    close();
  };
  // The list in the bar looks for folder-item on its direct children to dim the others during
  // hover, so the class has to stay on this li. The link must remain the first child, because the
  // styles address it by position. The wrapper's tabIndex of -1 lets it take the focus from a
  // click or a script without adding a tab stop.
  return (
    <StyledMegaMenuItem
      ref={ref}
      role="none"
      className={cx('menu-bar-item', 'folder-item', selected && 'active', isOpen && 'open')}
      data-id={item.id}
      data-space-id={item.spaceId}
      data-testid="mega-menu-folder-item"
      {...handlers}
    >
      <NavigationItem
        item={item}
        maxWidth={LABEL_WIDTH}
        inMegaMenu
        rightIcon={isPlainLink ? undefined : ICON_GLYPHS.down}
        clickable={isFolderClickable(item)}
        dropdownOpen={isOpen}
        onClick={follow}
        onToggleMenuItem={toggle}
      />
      {isOpen && (
        <div tabIndex={-1}>
          <FolderDropdown folder={item} close={close} mirrored={mirrored} />
        </div>
      )}
    </StyledMegaMenuItem>
  );
}

/* The link is the first child, the dropdown the second. */
const StyledMegaMenuItem = styled.li`
  --item-text: ${menuStyle.darkGray};
  --item-accent: ${({ theme }) => theme.bgColorDarkened2 ?? theme.colors.blue};

  position: static;
  height: 55px;

  > :first-child {
    position: relative;
    color: var(--item-text);
  }

  > :first-child::after {
    position: absolute;
    inset: auto 0 0;
    height: 4px;
    content: '';
  }

  &:is(:hover, .open) > :first-child {
    background: ${menuStyle.lighterGray};
  }

  &:is(:hover, .open) > :first-child::after {
    background: ${menuStyle.lightGray};
  }

  &.active > :first-child {
    color: var(--item-accent);
  }

  &.active > :first-child::after {
    background: var(--item-accent);
  }

  &.active > :first-child .item-text {
    font-weight: ${menuStyle.weightSemiBold};
  }

  .kiv-header-activated & {
    --item-text: ${menuBarColors.text};
    --item-accent: ${menuBarColors.accent};
  }

  .kiv-header-activated &&& > :first-child {
    background: none;
    color: var(--item-text);
    isolation: isolate;
  }

  .kiv-header-activated &&& > .item,
  .kiv-header-activated &&& > :first-child > .item {
    font-weight: 500;
    font-size: 14px;
  }

  .kiv-header-activated &&& > :first-child::before {
    position: absolute;
    inset: 7px 2px 8px;
    z-index: -1;
    border-radius: 8px;
    content: '';
  }

  .kiv-header-activated &:is(:hover, .open) > :first-child::before {
    background: ${menuBarColors.hover};
  }

  .kiv-header-activated &:not(.active) > :first-child::after {
    background: none;
  }

  .kiv-header-activated &.active > :first-child::after {
    inset-inline: 12px;
    border-radius: 4px 4px 0 0;
  }
`;
