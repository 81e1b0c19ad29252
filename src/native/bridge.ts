import { WebBridge } from './web-bridge';

export type { BridgeEvents, GalleryOptions, ImageRecord, NetworkStatus } from './web-bridge';

/** The one object through which the client asks its host. */
export let bridge = new WebBridge();

/** The native shell's own bridge takes its place before the client starts. */
export function setBridge(native: WebBridge): void {
  bridge = native;
}
