/*
 * Gathers the colours of the interface. The admin component starts from a fixed set, any other
 * from the values of the current theme, and in both cases the overrides are spread last and win.
 * The choice of status bar style reads the theme of a given branch instead.
 */
import { App } from '../app';
import { mixColors } from '../util/colours';
import { type EnhancedTheme, getThemeInfo, type ThemedBranch } from './theme';

const ADMIN_THEME: EnhancedTheme = {
  bgColor: '#00a4fd',
  bgColorOpaque: 'rgba(0, 164, 253, 0.8)',
  bgColorHover: 'rgb(51, 182, 253)',
  bgColorDarkened1: '#00a4fd',
  bgColorDarkened2: '#00a4fd',
  textColor: '#fff',
};

export function getEnhancedTheme(overrides?: object): EnhancedTheme {
  return App.component === 'admin' ? getEnhancedAdminTheme(overrides) : getEnhancedClientTheme(overrides);
}

export function getEnhancedClientTheme(overrides?: object): EnhancedTheme {
  const { bgColor, bgColorDarkened1, bgColorDarkened2, bgColorDarkened2Opaque, textColor } = getThemeInfo();
  return {
    bgColor,
    bgColorOpaque: bgColorDarkened2Opaque,
    bgColorHover: bgColorDarkened1 && mixColors('#ffffff', bgColorDarkened1, 0.8),
    bgColorDarkened1,
    bgColorDarkened2,
    textColor,
    ...overrides,
  };
}

export function getEnhancedAdminTheme(overrides?: object): EnhancedTheme {
  return { ...ADMIN_THEME, ...overrides };
}

/** Whether the device writes its status bar dark or light over the branch's colour. */
export function getBranchStatusBarStyle(branch: ThemedBranch | null = null): 'dark' | 'light' {
  // A theme without this value counts as 0 and gets 'light'. The limit itself, 160, is still
  // 'light'.
  const { bgColorLum = 0 } = getThemeInfo(branch);
  return bgColorLum > 160 ? 'dark' : 'light';
}
