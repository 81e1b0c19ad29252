import type { EventEmitter } from 'node:events';
import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { getRequestListener } from '@hono/node-server';
import { type Connect, type Plugin, runnerImport } from 'vite';
import { developmentPolicy, policy } from './policy.ts';

const ANSWERED =
  /^\/(api|auth|tracking|upload|sandbox|widgets|ws)\/|^\/(tolvane|admin)(\/(?!img\/)|$)|^\/(app|build)\.json$/;
/** The sandbox's own sources, which the design page and tests load through Vite. */
const SOURCES = /^\/sandbox\/(design\b|.*\.tsx?(\?|$))/;
const DESIGN_PAGE = /^\/sandbox\/design\/?(\?|$)/;
const APP = '/sandbox/app.ts';

const SOCKETS = /^\/ws\//;

interface SandboxModule {
  sandboxApp: { fetch(request: Request, env: unknown): Response | Promise<Response> };
  acceptSocket(request: IncomingMessage, stream: Duplex, head: Buffer): void;
}

type LoadSandbox = () => Promise<SandboxModule>;

/** Mounts the stand-in for the platform in Vite's own servers: development, preview and tests. */
export function sandbox(): Plugin {
  return {
    name: 'sandbox',
    config: () => ({
      preview: { headers: { 'Content-Security-Policy': policy } },
      // The pages of the test runner have rules of their own.
      server: { headers: process.env.VITEST ? {} : { 'Content-Security-Policy': developmentPolicy } },
    }),
    configureServer(server) {
      server.middlewares.use((request, _response, next) => {
        if (DESIGN_PAGE.test(request.url ?? '')) request.url = '/sandbox/design/index.html';
        next();
      });
      // Asked for at each request, so that a changed route answers at once.
      const load = () => server.ssrLoadModule(APP) as Promise<SandboxModule>;
      server.middlewares.use(answering(load));
      takeSockets(server.httpServer, load);
    },
    configurePreviewServer(server) {
      const loaded = runnerImport<SandboxModule>(`${server.config.root}${APP}`, { configFile: false });
      const load = async () => (await loaded).module;
      server.middlewares.use(answering(load));
      takeSockets(server.httpServer, load);
    },
  };
}

/** Vite has a socket of its own on the same server, at another path. */
function takeSockets(server: EventEmitter | null, load: LoadSandbox): void {
  server?.on('upgrade', async (request: IncomingMessage, stream: Duplex, head: Buffer) => {
    if (SOCKETS.test(request.url ?? '')) (await load()).acceptSocket(request, stream, head);
  });
}

function answering(load: LoadSandbox): Connect.NextHandleFunction {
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
