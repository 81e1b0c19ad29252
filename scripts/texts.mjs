// Adds texts to the resource files, sorted by key: node scripts/texts.mjs < texts.json
// where texts.json holds {"key": ["English text", "German text"], ...}.
import { readFileSync, writeFileSync } from 'node:fs';

const added = JSON.parse(readFileSync(0, 'utf8'));
['en_US', 'de_DE'].forEach((locale, position) => {
  const file = new URL(`../resources/ozu.${locale}.json`, import.meta.url);
  const texts = JSON.parse(readFileSync(file, 'utf8'));
  for (const [key, values] of Object.entries(added)) texts[key] = values[position];
  const sorted = Object.fromEntries(Object.entries(texts).sort(([a], [b]) => (a < b ? -1 : 1)));
  writeFileSync(file, `${JSON.stringify(sorted, null, 2)}\n`);
});
