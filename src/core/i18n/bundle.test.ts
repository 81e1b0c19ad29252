/*
 * Checks TextBundle with mocked loaders in place of real language files. A test passes a record of
 * paths and loaders and a list of languages, loads, and compares what get answers. As mocks, the
 * loaders can also count their calls or fail once.
 */
import { expect, test, vi } from 'vitest';
import { TextBundle } from './bundle';

const file = (texts: object) => vi.fn(async () => texts);
const english = {
  header: { back: 'Back', title: 'Files of {{name}}' },
  places_one: '{{count}} place',
  places_other: '{{count}} places',
};

test('a text comes from the first language that has it, with its values and in the form for the count', async () => {
  const danish = file({});
  const files = {
    './texts/translations.en_US.json': file(english),
    './texts/translations.fr-CA.json': file({ header: { back: 'Retour' }, places_one: '{{count}} lieu' }),
    './texts/translations.da.json': danish,
  };
  // The hyphen of fr-CA becomes an underscore in path and language alike, so the two meet. No file
  // exists for fr, which drops out.
  const bundle = new TextBundle(files, () => ['fr-CA', 'fr', 'en_US']);
  expect(bundle.get('header.back')).toBe('header.back');
  await bundle.load();
  // French lacks header.title, so English answers, and its value goes in as it stands: neither $&
  // nor the inner placeholder is replaced again. For a count of 2 French looks for places_other,
  // finds none, and leaves the key to English.
  const cases: [string, Record<string, string | number> | undefined, string][] = [
    ['header.back', undefined, 'Retour'],
    ['header.title', { name: '{{name}} $& & co' }, 'Files of {{name}} $& & co'],
    // In French nothing counts like one, in English like many.
    ['places', { count: 0 }, '0 lieu'],
    ['places', { count: 2 }, '2 places'],
    ['constructor', undefined, 'constructor'],
  ];
  for (const [key, values, text] of cases) expect(bundle.get(key, values)).toBe(text);
  expect(danish).not.toHaveBeenCalled();
});

test('a language that got lost on its way leaves the texts of the next one, and is fetched again', async () => {
  const logged = vi.spyOn(console, 'error').mockReturnValue();
  const german = file({ header: { back: 'Zurück' } }).mockRejectedValueOnce(new TypeError('lost'));
  const bundle = new TextBundle({ './en.json': file(english), './de.json': german }, () => ['de', 'en']);
  await bundle.load();
  expect(bundle.get('header.back')).toBe('Back');
  expect(logged).toHaveBeenCalledOnce();
  // The failure cleared the stored promise; otherwise this call would get the old one back and
  // fetch nothing.
  await bundle.load();
  expect(bundle.get('header.back')).toBe('Zurück');
});
