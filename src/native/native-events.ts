import type { PluginListenerHandle } from '@capacitor/core';
import { App, CorvantelAnalytics, CorvantelDeepLink, CorvantelParse, CorvantelPodcast } from './plugins';
import type { BridgeEvents } from './web-bridge';

interface EventPlugin {
  addListener(eventName: string, callback: (event: never) => void): Promise<PluginListenerHandle>;
  notifyReadyForMessages(): Promise<void>;
  exitApp(): Promise<void>;
}

interface EventSource {
  plugin: object;
  /** The plugin's own name of the event, when it differs. */
  event?: string;
  /** What the callback receives; null keeps the event from it. Absent: the event itself. */
  values?: (event: never, plugin: EventPlugin) => unknown[] | null;
  /** The plugin keeps earlier events until the client says that it listens. */
  isHeldBack?: boolean;
}

const EVENTS: Partial<Record<keyof BridgeEvents, EventSource>> = {
  messagePushed: { plugin: CorvantelParse, isHeldBack: true },
  appUrlOpen: { plugin: CorvantelDeepLink, isHeldBack: true },
  appResumed: {
    plugin: App,
    event: 'appStateChange',
    values: ({ isActive }: { isActive: boolean }) => (isActive ? [] : null),
  },
  appPaused: {
    plugin: App,
    event: 'appStateChange',
    values: ({ isActive }: { isActive: boolean }) => (isActive ? null : []),
  },
  backButtonPressed: {
    plugin: App,
    event: 'backButton',
    values: (_event, plugin) => [() => plugin.exitApp()],
  },
  podcastPlaybackStarted: { plugin: CorvantelPodcast },
  podcastPlaybackPaused: { plugin: CorvantelPodcast },
  podcastPlaybackUpdated: { plugin: CorvantelPodcast },
  analyticsTrackActivity: { plugin: CorvantelAnalytics },
  analyticsTrackSimpleEvent: { plugin: CorvantelAnalytics },
};

/** Calls back with an event of the native shell. */
export async function listen<Name extends keyof BridgeEvents>(
  eventName: Name,
  callback: (...values: BridgeEvents[Name]) => unknown,
): Promise<PluginListenerHandle | undefined> {
  const source = EVENTS[eventName];
  if (!source) return undefined;
  const plugin = source.plugin as EventPlugin;
  const handle = await plugin.addListener(source.event ?? eventName, (event) => {
    const values = source.values ? source.values(event, plugin) : [event];
    if (values) callback(...(values as BridgeEvents[Name]));
  });
  if (source.isHeldBack) void plugin.notifyReadyForMessages();
  return handle;
}
