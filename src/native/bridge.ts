import type { PluginListenerHandle } from '@capacitor/core';
import { we } from '@/core/device';
import { NativeBridge } from './native-bridge';
import { WebBridge } from './web-bridge';

export type { BridgeEvents, GalleryOptions, ImageRecord, NetworkStatus } from './web-bridge';

/** The one object through which the client asks its host, for the whole life of the page. */
export const bridge: WebBridge = we.native ? new NativeBridge() : new WebBridge();

/** Listener handles are missing in a browser: whoever keeps them to remove them later drops those. */
export function filterPluginListenerHandles(
  handles: Array<PluginListenerHandle | null | undefined>,
): PluginListenerHandle[] {
  return handles.filter((handle) => handle != null);
}
