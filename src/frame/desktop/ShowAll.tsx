/*
 * Renders the closing row of a folder's entry list, a link to the folder itself whose address
 * comes from getMenuItemLink and whose click is handled by the caller.
 */
import type { MouseEvent } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { designTokens } from '@/design/system';
import { getMenuItemLink } from '../menu/links';
import type { MenuItem } from '../menu/MenuItem';
import { menuStyle } from './menuStyle';

interface ShowAllProps {
  folder: MenuItem;
  onClick: (event: MouseEvent) => void;
}

/** Leads to the page of a folder that has more entries than fit. */
export function ShowAll({ folder, onClick }: ShowAllProps) {
  const texts = useTexts();
  const { attrs } = getMenuItemLink(folder, true);
  // The li has no role, so that the link counts as the menu's item. onClick comes after the spread
  // attributes and wins over one among them.
  return (
    <StyledShowAll className="more-detail" role="none">
      <StyledLink role="menuitem" {...attrs} onClick={onClick}>
        {texts.get('menu.showall')}
      </StyledLink>
    </StyledShowAll>
  );
}

/**
 * Inside a flyout the row is taken out of the flow and pinned to the bottom end corner, so it adds
 * no height there.
 */
const StyledShowAll = styled.li`
  padding: 4px 12px 0;
  font-size: ${menuStyle.detailFontSize};
  line-height: 18px;
  text-align: end;

  /* The rows of a flyout take all of its height. */
  .flyout-component & {
    position: absolute;
    inset-inline-end: 0;
    bottom: 0;
    padding-block: 0;
    line-height: 16px;
  }
`;

const StyledLink = styled.a`
  color: ${designTokens.color.neutralTextMedium};
  text-decoration: none;

  &:hover {
    text-decoration: underline;
  }
`;
