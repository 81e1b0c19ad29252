/*
 * Loads the look of a branch, applies its colours to the page and keeps a copy on native devices.
 * loadAppTheme takes a preview if one is asked for, otherwise the service's answer, resolves the
 * names of colours, stores the result and applies it. Without a connection it applies the stored
 * copy instead and waits for the next "online" event. The last theme loaded online is held in the
 * module, and getAppTheme hands it out while the branch's flag is set.
 */
import { App } from '../app';
import { isOffline } from '../connection';
import { FlagMgr } from '../flags';
import { load } from '../on-demand';
import { applyThemeColors, type PaletteEntry, resolveColorReferences, type ThemeComponents } from './colors';

export interface ThemeImage {
  compact?: { url?: string };
  original?: { url?: string };
  icon?: { url?: string };
}

/** The branch's look, as the platform's branding service describes it for one kind of device. */
export interface AppTheme {
  components: ThemeComponents;
  customColors?: PaletteEntry[] | null;
  brandPalette?: unknown;
  interfaceColor?: string;
  logo?: ThemeImage;
  backgroundImage?: ThemeImage;
}

const PREVIEW_KEY = 'previewTheme';
const OFFLINE_KEY = 'offline_theme';

/**
 * Set only by a load that got a theme while online. A later failure leaves the earlier value in
 * place.
 */
let loadedTheme: AppTheme | undefined;

/**
 * The flag is checked at every call, so a theme that is already loaded disappears once the flag is
 * off.
 */
export function getAppTheme(): AppTheme | undefined {
  return FlagMgr.has('BRANDING_APPINTRANET') ? loadedTheme : undefined;
}

/** Fetches and applies the branch's look. Until it comes the colours of the style sheets stay. */
export async function loadAppTheme(): Promise<AppTheme | undefined> {
  if (!FlagMgr.has('BRANDING_APPINTRANET')) return undefined;
  // Each failed attempt registers one listener that removes itself when it fires, so a new failure
  // can register the next.
  const tryAgain = () => window.addEventListener('online', () => loadAppTheme(), { once: true });
  try {
    if (await isOffline()) {
      tryAgain();
      const offlineTheme = await getOfflineTheme<AppTheme>();
      if (offlineTheme) applyThemeColors(offlineTheme);
      // The stored look only colours the page: callers get undefined, and getAppTheme does not
      // learn of it.
      return undefined;
    }
    // A preview goes first and spares the request to the service.
    const source = readPreviewTheme() ?? (await discoverTheme());
    if (!source) return undefined;
    const { components, brandPalette, interfaceColor, logo, backgroundImage } = source;
    // The service may send null or nothing. The list is both part of the theme and the source for
    // its references: with "sea" defined as "#004466", an interface colour "sea" becomes
    // "#004466".
    const customColors = source.customColors ?? [];
    const theme = { components, customColors, brandPalette, interfaceColor, logo, backgroundImage };
    loadedTheme = resolveColorReferences(theme, customColors) as AppTheme;
    // Before the colours are applied: that adds fields, and the next start would see a changed theme.
    await cacheThemeOffline(loadedTheme);
    applyThemeColors(loadedTheme);
    return loadedTheme;
  } catch {
    // Failed requests and errors while colours are applied end here, so a caller sees undefined
    // rather than a rejection.
    tryAgain();
    return undefined;
  }
}

/** Keeps the look on the device, so that a start without a connection still shows it. */
export async function cacheThemeOffline(theme: object): Promise<void> {
  // Errors stay inside, because loadAppTheme waits for this call before it applies the colours and
  // a full store must not prevent that.
  try {
    if (!App.isNative || (await isOffline())) return;
    const { getOfflineItem, setOfflineItem } = await load('offlineStore');
    const stored = await getOfflineItem(OFFLINE_KEY);
    const text = JSON.stringify(theme);
    // The new theme takes the same way through JSON as the stored one. Otherwise a field that is
    // undefined, such as a missing logo, would count as a difference and cause a write at each
    // start.
    if (stored && isSameData(JSON.parse(stored), JSON.parse(text))) return;
    await setOfflineItem(OFFLINE_KEY, text, false, false);
  } catch {
    // The next start tries again.
  }
}

/**
 * Gives undefined while there is a connection, even if a look is stored.
 */
export async function getOfflineTheme<Theme extends object>(): Promise<Theme | undefined> {
  if (!App.isNative || !(await isOffline())) return undefined;
  const { getOfflineItem } = await load('offlineStore');
  try {
    // A missing item is read as null and ends as undefined, like broken JSON in the catch.
    return JSON.parse((await getOfflineItem(OFFLINE_KEY)) ?? 'null') ?? undefined;
  } catch {
    return undefined;
  }
}

/** Administrators look at a theme before they save it. */
function readPreviewTheme(): AppTheme | undefined {
  // Only the exact text "true" turns the preview on.
  if (App.urlParameters.themePreview !== 'true') return undefined;
  try {
    const { desktopTheme, globalTheme } = JSON.parse(localStorage.getItem(PREVIEW_KEY) ?? '');
    const style = document.createElement('style');
    style.textContent = desktopTheme.customCss ?? '';
    document.head.append(style);
    // A preview may lack components; the empty object keeps the later steps working on an object.
    const { components = {}, backgroundImage } = desktopTheme;
    const { customColors, interfaceColor, logo, brandPalette } = globalTheme;
    return { components, backgroundImage, customColors, interfaceColor, logo, brandPalette };
  } catch {
    return undefined;
  }
}

async function discoverTheme(): Promise<AppTheme | undefined> {
  const { firstPageApi } = await load('appClient');
  return firstPageApi.discoverTheme(App.isMobile ? 'MOBILE' : 'DESKTOP');
}

/**
 * Compares data that came from JSON by value; the order of keys does not matter, that of array
 * elements does.
 */
function isSameData(first: unknown, second: unknown): boolean {
  if (typeof first !== 'object' || typeof second !== 'object' || !first || !second) return first === second;
  const entries = Object.entries(first);
  // With equal numbers of keys it is enough to walk through the first object: {a: 1} and {b: 1}
  // differ because the second has no "a". The array check keeps [] and {} apart.
  if (entries.length !== Object.keys(second).length || Array.isArray(first) !== Array.isArray(second))
    return false;
  return entries.every(([key, value]) => isSameData(value, (second as Record<string, unknown>)[key]));
}
