import type { IncomingMessage } from 'node:http';
import type { Duplex } from 'node:stream';
import { WebSocket, WebSocketServer } from 'ws';
import { findVisit, takeFault, type Visit } from '../state';
import type { Tenant } from '../tenant';
import { CHAT_ID } from '../tenant/conversations';

const server = new WebSocketServer({ noServer: true });
/** Those that have subscribed. */
const subscribers = new Map<WebSocket, Visit>();

/** Takes a socket of a signed-in browser. A fault for "GET /ws/chat" refuses it. */
export function acceptSocket(request: IncomingMessage, stream: Duplex, head: Buffer): void {
  const visit = visitOf(request);
  if (!visit?.personId) {
    stream.end('HTTP/1.1 401 Unauthorized\r\n\r\n');
    return;
  }
  if (takeFault(visit, 'GET /ws/chat')) {
    stream.destroy();
    return;
  }
  server.handleUpgrade(request, stream, head, (socket) => {
    socket.on('message', (text) => answer(socket, visit, String(text)));
    socket.on('close', () => subscribers.delete(socket));
  });
}

function answer(socket: WebSocket, visit: Visit, text: string): void {
  const { type, data } = JSON.parse(text);
  if (type === 'ping') send(socket, 'pong');
  if (type !== 'subscribe') return;
  const isKnown = data === CHAT_ID;
  if (isKnown) subscribers.set(socket, visit);
  send(socket, 'result', isKnown ? 'ok' : 'unknown installation');
}

/** Tells people of a company what has happened; `describe` writes it for each of them. */
export function push(
  tenant: Tenant,
  people: string[],
  type: string,
  describe: (personId: string) => unknown,
): void {
  for (const [socket, { tenant: company, personId }] of subscribers) {
    if (company === tenant && personId && people.includes(personId)) send(socket, type, describe(personId));
  }
}

/** Somebody who has the chat open answers by themselves. */
export const isPresent = (tenant: Tenant, person: string): boolean =>
  [...subscribers.values()].some((visit) => visit.tenant === tenant && visit.personId === person);

/** Cuts the lines of a company, as a train does in a tunnel. */
export function cutSockets(tenant: Tenant): void {
  for (const [socket, visit] of subscribers) if (visit.tenant === tenant) socket.terminate();
}

const send = (socket: WebSocket, type: string, data?: unknown): void =>
  socket.readyState === WebSocket.OPEN ? socket.send(JSON.stringify({ type, data })) : undefined;

function visitOf({ headers }: IncomingMessage): Visit | undefined {
  const port = new URL(`http://${headers.host}`).port;
  const [, id] = new RegExp(`corvantel_session_${port}=([^;]+)`).exec(headers.cookie ?? '') ?? [];
  return findVisit(id);
}
