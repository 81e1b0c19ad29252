import {
  type Fault,
  findVisit,
  giveSession,
  openVisit,
  readRecord,
  router,
  type SandboxContext,
} from '../state';
import { createCrowd } from '../tenant/crowd';
import { createFile } from '../tenant/files';
import { lengthenLists } from '../tenant/long-lists';
import { ACCOUNTS, personWithRole, type Role } from '../tenant/people';
import { createUntidyTenant } from '../tenant/untidy';
import { UNTIDY_ACCOUNT } from '../tenant/untidy/people';

/** What only tests and people trying the client ask for. */
export const control = router();

/**
 * Signs in without the sign-in page: `as` names the role. `with` joins the copy of another session, `flags`
 * switches features on (a leading "-" switches one off), `locale` sets the person's language, `crowd` adds that many
 * colleagues, `files` that many files, `entries` that many to every other long list, `right` lets the person do more (CONTRIBUTE: write posts), and
 * `company=untidy` leads into the company whose data nobody has tidied up.
 */
control.post('/sandbox/sign-in', (c) => {
  const role = c.req.query('as') as Role | undefined;
  if (!role || !['employee', 'editor', 'admin'].includes(role)) {
    return c.text('as=employee, as=editor or as=admin, please', 400);
  }
  const visit = openVisit(new URL(c.req.url).origin, personWithRole(role), companionOf(c));
  const { branch, origin, people, library } = visit.tenant;
  setFlags(branch.config.flags, c.req.query('flags'));
  const crowd = Number(c.req.query('crowd'));
  if (crowd) people.push(...createCrowd(origin, people.length, crowd));
  const files = Number(c.req.query('files') ?? 0);
  for (let index = 0; index < files; index++) {
    library.files.push(createFile(origin, `notes ${index + 1}.txt`, library.files.length));
  }
  const entries = Number(c.req.query('entries'));
  if (entries) lengthenLists(visit.tenant, entries, visit.personId ?? '');
  const locale = c.req.query('locale');
  const person = people.find(({ id }) => id === visit.personId);
  if (locale && person) person.config.locale = locale;
  const right = c.req.query('right');
  // A list of their own: all sessions begin with the same one.
  if (right && person) person.rights = [...person.rights, right];
  giveSession(c, visit);
  c.header('Sandbox-Session', visit.id);
  return c.body(null, 204);
});

/**
 * A signed-out browser with a copy of its own, so that it can have flags and failing replies. `menu=public` opens
 * the news to it.
 */
control.post('/sandbox/visit', (c) => {
  const visit = openVisit(new URL(c.req.url).origin, null, companionOf(c));
  visit.tenant.menu.isPublic = c.req.query('menu') === 'public';
  setFlags(visit.tenant.branch.config.flags, c.req.query('flags'));
  giveSession(c, visit);
  return c.body(null, 204);
});

/** The next matching requests of this session get the given reply; see `Fault`. */
control.post('/sandbox/fail', async (c) => {
  const fault = await readRecord(c);
  if (typeof fault?.request !== 'string') return c.text('request: a pattern over "METHOD /path"', 400);
  c.get('visit').faults.push(fault as unknown as Fault);
  return c.body(null, 204);
});

control.delete('/sandbox/fail', (c) => {
  c.get('visit').faults.length = 0;
  return c.body(null, 204);
});

/** A colleague changes the title of a post while somebody else edits it. */
control.post('/sandbox/colleague-edits/:id', (c) => {
  const post = c.get('visit').tenant.posts.find(({ id }) => id === c.req.param('id'));
  const title = c.req.query('title');
  const english = post?.contents.en_US;
  if (!post || !english || !title) return c.text('a post, and its new title', 400);
  post.contents = { ...post.contents, en_US: { ...english, title } };
  post.updated = new Date().toISOString();
  return c.body(null, 204);
});

/** Who can sign in by hand. */
control.get('/sandbox/accounts', (c) => c.json([...ACCOUNTS, UNTIDY_ACCOUNT]));

/** What the client has reported, for tests that check the tracking. */
control.get('/sandbox/events', (c) => c.json(c.get('visit').tenant.events));

function companionOf(c: SandboxContext) {
  if (c.req.query('company') !== 'untidy') return findVisit(c.req.query('with'));
  return { tenant: createUntidyTenant(new URL(c.req.url).origin), faults: [] };
}

function setFlags(flags: string[], changes?: string): void {
  for (const change of changes?.toLowerCase().split(',').filter(Boolean) ?? []) {
    const name = change.replace(/^-/, '');
    const position = flags.indexOf(name);
    if (change.startsWith('-') && position >= 0) flags.splice(position, 1);
    if (!change.startsWith('-') && position < 0) flags.push(name);
  }
}
