import { compress } from 'hono/compress';
import { getCookie } from 'hono/cookie';
import { routes } from './routes';
import {
  cookieName,
  findVisit,
  giveSession,
  openVisit,
  refuse,
  router,
  type SandboxContext,
  takeFault,
  type Visit,
} from './state';
import { PUBLIC_TOKEN } from './tenant/branch';

/** Calls of the API that need neither a session nor the token of the public area. */
const OPEN_TO_ALL = [
  /^\/api\/(sessions|recoveries)\b/,
  /^\/api\/passkeys\/(challenge|validate)$/,
  /^\/api\/media\/[^/]+\/(image|video|raw)\//,
  /^\/api\/(notifications|theming)\/discover$/,
  /^\/api\/(domain-association|app|slo)\b/,
];

/** Changing calls that come before a session, or begin one, cannot know its token yet. */
const WITHOUT_CSRF = [
  /^\/api\/debug\//,
  // Pages that are left send it as a beacon, which has no headers.
  /^\/api\/media\/track$/,
  /^\/api\/(sessions|recoveries)$/,
  /^\/api\/passkeys\/validate$/,
  /^\/auth\/(login|resetPassword)$/,
  // An outside system, which knows its own tokens.
  /^\/api\/now\//,
];

/** Requests that open a copy of the company themselves. */
const OPENS_COPY = /^\/sandbox\/(sign-in|visit)$/;

/** Whoever only looks, shares a company with all others who do. */
const onlookers = new Map<string, Visit>();

export { acceptSocket } from './chat/sockets';

/** The platform's API, served from memory. */
export const sandboxApp = router();

sandboxApp.use(compress());

sandboxApp.use(async (c, next) => {
  const visit = findVisit(getCookie(c, cookieName(c))) ?? receive(c);
  // Editors can look at the public area as visitors see it.
  const asVisitor = c.req.header('Corvantel-App')?.includes('force_public_area=true');
  c.set('visit', asVisitor ? { ...visit, personId: null } : visit);
  const fault = takeFault(visit, `${c.req.method} ${c.req.path}`);
  if (fault?.delay) await new Promise((done) => setTimeout(done, fault.delay));
  if (fault && fault.status === undefined && !fault.delay) return dropConnection(c);
  if (fault?.status) return c.json(fault.body ?? null, fault.status as 500);
  return next();
});

sandboxApp.on('ALL', ['/api/*', '/upload/*'], async (c, next) => {
  const isOpen = OPEN_TO_ALL.some((pattern) => pattern.test(c.req.path));
  const isForVisitors =
    c.req.method === 'GET' || /^\/api\/(search|tracking|debug|media\/track)\b/.test(c.req.path);
  if (isOpen || c.get('visit').personId) return next();
  if (isForVisitors && c.req.query('token') === PUBLIC_TOKEN) return next();
  return refuse(c, 401, 'NotLoggedInException', 40100);
});

sandboxApp.use(async (c, next) => {
  const visit = c.get('visit');
  const isChange = !['GET', 'HEAD', 'OPTIONS'].includes(c.req.method);
  const isGuarded =
    /^\/(api|auth|upload)\//.test(c.req.path) && !WITHOUT_CSRF.some((pattern) => pattern.test(c.req.path));
  if (isChange && isGuarded && visit.personId && c.req.header('X-Csrf-Token') !== visit.csrfToken) {
    return refuse(c, 403, 'CsrfTokenInvalidException', 40310);
  }
  return next();
});

for (const area of routes) sandboxApp.route('/', area);

sandboxApp.notFound((c) => refuse(c, 404, 'NotFoundException'));
sandboxApp.onError((error, c) => {
  console.error(error);
  return refuse(c, 500, 'InternalServerErrorException');
});

/** Each browser gets its own copy of the company: the client asks for its configuration before anything else. */
function receive(c: SandboxContext): Visit {
  const { origin } = new URL(c.req.url);
  const mayChange = c.req.method !== 'GET' && !OPENS_COPY.test(c.req.path);
  if (mayChange || c.req.path === '/app.json') {
    const visit = openVisit(origin, null);
    giveSession(c, visit);
    return visit;
  }
  const known = onlookers.get(origin) ?? openVisit(origin, null);
  onlookers.set(origin, known);
  return known;
}

function dropConnection(c: SandboxContext): Response {
  (c.env as { incoming?: { socket: { destroy(): void } } }).incoming?.socket.destroy();
  return new Response(null);
}
