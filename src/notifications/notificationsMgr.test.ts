/*
 * Drives the real notificationsMgr against a small inbox kept in memory, with faked timers. Tests
 * change the server's entries, let time pass or call the manager, and then compare the ids it
 * shows, its flags and the requests it sent. The manager is one object for all tests, so
 * beforeEach loads a, b and c anew and afterEach closes the list and stops the loop.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { showGrowl } from '@/design/legacy/Growl';
import { type InboxQuery, type NotificationEntry, notificationsApi } from './NotificationsApi';
import { notificationsMgr } from './notificationsMgr';

vi.mock(import('@/design/legacy/Growl'), { spy: true });

const PAGE = 10;

/** The inbox on the platform, and what the client has sent there. */
let server: NotificationEntry[];
let unseen: number;
/**
 * Moves on one second with each moment(), apart from the faked Date. No two stamps of a test are
 * equal, and as ISO strings they sort by time.
 */
let clock: number;

const moment = () => new Date(clock++ * 1000).toISOString();

function notify(...ids: string[]): void {
  for (const id of ids) {
    const createdAt = moment();
    server.push({ id, createdAt, updatedAt: createdAt, content: {} });
    unseen++;
  }
}

/** As the platform answers: the cursor is the position of the next page. */
const answer = async ({ orderBy, limit = PAGE, cursor }: InboxQuery) => {
  const time = orderBy === 'updated' ? 'updatedAt' : 'createdAt';
  const sorted = server.toSorted((a, b) => (a[time] < b[time] ? 1 : -1));
  const start = Number(cursor ?? 0);
  // With 13 entries and a limit of 10 the first page ends at 10 and gives the cursor '10'; the
  // second would end at 20, so it gives none.
  const next = start + limit;
  return {
    data: sorted.slice(start, next),
    cursor: next < sorted.length ? String(next) : undefined,
    unseen,
    newestId: server.at(-1)?.id,
  };
};

const shown = () => notificationsMgr.entries.map(({ id }) => id).join(' ');
const later = () => vi.advanceTimersByTimeAsync(30_000);
const inbox = vi.spyOn(notificationsApi, 'inbox');
const markAsSeen = vi.spyOn(notificationsApi, 'markAsSeen');

beforeEach(async () => {
  vi.useFakeTimers();
  server = [];
  unseen = 0;
  clock = 1_000_000;
  inbox.mockImplementation(answer);
  markAsSeen.mockImplementation(async () => {
    unseen = 0;
  });
  notify('a', 'b', 'c');
  await notificationsMgr.reload(true);
  // Forced, this only sets the timer. The reload above is then the one request to forget before a
  // test counts its own.
  await notificationsMgr.startLiveUpdate(true);
  inbox.mockClear();
});

afterEach(async () => {
  // Closing may start a request for what is pending. Stopping after it keeps that request from
  // setting the timer again, and the wait of 0 ms lets it end before the real timers return.
  notificationsMgr.isInboxActive = false;
  notificationsMgr.stopLiveUpdate();
  await vi.advanceTimersByTimeAsync(0);
  vi.useRealTimers();
  vi.clearAllMocks();
});

test('an entry without content does not take the others away', async () => {
  const gone = { id: 'gone', createdAt: moment(), updatedAt: moment() };
  server.push(gone as NotificationEntry);
  notify('d');
  await notificationsMgr.reload(true);
  expect(shown()).toBe('d c b a');
});

test('an open list holds new entries back, and none of them is lost', async () => {
  notificationsMgr.isInboxActive = true;
  // More than one page of 10 updates: the first brings n11 to n2, the second n1, n0 and then c,
  // which is known and ends the walk.
  const many = Array.from({ length: 12 }, (_, index) => `n${index}`);
  notify(...many);
  await later();
  notify('last');
  await later();
  expect(shown()).toBe('c b a');
  expect(notificationsMgr.hasPendingUpdates).toBe(true);

  inbox.mockRejectedValueOnce({ type: 'lost' });
  await notificationsMgr.loadNew();
  expect(notificationsMgr.hasPendingUpdates).toBe(true);
  // The latest change is known by now, which would end the update early; being forced with entries
  // pending, it goes on and shows those held.
  await notificationsMgr.loadNew();
  expect(shown()).toBe(['last', ...many.toReversed(), 'c', 'b', 'a'].join(' '));
  expect(notificationsMgr.hasPendingUpdates).toBe(false);
  expect(markAsSeen).toHaveBeenLastCalledWith('last');
  expect(notificationsMgr.unseen).toBe(0);
});

test('closing the list brings what it has held back', async () => {
  notificationsMgr.isInboxActive = true;
  notify('d');
  await later();
  notificationsMgr.isInboxActive = false;
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toBe('d c b a');
});

test('an empty list shows its first entry at once, also while it is open', async () => {
  server = [];
  await notificationsMgr.reload(true);
  notificationsMgr.isInboxActive = true;
  notify('first');
  await later();
  expect(shown()).toBe('first');
  // The higher count sets the pending flag while the list is open, so reload() has to clear it
  // after setting the count.
  expect(notificationsMgr.hasPendingUpdates).toBe(false);
});

test('a reload waits while the list is open, which learns of what is new, and comes when it closes', async () => {
  notificationsMgr.isInboxActive = true;
  server = server.slice(1);
  // Less than a second after the last load the refresh inside is throttled; what remains is the
  // note that a reload is due.
  await notificationsMgr.reload();
  expect(shown()).toBe('c b a');
  await notificationsMgr.forceRefreshUpdates();
  expect(shown()).toBe('c b');

  notify('d');
  // Beyond the throttle of one second but short of the loop's 30, so the news can only come
  // through reload().
  await vi.advanceTimersByTimeAsync(5000);
  await notificationsMgr.reload();
  expect(notificationsMgr.hasPendingUpdates).toBe(true);
  // Updates do not tell of an entry that is gone; b leaves the list only if closing brings the
  // whole reload.
  server = server.slice(1);
  notificationsMgr.isInboxActive = false;
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toBe('d c');
});

test('what is announced has been created last, whatever was read since', async () => {
  const announced: string[] = [];
  const end = notificationsMgr.on('newEntries', ({ entries }) =>
    announced.push(entries.map(({ id }) => id).join(' ')),
  );
  await notificationsMgr.markAsSeen();
  notify('evacuation');
  // Now a is the latest change, but the one unseen entry is still the one created last.
  Object.assign(server[0] ?? {}, { readAt: moment(), updatedAt: moment() });
  await later();
  await later();
  expect(announced).toEqual(['evacuation', 'evacuation']);
  end();
});

test('entries change in their places; what is older than the list comes with its next pages', async () => {
  notify(...Array.from({ length: PAGE }, (_, index) => `n${index}`));
  await notificationsMgr.reload(true);
  const before = shown();
  const change = (id: string) => {
    const entry = server.find((candidate) => candidate.id === id);
    Object.assign(entry ?? {}, { readAt: moment(), updatedAt: moment() });
  };
  // Not on the loaded page, and created before its newest entry, so the change must not lift it to
  // the top.
  change('a');
  change('n3');
  await later();
  expect(shown()).toBe(before);
  expect(notificationsMgr.getEntryById('n3').entry?.readAt).toBeDefined();
  await notificationsMgr.loadMore();
  expect(shown()).toBe(`${before} c b a`);
  inbox.mockClear();
  await notificationsMgr.loadMore();
  expect(inbox).not.toHaveBeenCalled();
});

test('an older page that arrives after a reload belongs to no list any more', async () => {
  notify(...Array.from({ length: PAGE }, (_, index) => `n${index}`));
  await notificationsMgr.reload(true);
  const stale = answer({ orderBy: 'created', cursor: '10' });
  let arrive = () => {};
  inbox.mockImplementationOnce(async () => {
    await new Promise<void>((done) => {
      arrive = done;
    });
    return stale;
  });
  const loading = notificationsMgr.loadMore();
  notify(...Array.from({ length: 2 * PAGE }, (_, index) => `m${index}`));
  // The cursor would be '10' again, as before the reload, and loadMore() tells by a different
  // cursor that its page is out of date.
  inbox.mockImplementationOnce(async (query) => ({ ...(await answer(query)), cursor: 'new' }));
  await notificationsMgr.reload(true);
  arrive();
  await loading;
  expect(notificationsMgr.entries).toHaveLength(PAGE);
});

test('the loop asks every 30 seconds, never twice at once, and stays stopped', async () => {
  await later();
  await later();
  expect(inbox).toHaveBeenCalledTimes(2);
  let arrive = () => {};
  inbox.mockImplementationOnce(async (query) => {
    await new Promise<void>((done) => {
      arrive = done;
    });
    return answer(query);
  });
  await later();
  // Returns at once, because the request of the loop is still open.
  void notificationsMgr.startLiveUpdate();
  expect(inbox).toHaveBeenCalledTimes(3);
  notificationsMgr.stopLiveUpdate();
  arrive();
  await later();
  await later();
  expect(inbox).toHaveBeenCalledTimes(3);
});

test('without a connection the loop stays quiet, and what the user started says so', async () => {
  inbox.mockRejectedValue({ type: 'lost' });
  await later();
  expect(inbox.mock.lastCall?.[1]).toBe(true);
  await notificationsMgr.refreshUpdates(true);
  expect(inbox.mock.lastCall?.[1]).toBe(false);
  expect(shown()).toBe('c b a');
});

test('an answer that was on its way knows nothing of what was read and seen meanwhile', async () => {
  vi.spyOn(notificationsApi, 'markAsRead').mockResolvedValue(null);
  notify('d');
  await notificationsMgr.reload(true);
  const late = Promise.withResolvers<object>();
  inbox.mockReturnValueOnce(late.promise);
  // Calls answer() itself, so the reply prepared for the spy is left for the reload. It has d
  // unread and four entries unseen.
  const before = await answer({ orderBy: 'created' });
  const reload = notificationsMgr.reload(true);
  await notificationsMgr.markEntryAsRead('d');
  await notificationsMgr.markAsSeen();
  late.resolve(before);
  await reload;
  // Both receipts were counted after the request had begun, so they outweigh what its answer says.
  expect(notificationsMgr.getEntryById('d').entry?.readAt).toBeDefined();
  expect(notificationsMgr.unseen).toBe(0);
});

test('receipts go out once; a refused one leaves things as they are, and can go again', async () => {
  const read = vi.spyOn(notificationsApi, 'markAsRead').mockResolvedValue(null);
  const unread = vi.spyOn(notificationsApi, 'markAsUnread').mockRejectedValue({ type: 'refused' });
  await notificationsMgr.markEntryAsUnread('a');
  await notificationsMgr.markEntryAsRead('a');
  await notificationsMgr.markEntryAsRead('a');
  await notificationsMgr.markEntryAsRead('unknown');
  expect(read.mock.calls).toEqual([['a']]);
  expect(unread).not.toHaveBeenCalled();
  await notificationsMgr.markEntryAsUnread('a');
  expect(notificationsMgr.getEntryById('a').entry?.readAt).toBeDefined();
  expect(showGrowl).toHaveBeenCalledOnce();

  markAsSeen.mockRejectedValueOnce({ type: 'refused' });
  await notificationsMgr.markAsSeen();
  expect(notificationsMgr.unseen).toBe(3);
  // The first call takes the newest id away before it waits, so the second finds none; the refused
  // one above had put it back.
  await Promise.all([notificationsMgr.markAsSeen(), notificationsMgr.markAsSeen()]);
  await notificationsMgr.markAsSeen();
  expect(markAsSeen.mock.calls).toEqual([['c'], ['c']]);
});
