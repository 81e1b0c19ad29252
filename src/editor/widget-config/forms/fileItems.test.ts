/*
 * Checks the way of stored files into the form and back: which texts count as dates, where a type
 * comes from, and which dates are rewritten.
 */
import { expect, test } from 'vitest';
import { type FileItem, fromFileItems, isDate, newFileItem, toFileItems } from './fileItems';

// The year has to reach 1000, so 927 fails, while the short 27 passes.
test.each([
  ['01/02/2027', true],
  ['1/2/27', true],
  ['1/2/927', false],
  ['13/13/2027', false],
  ['soon', false],
])('"%s" is a date: %s', (text, expected) => {
  expect(isDate(text)).toBe(expected);
});

test('a file is of the type that its name ends with', () => {
  expect(newFileItem('Report.2026.PDF', '2027-01-02')).toMatchObject({ type: 'pdf', date: '01/02/2027' });
  expect(newFileItem('README', '2027-01-02').type).toBe('readme');
  // The name has no ending, so the type comes from the address.
  const stored = { name: 'The plan', type: '', date: '', url: 'https://a.example/plan.PDF' };
  expect(toFileItems([stored])[0]?.type).toBe('pdf');
});

test('a date that somebody changes is stored, and any other stays as it was', () => {
  const date = '2027-01-02T12:30:00';
  const stored = ['a', 'b'].map((name) => ({ name, type: 'pdf', description: '', date, url: `/${name}` }));
  const [first, ...others] = toFileItems(stored);
  // Only the first date differs from its display form, so the second keeps its time of 12:30.
  const changed = fromFileItems([{ ...first, date: '03/04/2027' } as FileItem, ...others]);
  expect(changed).toEqual([{ ...stored[0], date: '2027-03-04T00:00:00' }, stored[1]]);
});
