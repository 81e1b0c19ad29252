/*
 * Tells whether the client is offline, by the browser's own flag or, in the native app, by the
 * network plugin.
 */
import { App } from './app';
import { load } from './on-demand';

export async function isOffline(): Promise<boolean> {
  if (!App.isNative) return !navigator.onLine;
  const { Network } = await load('plugins');
  return !(await Network.getStatus()).connected;
}
