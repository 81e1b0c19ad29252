import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { we } from '@/core/device';
import { Emitter } from '@/core/emitter';
import { preloadTexts } from '@/core/i18n/text-files';
import { fetchUntilThere, provideOnDemand } from '@/core/on-demand';
import { zudu } from '@/core/registry';
import { onDemand } from './on-demand';
import { showStartFailure } from './start-failure';
import { injectDesignSystemStyles } from './styles';
import '@/core/utilities.css';
import '@/design/app.css';
import '@/frame/frame.css';

// Tenants' scripts and plugins find these on the window.
Object.assign(window, { zudu, Deferred, Emitter });
// What reads records would try to write code for it, which the page's policy forbids.
Object.assign(window, { __zod_globalConfig: { jitless: true } });
provideOnDemand(onDemand);
injectDesignSystemStyles();

run().catch((error) => {
  showStartFailure(error);
  throw error;
});

/**
 * The client's code arrives while the tenant's configuration is read: first what asks for session and texts, which
 * then come together with the rest.
 */
async function run(): Promise<void> {
  // Whoever has these has the others as well. Without them most of the client still works.
  if (!('any' in AbortSignal && 'groupBy' in Map && 'canParse' in URL)) {
    await import('./missing-functions').then(
      (module) => module.addMissingFunctions(),
      () => {},
    );
  }
  if (we.native) await import('@/native/native-bridge');
  const begin = Promise.all([
    fetchUntilThere(() => import('./client')),
    fetchUntilThere(() => App.initialize()).then(preloadTexts),
    fetchUntilThere(applyStyleSheet),
  ]);
  // The start asks again and tells of the failure.
  import('./initialize').catch(() => {});
  const [client] = await begin;
  await client.startClient();
}

/** The built page asks for it early, but shows at once that the client is coming: only the start waits for it. */
async function applyStyleSheet(): Promise<unknown> {
  const preload = document.querySelector<HTMLLinkElement>('link[as="style"]');
  if (!preload) return undefined;
  const sheet = preload.cloneNode() as HTMLLinkElement;
  sheet.rel = 'stylesheet';
  preload.after(sheet);
  return new Promise((resolve, reject) => {
    sheet.onload = resolve;
    sheet.onerror = () => {
      sheet.remove();
      reject(new Error(`No style sheet at ${sheet.href}`));
    };
  });
}
