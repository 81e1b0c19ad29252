import type { ReactNode } from 'react';
import { createGlobalStyle, type DefaultTheme } from 'styled-components';
import { AppThemeScope, type ClientColors } from './appThemeStore';
import { useAppTheme } from './branchTheme';

interface ThemeProviderProps {
  /** Takes the branch's colours at this moment, where the page's theme may not have them yet. */
  forceClientTheme?: boolean;
  theme?: DefaultTheme;
  children?: ReactNode;
}

/** Gives the tenant's theme to the styled components below and the client colours to the whole document. */
export function ThemeProvider({ forceClientTheme = false, theme, children }: ThemeProviderProps) {
  const appTheme = useAppTheme(forceClientTheme);
  return (
    <AppThemeScope theme={forceClientTheme ? appTheme : theme}>
      <ClientColorVariables $colors={appTheme.colors} />
      {children}
    </AppThemeScope>
  );
}

const ClientColorVariables = createGlobalStyle<{ $colors: ClientColors }>`
  html {
    --color-client-primary: ${({ $colors }) => $colors.clientPrimary};
    --color-client-primary-a11y: ${({ $colors }) => $colors.clientPrimaryA11y};
    --color-client-secondary: ${({ $colors }) => $colors.clientSecondary};
    --color-client-secondary-a11y: ${({ $colors }) => $colors.clientSecondaryA11y};
  }
`;
