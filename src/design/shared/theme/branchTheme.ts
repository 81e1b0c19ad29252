/*
 * Keeps the page's one theme in step with the tenant's branch. A branch change is merged into
 * `appThemeStore`, and the store's subscriber then rewrites a style element with the client
 * colours as custom properties. Components can instead merge the branch themselves while
 * rendering, without touching the store. Both ways share the same fallback for colours that the
 * branch leaves out.
 */
import { useMemo } from 'react';
import { App } from '@/core/app';
import { ImageUtils } from '@/core/images';
import { reach } from '@/core/registry';
import { getThemeInfo, type ThemeInfo } from '@/core/ui/theme';
import { type AppTheme, appThemeStore, type ClientColors, useCurrentAppTheme } from './appThemeStore';

/** Tenants' styles read the client colours as custom properties of the document. */
const clientColorSheet = document.createElement('style');

/** Fills the theme from the tenant's branch, now and whenever the branch changes. */
export function initThemeFromBranch(): void {
  applyBranchTheme();
  // Subscribers hear only of later changes, so the colours of this moment are written by hand
  // once.
  writeClientColors(appThemeStore.get());
  document.head.append(clientColorSheet);
  appThemeStore.subscribe(writeClientColors);
  reach('we.authMgr').on('branchChanged', applyBranchTheme);
}

/** The page's theme merged with what the branch says at this moment. */
export function useAppTheme(): AppTheme {
  const theme = useCurrentAppTheme();
  return useMemo(() => {
    // Read again only when the page's theme changes; renders in between get the same object back.
    const branch = getThemeInfo();
    return { ...theme, ...branch, colors: { ...theme.colors, ...clientColors(branch, theme) } };
  }, [theme]);
}

function writeClientColors({ colors }: AppTheme): void {
  clientColorSheet.textContent = `html {
  --color-client-primary: ${colors.clientPrimary};
  --color-client-primary-a11y: ${colors.clientPrimaryA11y};
  --color-client-secondary: ${colors.clientSecondary};
  --color-client-secondary-a11y: ${colors.clientSecondaryA11y};
}`;
}

export function applyBranchTheme(): void {
  const theme = appThemeStore.get();
  const info = getThemeInfo();
  // The store holds the resized address, so the logo has to be resized before the comparison
  // below. Without a logo the empty text replaces that of an earlier branch.
  const branch = { ...info, logoURL: info.logoURL ? resizeLogo(info.logoURL) : '' };
  // Compares only what the branch gives, by identity. The same branch reported twice therefore
  // sets nothing the second time, and no subscriber is called.
  const isSame = Object.entries(branch).every(([name, value]) => theme[name as keyof AppTheme] === value);
  if (isSame) return;
  appThemeStore.set({
    ...theme,
    ...branch,
    colors: { ...theme.colors, ...clientColors(branch, theme) },
  });
}

/**
 * Only null or undefined falls back to the colour the given theme already has. Both secondary
 * colours come from the one text colour.
 */
function clientColors(branch: ThemeInfo, theme: AppTheme): ClientColors {
  return {
    clientPrimary: branch.bgColor ?? theme.colors.clientPrimary,
    clientPrimaryA11y: branch.bgColorDarkened2 ?? theme.colors.clientPrimaryA11y,
    clientSecondary: branch.textColor ?? theme.colors.clientSecondary,
    clientSecondaryA11y: branch.textColor ?? theme.colors.clientSecondaryA11y,
  };
}

function resizeLogo(url: string): string {
  return ImageUtils.resizeImage(url, { ...headerLogoSize(), cMode: 'limit', adjustToRetina: true });
}

/** The box of the logo in the app header. */
export function headerLogoSize(): { width: number; height: number } {
  if (!App.isMobile) return { width: 120, height: 40 };
  if (App.isAndroid && !App.isCompact) return { width: 132, height: 44 };
  // Compact phones of both systems fall through to the smallest box, 90 by 36.
  if (App.isIOS && !App.isCompact) return { width: 108, height: 36 };
  return { width: 90, height: 36 };
}
