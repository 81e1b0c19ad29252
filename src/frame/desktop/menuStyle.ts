/*
 * Holds the shared style values of the desktop menus as plain strings for CSS, and the check
 * whether their icons are hidden.
 */
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';

/** What the dropdowns and the menu bars share. */
export const menuStyle = {
  white: '#ffffff',
  lighterGray: '#fbfbfb',
  lightGray: '#bbb',
  darkGray: '#666',
  navFontSize: '13px',
  detailFontSize: '12px',
  weightSemiBold: '600',
  navBoxShadow: '0px 2px 6px rgba(0, 0, 0, 0.08)',
  // For example, transition('opacity') gives ".3s opacity ease".
  transition: (property: string, duration = '.3s', easing = 'ease'): string =>
    `${duration} ${property} ${easing}`,
};

/** Colours of the menu bars, which the tenant's theme sets. */
export const menuBarColors = {
  text: 'var(--kx-text-menubar-intranet, #171719)',
  background: 'var(--kx-background-menubar-intranet, #fff)',
  hover: 'var(--kx-background-menubar-intranet-hover, #f3f3f4)',
  pressed: 'var(--kx-background-menubar-intranet-pressed, #e2e2e4)',
  accent: 'var(--kx-background-menubar-intranet-accent, var(--kx-brand-600, #006cff))',
};

/**
 * False on mobile whatever the flag says. Where it is true, hasIconColumn reserves room only for
 * unread markers.
 */
export const areMenuIconsHidden = (): boolean => !App.isMobile && FlagMgr.has('HIDE_HORIZONTAL_MENU_ICONS');
