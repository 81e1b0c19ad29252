import { readdirSync, readFileSync } from 'node:fs';
import { expect, test } from 'vitest';

/** What `i18n.get(…)`, `texts.get(…)` or `t(…)` is asked for: everything up to the values. */
const REQUEST = /\b(?:(?:i18n|texts|getI18nAdapter\(\))\.get|t)\(\s*((?:'[^']*'|`[^`]*`|[^'`,()])+)/g;
const LITERAL = /(?<!=== )(?:'([^'\n]+)'|`([^`]+)`)/g;
/** They begin like texts and are names of something else; the title of the app is set at its start. */
const NO_KEYS =
  /^app\.title$|^FileUpload\.(?:[A-Z]\w+|wrong-type|unreadable)$|^(?:googleWorkspace|ms365)\.\w+$|\.v\d$/;

/** Parts that bring dictionaries of their own. */
const OWN_TEXTS = { 'chat/': 'chat/texts/', 'media/my-files/': 'media/my-files/locales/translations.' };

const sources = readdirSync('src', { recursive: true, encoding: 'utf8' })
  .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
  .map((file) => ({ file, code: withConstants(readFileSync(`src/${file}`, 'utf8')) }));

const keysIn = (path: string): string[] => Object.keys(JSON.parse(readFileSync(path, 'utf8')));

test.each(['en_US', 'de_DE'])('every text that the code asks for stands in the file for %s', (locale) => {
  const shared = ['resources', 'shared/resources'].flatMap((folder) =>
    keysIn(`${folder}/ozu.${locale}.json`),
  );
  const own = Object.entries(OWN_TEXTS).map(
    ([folder, path]) => [folder, keysIn(`src/${path}${locale}.json`)] as const,
  );
  const missing = sources.flatMap(({ file, code }) => {
    const [, ownKeys = []] = own.find(([folder]) => file.startsWith(folder)) ?? [];
    // Only the chat also asks for texts of the client.
    const keys = file.startsWith('media/my-files/') ? ownKeys : [...ownKeys, ...shared];
    const areas = new Set(keys.map((key) => key.split('.')[0]));
    const requested = [...code.matchAll(REQUEST)].flatMap(([, argument = '']) => literalsIn(argument));
    // Tables hold keys, too, which are read elsewhere.
    const inTables = literalsIn(code).filter(
      (text) => /^[\w-]+\.[^\s']+$/.test(text) && areas.has(text.split('.')[0] as string),
    );
    return [...new Set([...requested, ...inTables])]
      .filter((key) => !NO_KEYS.test(key) && !isKnown(key, keys))
      .map((key) => `${file}: ${key}`);
  });
  expect(missing).toEqual([]);
});

/** Many keys begin with a constant of their file. */
function withConstants(code: string): string {
  const constants = [...code.matchAll(/const (\w+) = '([^']+)';/g)];
  return constants.reduce((filled, [definition, name, text]) => {
    const reference = `\${${name}}`;
    return filled.includes(reference)
      ? filled.replace(definition, '').replaceAll(reference, text ?? '')
      : filled;
  }, code);
}

const literalsIn = (code: string): string[] =>
  [...code.matchAll(LITERAL)].map(([, plain, template]) => (plain ?? template) as string);

/** Of a key that is put together at run time some form has to be there. */
function isKnown(key: string, keys: string[]): boolean {
  const [first = '', ...parts] = key
    .split(/\$\{[^}]*\}/)
    .map((part) => part.replace(/[.*+?^$()|[\]\\]/g, '\\$&'));
  const pattern = new RegExp(`^${[first, ...parts].join('.*')}$`);
  // Texts with plural forms end with the name of the form.
  return keys.some((candidate) => pattern.test(candidate.replace(/:\w+$/, '')) || pattern.test(candidate));
}
