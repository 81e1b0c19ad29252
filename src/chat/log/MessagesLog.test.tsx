/*
 * Runs the message log in a real browser, because what it checks is scrolling, sizes and what is
 * in view. A fake platform answers from 60 stored messages, while the cache, the store and the
 * unsent messages are the real ones and are emptied before each test. The tests then scroll,
 * resize, add messages or cut the connection, and measure where messages end up. Many wait for the
 * log to settle before they measure, as loading and scrolling take several frames.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { ChatApi, ChatApiContext, type MessageListParams } from '../data/ChatApi';
import { addMessageToCache } from '../data/cache';
import type { ChatMessage, Conversation } from '../data/types';
import { resetChatStore } from '../store';
import { ChatThemeProvider } from '../theme';
import { addPendingMessage, keepMessageKey, unsent } from '../unsent';
import { MessagesLog } from './MessagesLog';

const START = Date.parse('2027-01-01T08:00:00Z') / 1000;
/**
 * The id starts with the time in hexadecimal seconds, so comparing ids as strings puts messages in
 * order of time. Each index is one minute later than the one before.
 */
const message = (index: number): ChatMessage => ({
  id: (START + index * 60).toString(16).padEnd(24, '0'),
  conversationID: 'c1',
  senderID: 'ana',
  sender: { id: 'ana', entityType: 'user', firstName: 'Ana' },
  created: new Date((START + index * 60) * 1000).toISOString(),
  parts: [{ mimeType: 'text/plain', body: `Message ${index}` }],
});
const stored = Array.from({ length: 60 }, (_, index) => message(index));
/**
 * Indexes 35 to 59 are unread, which makes the 25 that the status below counts.
 */
const firstUnread = stored[35] as ChatMessage;

const conversation: Conversation = {
  id: 'c1',
  type: 'group',
  participantIDs: ['me', 'ana'],
  lastChangeAt: 0,
  lastMessage: stored.at(-1),
  status: { unreadMessagesCount: 25, oldestUnreadMessageId: firstUnread.id },
};

let chatApi: ChatApi;

// The cache, the store and the unsent messages outlive a test. The old log is taken down first, so
// that it does not react while they are emptied.
beforeEach(async () => {
  await cleanup();
  appQueryClient.clear();
  resetChatStore();
  localStorage.clear();
  unsent.set({ messages: {}, files: {}, recordings: {} });
  chatApi = new ChatApi({ userId: 'me' });
  vi.spyOn(chatApi, 'getMessages').mockImplementation(async (_, params) => answer(params));
  vi.spyOn(chatApi, 'markAsRead').mockResolvedValue();
});

/** As the platform does: the newest message first, and how many the cursor leaves. */
function answer({ after, before, limit, inclusive }: MessageListParams) {
  const cursor = after ?? before ?? '';
  // Here `after` leads to older messages and `before` to newer ones. The message at the cursor
  // itself counts only if the request is inclusive.
  const left = stored.filter(({ id }) => (id === cursor ? inclusive : after ? id < cursor : id > cursor));
  // Takes the messages next to the cursor: after message 35 with a limit of 10, these are 25 to
  // 34, returned with 34 first. The total is 35, counted before the limit applies.
  const data = (after ? left.slice(-limit) : left.slice(0, limit)).toReversed();
  return { data, total: left.length };
}

const show = (props: Partial<Conversation> = {}) => render(pane(props));
const pane = (props: Partial<Conversation>) => (
  <div data-testid="pane" style={{ display: 'flex', flexDirection: 'column', width: 800, height: 600 }}>
    <ChatThemeProvider>
      <AppQueryProvider>
        <ChatApiContext value={chatApi}>
          <MessagesLog conversation={{ ...conversation, ...props }} />
        </ChatApiContext>
      </AppQueryProvider>
    </ChatThemeProvider>
  </div>
);
/**
 * Twenty frames, about a third of a second at 60 Hz, give renders, measurements and scroll events
 * time to follow one another.
 */
const rest = async () => {
  for (let frame = 0; frame < 20; frame++) await new Promise(requestAnimationFrame);
};
const log = () => page.getByTestId('messages-log').element() as HTMLElement;
/**
 * The match is exact because 'Message 5' would otherwise find 'Message 50' and others too.
 */
const topOf = (text: string) => page.getByText(text, { exact: true }).element().getBoundingClientRect().top;
const topOfLog = () => log().getBoundingClientRect().top;

test('it opens at the first unread message; all is read once somebody saw its end for a second', async () => {
  await show();
  await expect.element(page.getByText('Message 59')).toBeInTheDocument();
  await vi.waitFor(() => expect(topOf('conversation.separator.unread') - topOfLog()).toBeLessThan(40));
  await expect.element(page.getByText('Message 35')).toBeInViewport();

  // Nobody looks at it: the second passes without a reader.
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  log().scrollTop = log().scrollHeight;
  await expect.element(page.getByText('Message 59')).toBeInViewport();
  // Longer than the second that marks messages as read, so a timer running in spite of the hidden
  // page would show.
  await new Promise((done) => setTimeout(done, 1100));
  expect(chatApi.markAsRead).not.toHaveBeenCalled();

  const before = performance.now();
  hidden.mockRestore();
  // Replacing the getter fires no event, so the page has to be told that it is visible again.
  document.dispatchEvent(new Event('visibilitychange'));
  await vi.waitFor(() => expect(chatApi.markAsRead).toHaveBeenCalledWith('c1', firstUnread.id));
  // The second starts anew when the reader returns. The 50 ms below it allow for imprecise timers.
  expect(performance.now() - before).toBeGreaterThan(950);
});

test('a first request that fails leaves it where it was to open', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  // Fails a single call; later ones fall back to the stored messages.
  vi.mocked(chatApi.getMessages).mockRejectedValueOnce(new Error('No connection'));
  await show();
  await vi.waitFor(() => expect(chatApi.getMessages).toHaveBeenCalled());
  await rest();
  // Going offline first makes the following 'online' a real change, on which the log asks again.
  window.dispatchEvent(new Event('offline'));
  window.dispatchEvent(new Event('online'));
  await expect.element(page.getByText('Message 59')).toBeInTheDocument();
  await vi.waitFor(() => expect(topOf('conversation.separator.unread') - topOfLog()).toBeLessThan(40));
  await expect.element(page.getByText('Message 35')).toBeInViewport();
});

test('messages in sight stay in their place when older ones come; at the end it follows new ones', async () => {
  await show({ status: {} });
  await expect.element(page.getByText('Message 59')).toBeInViewport();
  // Less than one screen from the top, which makes the log load older messages. The place of
  // message 42 is measured right after, before they can arrive.
  log().scrollTop = 100;
  const before = topOf('Message 42');
  await expect.element(page.getByText('Message 21')).toBeInTheDocument();
  expect(Math.abs(topOf('Message 42') - before)).toBeLessThanOrEqual(1);

  log().scrollTop = log().scrollHeight;
  // The log follows new messages only from its end, so it has to be there before the next one is
  // added.
  await vi.waitFor(() => expect(log().scrollHeight - log().scrollTop - log().clientHeight).toBeLessThan(2));
  addMessageToCache(message(60));
  await expect.element(page.getByText('Message 60')).toBeInViewport();

  // The keyboard comes up, or the field grows.
  (page.getByTestId('pane').element() as HTMLElement).style.height = '400px';
  await vi.waitFor(() => expect(log().clientHeight).toBeLessThan(400));
  await expect.element(page.getByText('Message 60')).toBeInViewport();

  // Who reads a little above the end stays there when the room comes back.
  log().scrollTop -= 120;
  await rest();
  // The distance from the end, about 120 px here. Had the log jumped to the end, the distance
  // would be 0 and the difference well over the 60 allowed below.
  const lowest = log().scrollHeight - log().scrollTop - log().clientHeight;
  (page.getByTestId('pane').element() as HTMLElement).style.height = '600px';
  // Turned phones tell of the way to the new end before they tell of the new size.
  log().scrollTop = log().scrollHeight;
  log().dispatchEvent(new Event('scroll'));
  await rest();
  expect(log().clientHeight).toBeGreaterThan(400);
  expect(Math.abs(log().scrollHeight - log().scrollTop - log().clientHeight - lowest)).toBeLessThan(60);
});

test('only a log that glides on after a finger is brought to a stop, which costs some browsers its picture', async () => {
  await show({ status: {} });
  await expect.element(page.getByText('Message 59')).toBeInViewport();
  await rest();
  const stops = vi.fn();
  const observer = new MutationObserver(stops);
  // A stop shows as a change of the element's style attribute, so the observer counts those and
  // needs no look inside the scrolling.
  observer.observe(log(), { attributeFilter: ['style'] });
  addMessageToCache(message(60));
  await expect.element(page.getByText('Message 60')).toBeInViewport();
  expect(stops).not.toHaveBeenCalled();

  // Has to bubble, as React listens at the root and not at the element. From here on the log must
  // assume that it may still be gliding.
  log().dispatchEvent(new TouchEvent('touchmove', { bubbles: true }));
  addMessageToCache(message(61));
  await expect.element(page.getByText('Message 61')).toBeInViewport();
  expect(stops).toHaveBeenCalled();
  observer.disconnect();
});

test('a message that was stored no longer shows as one on its way, too', async () => {
  await show({ status: {} });
  await expect.element(page.getByText('Message 59')).toBeInViewport();
  const sent = message(60);
  addPendingMessage('me', conversation, 'key', { message: 'Message 60' });
  await expect.element(page.getByText('Message 60')).toBeInTheDocument();
  // The key ties the stored message to the pending one and has to be known before the message
  // enters the cache; otherwise both could show for a moment.
  keepMessageKey(sent, 'key');
  addMessageToCache(sent);
  await rest();
  expect(page.getByText('Message 60', { exact: true }).elements()).toHaveLength(1);
});

test('newer messages that could not be loaded are not asked for without end, but when the line is back', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const getMessages = vi.mocked(chatApi.getMessages);
  // Only requests for newer messages fail. The first ones, around the unread message, are
  // answered, so the log opens with its end missing.
  getMessages.mockImplementation(async (_, params) => {
    if (params.before) throw new Error('No connection');
    return answer(params);
  });
  await show();
  await expect.element(page.getByText('Message 35')).toBeInTheDocument();
  await vi.waitFor(() => expect(getMessages.mock.calls.some(([, { before }]) => before)).toBe(true));
  const calls = getMessages.mock.calls.length;
  await rest();
  // One more call may have been under way when they were counted. A loop of retries would make
  // many within these frames.
  expect(getMessages.mock.calls.length).toBeLessThanOrEqual(calls + 1);

  getMessages.mockImplementation(async (_, params) => answer(params));
  window.dispatchEvent(new Event('offline'));
  window.dispatchEvent(new Event('online'));
  await expect.element(page.getByText('Message 59')).toBeInTheDocument();
});
