/*
 * Runs a list of happenings through the conversation's reducer and checks the messages and flags
 * that remain.
 */
import { expect, test } from 'vitest';
import { continueConversation, QUIET, type QuillmateMessage } from './conversation';

const question = (key: string): QuillmateMessage => ({ key, type: 'chat', prompt: `${key}?` });

test('answers that overtake each other stand below their own questions', () => {
  const steps: Parameters<typeof continueConversation>[1][] = [
    { type: 'asked', message: question('first') },
    { type: 'asked', message: question('second') },
    { type: 'answered', key: 'second', reply: { answer: 'two' } },
    // The patience for the first question ends after the waiting has.
    { type: 'waited' },
    { type: 'failed', error: 'lost' },
    { type: 'answered', key: 'first', reply: { answer: 'one' } },
  ];
  // The second answer has already ended the waiting, so `waited` copies a false `isPending` into
  // `isTyping`.
  const { messages, ...state } = steps.reduce(continueConversation, QUIET);
  expect(messages.map(({ prompt, answer }) => [prompt, answer])).toEqual([
    ['first?', 'one'],
    ['second?', 'two'],
  ]);
  // The error outlasts the late first answer: `answered` leaves it alone, and `asked` empties it.
  expect(state).toEqual({ isPending: false, isTyping: false, error: 'lost' });
});
