import { App } from '../app';
import { FlagMgr } from '../flags';
import { load } from '../on-demand';
import { reach } from '../registry';
import { getAppTheme, type ThemeImage } from '../theme/app-theme';
import { applyBrandColors, applyLegacyBranchColors, differing } from '../theme/colors';
import { readGround } from '../theme/colour-space';
import { convertColorLum, convertColorOpacity, getColorLum, getInverseTextColor } from '../util/colours';
import { mediaAddress } from './picture-elements';

/** The look that a branch record carries. */
export interface ThemedBranch {
  colors?: { backgroundColor?: string; textColor?: string };
  image?: ThemeImage;
  config?: { backgroundImage?: ThemeImage };
}

/** Everything but the logo and the picture exists only with a branch colour. */
export interface ThemeInfo {
  logoURL?: string;
  bgColor?: string;
  bgImg?: string;
  textColor?: string;
  bgColorLum?: number;
  bgColorDarkened1?: string;
  bgColorDarkened2?: string;
  bgColorDarkened2Opaque?: string;
  outlineColor?: string;
  tooLightBg?: boolean;
}

/** What forms and widgets hand to their styled components. */
export interface EnhancedTheme {
  bgColor?: string;
  bgColorOpaque?: string;
  bgColorHover?: string;
  bgColorDarkened1?: string;
  bgColorDarkened2?: string;
  textColor?: string;
}

/** The colours and pictures of a branch, or of the loaded branding theme. */
export function getThemeInfo(branch: ThemedBranch | null = currentBranch()): ThemeInfo {
  const theme = getAppTheme();
  const background = theme ? theme.backgroundImage : branch?.config?.backgroundImage;
  const bgColor = readGround(theme?.interfaceColor || branch?.colors?.backgroundColor);
  const info: ThemeInfo = {
    logoURL: mediaAddress(theme?.logo?.icon?.url || branch?.image?.icon?.url),
    bgColor,
    bgImg: background?.compact?.url || background?.original?.url,
  };
  if (!bgColor) return info;
  const themeTextColor = FlagMgr.has('INVERSE_COLOR_FOR_TEXT')
    ? getInverseTextColor(theme?.interfaceColor)
    : theme?.components?.navigation?.textColor;
  const bgColorLum = getColorLum(bgColor);
  const bgColorDarkened1 = bgColorLum > 240 ? convertColorLum(bgColor, -0.1) : bgColor;
  return {
    ...info,
    textColor:
      differing(themeTextColor || branch?.colors?.textColor, bgColor) || getInverseTextColor(bgColor),
    bgColorLum,
    bgColorDarkened1,
    bgColorDarkened2: bgColorLum > 160 ? convertColorLum(bgColor, -0.5) : bgColor,
    bgColorDarkened2Opaque: convertColorOpacity(bgColorDarkened1, 0.8),
    outlineColor: convertColorLum(bgColor, -0.8),
    tooLightBg: bgColorLum > 250,
  };
}

export function updateStatusBarColor(): void {
  if (App.isNative) void load('bridge').then(({ bridge }) => bridge.updateStatusBarColor());
}

/** Gives the page the branch's colours; style sheets of tenants read them as custom properties. */
export function applyTheming(branch?: ThemedBranch | null, atStart = false): void {
  const { bgColor, textColor, outlineColor } = getThemeInfo(branch);
  applyBrandColors(bgColor);
  const properties = Object.entries({
    'accent-color': bgColor,
    '--branch-background': bgColor,
    '--branch-text': textColor,
    '--branch-outline': outlineColor,
  }).filter(([, colour]) => colour && CSS.supports('color', colour));
  const style = document.getElementById('theme-styles');
  if (style) style.textContent = `:root{${properties.map((entry) => `${entry.join(':')};`).join('')}}`;
  if (atStart) return;
  // The start itself may have to take the look that the device has kept.
  if (branch && !FlagMgr.has('BRANDING_APPINTRANET'))
    applyLegacyBranchColors({ colors: branch.colors ?? {} });
  updateStatusBarColor();
}

/** The session knows a branch by its fields for the session; its pictures travel along unnamed. */
function currentBranch(): ThemedBranch | null {
  return reach('we.authMgr').getBranch(true) as ThemedBranch | null;
}
