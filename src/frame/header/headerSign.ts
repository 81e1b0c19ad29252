import { css } from 'styled-components';

/** A sign in the header of the desktop that opens something below it. */
export const headerSign = css`
  position: relative;
  display: flex;
  align-items: center;
  justify-content: center;
  width: 40px;
  height: 40px;
  border-radius: 8px;
  font-size: 20px;
  text-decoration: none;

  .kiv-app-header &:hover {
    background: var(--kx-background-header-appintranet-hover);
  }

  .kiv-app-header &[aria-expanded='true'] {
    background: var(--kx-background-header-appintranet-pressed);
  }
`;
