import styled, { css } from 'styled-components';
import { isKivDesktopMenu } from '@/auth/frameChecks';
import { designTokens } from '@/design/system';
import { logoAddress, type MenuItem } from '../menu/MenuItem';
import { areMenuIconsHidden } from './menuStyle';

/** Titles stand in line as soon as one of the entries has something before its title. */
export function hasIconColumn(items: MenuItem[], newsChannel: boolean): boolean {
  if (items.some(({ unreadMarker }) => unreadMarker?.present)) return true;
  if (areMenuIconsHidden()) return false;
  const hasBullets = newsChannel && !isKivDesktopMenu();
  return hasBullets || items.some((item) => item.icon || logoAddress(item.getLogo(true)));
}

/** Around the rows. */
export const LIST_PADDING = 8;

const { color } = designTokens;

/** The list of a dropdown or a flyout. */
export const MenuList = styled.ul<{ $hasIcons: boolean }>`
  --icon-column: ${({ $hasIcons }) => ($hasIcons ? 32 : 0)}px;
  --arrow-column: 12px;

  flex: 1;
  box-sizing: border-box;
  min-width: 220px;
  margin: 0;
  padding: ${LIST_PADDING}px;
  list-style: none;

  &:has(> li .right-icon) {
    --arrow-column: 28px;
  }
`;

/** The arrow points to where the flyout opens. */
const arrowPlace = css`
  position: absolute;
  top: 50%;
  right: var(--arrow-inset);
  margin: 0;
  color: ${color.neutralIconMedium};
  font-size: 10px;
  transform: translateY(-50%);

  .mirrored & {
    right: auto;
    left: var(--arrow-inset);
    transform: translateY(-50%) scaleX(-1);
  }
`;

export const MenuRow = styled.li`
  position: relative;
  height: 48px;
  border-radius: 6px;
  break-inside: avoid;

  .desktop.kiv-header-activated & {
    height: 42px;
  }

  &:is(:hover, .open) {
    background: ${color.neutralBackgroundSurfaceHover};
  }

  .item {
    display: flex;
    align-items: center;
    padding: 0 var(--arrow-column) 0 12px;
    border-radius: inherit;
  }

  .item > span:first-child {
    display: flex;
    flex: none;
    align-items: center;
    width: var(--icon-column);
  }

  &&& .text-wrapper {
    flex: 1;
    min-width: 0;
    margin-inline: 0;
  }

  .item > .right-icon {
    --arrow-inset: 10px;
    ${arrowPlace}
  }

  .item + button {
    --arrow-inset: 3px;
    ${arrowPlace}
  }

  .mirrored & .item {
    padding: 0 12px 0 var(--arrow-column);
  }
`;
