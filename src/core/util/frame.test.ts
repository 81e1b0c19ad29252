/*
 * Checks that web views are told from browsers, by the `wv` mark or by an iPhone agent that does
 * not name Safari.
 */
import { expect, test } from 'vitest';
import { isWebView } from './frame';

const iPhone =
  'Mozilla/5.0 (iPhone; CPU iPhone OS 17_4 like Mac OS X) AppleWebKit/605.1.15 (KHTML, like Gecko)';

test.each([
  [`${iPhone} Mobile/15E148`, true],
  [`${iPhone} Version/17.4 Mobile/15E148 Safari/604.1`, false],
  ['Mozilla/5.0 (Linux; Android 14; wv) AppleWebKit/537.36 Chrome/130.0 Mobile Safari/537.36', true],
  [
    'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36 (KHTML, like Gecko) Chrome/130.0 Safari/537.36',
    false,
  ],
])('%s: web view %s', (agent, answer) => {
  expect(isWebView(agent)).toBe(answer);
});
