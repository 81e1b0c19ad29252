// Builds the client and serves it with the sandbox: `npm start`.
import { build, preview } from 'vite';
import { announce, claimPort, port } from './serving.mjs';

await claimPort();

// A folder for each port: several may run at once, each on a build of its own.
const outDir = `.cache/start-${port}`;

await build({ logLevel: 'warn', build: { outDir, emptyOutDir: true } });
await preview({
  logLevel: 'warn',
  build: { outDir },
  preview: { port, strictPort: true, host: true },
});
await announce();
