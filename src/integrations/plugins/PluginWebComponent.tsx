import { createElement, useEffect } from 'react';
import { appAttributes, loadMicroFrontend } from '@/core/loadMicroFrontend';

/** Where a plugin shows: to editors or to readers. */
type PluginScope = 'backoffice' | 'client';

/** A plugin that brings an element of its own. */
export interface WebComponentConfig {
  bundleScript: string;
  tags: Partial<Record<PluginScope, string>>;
  apiURL?: string;
}

interface PluginWebComponentProps {
  config: WebComponentConfig;
  pluginId: string;
  installationId: string;
  scope: PluginScope;
  height: string;
}

/** The element comes to life when the plugin's script has defined it. */
export function PluginWebComponent(props: PluginWebComponentProps) {
  const { config, pluginId, installationId, scope, height } = props;
  const { bundleScript, apiURL } = config;
  useEffect(() => {
    loadMicroFrontend(bundleScript).catch((error) => {
      const subject = `Loading the bundle of the plugin with pluginID ${pluginId} failed.`;
      reportError(new Error(`${subject} Bundle: "${bundleScript}"\nError:${error}`));
    });
  }, [bundleScript, pluginId]);
  const tag = config.tags[scope];
  if (!tag) return null;
  return createElement(tag, {
    'installation-id': installationId,
    'api-url': apiURL,
    ...appAttributes(),
    'data-installation-id': installationId,
    style: { height },
    'data-mce-bogus': 'all',
  });
}
