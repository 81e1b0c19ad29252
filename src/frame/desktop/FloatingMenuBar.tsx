import { type MouseEvent, useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useScrollDirection } from '@/design/shared/hooks';
import { ChevronLeftIcon, ChevronRightIcon } from '@/design/system';
import { routeMenuClick } from '../menu/clicks';
import { FloatingBarFolderItem, FloatingBarLinkItem } from './FloatingBarItem';
import { menuBarColors } from './menuStyle';
import { useActiveMenuItem, useRootMenuItems } from './rootItems';
import { useSlides } from './useSlides';

const GAP = 2;
const HEIGHT = 56;
const PAGING_WIDTH = 148;

interface FloatingMenuBarProps {
  initialActiveMenuItemId?: string;
}

/** The top of the menu as a bar that floats over the page. */
export function FloatingMenuBar({ initialActiveMenuItemId }: FloatingMenuBarProps) {
  const items = useRootMenuItems() ?? [];
  const activeId = useActiveMenuItem(initialActiveMenuItemId);
  const texts = useTexts();
  const frame = useRef<HTMLDivElement>(null);
  const list = useRef<HTMLUListElement>(null);
  const { hasSlides, offset, turn, reveal } = useSlides({
    frame,
    list,
    isReady: items.length > 0,
    gap: GAP,
    buttonWidth: PAGING_WIDTH,
  });
  const isHidden = useScrollDirection() === 'down';
  if (items.length === 0) return null;

  return (
    <Bar aria-label={texts.get('menu.title')} $isHidden={isHidden}>
      <Frame ref={frame}>
        {/* Both margins together keep the width of the row, and with it that of the bar. */}
        <List ref={list} style={{ marginInline: `${-offset}px ${offset}px` }} onFocus={reveal}>
          {items.map((item) => {
            const Item = item.hasChildren ? FloatingBarFolderItem : FloatingBarLinkItem;
            const onClick = (event: MouseEvent) => routeMenuClick(event, { parentID: item.id });
            return <Item key={item.id} item={item} selected={item.id === activeId} onClick={onClick} />;
          })}
        </List>
      </Frame>
      {hasSlides && (
        <Paging data-testid="floating-menu-navigation">
          <PagingButton type="button" aria-label={texts.get('menu.previous')} onClick={() => turn(-1)}>
            <ChevronLeftIcon />
          </PagingButton>
          <PagingButton type="button" aria-label={texts.get('menu.next')} onClick={() => turn(1)}>
            <ChevronRightIcon />
          </PagingButton>
        </Paging>
      )}
    </Bar>
  );
}

const Bar = styled.nav<{ $isHidden: boolean }>`
  position: fixed;
  top: 80px;
  left: 50%;
  z-index: ${({ theme }) => theme.zIndex.header};
  width: max-content;
  max-width: 98%;
  height: ${HEIGHT}px;
  border-radius: ${HEIGHT / 2}px;
  background: ${menuBarColors.background};
  color: ${menuBarColors.text};
  box-shadow: 0 4px 60px rgb(0 0 0 / 10%);
  translate: -50% ${({ $isHidden }) => ($isHidden ? -HEIGHT : 0)}px;
  transition: translate 300ms;

  body:has(> #header :is(:focus-visible, [aria-expanded='true'])) & {
    translate: -50% 0;
  }

  /* Zoomed or low windows need the room for the text. */
  @media (max-height: 500px) {
    &:not(:focus-within) {
      translate: -50% ${({ $isHidden }) => ($isHidden ? -3 * HEIGHT : 0)}px;
    }
  }

  @media (min-width: 640px) {
    max-width: calc(100% - 64px);
  }

  @media (min-width: 1280px) {
    max-width: min(1300px, 100% - 64px);
  }

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;

/* Cuts the row off at the ends of the bar. Not positioned, so that it does not cut off the dropdowns. */
const Frame = styled.div`
  height: 100%;
  margin-inline: 8px;
  overflow: clip;
  border-radius: 20px;
`;

const List = styled.ul`
  display: flex;
  gap: ${GAP}px;
  width: max-content;
  height: 100%;
  padding: 0;
  margin-block: 0;
  list-style: none;
  transition: margin 300ms;

  @media (prefers-reduced-motion: reduce) {
    transition: none;
  }
`;

const Paging = styled.div`
  position: absolute;
  inset-block: 0;
  inset-inline-end: 0;
  display: flex;
  gap: 4px;
  align-items: center;
  box-sizing: border-box;
  width: ${PAGING_WIDTH}px;
  padding-inline: 56px 8px;
  border-start-end-radius: ${HEIGHT / 2}px;
  border-end-end-radius: ${HEIGHT / 2}px;
  background: linear-gradient(to right, transparent, ${menuBarColors.background} 50px);
  pointer-events: none;

  &:dir(rtl) {
    background: linear-gradient(to left, transparent, ${menuBarColors.background} 50px);
  }
`;

const PagingButton = styled.button`
  display: flex;
  align-items: center;
  justify-content: center;
  width: 40px;
  height: 40px;
  padding: 0;
  border: 0;
  border-radius: 50%;
  background: ${menuBarColors.hover};
  color: inherit;
  font-size: 12px;
  cursor: pointer;
  pointer-events: auto;

  &:dir(rtl) svg {
    transform: scaleX(-1);
  }

  &:hover {
    background: ${menuBarColors.pressed};
  }

  &:focus-visible {
    outline-color: currentcolor;
  }
`;
