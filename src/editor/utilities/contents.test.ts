/*
 * Checks how stored values become fit for showing, and that empty ones turn into null.
 */
import { expect, test } from 'vitest';
import { getContentsBySlug } from './contents';

test('one field in all locales, as text or with its formatting', () => {
  // Twelve more rounds of encoding on a tag that is already encoded: the ten passes of `toText` do
  // not reach its end, which gives '' and then null.
  const nested = Array.from({ length: 12 }).reduce<string>(
    (text) => text.replaceAll('&', '&amp;'),
    '&lt;b&gt;',
  );
  const contents = {
    en_US: { title: 'A &amp; B', text: '<p>a<!-- b --></p>', image: { url: 'x' } },
    de_DE: { title: '<b></b>' },
    fr_FR: { title: nested },
    es_ES: null,
  };
  expect(getContentsBySlug('title', contents)).toEqual({
    en_US: 'A & B',
    de_DE: null,
    fr_FR: null,
    es_ES: null,
  });
  expect(getContentsBySlug('text', contents, true).en_US).toBe('<p>a<!-- b --></p>');
  expect(getContentsBySlug('image', contents).en_US).toEqual({ url: 'x' });
});
