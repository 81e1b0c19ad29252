import { expect, test } from 'vitest';
import type { MediaEntry } from '../../values';
import { fileSelectionReducer, NOTHING_SELECTED } from './selection';

/** A letter is a press on that file; "2" makes the last press a double click, "-" clears all. */
test.each([
  ['abc', undefined, 'abc'],
  ['aba', undefined, 'b'],
  ['abc', 2, 'bc'],
  ['ab', 1, 'b'],
  ['aa', 1, ''],
  // Whoever looks at another file keeps the chosen one.
  ['ab2', 1, 'a'],
  ['abc2', 2, 'ab'],
  ['ab-c', undefined, 'c'],
])('the presses "%s" with a limit of %s select "%s"', (presses, maxNumberOfFiles, selected) => {
  const state = [...presses].reduce((current, press) => {
    if (press === '2') return fileSelectionReducer(current, { type: 'UNDO_TOGGLE' });
    if (press === '-') return fileSelectionReducer(current, { type: 'RESET_SELECTED_FILES' });
    const medium = { id: press } as MediaEntry;
    return fileSelectionReducer(current, { type: 'TOGGLE_FILE_SELECTION', medium, maxNumberOfFiles });
  }, NOTHING_SELECTED);
  expect([...state.files.keys()].join('')).toBe(selected);
});
