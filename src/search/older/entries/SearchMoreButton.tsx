import type { ComponentProps } from 'react';
import styled from 'styled-components';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { colors } from '@/design/shared/theme/colors';
import type { EntryLayout } from './EntryThumbnail';

/** Leads from the hits that are shown to more of them. A glyph stands behind the text. */
export const SearchMoreButton = ({
  layout,
  ...button
}: ComponentProps<typeof FlavorButton> & { layout: EntryLayout }) => (
  <StyledMoreButton {...button} $isWide={layout === 'result-page'} />
);

const StyledMoreButton = styled(FlavorButton)<{ $isWide: boolean }>`
  && {
    flex-direction: row-reverse;
    width: ${({ $isWide }) => ($isWide ? '100%' : 'calc(100% - 16px)')};
    margin: ${({ $isWide }) => ($isWide ? '8px 0 0' : '0 8px 8px')};
    border: 0;
    background: ${colors.backgroundSecondary};
    color: ${colors.textPrimary};
    font-size: 14px;

    &:is(:hover, :focus, :active) {
      background: ${colors.borderSolid};
    }

    .button-text {
      padding: 0 4px;
    }

    .we-icon {
      font-size: 12px;
    }

    .we-icon:dir(rtl) {
      scale: -1 1;
    }
  }
`;
