import type { ReactNode } from 'react';
import { type DefaultTheme, ThemeProvider } from 'styled-components';
import { getAdapterStore, ObservableStore, useObservableStore } from '@/core/adapters';
import type { ThemeInfo } from '@/core/ui/theme';
import { type DesignTokens, designTokens } from '@/design/system/tokens';
import { colors, type LegacyColors } from './colors';

export interface ClientColors {
  clientPrimary: string;
  /** Dark enough for text on white. */
  clientPrimaryA11y: string;
  clientSecondary: string;
  clientSecondaryA11y: string;
}

/** What the tenant's branch gives, beside the colours of the older views. */
interface LegacyTheme extends ThemeInfo {
  colors: LegacyColors & ClientColors & { clientForeground: string };
  zIndex: { header: number; backdrop: number; dialog: number };
  safeAreaInsets: typeof safeAreaInsets;
}

/** The design tokens and the older vocabulary side by side. */
export type AppTheme = DesignTokens & LegacyTheme;

declare module 'styled-components' {
  export interface DefaultTheme extends LegacyTheme {}
}

export const safeAreaInsets = {
  top: 'var(--custom-safe-area-inset-top, 0px)',
  bottom: 'var(--custom-safe-area-inset-bottom, 0px)',
};

const initialTheme: AppTheme = {
  ...designTokens,
  colors: {
    ...colors,
    clientPrimary: colors.blue,
    clientPrimaryA11y: colors.blue,
    clientSecondary: colors.textLight,
    clientSecondaryA11y: colors.textLight,
    clientForeground: colors.textLight,
  },
  zIndex: { header: 200, backdrop: 310, dialog: 320 },
  safeAreaInsets,
};

/** The page's one theme with the tenant's colours and logo. */
export const appThemeStore = getAdapterStore<AppTheme>('theme', () => new ObservableStore(initialTheme));

export const getCurrentAppTheme = (): AppTheme => appThemeStore.get();

export const useCurrentAppTheme = (): AppTheme => useObservableStore(appThemeStore)[0];

/** Hands a theme to the styled components below: the page's own unless one is given. */
export function AppThemeScope({ theme, children }: { theme?: DefaultTheme; children?: ReactNode }) {
  const current = useCurrentAppTheme();
  return <ThemeProvider theme={theme ?? current}>{children}</ThemeProvider>;
}
