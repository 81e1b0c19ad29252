/*
 * Switches a focused button off and on again in a real browser and checks where the focus ends up,
 * depending on what was pressed meanwhile.
 */
import { afterEach, beforeAll, expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { returnFocusToButtons } from './busy-buttons';

// The listeners sit on the document and the observer on the body, so emptying the body between the
// cases leaves them working.
beforeAll(returnFocusToButtons);
afterEach(() => document.body.replaceChildren());

test.each([
  ['has the focus again when its work is done', '', 'BUTTON'],
  ['leaves it to whoever has gone on to a field', '{Tab}', 'INPUT'],
  ['leaves it to whoever scrolls with the keys', '{PageDown}', 'BODY'],
])('a button that was switched off %s', async (_what, keys, place) => {
  document.body.innerHTML = '<button>Send</button><input>';
  const button = document.querySelector('button') as HTMLButtonElement;
  button.focus();
  button.disabled = true;
  await expect.poll(() => document.activeElement).toBe(document.body);
  if (keys) await userEvent.keyboard(keys);
  button.disabled = false;
  // The observer hears of it before the test goes on.
  await Promise.resolve();
  expect(document.activeElement?.tagName).toBe(place);
});
