import type { DefaultTheme } from 'styled-components';
import { colors } from './colors';

type Themed = { theme: DefaultTheme };

/** Colours of the app header for styled components, with what stands in for a tenant without colours. */
export const getHeaderBackgroundColor = ({ theme }: Themed): string => theme.bgColor || colors.blue;

export const getHeaderAccentColor = ({ theme }: Themed): string =>
  (theme.bgColor && (theme.bgColorDarkened2 || theme.bgColor)) || colors.blue;

export const getHeaderTextColor = ({ theme }: Themed): string => theme.textColor || colors.textLight;

export const headerHairlineColor = colors.hairline;
