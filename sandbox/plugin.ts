import { getRequestListener } from '@hono/node-server';
import { type Connect, type Plugin, runnerImport } from 'vite';

const ANSWERED = /^\/(api|auth|tracking|upload|sandbox|widgets|ws|tolvane)\/|^\/(app|build)\.json$/;
/** The sandbox's own sources, which the design page and tests load through Vite. */
const SOURCES = /^\/sandbox\/(design\b|.*\.tsx?(\?|$))/;
const DESIGN_PAGE = /^\/sandbox\/design\/?(\?|$)/;
const APP = '/sandbox/app.ts';

interface SandboxModule {
  sandboxApp: { fetch(request: Request, env: unknown): Response | Promise<Response> };
}

/** Mounts the stand-in for the platform in Vite's own servers: development, preview and tests. */
export function sandbox(): Plugin {
  return {
    name: 'sandbox',
    configureServer(server) {
      server.middlewares.use((request, _response, next) => {
        if (DESIGN_PAGE.test(request.url ?? '')) request.url = '/sandbox/design/index.html';
        next();
      });
      // Asked for at each request, so that a changed route answers at once.
      server.middlewares.use(answering(() => server.ssrLoadModule(APP) as Promise<SandboxModule>));
    },
    configurePreviewServer(server) {
      const loaded = runnerImport<SandboxModule>(`${server.config.root}${APP}`, { configFile: false });
      server.middlewares.use(answering(async () => (await loaded).module));
    },
  };
}

function answering(load: () => Promise<SandboxModule>): Connect.NextHandleFunction {
  const listener = getRequestListener(async (request, env) => (await load()).sandboxApp.fetch(request, env), {
    overrideGlobalObjects: false,
  });
  return (request, response, next) => {
    const path = request.url ?? '';
    if (ANSWERED.test(path.split('?')[0] ?? '') && !SOURCES.test(path)) {
      void listener(request, response);
    } else next();
  };
}
