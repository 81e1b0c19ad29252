/*
 * Checks the pure parts of the directory: values toggled into a selection, the selection written
 * as a filter and carried through a link and back, and people grouped under letters. No test
 * renders or requests anything. The two selections built at the top can be shared because
 * toggleValue returns a new object and leaves the one it gets unchanged.
 */
import { expect, test } from 'vitest';
import { groupByLetter } from './letters';
import { buildFilterExpression, countSelected, readAddress, toggleValue, writeAddress } from './selection';

const sales = toggleValue({}, 'department', 'Sales');
const selection = toggleValue(toggleValue(sales, 'department', 'R"&"D\\'), 'location', '');

test('a selection becomes a filter, in which nothing that was typed is read as language', () => {
  expect(buildFilterExpression(selection, 'profile.')).toBe(
    '(profile.department eq "Sales" or profile.department eq "R\\"&\\"D\\\\") and (profile.location eq "")',
  );
  expect(toggleValue(selection, 'department', 'Sales')).toEqual({ department: ['R"&"D\\'], location: [''] });
  // Taking away the last value keeps the slug with an empty list, which counts as 0 and adds no
  // condition.
  const cleared = toggleValue(sales, 'department', 'Sales');
  expect([cleared, countSelected(cleared), buildFilterExpression(cleared)]).toEqual([
    { department: [] },
    0,
    '',
  ]);
});

test('a link brings back what it was made from', () => {
  const address = { term: 'R&D + 100 %', selection };
  expect(readAddress(writeAddress(address))).toEqual(address);
  expect(writeAddress({ term: '', selection: {} })).toBe('?filter=%7B%7D');
});

test.each([
  ['', {}],
  ['?search=5&filter=null', {}],
  ['?search=lena&filter=%', {}],
  ['?filter={"department":"Sales","location":["Leeds"]}', { location: ['Leeds'] }],
  ['?filter={"a eq \\"x\\" or b":["y"],"job.title":["Cook"]}', { 'job.title': ['Cook'] }],
  ['?filter=["Sales"]', {}],
])('a link that ends in "%s" is taken as far as it makes sense', (search, expected) => {
  // The term is empty in each row: 5 is JSON but not a string, and lena without quotes is not
  // JSON.
  expect(readAddress(search)).toEqual({ term: '', selection: expected });
});

test('people stand below their initials, those without a last name first', () => {
  const people = [
    { firstName: 'Ada', lastName: 'Berg' },
    { firstName: 'Zoë', lastName: 'adler' },
    { firstName: 'Anna' },
    { firstName: 'Bo', lastName: '' },
    {},
    { firstName: 'Ben', lastName: 'Berg' },
  ];
  // An empty last name passes the ?? in letterOf, so Bo stands under '' and not under B.
  const names = groupByLetter(people).map(([letter, list]) => [
    letter,
    list.map(({ firstName }) => firstName),
  ]);
  expect(names).toEqual([
    ['', ['Bo']],
    ['?', [undefined]],
    ['A', ['Anna', 'Zoë']],
    ['B', ['Ada', 'Ben']],
  ]);
});
