import { createServer } from 'node:net';

export const port = Number(process.env.PORT) || 4200;

/** Says in one line, and before anything is built, that another program has the port. */
export async function claimPort() {
  const isFree = await new Promise((answer) => {
    const probe = createServer();
    probe.once('error', () => answer(false));
    probe.listen(port, () => probe.close(() => answer(true)));
  });
  if (isFree) return;
  console.error(`Port ${port} is in use. The variable PORT names another.`);
  process.exit(1);
}

/** Prints where the client answers, and who can sign in, once it does. */
export async function announce() {
  const address = `http://localhost:${port}`;
  const page = await fetch(address);
  if (!page.ok) throw new Error(`The page answers with status ${page.status}.`);
  const accounts = await (await fetch(`${address}/sandbox/accounts`)).json();
  console.log(`\nThe client runs at ${address}\n`);
  for (const { name, role, identifier, password, note } of accounts) {
    console.log(`  ${role.padEnd(9)} ${name.padEnd(14)} ${identifier.padEnd(14)} ${password}  ${note}`);
  }
  console.log('');
}
