/*
 * Runs the hover card in a real browser page against a replaced fetch. One test follows a card
 * from the first hover until it goes; the other makes sure that none appears for a missing person
 * or with the flag off.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { ProfileHoverCard } from './ProfileHoverCard';

/**
 * Answers by path name, without the query string. The object outlives each test, so a test that
 * needs a path to be missing has to delete it.
 */
const replies: Record<string, object | undefined> = {};

// Mocks, cached queries and flags are shared by the whole page. Without this reset, a cached
// profile from one test could answer the next one without any request.
beforeEach(() => {
  vi.restoreAllMocks();
  appQueryClient.clear();
  FlagMgr.reset();
  FlagMgr.useDeployedFlags = false;
  AuthMgr.setSessionInfo({ user: { id: 'u1' } });
  vi.spyOn(window, 'fetch').mockImplementation(async (input, options) => {
    const reply = replies[new URL(new Request(input, options).url).pathname];
    return reply ? Response.json(reply) : Response.json({}, { status: 404 });
  });
});

test('the card of a colleague opens while the pointer rests, and leaves the name as it is', async () => {
  FlagMgr.addUserFlag('PROFILE_HOVER_CARD');
  replies['/api/profiles/u2'] = { values: { firstName: 'Grace', position: '<b>Admiral</b>, R&amp;D' } };
  replies['/api/search'] = { entries: [{ link: '/content/chat/c1' }] };
  const screen = await render(
    <ProfileHoverCard userId="u2">
      <a href="/profile/u2">Grace</a>
    </ProfileHoverCard>,
  );
  const name = screen.getByRole('link', { name: 'Grace' });
  // Kept to compare identity later: the card must not cause the link to be mounted anew, which
  // would lose its focus or a press under way.
  const element = name.element();
  await name.hover();
  const card = page.getByTestId('profile-hover-card');
  await expect.element(card).toHaveTextContent('Admiral, R&D');
  // A function, so that each attempt of waitFor reads the links afresh; the chat link may come
  // later than the profile link.
  const links = () => [...card.element().querySelectorAll('a')].map((link) => link.getAttribute('href'));
  await vi.waitFor(() => expect(links()).toEqual(['/profile/u2', '/content/chat/c1/direct/u2']));
  await expect.element(card).toHaveClass('open');
  // Moves the pointer from the name onto the card and waits 300 ms, so that a delayed closing
  // would have had time to happen.
  await card.hover();
  await new Promise((done) => setTimeout(done, 300));
  expect(name.element()).toBe(element);
  await name.unhover();
  await expect.element(card).not.toBeInTheDocument();
});

test.each([
  ['somebody who is gone', true],
  ['anybody, where the cards are off', false],
])('there is no card of %s', async (_who, isOn) => {
  if (isOn) FlagMgr.addUserFlag('PROFILE_HOVER_CARD');
  delete replies['/api/profiles/u2'];
  const screen = await render(
    <ProfileHoverCard userId="u2">
      <a href="/profile/u2">Grace</a>
    </ProfileHoverCard>,
  );
  await screen.getByRole('link').hover();
  // The 404 leaves defined data in the cache. Waiting for it matters, as a check made before the
  // answer would find no card in any case. With the flag off, not even a request may go out.
  if (isOn) await vi.waitFor(() => expect(appQueryClient.getQueryData(['profiles', 'u2'])).toBeDefined());
  else expect(window.fetch).not.toHaveBeenCalled();
  await expect.element(page.getByTestId('profile-hover-card')).not.toBeInTheDocument();
});
