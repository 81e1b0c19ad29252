/*
 * Drives the rendered log through sends that fail, lose their answer or were noted by another tab,
 * and checks what stays in the log, the field and the browser's storage. `platform` holds the
 * messages that the platform is taken to have stored, and the spied `ChatApi` answers from it.
 * Pushing a message there while `sendMessage` rejects makes it arrive without its sender knowing.
 * The setup empties the shared stores before each test; `reload` empties memory alone, so that
 * storage has to bring the rest back.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { ApiHttpError, ApiNetworkError } from '@/api/errors';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { answered, storedRecord } from '@/api/storedRecord';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { attach } from './composer/keptFiles';
import { ChatApi, ChatApiContext } from './data/ChatApi';
import { addMessageToCache, deleteMessageInCache } from './data/cache';
import type { ChatMessage, Conversation } from './data/types';
import { MessagesLog } from './log/MessagesLog';
import { chatStore, resetChatStore, setActiveEditMessage, setActiveReplyMessage } from './store';
import { ChatThemeProvider } from './theme';
import { changeChosenFiles, forgetUnsent, recallUnsent, unsent } from './unsent';

const ana = { id: 'ana', entityType: 'user', firstName: 'Ana', status: 'activated' } as const;
let count = 0;
/**
 * Ids have a fixed width of 24 characters and rise with each call, so comparing them as strings
 * gives their order. The front is the time in seconds plus `count`, in hexadecimal, which keeps
 * messages of the same second in order: with `count` at 4, the time is raised by 4 and the tail
 * reads 00000005.
 */
const stored = (text: string, senderID = 'me'): ChatMessage => ({
  id: (Math.floor(Date.now() / 1000) + count).toString(16).padEnd(16, '0') + String(++count).padStart(8, '0'),
  conversationID: 'c1',
  senderID,
  sender: ana,
  created: new Date().toISOString(),
  parts: [{ mimeType: 'text/plain', body: text }],
});
const question = stored('Where are you?', 'ana');
const conversation: Conversation = {
  id: 'c1',
  type: 'direct',
  participantIDs: ['me', 'ana'],
  partner: ana,
  lastChangeAt: 0,
  lastMessage: question,
};

let chatApi: ChatApi;
let platform: ChatMessage[];

beforeEach(async () => {
  await cleanup();
  appQueryClient.clear();
  resetChatStore();
  // `unsent.set` changes only memory, so storage has to be emptied by itself; otherwise
  // `recallUnsent` could bring back entries of an earlier test.
  localStorage.clear();
  unsent.set({ messages: {}, files: {}, recordings: {} });
  platform = [question];
  chatApi = new ChatApi({ userId: 'me' });
  // Answers newest first, with only the messages whose ids sort after `before`. `platform` is read
  // at each call, so a message pushed during a test appears in the next answer.
  vi.spyOn(chatApi, 'getMessages').mockImplementation(async (_, { before = '' }) => {
    const data = platform.filter(({ id }) => id > before).toReversed();
    return { data, total: data.length };
  });
  vi.spyOn(chatApi, 'getConversation').mockImplementation(async () => ({
    ...conversation,
    lastMessage: platform.at(-1),
  }));
  vi.spyOn(chatApi, 'getReadReceipts').mockResolvedValue([]);
  await show();
  await expect.element(page.getByText('Where are you?')).toBeVisible();
});

const show = () =>
  render(
    <div style={{ display: 'flex', flexDirection: 'column', width: 800, height: 600 }}>
      <ChatThemeProvider>
        <AppQueryProvider>
          <ChatApiContext value={chatApi}>
            <MessagesLog conversation={conversation} />
          </ChatApiContext>
        </AppQueryProvider>
      </ChatThemeProvider>
    </div>,
  );

const field = page.getByTestId('footer-textarea');
const write = async (text: string) => {
  await field.fill(text);
  await userEvent.keyboard('{Enter}');
};
const inLog = (text: string) => page.getByTestId('message').filter({ hasText: text });
const again = (text: string) => inLog(text).getByRole('button', { name: 'message.send.again' });
const heard = page.getByRole('status');

test('each text that could not be sent stays in the log and is sent again as it was; the field is left alone', async () => {
  const send = vi.spyOn(chatApi, 'sendMessage').mockRejectedValue(new Error());
  setActiveReplyMessage(question);
  await write('In the tunnel');
  await write('At gate 3');
  await field.fill('Half a sen');
  await expect.element(again('At gate 3')).toBeVisible();
  await expect.element(heard).toHaveTextContent('message.send.not-sent');

  send.mockImplementation(async (_, { message = '' }) => stored(message));
  await again('In the tunnel').click();
  await expect.element(again('In the tunnel')).not.toBeInTheDocument();
  await expect.element(heard).toHaveTextContent('message.send.success.screenreader');
  // The reply was chosen before the first attempt, and the retry still has to carry it.
  expect(send.mock.lastCall?.[1]).toEqual({ message: 'In the tunnel', replyingToMessageId: question.id });
  await expect.element(again('At gate 3')).toBeVisible();

  await inLog('At gate 3').getByRole('button', { name: 'message.delete' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'delete' }).click();
  await expect.element(inLog('At gate 3')).not.toBeInTheDocument();
  // The deleted message took its buttons along, so the focus has to land on the message that is
  // left.
  await expect.element(inLog('In the tunnel').getByRole('group')).toHaveFocus();
  await expect.element(field).toHaveValue('Half a sen');
});

const cut = new ApiNetworkError(null);
/**
 * Has a status, unlike `cut`, but must leave it just as open whether the message was stored.
 */
const timeout = new ApiHttpError({ method: 'POST', endpoint: '', status: 504, body: '' });

test.each([
  ['is sent again', cut],
  ['is sent again', timeout],
  ['is looked at again', cut],
  ['is looked at while it is sent again', cut],
])('a message whose answer was lost stands there once when it %s (%s)', async (way, error) => {
  const send = vi.spyOn(chatApi, 'sendMessage').mockRejectedValue(error);
  await write('In the tunnel');
  await expect.element(again('In the tunnel')).toBeVisible();
  const arrived = stored('In the tunnel');
  platform.push(arrived);
  let found: Promise<void> | undefined;
  // Lets the log win the race: the lookup that the click starts puts the message into the cache,
  // waits until the pending entry is gone, and only then answers. The retry thus hears about an
  // entry that no longer exists, and must neither send it nor show it again.
  if (way === 'is looked at while it is sent again')
    vi.mocked(chatApi.getMessages).mockImplementationOnce(async () => {
      addMessageToCache(arrived);
      // Entries lie under the partner's id, not under `c1`, and removing the last one leaves an
      // empty array.
      found = vi.waitFor(() => expect(unsent.get().messages.ana).toEqual([]));
      await found;
      return { data: [arrived], total: 1 };
    });
  if (way === 'is looked at again') addMessageToCache(arrived);
  else await again('In the tunnel').click();
  await expect.element(again('In the tunnel')).not.toBeInTheDocument();
  await found;
  expect(inLog('In the tunnel').elements()).toHaveLength(1);
  // The one call is the first attempt; whatever came later had to find the message instead of
  // sending it.
  expect(send).toHaveBeenCalledOnce();
});

test('a message that another tab has sent meanwhile, without an answer, is not sent a second time', async () => {
  const send = vi.spyOn(chatApi, 'sendMessage').mockRejectedValue({ type: 'ForbiddenException' });
  await write('In the tunnel');
  await expect.element(again('In the tunnel')).toBeVisible();
  const place = Object.keys(localStorage).find((key) => key.includes('unsent_messages')) ?? '';
  const sent = { at: Date.now(), after: question.id };
  // Adds the note to the kept record as another tab would. A page gets no `storage` event for its
  // own writes, so the retry learns of it only because `findPendingMessage` reads `sent` from
  // storage again.
  localStorage.setItem(place, JSON.stringify({ ...JSON.parse(localStorage.getItem(place) ?? ''), sent }));
  platform.push(stored('In the tunnel'));
  await again('In the tunnel').click();
  await expect.element(heard).toHaveTextContent('message.send.success.screenreader');
  expect(send).toHaveBeenCalledOnce();
});

test('nobody hears of a failure when the log finds the message while it is asked for', async () => {
  vi.spyOn(chatApi, 'sendMessage').mockRejectedValue(timeout);
  const tell = vi.spyOn(chatApi, 'tell');
  const asked = Promise.withResolvers<void>();
  vi.mocked(chatApi.getMessages).mockImplementation(async (_, { before, inclusive }) => {
    // Picks out the request that looks for the lost message. Even this one is answered with an
    // empty page: the message reaches the log through the cache, and `asked` is resolved only once
    // the pending entry has been dropped.
    if (before && inclusive) {
      addMessageToCache(stored('In the tunnel'));
      await vi.waitFor(() => expect(unsent.get().messages.ana).toEqual([]));
      asked.resolve();
    }
    return { data: [], total: 0 };
  });
  await write('In the tunnel');
  await asked.promise;
  await expect.element(heard).toHaveTextContent('message.send.success.screenreader');
  expect(tell).not.toHaveBeenCalled();
});

test('a message that goes on without its file stands there once, too, when its answer is lost', async () => {
  const film = await attach(new WebFileHandle(new Blob(['x']), 'film.mp4'));
  changeChosenFiles('ana', () => [film]);
  const upload = vi.spyOn(chatApi, 'uploadAttachment').mockResolvedValueOnce({ id: 'f' });
  const send = vi.spyOn(chatApi, 'sendMessage').mockRejectedValue(cut);
  await write('The plan');
  await expect.element(again('The plan')).toBeVisible();
  // The retry fails at the file this time, before anything is sent, which brings up the button for
  // going on without it.
  upload.mockRejectedValue({ type: 'FileUpload.unreadable' });
  await again('The plan').click();
  // Stores the text, then loses the answer. The stored copy has no file, so the pending message
  // must be matched as `leaveOutUnusableFile` has left it.
  send.mockImplementation(async () => {
    platform.push(stored('The plan'));
    throw cut;
  });
  await inLog('The plan').getByRole('button', { name: 'message.send.without' }).click();
  await expect.element(heard).toHaveTextContent('message.send.success.screenreader');
  expect(inLog('The plan').elements()).toHaveLength(1);
});

test('what was said and could not be sent can be sent again', async () => {
  await cleanup();
  Object.assign(we, { native: 'ios', platform: 'ios', mobile: true });
  const flags = vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const value = { recordDataBase64: btoa('sound'), msDuration: 2000, mimeType: 'audio/aac' };
  vi.spyOn(getRuntimeAdapter(), 'getVoiceRecorder').mockReturnValue({
    hasAudioRecordingPermission: async () => ({ value: true }),
    startRecording: async () => ({ value: true }),
    stopRecording: async () => ({ value }),
  } as never);
  // Fails once, so the first send leaves the recording pending; the retry gets `v`, the id that
  // the message must carry.
  vi.spyOn(chatApi, 'uploadAttachment').mockRejectedValueOnce(new Error()).mockResolvedValue({ id: 'v' });
  const send = vi.spyOn(chatApi, 'sendMessage').mockResolvedValue(stored(''));
  await show();
  await page.getByRole('button', { name: 'record-voice-message' }).click();
  await expect.element(page.getByRole('button', { name: 'stop-recording' })).toBeVisible();
  // Who leaves has stopped speaking, and finds it again.
  await cleanup();
  await show();
  await page.getByRole('button', { name: 'message.send' }).click();
  await page.getByRole('button', { name: 'message.send.again' }).click();
  await vi.waitFor(() => expect(send.mock.lastCall?.[1]).toEqual({ voiceMessageId: 'v' }));
  // `we` and the spy on `FlagMgr` outlast this test, unlike the spies on `chatApi`, which is made
  // anew each time. Later tests need the web again.
  Object.assign(we, { native: '', platform: 'web', mobile: false });
  flags.mockRestore();
});

test('who cannot see the log hears what a colleague answers', async () => {
  addMessageToCache(stored('At the gate', 'ana'));
  await expect.element(heard).toHaveTextContent('Ana: At the gate');
});

test('a correction ends with its message, wherever that was deleted', async () => {
  const own = stored('Helo');
  addMessageToCache(own);
  setActiveEditMessage(own);
  await expect.element(field).toHaveValue('Helo');
  deleteMessageInCache(own);
  await expect.element(field).toHaveValue('');

  const other = stored('Helo again');
  addMessageToCache(other);
  setActiveEditMessage(other);
  await field.fill('Hello again, at nine?');
  deleteMessageInCache(other);
  // The end of the correction is awaited first: the field already has the expected text, so the
  // check below would pass even before the deletion had any effect. Unlike the untouched text
  // above, what was typed here must stay.
  await vi.waitFor(() => expect(chatStore.conversation.get().activeEditMessage).toBeNull());
  await expect.element(field).toHaveValue('Hello again, at nine?');
});

/** The browser has kept what was not sent, and is faster than the platform. */
async function reload(unsentMessages: number): Promise<void> {
  await cleanup();
  appQueryClient.clear();
  answered.clear();
  // Leaves `localStorage` alone, from which `recallUnsent` then reads. It restores entries
  // asynchronously, so the wait makes sure that they are there before the log is rendered.
  // `messages.ana` does not exist until one is restored, so the expected count must be at least 1.
  unsent.set({ messages: {}, files: {}, recordings: {} });
  recallUnsent();
  await vi.waitFor(() => expect(unsent.get().messages.ana).toHaveLength(unsentMessages));
  await show();
}

test('of two equal messages without an answer, the one that has not arrived waits for the next page', async () => {
  vi.spyOn(chatApi, 'sendMessage').mockRejectedValue(cut);
  await write('ok');
  await write('ok');
  await vi.waitFor(() => expect(again('ok').elements()).toHaveLength(2));
  // Only one of the two arrives. After the first reload it accounts for one pending entry, which
  // leaves 1 button; after the second it must not account for the other as well, so the log shows
  // 2 messages, one stored and one pending.
  platform.push(stored('ok'));
  await reload(2);
  await vi.waitFor(() => expect(again('ok').elements()).toHaveLength(1));
  await reload(1);
  await vi.waitFor(() => expect(inLog('ok').elements()).toHaveLength(2));
  expect(again('ok').elements()).toHaveLength(1);
});

test('the second of two equal messages waits for the next page, until its conversation is deleted', async () => {
  const send = vi.spyOn(chatApi, 'sendMessage').mockImplementation(async (_, { message = '' }) => {
    platform.push(stored(message));
    return storedRecord(platform.at(-1));
  });
  await write('ok');
  await expect.element(heard).toHaveTextContent('message.send.success.screenreader');
  send.mockRejectedValue(cut);
  await write('ok');
  await expect.element(again('ok')).toBeVisible();
  await field.fill('And');

  await reload(1);
  // One is stored and answered, the other still pending. The stored one must not pass for the
  // second message, although the texts are equal and the reload has emptied `answered`.
  await vi.waitFor(() => expect(inLog('ok').elements()).toHaveLength(2));
  await again('ok').click();
  await expect.element(heard).toHaveTextContent('message.send.not-sent');
  await expect.element(field).toHaveValue('And');

  // Takes the messages, chosen files, recordings and the draft in the field, so no key at all may
  // be left in storage.
  forgetUnsent(conversation);
  await expect.element(again('ok')).not.toBeInTheDocument();
  await expect.element(field).toHaveValue('');
  expect(Object.keys(localStorage)).toEqual([]);
});
