import { expect, test } from 'vitest';
import { isDate, newFileItem, toFileItems } from './fileItems';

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
  const stored = { name: 'The plan', type: '', date: '', url: 'https://a.example/plan.PDF' };
  expect(toFileItems([stored])[0]?.type).toBe('pdf');
});
