/*
 * Checks both profile queries against faked replies: which values pass the schema, and which
 * failure turns into a deleted user instead of an error. Each load gets a query client of its own,
 * so no answer comes from an earlier cache.
 */
import { QueryClient } from '@tanstack/react-query';
import { expect, test, vi } from 'vitest';
import { answerWith, json } from '../test-surroundings';
import { profileQuery } from './profileRecord';
import { publicProfileQuery } from './profiles';

const load = (id: string) => new QueryClient().fetchQuery(profileQuery(id));

test('a profile keeps what every tenant has, and pictures that are no more than an address', async () => {
  const avatar = { thumb: { url: 'thumb.jpg' }, crop: null };
  const values = { firstName: 'Ada', shoeSize: 39, avatar: { ...avatar, icon: { url: 'icon.jpg' } } };
  answerWith(json({ values }));
  expect(await load('u1')).toEqual({ id: 'u1', firstName: 'Ada', avatar });
});

test('only who is unknown counts as deleted', async () => {
  const deleted = { id: 'u1', firstName: 'user.deleted', isDeleted: true };
  answerWith(json(null, 404));
  expect(await load('u1')).toEqual(deleted);
  expect(await new QueryClient().fetchQuery(publicProfileQuery('u1'))).toEqual(deleted);
  // deletedUser throws all but a 404 again, also the schema's error: optional text may be missing,
  // but not null.
  for (const reply of [json(null, 403), json({ values: { pronouns: null } }), new Error('offline')]) {
    vi.restoreAllMocks();
    answerWith(reply);
    await expect(load('u1')).rejects.toThrow();
  }
});
