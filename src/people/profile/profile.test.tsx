/*
 * Checks how Profile edits, saves and refuses entries, with session, query cache and network under
 * the tests' control. Each test opens the profile of u1 through openOwnProfile, types into its
 * fields, and then compares the calls to updateUser and onEdit with what the fields show. The same
 * helper can go on to another user, which shows whether entries stay with the person they belong
 * to.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { api } from '@/api/legacy/client';
import { appQueryClient } from '@/api/query/client';
import { userQueryOptions } from '@/api/query/users';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { User } from '@/auth/session/types';
import { Deferred } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { AppProviders } from '@/design/shared/AppProviders';
import { Profile } from './Profile';

/**
 * The fields differ in what matters to the form: system or not, with a format, hidden, read-only.
 * None has a title, so the tests find them by their slugs.
 */
const schema = {
  firstName: { system: true, visible: true },
  phone: { format: 'phone', visible: true },
  address: { format: 'address', visible: true },
  website: { format: 'uri', visible: true },
  payroll: { visible: false },
  plant: { visible: true, readOnly: true },
};
/**
 * The hidden payroll has a value as well, so its absence from the page cannot come from being
 * empty. The address has two lines to show that the break survives.
 */
const ada = {
  id: 'u1',
  status: 'pending',
  profile: { firstName: 'Ada', phone: '030', address: 'Dock 4\nLeeds', payroll: '4711', plant: 'Kassel' },
  branch: { id: 'b', slug: 'b', profileFields: { schema } },
} as unknown as User;

beforeEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
  FlagMgr.reset();
  // Requests that no test replaces are answered with an empty object and never reach a server.
  vi.spyOn(window, 'fetch').mockImplementation(async () => Response.json({}));
  // The session gets a copy, so that no test can change the record that the others start from.
  AuthMgr.setSessionInfo({ user: structuredClone(ada) });
});

async function openOwnProfile() {
  const onEdit = vi.fn();
  // The key makes React build the profile anew for another user instead of keeping the state of
  // the one before.
  const draw = (userId: string) => (
    <AppProviders>
      <Profile key={userId} userId={userId} onLoad={() => {}} onEdit={onEdit} openChat={() => {}} />
    </AppProviders>
  );
  const screen = await render(draw('u1'));
  return { ...screen, onEdit, goOnTo: (userId: string) => screen.rerender(draw(userId)) };
}

/**
 * A missing or empty growl rejects, and waitFor tries again until there is a text.
 */
const growl = () => vi.waitFor(() => document.querySelector('.growl')?.textContent || Promise.reject());

test('what is typed into one field changes no other, and stays when it cannot be saved', async () => {
  const save = vi.spyOn(api, 'updateUser');
  const { getByLabelText, onEdit } = await openOwnProfile();
  const phone = getByLabelText('phone');
  // The leading blank has to be gone from what is sent, which is 031.
  await phone.fill(' 031');
  expect(onEdit).toHaveBeenLastCalledWith(true);

  // The parameter name leads to the field whose title fills the gap in the message, and the cause
  // picks the text that ends in length.
  const failure = { identifier: 4003, extended: { parameterName: 'phone', cause: 'length' } };
  i18n.set('error.InvalidParameterException.profile.length', '{0} is too long');
  save.mockReturnValue(new Deferred().reject(failure) as never);
  await userEvent.keyboard('{Enter}');
  expect(save).toHaveBeenLastCalledWith('me', { profile: { phone: '031' } });
  expect(await growl()).toBe('phone is too long');
  await expect.element(phone).toHaveValue('031');

  // This reply also puts the saved values into the session, so the phone typed before is now the
  // stored one and no longer counts as a change.
  save.mockImplementation((_id, { profile }: { profile?: object }) => {
    AuthMgr.updateUser({ ...ada, profile: { ...ada.profile, ...profile } });
    return new Deferred().resolve() as never;
  });
  // Enter in the address has to send the form without adding a line to the value. The phone number
  // that was refused before goes along with it.
  await getByLabelText('address').click();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(onEdit).toHaveBeenLastCalledWith(false));
  await expect.element(getByLabelText('address')).toHaveValue('Dock 4\nLeeds');
});

test('an emptied value is taken away, and what is typed while that is on its way stays', async () => {
  // Left open until the test resolves it, which gives time to type while the request is on its
  // way.
  const reply = new Deferred();
  const save = vi.spyOn(api, 'updateUser').mockReturnValue(reply as never);
  const { getByLabelText, getByRole } = await openOwnProfile();
  const phone = getByLabelText('phone');
  await phone.clear();
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(save).toHaveBeenCalledWith('me', { profile: { phone: null } }));
  await phone.fill('032');
  reply.resolve();
  // The button is enabled again only when saving has ended. Checked earlier, the value below would
  // prove nothing about what happens to entries after the reply.
  await expect.element(getByRole('button', { name: 'profile.info.save' })).toBeEnabled();
  await expect.element(phone).toHaveValue('032');
});

test('a colleague who is known already takes over nothing that was typed into one’s own profile', async () => {
  const { getByLabelText, getByText, onEdit, goOnTo } = await openOwnProfile();
  await getByLabelText('phone').fill('031');
  expect(onEdit).toHaveBeenLastCalledWith(true);
  const grace = { ...ada, id: 'u2', profile: { firstName: 'Grace', phone: '040' } };
  // With the record in the cache, the colleague can be drawn without waiting for a reply, so
  // nothing lies between the two profiles.
  appQueryClient.setQueryData(userQueryOptions('u2').queryKey, grace);
  await goOnTo('u2');
  await expect.element(getByText('040')).toBeVisible();
  expect(onEdit).toHaveBeenLastCalledWith(false);
});

test('a name cannot be taken away, and a wrong address is not sent', async () => {
  const save = vi.spyOn(api, 'updateUser');
  const { getByLabelText, getByRole, getByText } = await openOwnProfile();
  // The website stays wrong in the second round, so two fields are refused then. The focus must go
  // to the first name, because the first refused field in the form's order is the one reported.
  for (const [field, entry] of [
    ['website', 'my page'],
    ['firstName', ' '],
  ] as const) {
    const control = getByRole('textbox', { name: field });
    await control.fill(entry);
    await getByRole('button', { name: 'profile.info.save' }).click();
    await expect.element(control).toHaveFocus();
  }
  await expect.element(getByLabelText('payroll')).not.toBeInTheDocument();
  // A read-only field shows its value as text and offers no textbox.
  await expect.element(getByText('Kassel')).toBeVisible();
  await expect.element(getByRole('textbox', { name: 'plant' })).not.toBeInTheDocument();
  expect(save).not.toHaveBeenCalled();
});
