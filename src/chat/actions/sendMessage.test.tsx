/*
 * Checks in a browser how a message on its way is uploaded, sent, refused and replaced by the
 * stored one. A real `ChatApi` with single methods replaced goes through the context to
 * `Composer`, whose button sends on a click and shows the states of the pending messages. `send`
 * renders it, clicks once and waits for the outcome.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { appQueryClient } from '@/api/query/client';
import { WebFileHandle } from '@/native/files';
import { ChatApi, ChatApiContext } from '../data/ChatApi';
import { addMessageToCache } from '../data/cache';
import { chatMessageQueryKeys, conversationQueryKeys } from '../data/queries';
import type { ChatMessage, Conversation, OutgoingMessage } from '../data/types';
import { addPendingMessage, messageKey, unsent, usePendingMessages } from '../unsent';
import { isSame } from './findArrived';
import { useSendMessage } from './sendMessage';

const ana = { id: 'ana', entityType: 'user' } as const;
const draft = {
  id: 'new',
  type: 'direct',
  participantIDs: ['me', 'ana'],
  partner: ana,
} as unknown as Conversation;
/**
 * Lies in 'c1' while the draft is called 'new', so the tests can tell the two conversations apart.
 */
const stored: ChatMessage = { id: 'm1', conversationID: 'c1', created: new Date().toISOString() };
const file = (name: string) => ({
  id: name,
  file: new WebFileHandle(new Blob(['x']), name),
  previewUri: '',
});

// These stores outlive a test, and the tests share one draft and one key: a message left over
// would show up in the next one.
afterEach(() => {
  appQueryClient.clear();
  localStorage.clear();
  unsent.set({ messages: {}, files: {}, recordings: {} });
});

/**
 * Kept outside the component so that a test can await what a click has begun; the next click
 * replaces it.
 */
let sent: ReturnType<ReturnType<typeof useSendMessage>> | undefined;

/** Sends what it is given and shows how the messages on their way stand. */
function Composer({ outgoing }: { outgoing: OutgoingMessage }) {
  const sendMessage = useSendMessage();
  const pending = usePendingMessages(draft);
  const onClick = () => {
    // The key is the same at every click, so a second click is another try with the same message
    // and not a second message.
    sent = sendMessage(draft, addPendingMessage('me', draft, 'key', outgoing));
  };
  // 'nothing' stands for an empty list, so a test can wait for the moment when the pending message
  // is gone.
  return (
    <button type="button" onClick={onClick}>
      {pending.map(({ status }) => status).join() || 'nothing'}
    </button>
  );
}

async function send(chatApi: ChatApi, outgoing: OutgoingMessage) {
  const screen = await render(
    <ChatApiContext value={chatApi}>
      <Composer outgoing={outgoing} />
    </ChatApiContext>,
  );
  await screen.getByRole('button').click();
  return { button: screen.getByRole('button'), sent: await sent };
}

test('when a file cannot be uploaded nothing is sent, and another try goes on there', async () => {
  const chatApi = new ChatApi({ userId: 'me' });
  // The first file gets 'f1' and the second one fails, which leaves the message half uploaded.
  const upload = vi.spyOn(chatApi, 'uploadAttachment').mockResolvedValueOnce({ id: 'f1' });
  upload.mockRejectedValueOnce(new Error());
  const post = vi.spyOn(chatApi, 'sendMessage').mockRejectedValue(new Error());
  const { button, sent: answer } = await send(chatApi, {
    message: 'Hi',
    attachments: [file('a'), file('b')],
  });
  await expect.element(button).toHaveTextContent('rejected');
  expect(answer).toBeUndefined();
  expect(post).not.toHaveBeenCalled();
  upload.mockResolvedValue({ id: 'f2' });
  await button.click();
  await sent;
  // File a once and file b twice: 'f1' was remembered from the first try. Four calls would mean
  // that it started from the beginning.
  expect(upload).toHaveBeenCalledTimes(3);
  expect(post.mock.lastCall?.[1]).toEqual({ message: 'Hi', attachmentIds: ['f1', 'f2'] });
});

// Only two known names that differ rule a message out. A stored picture without a name becomes ''
// in the comparison, and that fits 'a.jpg'.
test.each([
  ['a.jpg', true],
  ['b.jpg', false],
  [undefined, true],
])('a lost picture "a.jpg" without a text may be a stored one with the name "%s": %s', (name, isExpected) => {
  const toParts = (fileName?: string) => [
    { mimeType: 'image/jpeg', attachment: { name: fileName, resourceInfo: { url: '' } } },
  ];
  // Text and part count equal those of the stored message, so the name alone decides.
  const lost = { text: '', files: ['a.jpg'], partCount: 1 };
  expect(isSame({ ...stored, parts: toParts(name) }, lost)).toBe(isExpected);
});

test('the first message turns a draft into its conversation', async () => {
  const chatApi = new ChatApi({ userId: 'me' });
  vi.spyOn(chatApi, 'uploadAttachment').mockImplementation(async ({ fileName }) => ({ id: `${fileName}` }));
  const post = vi.spyOn(chatApi, 'sendMessage').mockResolvedValue(stored);
  const conversation = { ...draft, id: 'c1', lastMessage: stored };
  // Called after the message was posted and before the draft gives way to 'c1', which is when a
  // message from the socket could slip in.
  vi.spyOn(chatApi, 'getConversation').mockImplementation(async () => {
    // The socket may be faster.
    addMessageToCache(stored);
    return conversation;
  });
  const { button } = await send(chatApi, { message: 'Hi' });
  // The pending message is removed by a scheduled step, so the text is waited for and not read at
  // once.
  await expect.element(button).toHaveTextContent('nothing');
  expect(post).toHaveBeenCalledWith(draft, { message: 'Hi' });
  expect(appQueryClient.getQueryData(conversationQueryKeys.direct('ana'))).toEqual(conversation);
  // The message reaches the cache from the socket's side and from the sending itself, yet must be
  // there and be counted once.
  expect(appQueryClient.getQueryData(chatMessageQueryKeys.list('c1'))).toMatchObject({
    pages: [{ data: [stored], total: 1 }],
  });
  // The stored message goes on under the key it had while pending.
  expect(messageKey(stored)).toBe('key');
});
