/*
 * Renders the composer in a browser and checks what becomes of unsent texts, files, recordings and
 * corrections when the conversation changes or an answer is late or refused. Single methods of the
 * chat API are replaced, while the stores and drafts are the real ones. These live outside the
 * components, so they outlast a rerender within a test and have to be emptied between tests.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { cleanup, render } from 'vitest-browser-react';
import { AppQueryProvider, appQueryClient } from '@/api/query/client';
import { type FileHandle, WebFileHandle } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { ChatApi, ChatApiContext } from '../data/ChatApi';
import type { ChatMessage, Conversation } from '../data/types';
import { resetChatStore, setActiveEditMessage, setActiveReplyMessage } from '../store';
import { ChatThemeProvider } from '../theme';
import { changeChosenFiles, unsent } from '../unsent';
import { attach } from './keptFiles';
import { MessageComposer } from './MessageComposer';

/**
 * The name is also the id of the partner, and unsent things are filed under it: hence the plain
 * 'Ana' that a test below hands to changeChosenFiles.
 */
const conversationWith = (id: string, name: string): Conversation => ({
  id,
  type: 'direct',
  participantIDs: ['me', name],
  partner: { id: name, entityType: 'user', firstName: name, status: 'activated' },
  lastChangeAt: 0,
});
const withAna = conversationWith('c1', 'Ana');
const withBen = conversationWith('c2', 'Ben');
const message: ChatMessage = {
  id: 'm1',
  conversationID: 'c1',
  senderID: 'me',
  created: '2027-01-01T08:00:00Z',
  parts: [{ mimeType: 'text/plain', body: 'Helo' }],
};

let chatApi: ChatApi;

beforeEach(async () => {
  // The old composer goes first, so that none is mounted while the stores it follows are emptied.
  await cleanup();
  appQueryClient.clear();
  resetChatStore();
  localStorage.clear();
  // This store holds its own copy in memory beside the drafts, so clearing localStorage alone
  // would leave the files of the previous test.
  unsent.set({ messages: {}, files: {}, recordings: {} });
  chatApi = new ChatApi({ userId: 'me' });
  vi.spyOn(chatApi, 'getConversation').mockResolvedValue(null);
  vi.spyOn(chatApi, 'sendMessage').mockImplementation(async ({ id }) => ({ ...message, conversationID: id }));
});

const composer = (conversation: Conversation) => (
  <ChatThemeProvider>
    <AppQueryProvider>
      <ChatApiContext value={chatApi}>
        <MessageComposer conversation={conversation} onSend={() => {}} announce={() => {}} />
      </ChatApiContext>
    </AppQueryProvider>
  </ChatThemeProvider>
);
const field = page.getByTestId('footer-textarea');

test('a text that was not sent waits in its own conversation, also when a draft becomes one', async () => {
  // Same partner, other id: the text has to be found by the partner once the conversation exists.
  const draft = { ...withAna, id: 'new' };
  const screen = await render(composer(draft));
  await field.fill('Half a thought');
  await screen.rerender(composer(withAna));
  await expect.element(field).toHaveValue('Half a thought');
  await screen.rerender(composer(withBen));
  await expect.element(field).toHaveValue('');
  await screen.rerender(composer(withAna));
  // The keyboard types into whatever has the focus, so this has to come first. Focusing also puts
  // the caret behind the draft, which is why the next words are appended.
  await expect.element(field).toHaveFocus();
  await userEvent.keyboard(', and the rest');
  await expect.element(field).toHaveValue('Half a thought, and the rest');
});

test('files wait in the conversation for which they were chosen, also when the picker answers late', async () => {
  let answer: (files: FileHandle[]) => unknown = () => {};
  // Keeps the callback instead of opening a picker, so that the test decides when and how often
  // files arrive.
  vi.spyOn(getRuntimeAdapter(), 'requestFiles').mockImplementation((_request, callback) => {
    answer = callback;
  });
  // Makes a new handle on each call, so that three answers count as three files.
  const files = () => [new WebFileHandle(new Blob(['x']), 'plan.v2.pdf')];
  const previews = page.getByTestId('media-preview-container');
  const screen = await render(composer(withAna));
  await page.getByTestId('add-attachment-button').click();
  await answer(files());
  await answer(files());
  await expect.element(previews.nth(1)).toHaveTextContent('PDFplan.v2.pdf');
  await screen.rerender(composer(withBen));
  // The callback still comes from the composer of Ana, which is no longer mounted. Its file must
  // become her third one and must not show up for Ben.
  await answer(files());
  // The check after this looks only once and does not retry, so the composer has to be on screen
  // before it.
  await expect.element(field).toBeVisible();
  expect(previews.elements()).toEqual([]);
  await screen.rerender(composer(withAna));
  await expect.element(previews.nth(2)).toBeVisible();
});

test('a reply is one message: what is written while it is sent answers nothing', async () => {
  // Never settles, so the reply is still on its way while the second text is written and sent.
  const send = vi.spyOn(chatApi, 'sendMessage').mockReturnValue(new Promise(() => {}));
  await render(composer(withAna));
  setActiveReplyMessage(message);
  await field.fill('Yes');
  await userEvent.keyboard('{Enter}');
  await field.fill('And no');
  await userEvent.keyboard('{Enter}');
  await vi.waitFor(() => expect(send).toHaveBeenCalledTimes(2));
  expect(send.mock.calls.map(([, body]) => body)).toEqual([
    { message: 'Yes', replyingToMessageId: 'm1' },
    { message: 'And no' },
  ]);
});

test('a recording waits until a correction is written', async () => {
  const send = vi.spyOn(chatApi, 'sendMessage');
  // Puts a finished recording in place without a microphone: made as the composer makes its files,
  // then filed under the partner.
  const recording = await attach(
    new WebFileHandle(new Blob(['sound'], { type: 'audio/aac' }), 'voicemessage'),
  );
  changeChosenFiles('Ana', () => [recording], 'recordings');
  await render(composer(withAna));
  const player = page.getByRole('button', { name: 'play-voice-message' });
  await expect.element(player).toBeVisible();
  setActiveEditMessage(message);
  // The field is rendered only while no recording is shown, so finding it proves that the
  // correction has set the recording aside.
  await expect.element(field).toHaveValue('Helo');
  await page.getByRole('button', { name: 'message.edit.send' }).click();
  await expect.element(player).toBeVisible();
  expect(send).not.toHaveBeenCalled();
});

test('a correction that the platform refuses comes back, and the text that was set aside for it, too', async () => {
  // Held open, so that the test can look at the composer between the sending and the refusal.
  const answer = Promise.withResolvers<ChatMessage>();
  vi.spyOn(chatApi, 'updateMessage').mockReturnValue(answer.promise);
  await render(composer(withAna));
  setActiveEditMessage(message);
  await expect.element(field).toHaveValue('Helo');
  await field.fill('Hello');
  await userEvent.keyboard('{Enter}');
  // The field empties at once, before the platform has answered.
  await expect.element(field).toHaveValue('');
  answer.reject(new Error());
  await expect.element(field).toHaveValue('Hello');
  // The refusal has opened the correction again. Leaving it brings back what was in the field
  // before, here an empty text.
  await page.getByRole('button', { name: 'cancel' }).click();
  await expect.element(field).toHaveValue('');
});

test('a refused correction leaves alone what was begun meanwhile, and waits at its message', async () => {
  const answer = Promise.withResolvers<ChatMessage>();
  vi.spyOn(chatApi, 'updateMessage').mockReturnValue(answer.promise);
  await render(composer(withAna));
  setActiveEditMessage(message);
  await field.fill('Hello');
  await userEvent.keyboard('{Enter}');
  await field.fill('Something else');
  answer.reject(new Error());
  // The field already holds the expected text, so the check would pass before the refusal had any
  // effect. Waiting for the rejection first gives it a chance to fail.
  await answer.promise.catch(() => {});
  await expect.element(field).toHaveValue('Something else');
  // Opening the same message again must show the refused text and not the body, which is still
  // 'Helo'.
  setActiveEditMessage(message);
  await expect.element(field).toHaveValue('Hello');
});

test('only a plain Enter sends', async () => {
  const send = vi.spyOn(chatApi, 'sendMessage');
  await render(composer(withAna));
  await field.fill('Konnichi');
  // Safari tells of the key that takes over a word after the composing, by its code alone.
  for (const sign of [{ isComposing: true }, { keyCode: 229 }]) {
    // The event has to bubble, because React listens at the root and not at the field.
    const take = { key: 'Enter', ...sign, bubbles: true, cancelable: true };
    field.element().dispatchEvent(new KeyboardEvent('keydown', take));
  }
  // Shift with Enter breaks the line. Had one of the two events above sent the text, 'Konnichi'
  // would be missing here.
  await userEvent.keyboard('{Shift>}{Enter}{/Shift}wa');
  await expect.element(field).toHaveValue('Konnichi\nwa');
  // Blanks and line breaks alone count as nothing to send, so even a plain Enter has no effect.
  await field.fill('  \n ');
  await userEvent.keyboard('{Enter}');
  expect(send).not.toHaveBeenCalled();
});
