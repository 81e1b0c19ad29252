/*
 * Checks the order in which `loadChatI18n` looks for a text, the filling of placeholders, and
 * plurals in a language that falls back to English.
 */
import { expect, test } from 'vitest';
import { loadChatI18n } from './ChatI18n';
import { plural } from './format/lists';

/** The texts of the client, and the choice of its language. */
const app = (locale: string, useInformalTranslations = false, texts: Record<string, string> = {}) => ({
  locale,
  contentLocale: locale,
  useInformalTranslations,
  // An unknown key comes back unchanged, which is how `ChatI18n` recognises that the client has no
  // text of its own.
  get: (key: string) => texts[key] ?? key,
});

test.each([
  ['the own texts', app('de_DE'), 'Sie'],
  ['the informal ones', app('de_DE', true), 'Du'],
  ['English for a language without texts', app('fr_FR', true), 'You'],
  ['the client’s for that language', app('fr_FR', false, { 'message.own.prefix': 'Vous' }), 'Vous'],
  ['an override', app('de_DE', true, { 'microfrontend.chat.message.own.prefix': 'Ich' }), 'Ich'],
])('%s', async (_, client, text) => {
  expect((await loadChatI18n(client)).get('message.own.prefix')).toBe(text);
});

test('values stand in their places, and an unknown key for itself', async () => {
  const texts = await loadChatI18n(app('en_US'));
  // The values are {0}, {1} and {2}. The count 3 is missing from the result, so a text need not
  // use each value.
  expect(texts.get('reacted-with:other', 3, 'A and B', 'heart')).toBe('A and B reacted with heart');
  expect(texts.get('no.such.text')).toBe('no.such.text');
});

test('a language that has no texts, but more plural forms than English, reads the English ones', async () => {
  const texts = await loadChatI18n(app('pl_PL'));
  // Polish puts 3 in the plural category "few", which English does not have.
  expect(plural('n.others', 3, texts, 'pl_PL')).toBe('3 others');
});
