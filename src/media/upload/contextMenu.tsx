import styled, { css } from 'styled-components';
import { designTokens } from '@/design/system';

const { color } = designTokens;

const round = css`
  position: relative;
  display: flex;
  align-items: center;
  justify-content: center;
  box-sizing: border-box;
  width: 32px;
  height: 32px;
  border: 0;
  border-radius: 50%;
  background: ${color.overlayStrong};
  color: ${color.neutralIconInverse};
  font-size: 14px;
  cursor: pointer;

  &:focus-visible {
    outline: none;
    box-shadow: ${designTokens.shadow.focus};
  }
`;

/** The buttons that lie over a picture, in posts as in the editor. */
export const MediaContextMenuStyles = {
  ContextMenu: styled.div<{ $positionRight: number }>`
    position: absolute;
    top: 8px;
    right: ${({ $positionRight }) => $positionRight}px;
    z-index: 303;
    display: flex;
    align-items: center;
    background: transparent;
  `,
  Button: styled.button`
    ${round}
    margin-inline-start: 4px;

    & .ds-icon {
      pointer-events: none;
    }

    &:hover {
      background: ${color.neutralBackgroundSurface};
    }

    &:is(:active, :focus) {
      background: ${color.neutralBackgroundSurfacePressed};
    }

    &:is(:hover, :active, :focus) {
      color: ${color.neutralIconMedium};

      & .ds-icon-bin {
        color: ${color.criticalIconVivid};
      }

      & :is(.ds-icon-edit, .ds-icon-analytics) {
        color: ${color.primaryIconVivid};
      }
    }
  `,
  AltTextButton: styled.button`
    ${round}
    margin-inline-start: 4px;
    padding: 8px;

    &:is(:hover, :active, :focus) {
      background: ${color.neutralBackgroundSurface};
      color: ${color.neutralTextStrong};
    }
  `,
};
