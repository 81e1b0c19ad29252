import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';

/** Whether a plugin has to open in a native tab of this device's app; never in browsers. */
export function requiresNativeView(pluginId?: string): boolean {
  const targets = pluginId && AuthMgr.getPlugin(pluginId)?.nativeViewTargets;
  return App.isNative && Array.isArray(targets) && targets.includes(App.platform);
}
