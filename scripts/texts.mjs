// Adds texts to the resource files, sorted by key: node scripts/texts.mjs < texts.json
// where texts.json holds {"key": ["English text", "German text"], ...}.
// `node scripts/texts.mjs chat` adds them to the chat's own; there a third text is the informal German one.
// `node scripts/texts.mjs my-files` adds them to those of the media library, with `{{name}}` for values.
import { readFileSync, writeFileSync } from 'node:fs';

const area = process.argv[2];
const FILES = {
  chat: '../src/chat/texts/',
  'my-files': '../src/media/my-files/locales/translations.',
};
const LOCALES = area === 'chat' ? ['en_US', 'de_DE', 'de_DE_informal'] : ['en_US', 'de_DE'];
const added = JSON.parse(readFileSync(0, 'utf8'));
LOCALES.forEach((locale, position) => {
  const file = new URL(`${FILES[area] ?? '../resources/ozu.'}${locale}.json`, import.meta.url);
  const texts = JSON.parse(readFileSync(file, 'utf8'));
  for (const [key, values] of Object.entries(added)) {
    if (values[position]) texts[key] = values[position];
  }
  const sorted = Object.fromEntries(Object.entries(texts).sort(([a], [b]) => (a < b ? -1 : 1)));
  writeFileSync(file, `${JSON.stringify(sorted, null, 2)}\n`);
});
