// Serves the sources with hot reload and the sandbox: `npm run dev`.
import { createServer } from 'vite';
import { announce, claimPort, port } from './serving.mjs';

await claimPort();

const server = await createServer({ server: { port, strictPort: true } });
await server.listen();
await announce();
console.log(`Components: http://localhost:${port}/sandbox/design`);
