import { App } from '@/core/app';
import { Deferred } from '@/core/deferred';
import { Emitter } from '@/core/emitter';
import { provideOnDemand } from '@/core/on-demand';
import { zudu } from '@/core/registry';
import { onDemand } from './on-demand';
import { showStartFailure } from './start-failure';
import { injectDesignSystemStyles } from './styles';
import '@/core/utilities.css';
import '@/design/app.css';
import '@/frame/frame.css';

// Tenants' scripts and plugins find these on the window.
Object.assign(window, { zudu, Deferred, Emitter });
provideOnDemand(onDemand);
injectDesignSystemStyles();

run().catch((error) => {
  showStartFailure();
  throw error;
});

/** The client's code arrives while the tenant's configuration is read. */
async function run(): Promise<void> {
  const [client] = await Promise.all([import('./client'), App.initialize()]);
  await client.startClient();
}
