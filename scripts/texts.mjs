// Adds texts to the resource files, sorted by key: node scripts/texts.mjs < texts.json
// where texts.json holds {"key": ["English text", "German text"], ...}.
// `node scripts/texts.mjs chat` adds them to the chat's own; there a third text is the informal German one.
import { readFileSync, writeFileSync } from 'node:fs';

const isChat = process.argv[2] === 'chat';
const LOCALES = isChat ? ['en_US', 'de_DE', 'de_DE_informal'] : ['en_US', 'de_DE'];
const added = JSON.parse(readFileSync(0, 'utf8'));
LOCALES.forEach((locale, position) => {
  const path = isChat ? `../src/chat/texts/${locale}.json` : `../resources/ozu.${locale}.json`;
  const file = new URL(path, import.meta.url);
  const texts = JSON.parse(readFileSync(file, 'utf8'));
  for (const [key, values] of Object.entries(added)) {
    if (values[position]) texts[key] = values[position];
  }
  const sorted = Object.fromEntries(Object.entries(texts).sort(([a], [b]) => (a < b ? -1 : 1)));
  writeFileSync(file, `${JSON.stringify(sorted, null, 2)}\n`);
});
