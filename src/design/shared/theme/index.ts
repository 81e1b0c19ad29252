export {
  type AppTheme,
  AppThemeScope,
  appThemeStore,
  getCurrentAppTheme,
  safeAreaInsets,
  useCurrentAppTheme,
} from './appThemeStore';
export { applyBranchTheme, headerLogoSize, initThemeFromBranch, useAppTheme } from './branchTheme';
export { colors } from './colors';
export * from './colorUtils';
export * from './headerColors';
export { injectIconFontStyles } from './iconFont';
export { kivTypographyStyles, writeKivTypography } from './typography';
