import styled from 'styled-components';
import { getHeaderTextColor } from '@/design/shared/theme';

/** The row of icons in the header, whichever generation fills it. Those that find no room are scrolled to, row by row. */
export const StyledDesktopQuicklinks = styled.section.attrs({ className: 'quick-links' })`
  display: flex;
  flex-wrap: wrap;
  align-items: center;
  height: 40px;
  overflow: hidden auto;
  scroll-snap-type: y mandatory;
  scrollbar-width: thin;
  scrollbar-color: currentcolor transparent;

  > a {
    display: flex;
    align-items: center;
    flex: none;
    justify-content: center;
    box-sizing: border-box;
    width: auto;
    min-width: 32px;
    height: 40px;
    margin: 0 4px;
    padding: 0 4px;
    /* A wide count stands out. */
    overflow: visible;
    border-radius: 8px;
    color: ${getHeaderTextColor};
    text-decoration: none;
    scroll-snap-align: start;
  }

  > a:is(:hover, .active-item) {
    background: rgb(255 255 255 / 16%);
  }

  .kiv-app-header & > a {
    min-width: 40px;
    max-width: 40px;
    margin: 0;
    margin-inline-end: 8px;
    padding: 12px;
    color: var(--kx-text-header-appintranet);

    &:has(img) {
      padding: 11px;
    }

    &:hover {
      background: var(--kx-background-header-appintranet-hover);
    }

    &:is(:active, .active-item) {
      background: var(--kx-background-header-appintranet-pressed);
    }

    &:focus-visible {
      outline: 2px solid var(--kx-text-header-appintranet);
      outline-offset: -2px;
    }
  }
`;
