import { getWindowSize } from './window-size';

/**
 * Facts about the place the client runs in. They stand on the global `we`, where tenants' scripts read them,
 * and are set before anything else runs.
 */
export interface DeviceFacts {
  platform: 'web' | 'android' | 'ios';
  browser: string;
  os: string;
  /** Which of the system's clients this page is: "client" or "admin". */
  component: string;
  /** The native shell around the client; empty in a browser. */
  native: 'android' | 'ios' | '';
  /** Phones and tablets, and windows as narrow as a phone. */
  mobile: boolean;
  /** Phone-sized. */
  compact: boolean;
  touch: boolean;
  safari: boolean;
  minimalUI: boolean;
  /** The public area shown to a signed-in editor as visitors see it. */
  publicMode: boolean;
  /** The fragment of the address that shows the app as on a phone, within a frame on the desktop. */
  simulated?: string;
  /** Set by the unit tests. */
  _test?: boolean;
  /** Steers the menu refresh: "active" or "paused". */
  appState: string;
  currentURL?: string;
  _localeChangedByUser?: boolean;
}

declare global {
  interface Window {
    we: DeviceFacts & Record<string, unknown>;
  }
}

const PHONE_WIDTH = 640;

/** What a browser's text about itself tells; the first match counts. */
const BROWSERS: Array<[pattern: RegExp, name: string]> = [
  [/Edg/, 'edge'],
  [/Firefox|FxiOS/, 'moz'],
  [/Chrome|CriOS/, 'chrome'],
  [/Safari/, 'safari'],
];
const SYSTEMS: typeof BROWSERS = [
  [/iPhone|iPad|iPod/, 'ios'],
  [/Android/, 'android'],
  [/Windows/, 'windows'],
  [/Mac/, 'mac'],
  [/Linux|CrOS/, 'linux'],
];
export const PHONE_SIMULATION = '#__simulate_android_phone';

export const we = (window.we = Object.assign(detect(), window.we));

function detect(): DeviceFacts {
  const agent = navigator.userAgent;
  const parameters = new URLSearchParams(location.search);
  const simulated = location.hash.includes(PHONE_SIMULATION) ? PHONE_SIMULATION : undefined;
  const shell = nativePlatform();
  const browser = nameIn(BROWSERS, agent);
  // An iPad calls itself a Mac.
  const isDisguisedTablet = /Macintosh/.test(agent) && navigator.maxTouchPoints > 1;
  const tablet = isDisguisedTablet || /iPad|Tablet|Android(?!.*Mobile)/i.test(agent);
  const phone = !tablet && /Mobi|iPhone|Android/i.test(agent);
  const compact = phone || Boolean(simulated) || getWindowSize().width < PHONE_WIDTH;
  const root = document.documentElement;
  const touch = navigator.maxTouchPoints > 0 && matchMedia('(pointer: coarse)').matches;
  const mobile = shell !== null || tablet || compact;
  root.classList.add(touch ? 'touch' : 'mouse', mobile ? 'mobile' : 'desktop', shell ? 'native' : 'browser');
  root.classList.add(compact ? 'compact' : 'wide');
  if (simulated) root.classList.add('simulated');
  return {
    platform: shell ?? 'web',
    browser,
    os: isDisguisedTablet ? 'ios' : nameIn(SYSTEMS, agent),
    component: 'client',
    native: shell ?? '',
    mobile,
    compact,
    touch,
    safari: browser === 'safari',
    minimalUI: parameters.has('minimalUI'),
    publicMode: parameters.has('publicMode'),
    simulated,
    appState: 'active',
  };
}

/** The native shells put the plugin bridge's entry point on the window before the page's scripts run. */
function nativePlatform(): 'android' | 'ios' | null {
  const shell = window as unknown as {
    androidBridge?: unknown;
    webkit?: { messageHandlers?: { bridge?: unknown } };
  };
  if (shell.androidBridge) return 'android';
  return shell.webkit?.messageHandlers?.bridge ? 'ios' : null;
}

function nameIn(rules: typeof BROWSERS, agent: string): string {
  return rules.find(([pattern]) => pattern.test(agent))?.[1] ?? 'other';
}
