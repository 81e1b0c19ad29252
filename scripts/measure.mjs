// How soon the first news card shows on a cheap phone with a poor line: `npm run measure`.
import { chromium } from 'playwright';
import { build, preview } from 'vite';
import { ensureChromium } from './chromium.mjs';
import { measureFirstCard } from './first-card.mjs';
import { claimPort, port } from './serving.mjs';

const RUNS = 5;

await claimPort();
const outDir = `.cache/measure-${port}`;
await build({ logLevel: 'warn', build: { outDir, emptyOutDir: true } });
const server = await preview({ logLevel: 'warn', build: { outDir }, preview: { port, strictPort: true } });
const browser = await chromium.launch({ executablePath: ensureChromium() });

const runs = [];
for (let run = 0; run < RUNS; run++) runs.push(await measureFirstCard(browser, `http://localhost:${port}`));
// Whatever else the machine does only makes it slower.
const { time, bytes, ratio } = runs.sort((a, b) => a.time - b.time)[0];
console.log(
  `First news card: ${(time / 1000).toFixed(2)} s, ${Math.round(bytes / 1024)} KB, ` +
    `${ratio.toFixed(2)} times the least for these bytes (best of ${RUNS})`,
);

await browser.close();
await server.close();
