/*
 * Keeps the client facts, navigation, notices, feature flags and texts in named stores on the
 * window, so that separately built bundles work with the same objects. `getAdapterStore` finds or
 * creates a store by name, and the factories supply defaults that answer before an adapter is set.
 * The set functions replace a store's value and notify its subscribers; components follow through
 * `useObservableStore`, while the plain get functions read the value of the moment.
 */
import { createContext, useContext, useSyncExternalStore } from 'react';
import type { FlagName } from './feature-flags';
import { load } from './on-demand';

/** A value that components follow. */
export class ObservableStore<Value> {
  #setters = new Set<(value: Value) => void>();

  constructor(public state: Value) {}

  get(): Value {
    return this.state;
  }

  set(value: Value): void {
    this.state = value;
    this.notify();
  }

  notify(): void {
    // Runs over a copy, so setters may subscribe or unsubscribe during the round: one removed
    // meanwhile is still called this time, one added waits for the next change. The state is read
    // anew for each call, so after a nested `set` the remaining setters receive the newer value.
    for (const setter of [...this.#setters]) setter(this.state);
  }

  /** Adds a setter that every change calls; answers the function that removes it. */
  subscribe = (setter: (value: Value) => void): (() => void) => {
    // The set holds a function once, however often it is added, and a single removal then ends it.
    // Being an arrow property, `subscribe` keeps its identity and its `this` when it is handed
    // around, so React does not subscribe again on every render.
    this.#setters.add(setter);
    return () => this.#setters.delete(setter);
  };
}

export function useObservableStore<Value>(
  store: ObservableStore<Value>,
): [Value, (value: Value | ((current: Value) => Value)) => void] {
  // React compares snapshots by identity: changing an object in place and setting it again does
  // not render the component anew. `get` is called on the store itself because a foreign store may
  // need its `this`.
  const value = useSyncExternalStore(store.subscribe, () => store.get());
  // A function is taken as an updater and called with the store's current value, not the rendered
  // one, so two updates in a row build on each other: 'a' with two `!` updaters becomes 'a!!'. A
  // value that is itself a function can therefore not be set this way.
  const set = (next: Value | ((current: Value) => Value)) =>
    store.set(typeof next === 'function' ? (next as (current: Value) => Value)(store.get()) : next);
  return [value, set];
}

/** Stores by name, and the window global under which an older bundle may already have placed one. */
const LEGACY_GLOBALS = {
  client: 'clientAdapterStore',
  i18n: 'i18nAdapterStore',
  navigation: 'navigationAdapterStore',
  corvantelApiRequestBuilder: 'corvantelApiRequestBuilderStore',
  theme: 'themeStore',
  growl: 'GrowlStore',
  featureFlags: 'featureFlagsStore',
} as const;

type AdapterName = keyof typeof LEGACY_GLOBALS;

/** The page's one store of a name, shared by every bundle on the page. */
export function getAdapterStore<Value>(
  name: AdapterName,
  factory: () => ObservableStore<Value>,
): ObservableStore<Value> {
  // Without a window there is no page to share a store on, so every call gets a fresh one.
  if (typeof window === 'undefined') return factory();
  const page = window as unknown as Record<string, unknown>;
  const stores = (page.adapters ??= {}) as Record<string, ObservableStore<Value>>;
  // A registered store comes first, then the one under the older global, and only then a new one.
  // The result is registered, so the factory runs at most once per name and later calls ignore
  // theirs.
  const store = (stores[name] ??=
    (page[LEGACY_GLOBALS[name]] as ObservableStore<Value> | undefined) ?? factory());
  if (!store.subscribe) addSubscribe(store);
  return store;
}

/** A store placed by an older bundle has only `get`, `set` and `notify`. */
function addSubscribe<Value>(store: ObservableStore<Value>): void {
  const followers = new ObservableStore(store.get());
  // Bound before the property is replaced below; otherwise the new `notify` would call itself
  // without end.
  const notify = store.notify.bind(store);
  store.subscribe = followers.subscribe;
  // The original runs first, then the followers get the store's current value. This relies on the
  // foreign `set` calling `notify` as a property of the store.
  store.notify = () => {
    notify();
    followers.set(store.get());
  };
}

export type Platform = 'android' | 'ios' | 'web';
export type Region = 'de' | 'us';
export type SystemType = 'live' | 'test';
export type SystemSlug = 'live' | 'liveAU' | 'liveDE' | 'stage' | 'dev' | 'local';

export interface SystemConfig {
  baseURL: string;
  webURLs: { default: string; production: string };
  type: SystemType;
  region: Region;
  systemSlug: SystemSlug;
}

/** Device and system facts, which `App` has; outside bundles read them from their store. */
export interface ClientAdapter {
  readonly platform: Platform;
  readonly isAndroid: boolean;
  readonly isIOS: boolean;
  readonly isWeb: boolean;
  readonly isNative: boolean;
  readonly isMobile: boolean;
  readonly isTablet: boolean;
  readonly isCompact: boolean;
  readonly system: SystemConfig;
}

const DEVELOPMENT_SYSTEM = 'http://localhost:4200';

const clientStore = getAdapterStore<ClientAdapter>(
  'client',
  () =>
    new ObservableStore<ClientAdapter>({
      platform: 'web',
      isAndroid: false,
      isIOS: false,
      isWeb: true,
      isNative: false,
      isMobile: false,
      isTablet: false,
      isCompact: true,
      system: {
        baseURL: DEVELOPMENT_SYSTEM,
        webURLs: { default: DEVELOPMENT_SYSTEM, production: DEVELOPMENT_SYSTEM },
        type: 'test',
        region: 'de',
        systemSlug: 'dev',
      },
    }),
);

export const setClientAdapter = (client: ClientAdapter): void => clientStore.set(client);
export const getClientAdapter = (): ClientAdapter => clientStore.get();

/** Navigation for components that must not know the navigation manager. */
export interface NavigationAdapter {
  getCurrentURL(): string;
  goTo(url: string, state?: object): void;
  pushToHistory(entry: object): void;
  removeFromHistory(entry: object): void;
  hideTopMostOverlay(): void;
}

const nothing = () => {};

const navigationStore = getAdapterStore<NavigationAdapter>(
  'navigation',
  () =>
    new ObservableStore<NavigationAdapter>({
      // Only the path is answered, without query or fragment; where there is no location it is
      // '/'.
      getCurrentURL: () => globalThis.location?.pathname ?? '/',
      // Changes the address and adds a history entry, but loads no page.
      goTo: (url, state) => globalThis.history?.pushState(state, '', url),
      pushToHistory: nothing,
      removeFromHistory: nothing,
      hideTopMostOverlay: nothing,
    }),
);

export const setNavigationAdapter = (adapter: NavigationAdapter): void => navigationStore.set(adapter);
/**
 * Reads once and does not follow later changes; components that must follow use the hook below.
 */
export const getNavigationAdapter = (): NavigationAdapter => completed(navigationStore.get());
export const useNavigationAdapter = (): NavigationAdapter =>
  completed(useObservableStore(navigationStore)[0]);

/** Adapters of older bundles lack the two history operations. */
function completed(adapter: NavigationAdapter): NavigationAdapter {
  // Fills the gaps on the stored object itself and returns that same object, so its identity stays
  // stable across renders. Operations that are present are kept, and repeated calls change nothing
  // more.
  adapter.pushToHistory ??= nothing;
  adapter.removeFromHistory ??= nothing;
  return adapter;
}

interface GrowlOptions {
  type?: 'error' | 'success' | 'warning' | 'info';
  sticky?: boolean;
  duration?: number;
  hideExisting?: boolean;
}

/** Notices for the floors below the one that draws them. */
interface GrowlAdapter {
  show(text: unknown, options?: GrowlOptions): void;
}

interface FeatureFlagAdapter {
  has(flag: FlagName): boolean;
}

export interface I18nAdapter {
  readonly locale: string;
  readonly contentLocale: string;
  readonly useInformalTranslations: boolean;
  get(key: string, ...values: unknown[]): string;
}

const growlStore = getAdapterStore<GrowlAdapter>(
  'growl',
  () =>
    new ObservableStore<GrowlAdapter>({
      // Returns at once and draws the notice when the module has arrived. If loading fails, the
      // notice is dropped without an error.
      show: (...notice) =>
        void load('growl').then(
          ({ showGrowl }) => showGrowl(...notice),
          () => {},
        ),
    }),
);
/**
 * Until an adapter is set, every flag reads as off.
 */
const flagStore = getAdapterStore<FeatureFlagAdapter>(
  'featureFlags',
  () => new ObservableStore<FeatureFlagAdapter>({ has: () => false }),
);
const i18nStore = getAdapterStore<I18nAdapter>(
  'i18n',
  () =>
    new ObservableStore<I18nAdapter>({
      locale: 'en_US',
      contentLocale: 'en_US',
      useInformalTranslations: false,
      // Answers the key itself and ignores the values, so `get('close')` gives 'close' until real
      // texts are set.
      get: (key) => key,
    }),
);

export const setGrowlAdapter = (adapter: GrowlAdapter): void => growlStore.set(adapter);
export const getGrowlAdapter = (): GrowlAdapter => growlStore.get();

export const setFeatureFlagAdapter = (adapter: FeatureFlagAdapter): void => flagStore.set(adapter);

export const setI18nAdapter = (adapter: I18nAdapter): void => i18nStore.set(adapter);
export const getI18nAdapter = (): I18nAdapter => i18nStore.get();

/** Texts of their own for the components below, in place of the client's. */
export const I18nContext = createContext<I18nAdapter | null>(null);

/** The texts of the client's language: `const texts = useTexts(); texts.get('close')`. */
export function useTexts(): I18nAdapter {
  // Read even when the context has texts of its own, because React requires the same hooks in the
  // same order on every render.
  const [client] = useObservableStore(i18nStore);
  return useContext(I18nContext) ?? client;
}
