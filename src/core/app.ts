/*
 * Holds the client's configuration, build data and session state in one object, `App`, and answers
 * questions about them through getters. `initialize` loads the bridge, `app.json` and `build.json`
 * and must finish before configuration or build data are read, except in unit tests, where fixed
 * values stand in. Facts about the device come mostly from the global `we`, which the device
 * module sets. On import the object is put on the window and into the shared client store, so
 * other bundles read the same state.
 */
import { type ClientAdapter, type Platform, type SystemConfig, setClientAdapter } from './adapters';
import { we } from './device';
import { fetchWithRetry } from './fetch-retry';
import { FlagMgr } from './flags';
import { load } from './on-demand';
import { parseURLParams } from './util/url-parameters';

/** How the native app reaches its users. */
export const DistributionType = {
  Web: 'web',
  ABM: 'appleBusinessManager',
  DLPage: 'directDownloadPage',
  CustomerStore: 'customerStore',
  MDM: 'mobileDeviceManagement',
} as const;
/**
 * The union of the values above, such as 'web' or 'customerStore'; type and constant share the
 * name, so one import brings both.
 */
export type DistributionType = (typeof DistributionType)[keyof typeof DistributionType];

export interface WhitelabelConfig {
  iosStoreLink?: string;
  androidStoreLink?: string;
  isDownloadPageAndroidEnabled?: boolean;
  isDownloadPageIOSEnabled?: boolean;
  isABMEnabled?: boolean;
  frontendURL?: string;
  legal?: Record<string, unknown>;
  [setting: string]: unknown;
}

/** What the tenant's configuration says of its branch; used until a session is known. */
interface BranchSnapshot {
  id?: string;
  name?: string;
  slug?: string;
  colors?: { backgroundColor?: string; textColor?: string };
  config?: { flags?: string[]; whitelabelConfig?: WhitelabelConfig; [field: string]: unknown };
  [field: string]: unknown;
}

/** The contents of `app.json`. */
export interface AppConfig {
  appSlug: string;
  appName: string;
  distributionType: DistributionType;
  system: SystemConfig;
  immutableStaticsUrl: string;
  publicArea?: { apiToken?: string };
  branchSlug?: string;
  branchSnapshot?: BranchSnapshot;
  options?: Record<string, unknown>;
}

/** The contents of `build.json`. */
export interface BuildInfo {
  version: string;
  buildNumber: string;
  extendedNativeVersion: string;
  rev: string;
  allowGeolocationAccess: boolean;
}

interface DeviceInfo {
  osVersion?: string;
  model?: string;
  [field: string]: unknown;
}

interface DistributionEntry {
  type: DistributionType;
  links: Array<{ platform: 'android' | 'ios'; link: string }>;
}

/** What `initialize` asks of the bridge; the bridge's module is loaded when it runs. */
interface HostFacts {
  getMutableStaticFilePath(path: string): string;
  getDeviceInfo(): Promise<DeviceInfo | null>;
  getUserInterfaceIdiom(): Promise<string>;
}

const INTERNAL_TEST_APPS = ['vidizuzodorad', 'zedozudorovo'];
/** Hosts under which a gateway serves the API on the page's own origin. */
export const PLATFORM_DOMAIN = import.meta.env.VITE_PLATFORM_DOMAIN ?? 'corvantel.example';

const TEST_SYSTEM = 'https://test.corvantel.example';
/**
 * Answered by `appConfig` when `we._test` is set and nothing has been initialized.
 */
const TEST_CONFIG: AppConfig = {
  appSlug: 'vidizuzodorad',
  appName: 'Corvantel',
  distributionType: 'web',
  immutableStaticsUrl: '',
  system: {
    baseURL: TEST_SYSTEM,
    webURLs: { default: TEST_SYSTEM, production: TEST_SYSTEM },
    type: 'test',
    region: 'de',
    systemSlug: 'stage',
  },
};
const TEST_BUILD: BuildInfo = {
  version: '1.2.3',
  buildNumber: '12345678',
  extendedNativeVersion: '1.2.31111111',
  rev: 'aaddccee',
  allowGeolocationAccess: false,
};

class AppFacts implements ClientAdapter {
  /**
   * Stays undefined until `initialize` has gone through; the getters that depend on it throw
   * before that.
   */
  #config?: AppConfig;
  #build?: BuildInfo;
  #osVersion = '';
  #isTablet = false;
  #isPublicAreaAllowed = true;

  isPublic = false;
  isLocked = false;
  isPreview = false;
  isLoading = true;
  appState = '';
  skipResume = false;
  completeProfileLink: unknown = null;
  /** The failure that keeps the session from being known; not to be confused with a mandatory update. */
  haltLoadErrorOrUpdate: Record<string, unknown> | null = null;
  /**
   * Taken once, when `App` is created on import; later changes of the address do not show here.
   */
  urlParameters: Record<string, string> = parseURLParams();
  deviceInfo: DeviceInfo | null = null;
  whitelabelConfig: WhitelabelConfig = {};

  async initialize(): Promise<AppConfig> {
    const { bridge }: { bridge: HostFacts } = await load('bridge');
    const read = (file: string) => readStaticFile(bridge.getMutableStaticFilePath(file));
    // Both are on their way at once; whether the second one came is asked when its turn comes.
    const configFile = read('app.json');
    const buildFile = read('build.json');
    // Marks a failure as handled. If `app.json` fails first, nobody awaits this promise any more,
    // and its own failure would surface as an unhandled rejection. The `catch` further down still
    // sees the failure, since it hangs on the original promise.
    buildFile.catch(() => {});
    // Covers a failed request as well as contents that are not valid JSON.
    let config = await configFile.catch(() => {
      throw new Error('App config could not be loaded.');
    });
    if (!config) throw new Error('App config is empty.');
    // A test configuration replaces the served one as a whole; nothing is merged, so it has to be
    // complete.
    config = testConfigFor(config as AppConfig) ?? config;
    this.deviceInfo = await bridge.getDeviceInfo();
    const build = await buildFile.catch(() => {
      throw new Error('build.json could not be loaded.');
    });
    if (!build) throw new Error('buildInfo is empty.');
    this.#build = build as BuildInfo;
    this.#isTablet = (await bridge.getUserInterfaceIdiom()) === 'tablet';
    // Assigned last, so a failure in any step above leaves `appConfig` unset rather than half a
    // start looking complete.
    this.#config = config as AppConfig;
    return this.#config;
  }

  /**
   * A loaded configuration wins even in the test environment. Without either this throws, and so
   * do the getters built on it, such as `system`, `title` and `apiBaseUrl`.
   */
  get appConfig(): AppConfig {
    if (this.#config) return this.#config;
    if (this.isTestEnvironment) return TEST_CONFIG;
    throw new Error(
      'App config accessed without prior initialization! Make sure to call App.initialize() before.',
    );
  }

  get buildInfo(): BuildInfo {
    if (this.#build) return this.#build;
    if (this.isTestEnvironment) return TEST_BUILD;
    throw new Error(
      'buildInfo accessed without prior initialization! Make sure to call App.initialize() before.',
    );
  }

  get version() {
    return this.buildInfo.version;
  }
  get commitHash() {
    return this.buildInfo.rev;
  }
  get buildNumber() {
    return this.buildInfo.buildNumber;
  }
  get allowGeolocationAccess() {
    return this.buildInfo.allowGeolocationAccess;
  }
  get extendedNativeVersion() {
    return this.buildInfo.extendedNativeVersion;
  }
  get immutableStaticsUrl() {
    return this.appConfig.immutableStaticsUrl;
  }
  get system() {
    return this.appConfig.system;
  }
  get systemSlug() {
    return this.system.systemSlug;
  }
  get title() {
    return this.appConfig.appName;
  }
  get distributionType() {
    return this.appConfig.distributionType;
  }
  get branchSlug() {
    return this.appConfig.branchSlug;
  }
  get branchSnapshot() {
    return this.appConfig.branchSnapshot;
  }
  get appId() {
    // An empty slug counts as none, here and in `isWhitelabelApp`.
    return this.branchSlug || 'corvantel';
  }
  get isWhitelabelApp() {
    return Boolean(this.branchSlug);
  }
  get displayName() {
    return this.branchSnapshot?.name || this.title;
  }

  /**
   * Once `disablePublicArea` has run, this is undefined for the rest of the page's life, and with
   * it `publicAreaToken` is undefined and `hasPublicArea` false, whatever the configuration says.
   */
  get publicArea() {
    return this.#isPublicAreaAllowed ? this.appConfig.publicArea : undefined;
  }
  get publicAreaToken() {
    return this.publicArea?.apiToken;
  }
  get hasPublicArea() {
    return Boolean(this.publicAreaToken);
  }
  disablePublicArea(): void {
    this.#isPublicAreaAllowed = false;
  }

  getWhitelabelOption(name: string): unknown {
    return this.appConfig.options?.[name];
  }

  get apiBaseUrl(): string {
    const { hostname, origin } = location;
    // The dot before the domain matters: without it a host of another domain that merely ends in
    // the same letters would count as a gateway.
    const behindGateway = hostname.startsWith('gateway-') && hostname.endsWith(`.${PLATFORM_DOMAIN}`);
    return this.isWeb && behindGateway ? origin : this.system.baseURL;
  }

  get platform(): Platform {
    return we.platform || 'web';
  }
  get isAndroid() {
    return this.platform === 'android';
  }
  /**
   * Tells of the native shell, not the operating system: device detection gives a browser on an
   * iPhone the platform 'web' and the `os` 'ios'.
   */
  get isIOS() {
    return this.platform === 'ios';
  }
  get isWeb() {
    return this.platform === 'web';
  }
  get browser() {
    return we.browser;
  }
  get os() {
    return we.os;
  }
  get component() {
    return we.component;
  }
  get isNative() {
    return Boolean(we.native);
  }
  get isMobile() {
    return Boolean(we.mobile);
  }
  get isMinimalUI() {
    return Boolean(we.minimalUI);
  }
  get isSafari() {
    return Boolean(we.safari) || this.isIOS;
  }
  get isCompact() {
    return we.compact === true;
  }
  get isTouchDevice() {
    return we.touch === true;
  }
  get isInPublicSimulationMode() {
    return we.publicMode === true;
  }
  get isInSimulationMode() {
    // Reads the class that device detection puts on the root element when the address carries the
    // simulation fragment.
    return document.documentElement.classList.contains('simulated');
  }
  get isTestEnvironment() {
    return Boolean(we._test);
  }
  get isDevEnvironment() {
    return false;
  }
  /**
   * Comes from the bridge during `initialize` and is false before; the tablet check of the device
   * module does not enter here.
   */
  get isTablet() {
    return this.#isTablet;
  }
  get tabletDesktopRendering() {
    // The flag is asked only for a tablet outside the public area.
    return !this.isPublic && this.isTablet && FlagMgr.has('NATIVE_EXPAND_DESKTOP_VISIBILITY_TO_TABLET');
  }
  get isProduction() {
    return this.system.type === 'live';
  }

  get osVersion(): string {
    return this.#osVersion;
  }
  set osVersion(version: string | null | undefined | false) {
    // Empty values are ignored, so a known version is never erased: after '17.1' and then null it
    // still reads '17.1'.
    if (version) this.#osVersion = version;
  }

  get isDownloadPageAndroidEnabled() {
    // Only a real `true` counts, here and in the two getters below; a setting that arrives as the
    // text 'true' leaves the option off.
    return this.whitelabelConfig?.isDownloadPageAndroidEnabled === true;
  }
  get isDownloadPageIOSEnabled() {
    return this.whitelabelConfig?.isDownloadPageIOSEnabled === true;
  }
  get isABMEnabled() {
    return this.whitelabelConfig?.isABMEnabled === true;
  }
  get getAndroidStoreLink() {
    return this.whitelabelConfig?.androidStoreLink ?? '';
  }
  get getIOSStoreLink() {
    return this.whitelabelConfig?.iosStoreLink ?? '';
  }

  /**
   * Lists the ways to get the app in a fixed order: ABM, stores, download page. With both store
   * links and the iOS download page enabled, the result is CustomerStore with two links and DLPage
   * with none. Turning ABM on gives ABM with one link, CustomerStore with only the Android link,
   * and DLPage.
   */
  get distConfigTypeAndLinks(): DistributionEntry[] {
    const entries: DistributionEntry[] = [];
    if (this.isABMEnabled) {
      // The app-links builder of the session manager puts the redemption link here.
      entries.push({ type: DistributionType.ABM, links: [{ platform: 'ios', link: 'redeem' }] });
    }
    const links: DistributionEntry['links'] = [];
    if (this.getAndroidStoreLink) links.push({ platform: 'android', link: this.getAndroidStoreLink });
    if (this.getIOSStoreLink && !this.isABMEnabled)
      links.push({ platform: 'ios', link: this.getIOSStoreLink });
    // An entry without links would offer nothing, so with ABM on and only an iOS link there is no
    // CustomerStore entry.
    if (links.length > 0) entries.push({ type: DistributionType.CustomerStore, links });
    if (this.isDownloadPageAndroidEnabled || this.isDownloadPageIOSEnabled) {
      entries.push({ type: DistributionType.DLPage, links: [] });
    }
    return entries;
  }

  isDistributionModeDownloadPage(type: string): boolean {
    return type === DistributionType.DLPage;
  }
  isDistributionModeMDM(type: string): boolean {
    return type === DistributionType.MDM;
  }

  /** A failed start, or an update that the native app cannot do without, leaves nothing else to use. */
  get isHalted(): boolean {
    // Either place is enough: the failure kept here or the one that stands on `we`.
    return Boolean(this.haltLoadErrorOrUpdate || we._haltLoadErrorOrUpdate);
  }

  /** The three below belong to the helpers that start-up puts on `we`. */
  reload(): void {
    // The cast only satisfies the compiler; called before the helper stands on `we`, this throws a
    // TypeError.
    (we.reload as () => void)();
  }
  get homeLink(): string {
    return (we.getHomeLink as () => string)();
  }
  get currentURL() {
    return we.currentURL;
  }
}

/** The client's configuration and state, read by everything. */
export const App = new AppFacts();

declare global {
  interface Window {
    App: AppFacts;
  }
}

window.App = App;
// Replaces the default client facts for everyone who follows the store. The store's value is this
// very object, so its getters stay current, but changing one of its fields notifies no follower.
setClientAdapter(App);
// Scripts of tenants know these two by their older names.
Object.defineProperties(we, {
  _skipResume: { get: () => App.skipResume, set: (value) => (App.skipResume = value) },
  _completeProfileLink: {
    // Reads and writes go through to `App`, so there is one value under two names and neither can
    // fall behind.
    get: () => App.completeProfileLink,
    set: (value) => (App.completeProfileLink = value),
  },
});

async function readStaticFile(url: string): Promise<unknown> {
  // Rejects when the body is not valid JSON, too, which the callers turn into their own messages.
  return (await fetchWithRetry(url)).json();
}

/** The internal test apps can be pointed at another tenant from the browser's console. */
function testConfigFor(config: AppConfig): AppConfig | null {
  // Both conditions must hold: one of the listed slugs and a system of type 'test'. Otherwise the
  // browser's storage is not even read.
  if (!INTERNAL_TEST_APPS.includes(config.appSlug) || config.system.type !== 'test') return null;
  try {
    // A missing entry is parsed as 'null' and gives null, so the caller keeps the served
    // configuration.
    return JSON.parse(localStorage.getItem('testBranchConfig') ?? 'null');
  } catch {
    // Broken JSON or storage that cannot be read must not stop the start; it counts as no
    // override.
    return null;
  }
}
