import { createContext, useContext } from 'react';
import { css } from 'styled-components';

/** Whether the interface is written from right to left. */
export const RtlContext = createContext(false);
export const useInterfaceRtl = (): boolean => useContext(RtlContext);

/** For arrows that point back or forward. */
export const rtlFlipped = css`
  &:dir(rtl) {
    transform: scaleX(-1);
  }
`;
