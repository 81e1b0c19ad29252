/*
 * Runs mentions in the whole designer in a browser, with typed keys and made-up search results.
 * `open` renders an empty document and hands out the suggestion list, the current text and the
 * change callback. The tests follow a mention from search to storage and back to plain text, and
 * check who owns the keys when the list is closed, late or failed.
 */
import type { Editor } from '@tiptap/core';
import { expect, test, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import { Designer } from '../../Designer';
import { type BlockDocument, EMPTY_DOCUMENT } from '../../document/types';
import { Mention, type MentionSuggestion } from './Mention';

/**
 * The id is the name in small letters, which lets the stored `externalId` be told apart from the
 * stored name.
 */
const PEOPLE = ['Anna Lee', 'Jörg van Dyk', 'Anton'].map((name) => ({ id: name.toLowerCase(), name }));
const find = async (query: string): Promise<MentionSuggestion[]> =>
  PEOPLE.filter(({ name }) => name.toLowerCase().startsWith(query.toLowerCase()));

async function open(getSuggestions = find) {
  const onChange = vi.fn<(document: BlockDocument) => void>();
  const screen = await render(
    <Designer
      initialDocument={EMPTY_DOCUMENT}
      autofocus="end"
      onChange={onChange}
      extensions={[Mention.configure({ getSuggestions })]}
    />,
  );
  const field = screen.getByRole('textbox');
  // Keys go to whatever has the focus, so typing must wait for the autofocus.
  await vi.waitFor(() => expect(document.activeElement).toBe(field.element()));
  const { editor } = field.element() as HTMLElement & { editor: Editor };
  // A locator looks for its element on each use, so it can be made before the list is there.
  const list = screen.getByTestId('suggestion-list');
  return { ...screen, list, words: () => editor.getText(), onChange };
}

test('a person is found, named, stored, and shortened word by word', async () => {
  const { list, words, onChange, getByTestId } = await open();
  await userEvent.keyboard('Hi @');
  await expect.element(list.getByRole('button', { name: 'Anton' })).toBeVisible();
  await userEvent.keyboard('jörg van');
  await expect.element(list.getByRole('button')).toHaveTextContent('Jörg van Dyk');
  await userEvent.keyboard('{Enter}!');
  expect(words()).toBe('Hi @Jörg van Dyk !');
  await expect.element(list).not.toBeInTheDocument();
  await expect.element(getByTestId('mention')).toHaveClass('designer-mention--other-user');
  expect(Object.values(onChange.mock.lastCall![0].blocks)).toContainEqual({
    type: 'mention',
    config: { value: 'Jörg van Dyk', externalId: 'jörg van dyk' },
  });
  // One press each for "!", for the blank that came with the mention, and for "Dyk".
  await userEvent.keyboard('{Backspace}{Backspace}{Backspace}');
  expect(words()).toBe('Hi @Jörg van');
  // The first press takes "van"; the second meets the only word left and puts a plain "@" back,
  // which opens the list again.
  await userEvent.keyboard('{Backspace}{Backspace}');
  expect(words()).toBe('Hi @');
  await expect.element(list.getByRole('button', { name: 'Anton' })).toBeVisible();
  // The empty query finds all three people, and one step up from the start must reach Anton, the
  // last.
  await userEvent.keyboard('{ArrowUp}{Enter}');
  expect(words()).toBe('Hi @Anton ');
  // The typed blank must not add to the one behind the mention: a single blank stands before "x".
  await userEvent.keyboard(' x');
  expect(words()).toBe('Hi @Anton x');
});

test('the keys belong to the text again once the list is closed', async () => {
  const { list, words } = await open();
  await userEvent.keyboard('@an');
  await expect.element(list.getByRole('button').first()).toBeVisible();
  await userEvent.keyboard('{Escape}');
  await expect.element(list).not.toBeInTheDocument();
  await userEvent.keyboard('{Enter}x');
  expect(words()).toBe('@an\n\nx');
});

test('late answers count no more: to an older query, or when the editor has gone', async () => {
  // Holds the open promise of each query, so that the test picks the order of the answers.
  const answers: Record<string, (people: MentionSuggestion[]) => void> = {};
  const { list, words, unmount } = await open(
    (query) => new Promise((resolve) => void (answers[query] = resolve)),
  );
  await userEvent.keyboard('@a');
  await vi.waitFor(() => expect(answers.a).toBeDefined());
  await userEvent.keyboard('n');
  await vi.waitFor(() => expect(answers.an).toBeDefined());
  answers.an!([PEOPLE[0]!]);
  await expect.element(list.getByRole('button')).toHaveTextContent('Anna Lee');
  // Jörg comes as the answer to "a" after "an" is already answered, and must not replace Anna.
  answers.a!([PEOPLE[1]!]);
  // "ann" is never answered, so Enter has to choose from the list that is still shown.
  await userEvent.keyboard('n{Enter}');
  expect(words()).toBe('@Anna Lee ');
  await userEvent.keyboard('@b');
  await expect.element(list).toBeVisible();
  await unmount();
  await expect.element(list).not.toBeInTheDocument();
});

test('a failed search says so, and leaves the keys to the text', async () => {
  const { list, words } = await open(async () => {
    throw new Error('offline');
  });
  await userEvent.keyboard('@');
  await expect.element(list).toHaveTextContent('Something went wrong');
  await userEvent.keyboard('{Enter}');
  // Enter made a new, empty paragraph; the text joins paragraphs with two line breaks.
  expect(words()).toBe('@\n\n');
});
