import { rm } from 'node:fs/promises';
import { build, preview } from 'vite';
import type { TestProject } from 'vitest/node';
import {
  type FirstPageFiles,
  firstPageFiles,
  type SurfaceSize,
  surfaceSizes,
} from '../scripts/first-page-size';

declare module 'vitest' {
  interface ProvidedContext {
    address: string;
    /** What the build says of the first page. */
    firstPage: FirstPageFiles;
    surfaces: SurfaceSize[];
  }
}

/** Builds the client and serves it with the sandbox on a free port, once for all journeys. */
export default async function serve(project: TestProject) {
  // A folder of its own, so that two runs at once do not build over each other.
  const outDir = `.cache/journeys-${process.pid}`;
  // As it is delivered: the test runner's own setting would bring the libraries' development builds.
  process.env.NODE_ENV = 'production';
  await build({
    logLevel: 'warn',
    build: { outDir, emptyOutDir: true },
    plugins: [
      {
        name: 'note-first-page',
        writeBundle(_options, bundle) {
          project.provide('firstPage', firstPageFiles(bundle));
          project.provide('surfaces', surfaceSizes(bundle));
        },
      },
    ],
  });
  process.env.NODE_ENV = 'test';
  const server = await preview({
    logLevel: 'warn',
    build: { outDir },
    preview: { port: 4700, host: '127.0.0.1' },
  });
  const { port } = server.httpServer.address() as { port: number };
  project.provide('address', `http://127.0.0.1:${port}`);
  return async () => {
    await server.close();
    await rm(outDir, { recursive: true });
  };
}
