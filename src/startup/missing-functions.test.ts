/*
 * Makes the same calls twice, first with the browser's own functions, then with the replacements,
 * and compares the answers. The first run sets what is expected, so the browser running the test
 * must have all four functions itself.
 */
import { expect, test } from 'vitest';
import { addMissingFunctions } from './missing-functions';

test('an older browser gets the functions that the client calls, and they answer as its own would', () => {
  const use = () => {
    const [first, second] = [new AbortController(), new AbortController()];
    const both = AbortSignal.any([first.signal, second.signal]);
    const before = both.aborted;
    second.abort('second');
    first.abort('first');
    const shown = document.createElement('p');
    const hidden = document.createElement('p');
    hidden.style.display = 'none';
    document.body.append(shown, hidden);
    return [
      [before, both.aborted, both.reason, AbortSignal.any([both]).reason],
      [...Map.groupBy([1, 2, 3, 4], (number, index) => (number + index) % 3)],
      ['/a', 'https://halvern.example', 'https://['].map((address) => URL.canParse(address)),
      URL.canParse('/a', 'https://halvern.example'),
      [shown, hidden, document.createElement('p')].map((element) => element.checkVisibility()),
    ];
  };
  // The joined signal keeps the reason 'second', since that abort comes first, and the numbers
  // fall into 1: [1, 4], 0: [2], 2: [3].
  const expected = use();
  const owners: Array<[owner: object, name: string]> = [
    [AbortSignal, 'any'],
    [Map, 'groupBy'],
    [URL, 'canParse'],
    [Element.prototype, 'checkVisibility'],
  ];
  const own = owners.map(([owner, name]) => Object.getOwnPropertyDescriptor(owner, name));
  // While a name still exists, addMissingFunctions leaves it alone, and the second run would ask
  // the browser's own functions again.
  for (const [owner, name] of owners) Reflect.deleteProperty(owner, name);
  addMissingFunctions();
  const answers = use();
  // Put back before the comparison, so that a failed one leaves no replacements behind.
  owners.forEach(([owner, name], index) => {
    Object.defineProperty(owner, name, own[index] as PropertyDescriptor);
  });
  expect(answers).toEqual(expected);
});
