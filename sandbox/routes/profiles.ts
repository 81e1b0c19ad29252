/*
 * Shows people's profiles to their colleagues and lets people change their own. An update is
 * checked completely before the first write, so a refused request leaves the person untouched;
 * then `writeProfile` takes over the profile values, and a new picture goes the same way through
 * `setPicture`. The company's profile page is a custom element that fetches its data from the
 * profile route here, so a change to that reply also affects the page.
 */
import { userRecord } from '../session-record';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import type { Person } from '../tenant/people';
import { writeProfile } from '../tenant/profiles';

/** What people know of each other, and what they change about themselves. */
export const profiles = router();

const LONGEST_VALUE = 250;

profiles.get('/api/profiles/:id', (c) => {
  const person = c.get('visit').tenant.people.find(({ id }) => id === c.req.param('id'));
  if (!person) return refuse(c, 404, 'NotFoundException');
  // Payroll data stays out of what others read, and so do values that were cleared to null.
  const told = Object.entries(person.profile).filter(([slug, value]) => slug !== 'payroll' && value !== null);
  return c.json({ id: person.id, values: Object.fromEntries(told) });
});

profiles.get('/api/users/me/tokenizedIds', (c) => {
  const person = signedIn(c);
  return person ? c.json({ user: `token-${person.id}` }) : refuse(c, 403, 'ForbiddenException');
});

/** The reply replaces what the client knows: it is always the whole record. */
profiles.put('/api/users/:id', async (c) => {
  const person = signedIn(c);
  const changes = await readRecord(c);
  // People may change only themselves, either as `me` or under their own id.
  if (!person || !['me', person.id].includes(c.req.param('id'))) return refuse(c, 403, 'ForbiddenException');
  if (!changes) return refuse(c, 400, 'InvalidParameterException', 4003);
  // The address arrives under the single key 'emails/primary', not in a nested object.
  const { profile = {}, avatar, 'emails/primary': email } = changes;
  // Measures each value as text: 250 characters pass, 251 give a 422. The reply names the first
  // field that is too long, so the client can point to it.
  const tooLong = Object.entries(profile as object).find(([, value]) => String(value).length > LONGEST_VALUE);
  if (tooLong) {
    const extended = { parameterName: tooLong[0], cause: 'length' };
    return refuse(c, 422, 'InvalidParameterException', 4003, { extended });
  }
  writeProfile(person, profile as Record<string, unknown>);
  // A missing or null avatar leaves the present picture in place.
  if (avatar) setPicture(person, avatar as Person['avatar']);
  if (typeof email === 'string') person.emails = [{ value: email, primary: true }];
  return c.json(userRecord(c.get('visit').tenant, person));
});

/** The original is what lies beneath the transformations of the thumbnail. */
function setPicture(person: Person, avatar: Person['avatar']): void {
  // Removes the folders after `/upload/` that look like transformations:
  // `/upload/w_80,h_80/c_fill/v1/a.jpg` becomes `/upload/v1/a.jpg`. `v1` has no underscore and
  // stays.
  const url = avatar?.thumb.url.replace(/\/upload\/(?:[a-z]+_[^/]+\/)+/, '/upload/') ?? '';
  // When the original is the same file, its stored record is kept with all it holds; a new file
  // starts with just its address.
  const original = person.avatar?.original.url === url ? person.avatar.original : { url };
  const picture = { ...avatar, original } as Person['avatar'];
  writeProfile(person, { avatar: picture });
}

profiles.get('/api/plugins/profilepage', (c: SandboxContext) => {
  const { origin } = c.get('visit').tenant;
  // The tag must equal the name that the script below passes to `customElements.define`, or the
  // browser shows an unknown, empty element.
  const Client = { bundleScript: `${origin}/widgets/profile.mjs`, tags: { client: 'halvern-profile' } };
  return c.json({ id: 'profilepage', webcomponentConfigs: { Client } });
});

/** The company's own profile page. */
profiles.get('/widgets/profile.mjs', (c) => {
  c.header('Content-Type', 'text/javascript');
  // The element loads the profile named by its `user-id` attribute. If the request fails it works
  // with an empty record and shows no picture and a blank name. Values are set through
  // `textContent`, so markup in a name appears as plain text.
  return c.body(`customElements.define('halvern-profile', class extends HTMLElement {
  async connectedCallback() {
    const id = this.getAttribute('user-id');
    const reply = await fetch('/api/profiles/' + id, { headers: { 'Accept-Version': '2.0' } });
    const { firstName, lastName, position, avatar } = reply.ok ? (await reply.json()).values : {};
    this.style.cssText = 'display: grid; justify-items: center; gap: 12px; padding: 56px 16px; background: #f3f8f6;';
    const picture = Object.assign(new Image(120, 120), { src: avatar?.thumb.url ?? '', alt: '' });
    picture.style.borderRadius = '50%';
    const name = Object.assign(document.createElement('h2'), { textContent: [firstName, lastName].join(' ') });
    const job = Object.assign(document.createElement('p'), { textContent: position ?? '' });
    name.style.margin = job.style.margin = 0;
    this.replaceChildren(...(avatar ? [picture] : []), name, job);
  }
});`);
});
