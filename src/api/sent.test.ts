/*
 * Checks how a piece of writing is kept from being stored twice when the answer to an earlier try
 * is lost. settle compares the earlier tries with the newest records and calls the piece missing,
 * stored or outdated; storeOnce creates or corrects accordingly, and isUnanswered tells which
 * errors leave the outcome open. Drafts and records already matched are remembered between calls,
 * so the tests use separate form names and record ids.
 */
import { expect, test, vi } from 'vitest';
import { ApiHttpError, ApiNetworkError, HTTPError } from './errors';
import { storeDraft } from './legacy/interruption';
import { endDraft, isUnanswered, type Sent, settle, storeOnce } from './sent';
import { storedRecord } from './storedRecord';

interface Piece {
  text: string;
  picture?: string;
}
type Stored = Piece & { id: string; author?: string; created?: string };

const AT = Date.parse('2027-01-02T10:00:00Z');
const ago = (minutes: number) => new Date(AT - minutes * 60_000).toISOString();
/**
 * Half a second after the try, so by the clock such a record can be its result; ago(2) gives
 * 09:58, which is too early.
 */
const soon = new Date(AT + 500).toISOString();
const sent = (text: string, more: Partial<Sent<Piece>> & { picture?: string } = {}): Sent<Piece> => {
  // The picture belongs to the content, while the rest, such as after, describes the try itself.
  const { picture, ...rest } = more;
  return { content: { text, ...(picture && { picture }) }, at: AT, ...rest };
};
/**
 * The stored text may have gained white space: 'A\n' still equals 'A'. Two missing pictures are
 * equal, too.
 */
const isSame = (record: Stored, { text, picture }: Piece) =>
  record.text.trim() === text && record.picture === picture;
const look = (records: Stored[]) => ({
  fetchNewest: async () => records,
  // A record that names no author counts as the writer's own.
  isOwn: ({ author = 'me' }: Stored) => author === 'me',
  isSame,
});

// Each row gives the earlier tries, what is to be sent now, the records found and the expected
// outcome. Where a try names in after the record that was newest before it, this outweighs the
// clock: a9 is ruled out although its time fits, and b2, listed before b1, counts although it
// seems an hour too old.
test.each<[what: string, tries: Array<Sent<Piece>>, now: Piece, there: Stored[], state: string, id?: string]>(
  [
    ['nothing was sent before', [], { text: 'A' }, [{ id: 'a0', text: 'A', created: soon }], 'missing'],
    ['the first try was lost on the way', [sent('A')], { text: 'A' }, [], 'missing'],
    [
      'its answer was lost',
      [sent('A')],
      { text: 'A' },
      [{ id: 'a1', text: 'A\n', created: soon }],
      'stored',
      'a1',
    ],
    [
      'the text was changed',
      [sent('A')],
      { text: 'B' },
      [{ id: 'a2', text: 'A', created: soon }],
      'outdated',
      'a2',
    ],
    [
      'a picture was added',
      [sent('A')],
      { text: 'A', picture: 'p' },
      [{ id: 'a3', text: 'A', created: soon }],
      'outdated',
      'a3',
    ],
    [
      'a change was taken back, and only the change has arrived',
      [sent('A'), sent('B')],
      { text: 'A' },
      [{ id: 'a4', text: 'B', created: soon }],
      'outdated',
      'a4',
    ],
    [
      'the first has arrived after the second',
      [sent('A'), sent('B')],
      { text: 'B' },
      [
        { id: 'a5', text: 'A', created: soon },
        { id: 'a6', text: 'B', created: soon },
      ],
      'stored',
      'a6',
    ],
    [
      'somebody else says the same',
      [sent('A')],
      { text: 'A' },
      [{ id: 'a7', text: 'A', author: 'ana' }],
      'missing',
    ],
    ['it was said before', [sent('A')], { text: 'A' }, [{ id: 'a8', text: 'A', created: ago(2) }], 'missing'],
    [
      'it was said just before',
      [sent('A', { after: 'a9' })],
      { text: 'A' },
      [{ id: 'a9', text: 'A', created: soon }],
      'missing',
    ],
    [
      'the clock of the device is wrong, and nothing was there before',
      [sent('A', { after: '' })],
      { text: 'A' },
      [{ id: 'b3', text: 'A', created: ago(60) }],
      'stored',
      'b3',
    ],
    [
      'the clock of the device is wrong',
      [sent('A', { after: 'b1' })],
      { text: 'A' },
      [
        { id: 'b2', text: 'A', created: ago(60) },
        { id: 'b1', text: 'A', created: ago(61) },
      ],
      'stored',
      'b2',
    ],
  ],
)('when %s', async (_, tries, now, there, state, id) => {
  const fate = await settle(tries, now, look(there));
  // Rows without an id expect no record, so only their state is compared.
  expect(fate).toMatchObject({ state, ...(id && { record: { id } }) });
});

test('one record answers one of two equal texts, and none when it was the answer to another', async () => {
  const there = [{ id: 'c1', text: 'ok', created: soon }];
  const ask = async () => (await settle([sent('ok')], { text: 'ok' }, look(there))).state;
  // The first call uses up c1, so the second equal text finds nothing left that could be its own.
  expect([await ask(), await ask()]).toEqual(['stored', 'missing']);
  // c2 has passed through storedRecord as the answer to another request, so it must not count for
  // this text either, though text and time fit.
  there.unshift(storedRecord({ id: 'c2', text: 'ok', created: soon }));
  expect(await ask()).toBe('missing');
});

test('what cannot be found out is not sent a second time, unless its writer may not read', async () => {
  const ask = (error: unknown) =>
    settle([sent('A')], { text: 'A' }, { ...look([]), fetchNewest: () => Promise.reject(error) });
  // While the network fails, a stored piece may exist unseen, so settle rejects rather than say
  // missing. A writer who may not read could never find out, and is let through.
  await expect(ask(new ApiNetworkError(null))).rejects.toThrow();
  await expect(ask({ type: 'ForbiddenException' })).resolves.toEqual({ state: 'missing' });
});

test.each([
  ['another tab has sent with its draft', 0, null],
  ['somebody has sent, and written once more,', 1, { text: 'Thanks!' }],
])('what %s is created %i times', async (_, count, draft) => {
  // The ids d0 and d1 differ because a record that was matched in one row would not be matched
  // again in the next.
  const there = { id: `d${count}`, text: 'Thanks!', created: new Date().toISOString() };
  const create = vi.fn(async () => there);
  const content = { text: 'Thanks!' };
  endDraft('form');
  // With the draft gone, the equal record is taken for what it became, and nothing is created. A
  // draft that is still there means a new piece, even with the same text.
  storeDraft('form', draft);
  await storeOnce<Stored, Piece>('form', {
    content,
    ...look([there]),
    create,
    correct: async (record) => record,
  });
  expect(create).toHaveBeenCalledTimes(count);
});

test('before its answer comes a piece is created once, and corrected; the same text written later is new', async () => {
  // The running call is already counted, so the first record is e1 and the second e2.
  const create = vi.fn(async () => ({ id: `e${create.mock.calls.length}`, text: 'ok' }));
  const write = () => storeDraft('another form', { text: 'ok' });
  // The look finds no records, so only what storeOnce itself remembers can prevent a second
  // creation.
  const send = (text: string) =>
    storeOnce<Stored, Piece>('another form', {
      content: { text },
      ...look([]),
      create,
      correct: async (record) => ({ ...record, text }),
    });
  write();
  const first = send('ok');
  // The next send must start after the creation has been asked for, or it would not meet a piece
  // on its way.
  await vi.waitFor(() => expect(create).toHaveBeenCalledOnce());
  // toBe asks for the very same object, not just an equal one.
  expect(await send('ok')).toBe(await first);
  expect(await send('okay')).toEqual({ id: 'e1', text: 'okay' });
  // The draft has gone with the answer.
  endDraft('another form');
  expect(await send('okay')).toEqual({ id: 'e1', text: 'okay' });
  write();
  // Storing a draft again starts a new piece, although the text is that of e1. Only the id is
  // compared, since create answers 'ok' whatever it is given.
  expect(await send('okay')).toMatchObject({ id: 'e2' });
});

const reply = (status: number, body = '') => new ApiHttpError({ method: 'POST', endpoint: '', status, body });
const typed = (status: number) =>
  new HTTPError(new Response(null, { status }), new Request('https://a.example'));

// An error leaves the outcome open when no answer came, when something other than the platform
// answered, or when the platform itself broke down. A 200 with a web page is therefore unanswered,
// while 400 and 403 are clear refusals. The rows cover the error classes of both clients as well
// as plain objects with a type.
test.each<[what: string, error: unknown, is: boolean]>([
  ['no line', new ApiNetworkError(null), true],
  ['no line, in older code', { type: 'req-abort-server-down' }, true],
  ['the page of a guest network', reply(200, '<html>'), true],
  ['a gateway that has given up', typed(504), true],
  ['a platform that has failed', { type: 'InternalServerErrorException' }, true],
  ['a refusal', reply(403), false],
  ['a refusal, by the typed client', typed(400), false],
  ['a refusal, in older code', { type: 'InvalidParameterException' }, false],
  ['the end of the session', null, false],
])('whether nobody knows what has become of it: %s', (_, error, is) => {
  expect(isUnanswered(error)).toBe(is);
});
