/*
 * Checks how `Memberships` behaves when replies come late, fail or arrive in the wrong order. The
 * three group calls of the API are spied on, and `open` loads a list in which the rights given for
 * a group decide its membership. Tests that depend on timing hand out a `pending` reply and settle
 * it by hand between two expectations.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { api } from '@/api/legacy/client';
import { Deferred } from '@/core/deferred';
import { Memberships } from './Memberships';

type Reply = ReturnType<typeof api.getGroups>;

/**
 * With `SUBSCRIBE` a group counts as not joined yet. `OWN` lacks it and has `UNSUBSCRIBE`, which
 * makes a member who may leave.
 */
const OPEN = ['VIEW_SUBSCRIPTION', 'SUBSCRIBE'];
const OWN = ['VIEW_SUBSCRIPTION', 'UNSUBSCRIBE'];

const onSaved = vi.fn();
const getGroups = vi.spyOn(api, 'getGroups');
const join = vi.spyOn(api, 'addGroupUsers');
const leave = vi.spyOn(api, 'removeGroupUsers');

const pending = () => new Deferred() as Deferred & Reply;
/**
 * Gives a reply that is already resolved, so a `load` that receives it needs no further step from
 * the test.
 */
const listing = (groups: Record<string, string[]>) => {
  const data = Object.entries(groups).map(([id, rights]) => ({ id, name: `Group ${id}`, rights }));
  return new Deferred().resolve({ data }) as unknown as Reply;
};

async function open(groups: Record<string, string[]>) {
  getGroups.mockReturnValue(listing(groups));
  const memberships = new Memberships({ id: 'u1' }, {}, onSaved);
  await memberships.load();
  const find = (id: string) => {
    const group = memberships.state.get().groups.find((candidate) => candidate.id === id);
    if (!group) throw new Error(`There is no group ${id}.`);
    return group;
  };
  return { memberships, find, toggle: (id: string) => memberships.toggle(find(id)) };
}

beforeEach(() => {
  // Forgets the calls but keeps the mocked return values, so a test that saves sets its own
  // replies.
  vi.clearAllMocks();
});

test('the rights on a group say whether one belongs to it and may change that', async () => {
  const { memberships, toggle } = await open({
    d: [],
    c: ['VIEW_SUBSCRIPTION'],
    b: OWN,
    a: OPEN,
  });
  // The groups were passed in from `d` to `a`, so this order also shows the sorting by title.
  expect(
    memberships.state.get().groups.map(({ id, isMember, isForced }) => [id, isMember, isForced]),
  ).toEqual([
    ['a', false, undefined],
    ['b', true, false],
    ['c', true, true],
    ['d', undefined, undefined],
  ]);
  toggle('c');
  toggle('d');
  expect(join).not.toHaveBeenCalled();
  expect(leave).not.toHaveBeenCalled();
});

test('two quick changes are told once, also when the second one fails', async () => {
  const { memberships, find, toggle } = await open({ a: OPEN, b: OWN });
  const [joining, leaving] = [pending(), pending()];
  join.mockReturnValue(joining);
  leave.mockReturnValue(leaving);
  toggle('a');
  toggle('b');
  // The first change of `a` has no answer yet, so this one is dropped and `a` stays joined.
  toggle('a');
  expect(join).toHaveBeenCalledOnce();
  expect([find('a').isMember, find('b').isMember]).toEqual([true, false]);

  // One change remains open after this, which is why `isSaving` holds and `onSaved` has to wait.
  joining.resolve({});
  await Promise.resolve();
  expect(memberships.state.get().isSaving).toBe(true);
  expect(onSaved).not.toHaveBeenCalled();
  leaving.reject({ type: 'req-abort-by-user' });
  await memberships.saved;
  expect([find('a').isMember, find('b').isMember]).toEqual([true, true]);
  expect(onSaved).toHaveBeenCalledOnce();
  expect(memberships.state.get().isSaving).toBe(false);
});

test('a reply from before a change does not take the change back', async () => {
  const { memberships, find, toggle } = await open({ a: OPEN });
  join.mockReturnValue(pending());
  toggle('a');
  // The mocked listing still has `a` with the rights of `OPEN`. The change being saved is laid
  // over it, and `a` stays joined.
  await memberships.load('gr');
  expect(find('a').isMember).toBe(true);
});

test('only the last search counts, and closing the list does not lose a change', async () => {
  const { memberships, toggle } = await open({ a: OPEN });
  const [first, joining] = [pending(), pending()];
  getGroups.mockReturnValueOnce(first);
  void memberships.load('ol');
  await memberships.load('new');
  // The older search answers last and with no groups. Were it shown, the list would be empty.
  first.resolve({ data: [] });
  await Promise.resolve();
  expect(memberships.state.get()).toMatchObject({ term: 'new', groups: [{ id: 'a' }] });

  join.mockReturnValue(joining);
  toggle('a');
  // The saving goes on after `end`, so `hasChanged` is still set, but `onSaved` is no longer
  // called.
  memberships.end();
  joining.resolve({});
  await memberships.saved;
  expect(memberships.hasChanged).toBe(true);
  expect(onSaved).not.toHaveBeenCalled();
});
