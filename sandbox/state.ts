import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { setCookie } from 'hono/cookie';
import { createTenant, type Tenant } from './tenant';
import type { Person } from './tenant/people';

/** One browser's session: who it is and the copy of the company it sees. */
export interface Visit {
  id: string;
  tenant: Tenant;
  personId: string | null;
  csrfToken: string;
  faults: Fault[];
}

/** A reply that a test asks for in place of the real one. */
export interface Fault {
  /** Matched against "METHOD /path". */
  request: string;
  /** Absent: the connection is dropped. */
  status?: number;
  body?: unknown;
  /** Milliseconds to wait before answering. */
  delay?: number;
  /** How many requests it meets; absent means all. */
  times?: number;
}

type Env = { Variables: { visit: Visit } };
export type SandboxContext = Context<Env>;

export const router = () => new Hono<Env>();

/** Browsers keep cookies for a host, not for a port: two sandboxes side by side need names of their own. */
export const cookieName = (c: SandboxContext) => `corvantel_session_${new URL(c.req.url).port}`;
const MOST_VISITS = 300;
const visits = new Map<string, Visit>();

export const findVisit = (id?: string): Visit | undefined => (id ? visits.get(id) : undefined);

/** Opens a session in a fresh copy of the company, or in the copy of another session. */
export function openVisit(
  origin: string,
  personId: string | null,
  companion?: Pick<Visit, 'tenant' | 'faults'>,
): Visit {
  const visit: Visit = {
    id: randomUUID(),
    tenant: companion?.tenant ?? createTenant(origin),
    personId,
    csrfToken: randomUUID(),
    faults: companion?.faults ?? [],
  };
  visits.set(visit.id, visit);
  const [oldest] = visits.keys();
  if (visits.size > MOST_VISITS && oldest) visits.delete(oldest);
  return visit;
}

/** Signs the browser in as a person, or out with null. It stays in its own copy of the company. */
export function signIn(c: SandboxContext, personId: string | null): Visit {
  const visit = openVisit(new URL(c.req.url).origin, personId, c.get('visit'));
  giveSession(c, visit);
  return visit;
}

export function giveSession(c: SandboxContext, visit: Visit): void {
  setCookie(c, cookieName(c), visit.id, { httpOnly: true, sameSite: 'Lax', path: '/' });
  c.set('visit', visit);
  const person = signedIn(c);
  const isGerman = c.req.header('Accept-Language')?.startsWith('de');
  if (person) person.config.locale ||= isGerman ? 'de_DE' : 'en_US';
}

export function signOut(c: SandboxContext): void {
  const visit = c.get('visit');
  if (!visit.personId) return;
  visits.delete(visit.id);
  signIn(c, null);
}

export function signedIn(c: SandboxContext): Person | undefined {
  const { tenant, personId } = c.get('visit');
  return tenant.people.find((person) => person.id === personId);
}

/** The reply that a test wants for this request ("METHOD /path"), if any. */
export function takeFault(visit: Visit, request: string): Fault | undefined {
  const fault = visit.faults.find((candidate) => request.match(new RegExp(candidate.request)));
  if (fault?.times !== undefined && --fault.times <= 0) visit.faults.splice(visit.faults.indexOf(fault), 1);
  return fault;
}

/** An error as the platform sends it. */
export function refuse(
  c: SandboxContext,
  status: 400 | 401 | 403 | 404 | 409 | 422 | 500,
  type: string,
  identifier: number = status * 100,
  more: Record<string, unknown> = {},
) {
  return c.json({ type, identifier, message: type, ...more }, status);
}

/** A JSON object from the request, or nothing when the body is malformed. */
export async function readRecord(c: SandboxContext): Promise<Record<string, unknown> | undefined> {
  try {
    const body: unknown = await c.req.json();
    return body !== null && typeof body === 'object' && !Array.isArray(body)
      ? (body as Record<string, unknown>)
      : undefined;
  } catch {
    return undefined;
  }
}

/** Sends a file. Players ask for the part that they need. */
export function sendBytes(c: SandboxContext, bytes: Uint8Array<ArrayBuffer>, type: string) {
  c.header('Content-Type', type);
  c.header('Accept-Ranges', 'bytes');
  const range = /^bytes=(\d+)-(\d*)$/.exec(c.req.header('Range') ?? '');
  if (!range) return c.body(bytes);
  const start = Number(range[1]);
  const end = Math.min(Number(range[2] || bytes.length - 1), bytes.length - 1);
  c.header('Content-Range', `bytes ${start}-${end}/${bytes.length}`);
  return c.body(bytes.slice(start, end + 1), 206);
}
