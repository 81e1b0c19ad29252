/*
 * Feeds a record with a link and a stray quote through `readErrorParameter`: the link must shrink
 * to its word, the quotes must come back as entities, and null and the plain type must pass
 * unchanged.
 */
import { expect, test } from 'vitest';
import { readErrorParameter } from './errorParameter';

test('a link to the client brings words to show, and nothing that could cover the page', () => {
  const covering = '<a href="https://elsewhere.example" style="position:fixed;inset:0">here</a>';
  const leaving = '" style="position:fixed';
  const record = {
    type: 'Refused',
    message: `Sign in ${covering}`,
    input: [covering, leaving],
    extended: null,
  };
  const text = encodeURIComponent(JSON.stringify(record));
  const expected = {
    type: 'Refused',
    message: 'Sign in here',
    input: ['here', '&quot; style=&quot;position:fixed'],
    extended: null,
  };
  expect(readErrorParameter(text)).toEqual(expected);
});
