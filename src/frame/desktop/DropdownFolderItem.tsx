import { type FocusEvent, type MouseEvent, useEffect, useEffectEvent, useRef, useState } from 'react';
import { isDesktopMenuAccessibility } from '@/auth/frameChecks';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { hasNoFlyout, isNewsFolder } from '../menu/links';
import { type MenuItem, withoutDividers } from '../menu/MenuItem';
import { MenuStore } from '../menu/MenuStore';
import { FolderFlyout } from './FolderFlyout';
import { AimSource } from './MouseAimTracker';
import { MenuRow } from './menuList';
import { NavigationItem } from './NavigationItem';

const LOAD_DELAY = 50;
const LABEL_WIDTH = 280;

interface DropdownFolderItemProps {
  item: MenuItem;
  index: number;
  /** The dropdown belongs to a news page. */
  newsChannel: boolean;
  onClick: (event: MouseEvent) => void;
}

/** A row of a dropdown; with entries of its own it opens them in a flyout. */
export function DropdownFolderItem({ item, index, newsChannel, onClick }: DropdownFolderItemProps) {
  const [isOpen, setIsOpen] = useState(false);
  const row = useRef<HTMLLIElement>(null);
  const source = useRef<AimSource>(null);
  const hasFlyout = !hasNoFlyout(item);
  const hasToggle = isDesktopMenuAccessibility();
  const entries = useFlyoutEntries(item, isOpen);

  const open = () => {
    if (hasFlyout) setIsOpen((wasOpen) => !hasToggle || !wasOpen);
  };
  const close = () => setIsOpen(false);
  const enter = useEffectEvent(open);
  useEffect(() => {
    const react = { enter: () => enter(), leave: () => setIsOpen(false) };
    const aimSource = new AimSource(row.current as HTMLLIElement, react);
    source.current = aimSource;
    return () => aimSource.dispose();
  }, []);

  const onBlur = ({ currentTarget, relatedTarget }: FocusEvent) => {
    if (!currentTarget.contains(relatedTarget)) close();
  };
  return (
    <MenuRow
      ref={row}
      role="none"
      className={cx(isOpen && 'open')}
      data-id={item.id}
      data-space-id={item.spaceId}
      onBlur={onBlur}
    >
      <NavigationItem
        item={item}
        leftIcon={newsChannel ? '•' : item.icon}
        maxWidth={LABEL_WIDTH}
        fullWidth
        inMegaMenu
        marksAsRead
        rightIcon={hasFlyout ? ICON_GLYPHS.rightArrow : undefined}
        dropdownOpen={hasFlyout ? isOpen : undefined}
        onClick={onClick}
        onFocus={hasToggle ? undefined : open}
        onToggleMenuItem={open}
      />
      {isOpen && (
        <FolderFlyout
          source={source}
          items={entries}
          parent={item}
          parentIndex={index}
          newsChannel={isNewsFolder(item)}
          onClick={onClick}
        />
      )}
    </MenuRow>
  );
}

/** Kept between openings, and read anew a moment after each. */
function useFlyoutEntries(item: MenuItem, isOpen: boolean): MenuItem[] {
  const [entries, setEntries] = useState<MenuItem[]>([]);
  const { id, hasChildren } = item;
  useEffect(() => {
    if (!isOpen || !hasChildren) return;
    let isCurrent = true;
    const read = async () => {
      const found = MenuStore.getSubMenuItems(id) ?? (await MenuStore.fetchSubMenuItems(id));
      if (isCurrent) setEntries(withoutDividers(found));
    };
    const timer = setTimeout(() => read().catch(() => {}), LOAD_DELAY);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [id, hasChildren, isOpen]);
  return entries;
}
