/*
 * Builds the span for an entry's icon, either a logo as background image or a glyph by name. The
 * configurations of the entry, its installation and the plugin are tried in that order until one
 * yields an element. The renderer is also registered by name for lookup through the registry.
 */
import { isKivDesktopMenu, isKivMobileMenu } from '@/auth/frameChecks';
import type { MenuLogo } from '@/auth/session/types';
import { App } from '@/core/app';
import { ImageUtils } from '@/core/images';
import { register } from '@/core/registry';
import { cssUrl } from '@/core/ui/picture-elements';
import { DomUtil } from '@/core/util/dom';

/** A menu entry, an installation or a plugin: what is read is its configuration. */
type IconSource = object;

interface IconConfig {
  icon?: string;
  logo?: MenuLogo;
  logoDark?: MenuLogo;
  logoDesktopMenu?: MenuLogo;
}

/**
 * Leaving out plugin takes the one of the installation; null does not trigger that default and so
 * rules the plugin out.
 */
interface IconOptions {
  size?: number;
  installation?: (IconSource & { plugin?: IconSource }) | null;
  plugin?: IconSource | null;
  preferLightIcon?: boolean;
}

/** The icon of a menu entry: its own, or that of its installation or plugin. */
export function renderMenuItemIcon(
  entry: IconSource | null | undefined,
  { size = 18, installation, plugin = installation?.plugin, preferLightIcon }: IconOptions = {},
): HTMLElement | undefined {
  // Without an entry there is no icon, even if an installation or plugin is given.
  if (!entry) return undefined;
  for (const source of [entry, installation, plugin]) {
    const { config } = (source ?? {}) as { config?: IconConfig };
    if (!config) continue;
    const logo = pickLogo(config, preferLightIcon);
    // A logo rules out the glyph of the same source. If the logo has no address, the search goes
    // on with the next source.
    const icon = logo ? createLogo(logo, size) : createGlyph(config.icon);
    if (icon) return icon;
  }
  return undefined;
}

function pickLogo({ logo, logoDark, logoDesktopMenu }: IconConfig, preferLight = false) {
  if (!preferLight) return App.isMobile ? (logoDark ?? logoDesktopMenu ?? logo) : (logoDark ?? logo);
  const isReskinnedDesktopOnly = isKivDesktopMenu() && !isKivMobileMenu();
  return isReskinnedDesktopOnly ? (logo ?? logoDesktopMenu ?? logoDark) : (logo ?? logoDark);
}

function createLogo({ original, icon }: MenuLogo, size: number): HTMLElement | undefined {
  // The original is preferred and resized to the wanted box; the icon rendition is used at its own
  // address.
  const rendition = original?.url ? original : icon;
  if (!rendition?.url) return undefined;
  const box = { width: size, height: size, cMode: 'limit', adjustToRetina: true } as const;
  const address = rendition === original ? ImageUtils.resizeImage(rendition.url, box) : rendition.url;
  const { width, height } = rendition;
  const element = DomUtil.createEl('span', 'image', null, { 'aria-hidden': true });
  element.style.backgroundImage = cssUrl(address);
  // The longer side gets the full size and the other follows: 200 by 100 at size 18 gives "18px
  // auto", so 18 by 9. Unknown dimensions are forced into a square.
  if (!width || !height) element.style.backgroundSize = `${size}px ${size}px`;
  else element.style.backgroundSize = height > width ? `auto ${size}px` : `${size}px auto`;
  return element;
}

function createGlyph(glyph?: string): HTMLElement | undefined {
  if (!glyph) return undefined;
  const element = DomUtil.createEl('span', `we-icon we-icon-${glyph}`, null, { 'aria-hidden': true });
  element.textContent = glyph;
  return element;
}

const rendering = { renderMenuItemIcon };

register('we.ui.rendering.util', rendering);
