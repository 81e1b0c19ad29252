import type { FocusEventHandler, MouseEvent, MouseEventHandler, ReactNode } from 'react';
import styled, { css } from 'styled-components';
import { isDesktopMenuAccessibility, isKivDesktopMenu } from '@/auth/frameChecks';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx, Tooltip } from '@/design/system';
import { getMenuItemLink } from '../menu/links';
import { logoAddress, type MenuItem, MenuNodeType } from '../menu/MenuItem';
import { renderUnreadMarker } from '../menu/unread';
import { IconLogo, StyledBadgedIcon, TitleInitial } from './badgedIcon';
import { areMenuIconsHidden, menuStyle } from './menuStyle';
import { SubmenuToggleButton } from './SubmenuToggleButton';

export interface NavigationItemProps {
  item: MenuItem;
  className?: string;
  /** In place of the item's own icon. */
  leftIcon?: string;
  leftIconSize?: number;
  maxWidth?: number;
  fullWidth?: boolean;
  /** Without its label the item tells its title to the pointer and to assistive technology. */
  renderLabel?: boolean;
  /** A click on an item with an unread bubble marks its content as read. */
  marksAsRead?: boolean;
  /** In place of its corner of the icon. */
  bubbleAfterLabel?: boolean;
  rightIcon?: string;
  onClick?: MouseEventHandler;
  onFocus?: FocusEventHandler;
  onBlur?: FocusEventHandler;
  /** A folder may be a mere heading of its dropdown. */
  clickable?: boolean;
  /** Keeps the width of the bold title free, and may hide the icon. */
  inMegaMenu?: boolean;
  dropdownOpen?: boolean;
  onToggleMenuItem?: (event: MouseEvent) => void;
}

/** One entry of a menu. */
export function NavigationItem(props: NavigationItemProps) {
  const { item, className, leftIconSize = 16, renderLabel = true, clickable = true } = props;
  const { bubbleAfterLabel, rightIcon, inMegaMenu = false, dropdownOpen, onToggleMenuItem } = props;
  const hasToggle = isDesktopMenuAccessibility();
  const link = getMenuItemLink(item);
  if (!renderLabel) link.attrs['aria-label'] = item.title;
  // Drawing the bubble also writes the count into the link's label.
  const bubble = renderUnreadMarker(item, link);
  // The count takes the bullet's place.
  const hasNoBullet = props.leftIcon === '•' && (isKivDesktopMenu() || bubble);
  const glyph = hasNoBullet ? '' : (props.leftIcon ?? item.icon);

  const anchor = (
    <StyledNavigationItem
      data-testid="navigation-item"
      // Icons without labels stand in a row of links.
      role={renderLabel ? 'menuitem' : undefined}
      {...link.attrs}
      aria-haspopup={item.hasChildren}
      aria-expanded={dropdownOpen}
      className={cx(
        'item',
        Boolean(item.marker) && 'with-marker',
        App.isTouchDevice && 'clickable',
        item.nodeType === MenuNodeType.FOLDER && 'folder',
        ...link.type,
        props.marksAsRead && bubble && 'with-unread-count',
        className,
      )}
      onClick={clickable ? props.onClick : cancel}
      onFocus={props.onFocus}
      onBlur={props.onBlur}
      $clickable={clickable}
      $fullWidth={props.fullWidth}
    >
      <BadgedIcon
        item={item}
        icon={glyph}
        isAlone={!renderLabel}
        iconSize={leftIconSize}
        unreadMarker={bubbleAfterLabel ? null : bubble}
        inMegaMenu={inMegaMenu}
      />
      {renderLabel && (
        <NavigationItemLabel className="text-wrapper" $inMegaMenu={inMegaMenu} $maxWidth={props.maxWidth}>
          {inMegaMenu && (
            <span className="item-widthholder" dir="auto" aria-hidden="true">
              {item.title}
            </span>
          )}
          <span className="item-text" dir="auto">
            {item.title}
          </span>
        </NavigationItemLabel>
      )}
      {rightIcon && !hasToggle && <IconGlyph char={rightIcon} className="right-icon" />}
      {bubbleAfterLabel && bubble}
    </StyledNavigationItem>
  );
  if (!renderLabel) {
    return (
      <Tooltip content={item.title} placement="bottom">
        {anchor}
      </Tooltip>
    );
  }
  if (!hasToggle) return anchor;
  return (
    <StyledNavigationItemContainer>
      {anchor}
      {rightIcon && onToggleMenuItem && (
        <SubmenuToggleButton title={item.title} isOpen={dropdownOpen} onToggle={onToggleMenuItem}>
          <IconGlyph char={rightIcon} className="right-icon" />
        </SubmenuToggleButton>
      )}
    </StyledNavigationItemContainer>
  );
}

/** Without this the browser would load the address of a folder that only opens its dropdown. */
const cancel = (event: MouseEvent) => event.preventDefault();

interface BadgedIconProps {
  item: MenuItem;
  icon?: string;
  iconSize?: number;
  /** No label tells what the icon leads to. */
  isAlone?: boolean;
  unreadMarker?: ReactNode;
  inMegaMenu?: boolean;
}

/** The logo or the glyph of an item with its unread bubble. */
export function BadgedIcon({ item, icon, iconSize, isAlone, unreadMarker, inMegaMenu }: BadgedIconProps) {
  const logo = logoAddress(item.getLogo(true));
  const glyph = icon || !isAlone ? <IconGlyph char={icon} style={{ fontSize: iconSize }} /> : null;
  const isHidden = inMegaMenu && (areMenuIconsHidden() || !(logo || icon));
  return (
    <StyledBadgedIcon className={cx(Boolean(unreadMarker) && 'has-unread-marker', isHidden && 'hidden-icon')}>
      {!isHidden && (logo ? <IconLogo logo={logo} /> : (glyph ?? <TitleInitial title={item.title} />))}
      {unreadMarker}
    </StyledBadgedIcon>
  );
}

const StyledNavigationItemContainer = styled.div`
  position: relative;
  display: flex;
  height: 100%;
  cursor: pointer;
`;

const StyledNavigationItem = styled.a<{ $clickable: boolean; $fullWidth?: boolean }>`
  display: block;
  box-sizing: border-box;
  width: 100%;
  max-width: ${({ $fullWidth }) => ($fullWidth ? 'none' : '212px')};
  height: 100%;
  padding: 19px 12px 18px;
  overflow: hidden;
  color: inherit;
  font-size: ${menuStyle.navFontSize};
  line-height: 18px;
  text-align: start;
  text-decoration: none;
  text-overflow: ellipsis;
  white-space: nowrap;
  ${({ $clickable }) => !$clickable && 'pointer-events: none; cursor: default;'}

  > .right-icon {
    font-size: 8px;
    vertical-align: 1px;
  }

  > .unread-count {
    margin-inline-start: 8px;
  }
`;

interface LabelProps {
  $inMegaMenu: boolean;
  $maxWidth?: number;
}

const NavigationItemLabel = styled.span<LabelProps>`
  position: relative;
  display: inline-block;
  margin-inline-start: 8px;
  vertical-align: top;

  /* Icons read from left to right everywhere, so that the gap cannot be theirs. */
  &:has(+ .right-icon) {
    margin-inline-end: 4px;
  }

  .hidden-icon + & {
    margin-inline-start: 0;
  }

  .hidden-icon.has-unread-marker + & {
    margin-inline-start: 20px;
  }

  .item-text,
  .item-widthholder {
    display: block;
    max-width: ${({ $maxWidth }) => ($maxWidth ? `${$maxWidth}px` : 'none')};
    overflow: hidden;
    text-align: var(--app-side);
    text-overflow: ellipsis;
  }

  ${({ $inMegaMenu }) =>
    $inMegaMenu &&
    css`
      /* As wide as the bold title, so that marking an entry moves none of the others. */
      .item-widthholder {
        font-weight: ${menuStyle.weightSemiBold};
        opacity: 0;
      }

      .item-text {
        position: absolute;
        top: 0;
        inset-inline: 0;
        height: 20px;
      }
    `}
`;
