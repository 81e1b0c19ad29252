// Writes the emojis that the designer offers: node scripts/emojis.mjs
import { writeFileSync } from 'node:fs';
import { createRequire } from 'node:module';

/**
 * An ES module has no require of its own; this one loads the JSON files of the package.
 */
const require = createRequire(import.meta.url);
const names = require('emojibase-data/en/shortcodes/cldr.json');
/**
 * Rows without an order go last, and those without a character or a name are left out. Where an
 * emoji has several names, the first is taken.
 */
const rows = require('emojibase-data/en/compact.json')
  .toSorted((a, b) => (a.order ?? Infinity) - (b.order ?? Infinity))
  .filter(({ hexcode, unicode }) => unicode && names[hexcode])
  .map(({ hexcode, unicode, group, tags = [] }) =>
    JSON.stringify([[names[hexcode]].flat()[0], unicode, group ?? null, tags.join(' ')]),
  );
const file = new URL('../src/editor/designer/blocks/emoji/emojis.json', import.meta.url);
writeFileSync(file, `[\n${rows.join(',\n')}\n]\n`);
