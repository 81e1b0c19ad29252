import type { Visit } from './state';
import type { Tenant } from './tenant';
import { publicNodes } from './tenant/menu';
import type { Person } from './tenant/people';
import { sessionPlugins } from './tenant/plugins';
import { signInViews } from './tenant/signin-views';

/** The record with which the platform describes a session: who is signed in, or what a visitor may see. */
export function sessionRecord(visit: Visit) {
  const { tenant, personId, id, csrfToken } = visit;
  const person = tenant.people.find((candidate) => candidate.id === personId);
  const app = { onboarding: { views: signInViews(tenant) } };
  if (!person)
    return {
      sessionID: id,
      token: { branch: tenant.branch, menuNodes: { data: publicNodes(tenant.menu) } },
      app,
    };
  const plugins = sessionPlugins(tenant.origin);
  return {
    sessionID: id,
    csrfToken,
    app,
    user: userRecord(tenant, person),
    rights: person.rights,
    groups: { total: tenant.groups.length },
    plugins: { total: plugins.length + 1, data: [{ id: 'news' }, ...plugins] },
    users: { links: {} },
    links: {},
    locations: [],
    versions: { backend: 'sandbox' },
  };
}

/** A person as the platform sends the signed-in user: with the branch, never with the password. */
export function userRecord(tenant: Tenant, person: Person) {
  const { password, signIn, questions, rights, branchId, ...user } = person;
  return { ...user, branchID: branchId, secret: {}, branch: tenant.branch };
}
