/*
 * Draws the desktop menu bar: one row of root entries in a fixed nav and, when the row does not
 * fit, two anchors that page through it. While the root items are undefined a loader takes the
 * row's place. useSlides gets the refs of the bar and the row and returns an offset, which the row
 * applies as a negative margin, together with the functions that turn it and reveal a focused
 * entry. Clicks on entries go to routeMenuClick, while opening a dropdown is left to the folder
 * entries.
 */
import { type MouseEvent, useRef, useState } from 'react';
import styled from 'styled-components';
import { isKivDesktopMenu, menuFeatureKeys } from '@/auth/frameChecks';
import { useTexts } from '@/core/adapters';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { ICON_GLYPHS, IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { routeMenuClick } from '../menu/clicks';
import { MegaMenuFolderItem, MegaMenuInstallationItem } from './MegaMenuItem';
import { menuBarColors, menuStyle } from './menuStyle';
import { useActiveMenuItem, useRootMenuItems } from './rootItems';
import { useSlides } from './useSlides';

/**
 * Counted twice: the gradient is drawn this wide before the anchors, and useSlides gets it as part
 * of buttonWidth, because entries beneath it are partly faded. The sum is 72 + 24 = 96 or 45 + 24
 * = 69 pixels.
 */
const FADE_WIDTH = 24;
const SPINNER = { color: 'currentcolor' };
/** What the anchors that turn the row over take of the bar. */
const navigationWidth = () => (isKivDesktopMenu() ? 72 : 45);

const hasPageToolbar = () => document.documentElement.classList.contains('with-contextual-toolbar');

/** The top of the menu as a bar under the header. */
export function MegaMenu({ initialActiveMenuItemId }: { initialActiveMenuItemId?: string }) {
  const items = useRootMenuItems();
  const activeId = useActiveMenuItem(initialActiveMenuItemId);
  const texts = useTexts();
  const bar = useRef<HTMLElement>(null);
  // Null while the loader is shown, since the ul is not rendered then; isReady turns true with the
  // items, an empty array included.
  const list = useRef<HTMLUListElement>(null);
  const { hasSlides, offset, turn, reveal } = useSlides({
    frame: bar,
    list,
    isReady: items !== undefined,
    gap: 0,
    buttonWidth: navigationWidth() + FADE_WIDTH,
  });
  // Centring needs a row without slides: centred content that is too wide would spill over both
  // edges, whereas the offset moves the row from its start edge.
  const isFitting = !hasSlides && isKivDesktopMenu();
  // From then on the navigation manager changes the class, for which its text has to stay the same.
  const [shadow] = useState(() => (hasPageToolbar() ? undefined : 'with-box-shadow'));
  // React's focus events bubble, so the one handler on the list hears of every entry that gets the
  // focus, even one outside the visible slide. The margin is logical and works in both text
  // directions: an offset of 300 becomes -300px at the inline start.
  return (
    <MegaMenuContainer
      ref={bar}
      id={menuFeatureKeys.MEGA_MENU_ELEMENT_ID}
      className={shadow}
      aria-label={texts.get('menu.title')}
    >
      <div className={cx('horizontal-menu-hidden-sides', isFitting && 'is-not-overflow')}>
        {items ? (
          <div className="rtl-wrapper" data-testid="rtl-wrapper">
            <StyledMegaMenuList
              ref={list}
              data-testid="mega-menu-list"
              role="menubar"
              style={{ marginInlineStart: -offset }}
              onFocus={reveal}
            >
              {items.map((item) => {
                // Decided by the children and not by the node type, so a folder without children
                // gets the item that has no dropdown logic.
                const Item = item.hasChildren ? MegaMenuFolderItem : MegaMenuInstallationItem;
                const onClick = (event: MouseEvent) => routeMenuClick(event, { parentID: item.id });
                return <Item key={item.id} item={item} selected={item.id === activeId} onClick={onClick} />;
              })}
            </StyledMegaMenuList>
          </div>
        ) : (
          <LoaderComponent spinOptions={SPINNER} />
        )}
      </div>
      {hasSlides && <MegaMenuNavigation onTurn={turn} />}
    </MegaMenuContainer>
  );
}

function MegaMenuNavigation({ onTurn }: { onTurn: (step: 1 | -1) => void }) {
  const texts = useTexts();
  // Called while rendering, with the direction, and returns the handler. Without preventDefault
  // the "#" address would change the location's hash and scroll the page to its top.
  const turn = (step: 1 | -1) => (event: MouseEvent) => {
    event.preventDefault();
    onTurn(step);
  };
  return (
    <StyledMegaMenuNavigation>
      <PagingAnchor
        href="#"
        role="button"
        aria-label={texts.get('menu.previous')}
        data-testid="prev-slide"
        onClick={turn(-1)}
      >
        <IconGlyph char={ICON_GLYPHS.leftArrow} />
      </PagingAnchor>
      <PagingAnchor
        href="#"
        role="button"
        aria-label={texts.get('menu.next')}
        data-testid="next-slide"
        onClick={turn(1)}
      >
        <IconGlyph char={ICON_GLYPHS.rightArrow} />
      </PagingAnchor>
    </StyledMegaMenuNavigation>
  );
}

/**
 * The z-index makes the nav a stacking context, which keeps the ground at -1 behind the entries
 * but still above the page. In the activated header the widths join up: min() reaches 1300px, 90%
 * of 1441px is about 1297px, and 90% of 2140px is 1926px, the fixed width from there on. The
 * margin under :has(+ *) applies only while the navigation is rendered as the next sibling.
 */
const MegaMenuContainer = styled.nav`
  position: fixed;
  top: 50px;
  left: 50%;
  z-index: 102;
  width: 95%;
  max-width: 1300px;
  height: 55px;
  translate: -50% 0;

  /* The ground is as wide as the window. */
  &::before {
    position: absolute;
    inset-block: 0;
    left: 50%;
    z-index: -1;
    width: 100vw;
    background: ${menuStyle.white};
    box-shadow: ${menuStyle.navBoxShadow};
    content: "";
    translate: -50% 0;
  }

  .desktop.with-background-image & {
    width: 80%;
    max-width: 1360px;
  }

  .kiv-header-activated & {
    top: 56px;
    width: min(100% - 64px, 1300px);
    max-width: none;
    color: ${menuBarColors.text};
    transition: width 250ms;

    @media (min-width: 1441px) {
      width: 90%;
    }

    @media (min-width: 2141px) {
      width: 1926px;
    }
  }

  .kiv-header-activated &::before {
    background: ${menuBarColors.background};
    box-shadow: none;
  }

  /* The toolbar of a page may have been there first, and lies in the same plane. */
  .kiv-header-activated:not(.with-contextual-toolbar) &.with-box-shadow::before {
    box-shadow:
      0 2px 3px rgb(0 0 0 / 4%),
      0 5px 9px rgb(0 0 0 / 6%);
  }

  /* Cuts off the entries of other slides. Not positioned, so that it does not cut off the dropdowns. */
  .horizontal-menu-hidden-sides {
    height: 100%;
    overflow: clip;
  }

  .horizontal-menu-hidden-sides:has(+ *) {
    margin-inline-end: ${navigationWidth}px;
  }

  .is-not-overflow {
    display: flex;
    justify-content: center;
  }
`;

/**
 * max-content keeps the row at its natural width instead of shrinking it to the bar, so it can be
 * longer than its frame. The transition on the margin is what makes a turn slide.
 */
const StyledMegaMenuList = styled.ul`
  display: flex;
  width: max-content;
  height: 55px;
  margin: 0;
  padding: 0;
  list-style: none;
  white-space: nowrap;
  transition: ${menuStyle.transition('margin')};

  /* While a folder is open the others step back. */
  html:not(.kiv-header-activated) &:has(> .folder-item:hover) > li:not(:hover) {
    opacity: 0.5;
  }
`;

/**
 * As wide as the margin that the row's wrapper leaves free, so both must keep using
 * navigationWidth. The gradient lies outside this box, over the row, and lets clicks through to
 * the entries there. Its --ground has to match the ground of the bar.
 */
const StyledMegaMenuNavigation = styled.div`
  position: absolute;
  inset-block: 0;
  inset-inline-end: 0;
  display: flex;
  align-items: center;
  justify-content: space-between;
  box-sizing: border-box;
  width: ${navigationWidth}px;
  padding-inline-end: 5px;

  .kiv-header-activated & {
    padding-inline-end: 0;
  }

  /* The row fades out before them. */
  &::before {
    --ground: ${menuStyle.white};

    position: absolute;
    inset-block: 0;
    inset-inline-end: 100%;
    width: ${FADE_WIDTH}px;
    background: linear-gradient(to right, transparent, var(--ground));
    content: '';
    pointer-events: none;
  }

  .kiv-header-activated &::before {
    --ground: ${menuBarColors.background};
  }

  &:dir(rtl)::before {
    background: linear-gradient(to left, transparent, var(--ground));
  }
`;

/**
 * Two anchors have to fit the navigation: 2 × 20 plus 5 of padding is 45, and 2 × 32 leaves 8
 * between them in 72. In right-to-left the glyphs are mirrored, as the anchors swap sides.
 */
const PagingAnchor = styled.a`
  display: flex;
  align-items: center;
  justify-content: center;
  width: 20px;
  height: 32px;
  border-radius: 8px;
  color: ${menuStyle.darkGray};
  font-size: 12px;
  text-decoration: none;

  &:dir(rtl) > span {
    transform: scaleX(-1);
  }

  .kiv-header-activated & {
    width: 32px;
    color: ${menuBarColors.text};
  }

  .kiv-header-activated &:hover {
    background: ${menuBarColors.hover};
  }

  .kiv-header-activated &:active {
    background: ${menuBarColors.pressed};
  }
`;
