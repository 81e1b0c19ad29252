/*
 * Checks how the values of several locales are stored, compared and reported, using a field
 * without a view. The last test types into the two real fields in a browser, because undo and redo
 * depend on its key handling.
 */
import { expect, test } from 'vitest';
import { userEvent } from 'vitest/browser';
import { MultilingualFieldBase, type MultilingualFieldOptions } from './MultilingualFieldBase';
import { TextareaField } from './TextareaField';
import { TextField } from './TextField';

/** A text field without a view. */
class Field extends MultilingualFieldBase<string> {
  shown?: string | null;

  getValue = (locale?: string) => (locale ? this.contents[locale] : this.shown);
  setValue = (value?: string | null) => {
    this.shown = value ?? '';
  };
}

function fieldWith(options: MultilingualFieldOptions<string>): Field {
  const field = new Field(options);
  // The first switch has to skip saving, since there is no current locale yet and saveValue()
  // would throw.
  field.switchLanguage('en', true);
  return field;
}

test('each locale keeps its own text, and only what differs from the last save is reported', () => {
  const field = fieldWith({ contents: { en: 'Hello', de: 'Hallo', fr: 'Salut' } });
  expect(field.hasChanged()).toBe(false);
  field.shown = 'Hi';
  field.switchLanguage('de');
  expect(field.shown).toBe('Hallo');
  field.shown = '';
  field.removeLanguage('fr');
  field.addLanguage('nl', true, 'en');
  field.addLanguage('es');
  field.removeLanguage('es');
  // "Hi" was stored by the switch to "de" and copied to "nl". The emptied "de" and the removed
  // "fr" had saved values, so they are reported as null; "es" was never saved and vanishes.
  expect(field.getUpdatedContents()).toEqual({ en: 'Hi', de: null, fr: null, nl: 'Hi' });
  expect(field.hasChanged()).toBe(true);
  field.applyChanges();
  expect(field.hasChanged()).toBe(false);
});

test('a first value is reported, whatever else a field takes for a change', () => {
  const field = fieldWith({ contents: { en: 'Hello' } });
  field.shown = 'Hello';
  // Even a comparison that denies every change must not hide "de", which has a value now and had
  // none at the last save.
  Object.assign(field, { hasContentChanged: () => false });
  field.addLanguage('de', true, 'en');
  expect(field.getUpdatedContents()).toEqual({ de: 'Hello' });
});

test.each([
  [{}, false],
  [{ en: '\n ' }, 'en'],
  [{ en: 'a', de: ' ' }, 'de'],
  [{ en: 'a', de: null }, true],
])('a required text: %o', (contents, expected) => {
  expect(new Field({ contents, required: true }).checkRequired(true)).toBe(expected);
});

test('new contents from the platform show at once and count as saved', () => {
  const field = fieldWith({ contents: { en: 'Hello' } });
  field.block();
  field.unblock();
  // One call more than there were blocks: the count stops at 0 instead of going negative.
  field.unblock();
  field.refreshContents({ en: 'Good day' });
  expect([field.shown, field.hasChanged(), field.isBlocked()]).toEqual(['Good day', false, false]);
  expect(() => new Field({}).saveValue()).toThrow('Called saveValue without locale set!');
});

test.each([TextField, TextareaField])('undo and redo keep to the language that shows', async (Kind) => {
  const field = new Kind({ contents: { en: '', de: 'Hallo' } });
  field.render(document.body);
  field.switchLanguage('en', true);
  field.container?.querySelector<HTMLElement>('input, textarea')?.focus();
  await userEvent.keyboard('Hello');
  field.switchLanguage('de');
  const undo = '{Control>}z{/Control}';
  // More undo steps than "de" has, then a redo: "Hello", typed under "en", must not come back
  // here.
  await userEvent.keyboard(`${undo}${undo}{Control>}{Shift>}z{/Shift}{/Control}`);
  expect(field.getValue()).toBe('Hallo');
  await userEvent.keyboard(`{Control>}a{/Control}{Delete}${undo}`);
  expect(field.getValue()).toBe('Hallo');
  field.container?.remove();
});
