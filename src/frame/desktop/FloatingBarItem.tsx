import type { AnchorHTMLAttributes, MouseEvent, ReactNode } from 'react';
import styled from 'styled-components';
import { isDesktopMenuAccessibility, isKivDesktopMenu } from '@/auth/frameChecks';
import { onDemand } from '@/core/react/onDemand';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { ChevronDownIcon, cx } from '@/design/system';
import { getMenuItemLink, isFolderClickable } from '../menu/links';
import { logoAddress, type MenuItem } from '../menu/MenuItem';
import { renderUnreadMarker } from '../menu/unread';
import { areMenuIconsHidden, menuBarColors } from './menuStyle';
import { useRootFolder } from './rootItems';
import { SubmenuToggleButton } from './SubmenuToggleButton';

const HOVER_DELAY = 0;

/** Comes soon after the first page, or with the first folder that opens. */
const FolderDropdown = onDemand(async () => (await import('./FolderDropdown')).FolderDropdown);

interface FloatingBarItemProps {
  item: MenuItem;
  selected: boolean;
  onClick: (event: MouseEvent) => void;
}

export function FloatingBarLinkItem({ item, selected, onClick }: FloatingBarItemProps) {
  return (
    <Cell>
      <Pill className={cx(selected && 'selected')}>
        <FloatingBarLink item={item} aria-current={selected ? 'page' : undefined} onClick={onClick} />
      </Pill>
    </Cell>
  );
}

export function FloatingBarFolderItem({ item, selected, onClick }: FloatingBarItemProps) {
  const { ref, isOpen, mirrored, close, toggle, handlers } = useRootFolder<HTMLLIElement>({
    hoverDelay: HOVER_DELAY,
  });
  const hasToggle = isDesktopMenuAccessibility();
  const follow = (event: MouseEvent) => {
    onClick(event);
    close();
  };
  return (
    <Cell ref={ref} {...handlers}>
      <Pill className={cx(selected && 'selected', isOpen && 'open')}>
        <FloatingBarLink
          item={item}
          clickable={isFolderClickable(item)}
          rightIcon={hasToggle ? undefined : <ChevronDownIcon className="chevron" />}
          aria-current={selected ? 'page' : undefined}
          aria-expanded={hasToggle ? undefined : isOpen}
          onClick={follow}
        />
        {hasToggle && (
          <SubmenuToggleButton title={item.title} isOpen={isOpen} onToggle={toggle}>
            <ChevronDownIcon className="chevron" />
          </SubmenuToggleButton>
        )}
      </Pill>
      {isOpen && (
        <div tabIndex={-1}>
          <FolderDropdown folder={item} close={close} mirrored={mirrored} />
        </div>
      )}
    </Cell>
  );
}

interface FloatingBarLinkProps extends AnchorHTMLAttributes<HTMLAnchorElement> {
  item: MenuItem;
  rightIcon?: ReactNode;
  /** The pointer passes over a folder that is a mere heading; the keyboard still follows its link. */
  clickable?: boolean;
}

function FloatingBarLink({ item, rightIcon, clickable = true, ...attributes }: FloatingBarLinkProps) {
  const link = getMenuItemLink(item);
  const badge = renderUnreadMarker(item, link);
  const hasIcon = !areMenuIconsHidden();
  return (
    <Link {...attributes} {...link.attrs} className={cx(...link.type)} $clickable={clickable}>
      {hasIcon && (
        <IconBox>
          <ItemIcon item={item} />
          {badge}
        </IconBox>
      )}
      <span className="title" dir="auto">
        {item.title}
      </span>
      {!hasIcon && badge}
      {rightIcon}
    </Link>
  );
}

function ItemIcon({ item }: { item: MenuItem }) {
  const logo = logoAddress(item.getLogo(true));
  if (logo) return <img src={logo} alt="" />;
  const isBullet = item.icon === '•' && isKivDesktopMenu();
  return item.icon && !isBullet ? <IconGlyph char={item.icon} /> : null;
}

const Cell = styled.li`
  display: flex;
  flex-direction: column;
  align-items: flex-start;
  justify-content: center;
  height: 100%;
`;

const Pill = styled.div`
  display: flex;
  align-items: center;
  box-sizing: border-box;
  /* Unlike "em", it follows a browser's smallest font size. */
  max-width: 20ch;
  height: 40px;
  border-radius: 20px;
  font-size: 14px;
  transition: background 150ms;

  &:is(:hover, .open) {
    background: ${menuBarColors.hover};
  }

  &.selected:not(.open) {
    background: ${menuBarColors.accent};
    color: ${menuBarColors.background};
  }

  &:has(> a:focus-visible) {
    outline: 2px solid currentcolor;
    outline-offset: -4px;
  }

  .chevron {
    flex: none;
    font-size: 10px;
  }

  > button {
    margin-inline: -12px 8px;
  }
`;

const Link = styled.a<{ $clickable: boolean }>`
  display: inline-flex;
  gap: 8px;
  align-items: center;
  min-width: 0;
  padding: 10px 16px;
  outline: none;
  color: inherit;
  font-weight: 600;
  font-size: 14px;
  line-height: calc(20 / 14);
  text-decoration: none;
  white-space: nowrap;
  ${({ $clickable }) => !$clickable && 'pointer-events: none; cursor: default;'}

  .title {
    overflow: hidden;
    text-overflow: ellipsis;
  }
`;

const IconBox = styled.span`
  position: relative;
  display: inline-flex;
  font-size: 16px;

  &:empty {
    display: none;
  }

  img {
    max-width: 20px;
    max-height: 18px;
  }

  /* In the line, so that large letters do not cover the title. */
  .unread-count {
    position: relative;
    top: -9px;
    margin-inline: -9px -5px;
    padding-inline: 3px;
  }
`;
