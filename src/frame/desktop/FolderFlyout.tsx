import { type MouseEvent, type RefObject, useEffect, useLayoutEffect, useRef } from 'react';
import styled from 'styled-components';
import { clientStore, setDropdownUnderlayVisibility } from '@/api/store';
import { designTokens } from '@/design/system';
import { computeFlyoutLayout, flyoutRoom, flyoutRowHeight, keepFlyoutInWindow } from '../menu/flyoutLayout';
import type { MenuItem } from '../menu/MenuItem';
import { type AimSource, AimTarget } from './MouseAimTracker';
import { hasIconColumn, LIST_PADDING, MenuList, MenuRow } from './menuList';
import { NavigationItem } from './NavigationItem';
import { ShowAll } from './ShowAll';

const LABEL_WIDTH = 280;
const ICON_SIZE = 20;

let openFlyouts = 0;

interface FolderFlyoutProps {
  /** The row that opened it. */
  source: RefObject<AimSource | null>;
  items: MenuItem[];
  parent: MenuItem;
  parentIndex: number;
  newsChannel: boolean;
  onClick: (event: MouseEvent) => void;
}

/** The entries of a dropdown's row, beside it. */
export function FolderFlyout({
  source,
  items,
  parent,
  parentIndex,
  newsChannel,
  onClick,
}: FolderFlyoutProps) {
  const element = useRef<HTMLDivElement>(null);
  const layout = computeFlyoutLayout({
    count: items.length,
    parentIndex,
    rowHeight: flyoutRowHeight(),
    room: flyoutRoom(),
  });
  useAimTarget(element, source);
  useUnderlay();

  const isShown = items.length > 0;
  useLayoutEffect(() => {
    if (isShown && element.current) keepFlyoutInWindow(element.current, layout.marginTop);
  });

  return (
    <StyledFlyout
      ref={element}
      className="flyout-component"
      data-folder-id={parent.id}
      data-space-id={parent.spaceId}
      style={{ maxHeight: layout.height, visibility: isShown ? 'visible' : 'hidden' }}
    >
      <MenuList
        className="drop-down-ul"
        role="menu"
        aria-label={parent.title}
        style={{ columns: layout.columns }}
        $hasIcons={hasIconColumn(items, newsChannel)}
      >
        {items.slice(0, layout.items).map((item) => (
          <MenuRow key={item.id} role="none" data-id={item.id} data-space-id={item.spaceId}>
            <NavigationItem
              item={item}
              leftIcon={newsChannel ? '•' : item.icon}
              leftIconSize={ICON_SIZE}
              maxWidth={LABEL_WIDTH}
              fullWidth
              inMegaMenu
              onClick={onClick}
            />
          </MenuRow>
        ))}
        {layout.shouldShowMore && <ShowAll folder={parent} onClick={onClick} />}
      </MenuList>
    </StyledFlyout>
  );
}

function useAimTarget(element: RefObject<HTMLElement | null>, source: RefObject<AimSource | null>): void {
  useEffect(() => {
    const target = new AimTarget(element.current as HTMLElement);
    const owner = source.current;
    owner?.targets.add(target);
    return () => {
      owner?.targets.delete(target);
      target.dispose();
    };
  }, [element, source]);
}

function useUnderlay(): void {
  useEffect(() => {
    openFlyouts++;
    clientStore.dispatch(setDropdownUnderlayVisibility(true));
    return () => {
      if (--openFlyouts === 0) clientStore.dispatch(setDropdownUnderlayVisibility(false));
    };
  }, []);
}

const { color, shadow } = designTokens;

const StyledFlyout = styled.div`
  position: absolute;
  top: 50%;
  left: 100%;
  z-index: -1;
  box-sizing: border-box;
  /* It begins where its row ends, beneath the edge of the dropdown: a slow pointer shall not fall between them. */
  padding-left: ${LIST_PADDING}px;
  overflow: hidden;
  background: ${color.neutralBackgroundSurface};
  border-radius: 0 8px 8px 0;
  box-shadow: ${shadow.level1};
  transform: translateY(-50%);

  .mirrored & {
    right: 100%;
    left: auto;
    padding: 0 ${LIST_PADDING}px 0 0;
    border-radius: 8px 0 0 8px;
  }
`;
