type Values = Record<string, unknown>;

/** What a test sees of the shell, and how it steers it. In journeys it stands on the page as `nativeShell`. */
export interface NativeShell {
  /** Every call, in order: "CorvantelTabs.open" with its options. */
  calls: Array<{ name: string; options: Values }>;
  /** Replaces the answer of an operation. A function may throw, as the plugin would reject. */
  answers: Record<string, (options: Values) => unknown>;
  /** Fires an event of a plugin. Some plugins keep it until the client says that it listens. */
  fire(plugin: string, eventName: string, data?: unknown): void;
}

/**
 * Plays the native shell: it answers the plugin bridge and fires its events on demand. Has to run before the
 * client's scripts. Journeys send its text to the page, so that it must not use anything from outside.
 */
export function playNativeShell(platform: 'ios' | 'android'): NativeShell {
  const KEPT = 'native-shell-store';
  const page = window as unknown as Values;
  if (platform === 'android') page.androidBridge = {};
  else page.webkit = { messageHandlers: { bridge: {} } };
  // The client detects the shell as it starts; unit tests have started already.
  if (page.we) Object.assign(page.we, { platform, native: platform, mobile: true, compact: true });

  // The device keeps its store when the app starts anew.
  const store: Record<string, Values> = JSON.parse(localStorage.getItem(KEPT) ?? '{}');
  const keep = () => localStorage.setItem(KEPT, JSON.stringify(store));
  const preferences: Values = {};
  const channels = new Set<unknown>();
  let tabs = 0;
  /** As the last event told it. */
  let connection: unknown;

  const plugins: Record<string, Record<string, (options: Values) => unknown>> = {
    Device: { getInfo: () => ({ osVersion: platform === 'ios' ? '17.4' : '14', model: 'Test phone' }) },
    Network: { getStatus: () => connection ?? { connected: navigator.onLine, connectionType: 'wifi' } },
    Preferences: {
      get: ({ key }) => ({ value: preferences[key as string] ?? null }),
      set: ({ key, value }) => void (preferences[key as string] = value),
    },
    App: { exitApp: () => {} },
    AppLauncher: { canOpenUrl: () => ({ value: true }), openUrl: () => ({ completed: true }) },
    SplashScreen: { hide: () => {} },
    StatusBar: { show: () => {}, hide: () => {} },
    Keyboard: { setResizeMode: () => {} },
    Share: { share: () => ({}) },
    Toast: { show: () => {} },
    ActionSheet: { showActions: () => ({ index: 0 }) },
    Dialog: { alert: () => {}, confirm: () => ({ value: true }) },
    VoiceRecorder: {
      hasAudioRecordingPermission: () => ({ value: true }),
      requestAudioRecordingPermission: () => ({ value: true }),
      startRecording: () => ({ value: true }),
      stopRecording: () => ({ value: { recordDataBase64: 'AAAA', mimeType: 'audio/aac', msDuration: 1000 } }),
    },
    CorvantelAnalytics: { notifyReadyForMessages: () => {} },
    CorvantelDeepLink: { notifyReadyForMessages: () => {} },
    CorvantelDocumentViewer: { launch: () => {} },
    CorvantelFilePicker: {
      // The client's own sign stands for the photo.
      pickFiles: () => ({
        files: [{ webPath: '/img/shared/logo_en.png', path: '/photos/beach.png', mimeType: 'image/png' }],
      }),
    },
    CorvantelImageGallery: { openGallery: () => {} },
    CorvantelKVStore: {
      getItem: ({ key }) => ({ value: store[key as string]?.value }),
      hasKey: ({ key }) => ({
        hasKey: Boolean(store[key as string]),
        updatedAt: store[key as string]?.updatedAt,
      }),
      setItem: ({ key, ...entry }) => {
        store[key as string] = { ...entry, updatedAt: new Date().toISOString() };
        keep();
      },
      removeItem: ({ key }) => {
        delete store[key as string];
        keep();
      },
    },
    CorvantelMail: { composeMail: () => {} },
    CorvantelParse: {
      registerForNotifications: () => {},
      setBadgeNumber: () => {},
      subscribe: ({ channel }) => void channels.add(channel),
      unsubscribe: ({ channel }) => void channels.delete(channel),
      subscribedChannels: () => ({ channels: [...channels] }),
      getPushStatus: () => ({ status: [] }),
      notifyReadyForMessages: () => {},
    },
    CorvantelPasscode: { deviceHasPasscode: () => ({ hasPasscode: true }), openPasscodeSettings: () => {} },
    CorvantelPodcast: {
      play: () => {},
      pause: () => {},
      stop: () => {},
      setPosition: () => {},
      updatePosition: () => {},
      getStatus: () => ({ source: '', state: 'stopped' }),
    },
    CorvantelSystem: {
      getStatusBarInfo: () => ({ height: 24 }),
      updateStatusBarColor: () => {},
      setScreenshotsEnabled: () => {},
      logout: () => {},
      allowAnyOrientation: () => {},
      forcePortrait: () => {},
      disableScrolling: () => {},
      openTelephoneUrl: () => ({ completed: true }),
      getUserInterfaceIdiom: () => ({ idiom: 'phone' }),
      getWellKnownConfigOptions: () => ({}),
    },
    CorvantelTabs: {
      open: () => ({ tabId: `tab-${++tabs}` }),
      openLoginTab: () => ({ tabId: `tab-${++tabs}` }),
      close: () => {},
      openUrl: () => {},
      setTitle: () => {},
      setRightButton: () => {},
      sendReply: () => {},
    },
  };

  type Listener = { id: string; eventName: string; hear(data: unknown): void };
  const listeners: Record<string, Listener[]> = {};
  const heldBack: Record<string, Array<[eventName: string, data: unknown]>> = {};
  let ids = 0;
  for (const [name, operations] of Object.entries(plugins)) {
    listeners[name] = [];
    if (operations.notifyReadyForMessages) heldBack[name] = [];
  }

  const shell: NativeShell = {
    calls: [],
    answers: {},
    fire(plugin, eventName, data) {
      if (eventName === 'networkStatusChange') connection = data;
      if (heldBack[plugin]) heldBack[plugin].push([eventName, data]);
      else
        for (const each of [...(listeners[plugin] ?? [])]) if (each.eventName === eventName) each.hear(data);
    },
  };

  const operate = async (plugin: string, method: string, options: Values = {}) => {
    const name = `${plugin}.${method}`;
    shell.calls.push({ name, options });
    const answer = await (shell.answers[name] ?? plugins[plugin]?.[method])?.(options);
    if (method === 'notifyReadyForMessages') {
      const events = heldBack[plugin] ?? [];
      delete heldBack[plugin];
      for (const [eventName, data] of events) shell.fire(plugin, eventName, data);
    }
    return answer;
  };

  page.nativeShell = shell;
  page.Capacitor = {
    PluginHeaders: Object.entries(plugins).map(([name, operations]) => ({
      name,
      methods: [
        { name: 'addListener', rtype: 'callback' },
        { name: 'removeListener', rtype: 'promise' },
        ...Object.keys(operations).map((method) => ({ name: method, rtype: 'promise' })),
      ],
    })),
    nativeCallback(plugin: string, _method: string, { eventName }: Values, hear: Listener['hear']) {
      const id = String(++ids);
      listeners[plugin]?.push({ id, eventName: eventName as string, hear });
      return Promise.resolve(id);
    },
    nativePromise(plugin: string, method: string, options: Values) {
      if (method !== 'removeListener') return operate(plugin, method, options);
      listeners[plugin] = (listeners[plugin] ?? []).filter(({ id }) => id !== options.callbackId);
      return Promise.resolve();
    },
  };
  return shell;
}
