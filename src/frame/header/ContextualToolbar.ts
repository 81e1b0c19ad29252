/*
 * Styles the toolbar and the row of buttons in it. The toolbar ends where the frame ends: with a
 * frame height of 150px it reaches from 106px to 150px, so the 44px in its top and in its height
 * have to change together. Its ground is a pseudo-element as wide as the window, drawn behind the
 * buttons, because the toolbar itself is narrower. Below a floating menu bar that ground is left
 * out.
 */
import styled from 'styled-components';

/** The bar with the actions of a page, below the header and the menu bar. */
export const ToolbarContainerStyled = styled.section`
  position: fixed;
  top: calc(var(--frame-height) - 44px);
  left: 50%;
  z-index: 1;
  width: calc(100% - 2 * var(--header-gutter));
  height: 44px;
  translate: -50% 0;

  /* Below a floating menu bar it belongs to the page, and moves with it. */
  .with-floating-menu & {
    position: absolute;
  }

  .with-floating-menu &::before {
    display: none;
  }

  .desktop.with-background-image & {
    width: 80%;
    max-width: 1360px;
  }

  &::before {
    position: absolute;
    inset-block: 0;
    left: 50%;
    z-index: -1;
    width: 100vw;
    border-block-end: 1px solid ${({ theme }) => theme.colors.borderSolid};
    background: ${({ theme }) => theme.colors.backgroundBase};
    content: '';
    translate: -50% 0;
  }
`;

/**
 * Buttons and links get the same 32px as height and line height, which centres their text alike.
 * The negative margin of the first one equals its side padding of 12px and has to follow it.
 */
export const ButtonsContainerStyled = styled.div`
  display: flex;
  gap: 8px;
  align-items: center;
  height: 100%;

  .with-floating-menu & {
    max-width: var(--column-width);
    margin-inline: auto;
  }

  > button,
  > a {
    box-sizing: border-box;
    height: 32px;
    padding: 0 12px;
    border: 0;
    border-radius: 6px;
    background: none;
    color: ${({ theme }) => theme.colors.textPrimary};
    font-weight: 500;
    font-size: 14px;
    line-height: 32px;
    text-decoration: none;
    cursor: pointer;
  }

  /* Without a ground, its text is what stands in line with the page. */
  > .header-button:first-child {
    margin-inline-start: -12px;
  }

  > button:hover,
  > a:hover,
  .mouse && > .header-button:is(:hover, :focus, :active) {
    background: ${({ theme }) => theme.colors.backgroundLevel1};
  }

  .header-feed-type-switch {
    display: flex;
    gap: 4px;
  }

  .header-feed-type-switch button {
    height: auto;
    min-height: 30px;
    padding: 0 12px;
    border: 0;
    border-radius: 6px;
    font-size: 14px;
    opacity: 0.75;
  }

  .header-feed-type-switch .active {
    background: ${({ theme }) => theme.colors.backgroundLevel2};
    font-weight: 500;
    opacity: 1;
  }
`;
