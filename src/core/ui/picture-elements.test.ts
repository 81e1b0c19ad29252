/*
 * Feeds characters that could end a quoted CSS address into `background` and checks through the
 * parsed style that they arrive percent-encoded.
 */
import { expect, test } from 'vitest';
import { background } from './picture-elements';

test.each(['"', '\n', '\r', '\f', '\\'])('an address with %j brings no further styles', (character) => {
  // A quote, for instance, becomes `%22`, so the rest, `); position: fixed`, stays inside the
  // quoted address and `position` remains empty.
  const element = document.createElement('div');
  element.setAttribute('style', background(`/a${character}); position: fixed; color: (`));
  expect(element.style.position).toBe('');
  expect(element.style.backgroundImage).toContain('/a%');
});
