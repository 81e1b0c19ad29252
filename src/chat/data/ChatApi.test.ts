/*
 * Runs ChatApi against answers that `answerWith` hands out in order, one for each request, and
 * looks at what the user would be told. Two channels are watched: the host's `onError` and
 * `showGrowl`, the notice of a lost connection. The mock that `answerWith` returns also shows the
 * addresses and headers of the requests.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { answerWith, showGrowl } from '@/api/test-surroundings';
import { WebFileHandle } from '@/native/files';
import { ChatApi, PartnerNotAccessibleError } from './ChatApi';
import type { Conversation } from './types';

const BASE = 'https://api.example';
const onError = vi.fn();
/**
 * `get` gives back the key itself, so the expected messages below are text keys.
 */
const texts = { get: (key: string) => key, contentLocale: 'de_DE' };
const direct = { id: 'c', type: 'direct', participantIDs: ['me', 'ana'] } as Conversation;
/**
 * A new instance for each test, so that no endpoint is still remembered as failing from the test
 * before.
 */
const createApi = () =>
  new ChatApi({ userId: 'me', installationId: 'inst', texts, host: { current: { onError } } });

setRequestBuilder(new RequestBuilder({ baseUrl: BASE }));

afterEach(() => {
  vi.restoreAllMocks();
  // `onError` is shared by the whole file; its calls would otherwise count in the next test.
  onError.mockClear();
});

const json = (body: unknown, status = 200) =>
  new Response(JSON.stringify(body), { status, headers: { 'Content-Type': 'application/json' } });

test('what is not there is an answer, any other failure is told once until it is over', async () => {
  const api = createApi();
  // The 404 becomes null. Of the next two 500s only the first is told, the success forgets the
  // endpoint, and so the last 500 is told again: two notices for three failures.
  answerWith(json({}, 404), json({}, 500), json({}, 500), json({ id: 'c' }), json({}, 500));
  expect(await api.getConversation('c')).toBeNull();
  expect(onError).not.toHaveBeenCalled();
  await expect(api.getConversation('c')).rejects.toMatchObject({ status: 500 });
  await expect(api.getConversation('c')).rejects.toMatchObject({ status: 500 });
  expect(onError).toHaveBeenCalledOnce();
  expect(onError).toHaveBeenCalledWith(expect.anything(), { type: 'error', message: 'error.generic' });
  await api.getConversation('c');
  await expect(api.getConversation('c')).rejects.toMatchObject({ status: 500 });
  expect(onError).toHaveBeenCalledTimes(2);
});

test('without a connection a press is answered, and what asks by itself stays quiet', async () => {
  // One loss for each of the three calls below: a GET, a POST without the default error handling,
  // and a PUT with it. Only the last counts as a press.
  answerWith(new TypeError('lost'), new TypeError('lost'), new TypeError('lost'));
  const api = createApi();
  await expect(api.getConversations({ limit: 20, archived: false })).rejects.toThrow();
  await expect(api.markAsRead('c', 'm')).rejects.toThrow();
  expect(showGrowl).not.toHaveBeenCalled();
  await expect(api.muteConversation('c')).rejects.toThrow();
  await vi.waitFor(() => expect(showGrowl).toHaveBeenCalledOnce());
});

test.each([
  ['the correction', { parts: [{ mimeType: 'text/plain', body: 'at ten' }] }, [true, false]],
  ['the deletion', { parts: null }, [false, true]],
  ['nothing', { parts: [{ mimeType: 'text/plain', body: 'at nine' }] }, [false, false]],
])('when %s has arrived without an answer, only the rest is told as a failure', async (_what, now, done) => {
  const api = createApi();
  const message = { id: 'm', conversationID: 'c', created: '' };
  // Two answers for each change: the failed change itself, then the message as it is read again.
  // The correction loses its connection, the deletion gets a 504.
  answerWith(
    new TypeError('lost'),
    json({ ...message, ...now }),
    json(null, 504),
    json({ ...message, ...now }),
  );
  const outcomes = [];
  for (const change of [() => api.updateMessage(message, 'at ten'), () => api.deleteMessage(message)])
    outcomes.push(
      await change().then(
        () => true,
        () => false,
      ),
    );
  expect(outcomes).toEqual(done);
  // One notice for each change that did not arrive: one in the first two cases, two in the third.
  expect(onError).toHaveBeenCalledTimes(done.filter((isDone) => !isDone).length);
});

test('a colleague who can no longer be reached has a text of their own', async () => {
  // Three answers for four attempts: the last one fails before anything is requested. Of the two
  // identifiers only 40308 stands for a colleague out of reach, though both come with status 403.
  const asked = answerWith(json({ identifier: 40308 }, 403), json({ identifier: 40300 }, 403), new Error());
  const api = createApi();
  const send = (conversation = direct) =>
    api.sendMessage(conversation, { message: 'Hi' }).catch((error) => {
      // `sendMessage` leaves the telling to its caller, so the test does it here.
      api.tell(error);
      throw error;
    });
  await expect(send()).rejects.toBeInstanceOf(PartnerNotAccessibleError);
  await expect(send()).rejects.not.toBeInstanceOf(PartnerNotAccessibleError);
  await expect(send({ ...direct, type: 'group' })).rejects.toThrow();
  await expect(send({ ...direct, participantIDs: ['me'] })).rejects.toThrow('Participant not found');
  expect(onError.mock.calls.map(([, info]) => info.message)).toEqual([
    'error.conversation.not.accessible',
    'error.generic',
    undefined,
    'error.generic',
  ]);
  // Direct messages go by the partner's id, the group's by the id of the conversation.
  expect(asked.mock.calls.map(([url]) => String(url).slice(BASE.length))).toEqual([
    '/api/installations/inst/conversations/direct/ana',
    '/api/installations/inst/conversations/direct/ana',
    '/api/conversations/c/messages',
  ]);
});

test.each([
  ['application/pdf', 'Q3 report.pdf', { type: 'raw', fileName: 'Q3%20report.pdf' }],
  ['video/mp4', '', { type: 'video', fileName: 'video' }],
])('a file of the type %s', async (type, name, meta) => {
  const asked = answerWith(json({ id: 'file' }));
  await createApi().uploadAttachment(new WebFileHandle(new Blob(['x'], { type }), name));
  // The second argument of the request holds its headers.
  const headers = new Headers(asked.mock.calls[0]?.[1]?.headers);
  expect(JSON.parse(headers.get('Corvantel-Media-Meta') ?? '')).toEqual(meta);
});

test.each([
  [BASE, 'halvern; version=1; platform=web', 'wss://api.example/ws/chat?appName=halvern'],
  ['http://x', 'version=1; appName=x', 'ws://x/ws/chat?appName=x'],
  [BASE, undefined, 'wss://api.example/ws/chat'],
])('the socket of %s with the header %s', (baseUrl, corvantelApp, url) => {
  // The builder is shared by all instances, so the usual one is put back at the end.
  setRequestBuilder(new RequestBuilder({ baseUrl, corvantelApp }));
  expect(createApi().webSocketsUrl()).toBe(url);
  setRequestBuilder(new RequestBuilder({ baseUrl: BASE }));
});
