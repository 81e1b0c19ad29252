/*
 * Checks the reading of stored texts and the validation of values against one common schema. The
 * first test goes through toDeclaredTypes, the second calls the validator directly and compares
 * its faults in a short form.
 */
import type { RJSFSchema } from '@rjsf/utils';
import { expect, test } from 'vitest';
import { toDeclaredTypes } from './renderer';
import { validator } from './validator';

/**
 * Brings together what the code treats differently: plain types, a list, a default, a reference,
 * alternatives, and a condition that adds a required setting.
 */
const SCHEMA: RJSFSchema = {
  type: 'object',
  definitions: { place: { type: 'object', required: ['city'], properties: { city: { type: 'string' } } } },
  properties: {
    count: { type: 'integer', minimum: 1 },
    isOn: { type: 'boolean' },
    days: { type: 'array', items: { type: 'number' } },
    code: { type: 'string', default: 'a' },
    place: { $ref: '#/definitions/place' },
    kind: { oneOf: [{ const: 'x' }, { const: 'y' }] },
  },
  if: { required: ['isOn'], properties: { isOn: { const: true } } },
  // biome-ignore lint/suspicious/noThenProperty: a word of schemas
  then: { required: ['hours'], properties: { hours: { type: 'number' } } },
};

test('stored texts are read as the schema declares them, also where one setting brings another', () => {
  // 'hours' is declared only while isOn is true, 'days' is a single text for a list, and 'more' is
  // not declared at all and therefore stays a text.
  const stored = { count: '3', isOn: 'true', days: '5', code: '007', hours: '1.5', kind: 'y', more: '1' };
  const read = { count: 3, isOn: true, days: [5], code: '007', hours: 1.5, kind: 'y', more: '1' };
  expect(toDeclaredTypes(SCHEMA, stored)).toEqual(read);
  expect(toDeclaredTypes(SCHEMA, { count: 'many' })).toMatchObject({ count: 'many', code: 'a' });
  expect(() => toDeclaredTypes({ properties: { a: { $ref: '#/definitions/gone' } } }, { a: '1' })).toThrow();
});

// The undefined code in the first row must count as absent, not as a wrong type. In the last row
// isOn brings in 'hours', which is then missing.
test.each<[values: object, faults: string[]]>([
  [{ count: 2, place: { city: 'Kassel' }, kind: 'x', code: undefined }, []],
  [{ count: 0, days: [1, 'two'] }, ['.count minimum', '.days.1 type']],
  [{ place: {}, isOn: true }, ['.place.city required', '.hours required']],
])('%j has the faults %j', (values, faults) => {
  const { errors, errorSchema } = validator.validateFormData(values, SCHEMA);
  const found = errors.map(({ property, name }) => `${property} ${name}`);
  // The fault of the condition itself is left out, and sorting makes the order irrelevant.
  expect(found.filter((fault) => !fault.endsWith(' if')).sort()).toEqual([...faults].sort());
  expect(Object.keys(errorSchema).length > 0).toBe(faults.length > 0);
});
