import { App } from './app';
import { i18n } from './i18n';
import { load } from './on-demand';

/** A script that could not be loaded; a later call tries again. */
export class MicroFrontendLoadError extends Error {
  constructor(url: string) {
    super(`Failed to load micro-frontend at: ${url}`);
  }
}

const loads = new Map<string, Promise<void>>();

/** Runs a script that the platform or a plugin's maker serves on its own, once for the life of the page. */
export function loadMicroFrontend(url: string): Promise<void> {
  const run = loads.get(url) ?? runScript(url);
  loads.set(url, run);
  return run;
}

/** What an element of such a script is told of the app around it. */
export const appAttributes = () => ({
  'data-app-base-url': App.system.baseURL,
  'data-app-branch-slug': App.branchSlug,
  'data-app-distribution-type': App.distributionType,
  'data-app-is-native': String(App.isNative),
  'data-app-platform': App.platform,
  'data-app-version': App.version,
  'data-is-preview': String(App.isInSimulationMode),
  'data-locale': i18n.getPreferredContentLocale(),
  dir: i18n.getClientLanguage()?.direction || 'ltr',
});

async function runScript(url: string): Promise<void> {
  try {
    await load('olderNames');
    await addScript(url);
  } catch {
    loads.delete(url);
    throw new MicroFrontendLoadError(url);
  }
}

function addScript(url: string): Promise<void> {
  const script = document.createElement('script');
  script.src = url;
  script.async = true;
  if (url.endsWith('.mjs')) script.type = 'module';
  return new Promise((resolve, reject) => {
    script.onload = () => resolve();
    script.onerror = () => {
      script.remove();
      reject();
    };
    document.body.append(script);
  });
}
