// Everything that has to hold: types, lint, unit tests, journeys. `npm test`.
import { spawn } from 'node:child_process';
import { ensureChromium } from './chromium.mjs';

// Children started by spawn inherit this process's environment, so the variable has to be set
// before the first step runs.
process.env.CHROMIUM = ensureChromium();

const steps = [
  { name: 'Types', command: ['tsc', '--noEmit'] },
  { name: 'Lint and format', command: ['biome', 'ci', '--colors=off'] },
  { name: 'Tests', command: ['vitest', 'run'] },
];

let failed = 0;
let tests = { passed: 0, failed: 0 };
// A failing step does not stop the loop, so one run reports on all three. A step killed by a
// signal has the code null and counts as failed too.
for (const { name, command } of steps) {
  console.log(`\n${name}`);
  const { code, output } = await run(command);
  if (code !== 0) failed++;
  // From "Tests  2 failed | 40 passed (42)" this takes 40 for "passed" and 2 for "failed"; a word
  // that is absent gives 0.
  const count = (word) => Number(output.match(new RegExp(`Tests .*?(\\d+) ${word}`))?.[1] ?? 0);
  if (name === 'Tests') tests = { passed: count('passed'), failed: count('failed') };
}
// The larger number, not the sum, as failed tests also fail their step.
console.log(`\n${tests.passed} passed, ${Math.max(tests.failed, failed)} failed`);
process.exit(failed > 0 || tests.passed === 0 ? 1 : 0);

function run([program, ...args]) {
  return new Promise((done) => {
    const child = spawn('npx', ['--no-install', program, ...args], { stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    for (const stream of [child.stdout, child.stderr]) {
      stream.on('data', (chunk) => {
        output += chunk;
        process.stdout.write(chunk);
      });
    }
    // biome-ignore lint/suspicious/noControlCharactersInRegex: colours of the runners' output
    child.on('close', (code) => done({ code, output: output.replace(/\u001b\[\d+m/g, '') }));
  });
}
