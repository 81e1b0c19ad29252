/*
 * Checks which typed entries count as changes and how stored markup turns into plain text.
 */
import { expect, test } from 'vitest';
import { changedEntries, plainValue } from './fieldValues';

test('only what somebody has changed is saved, on one line', () => {
  const stored = { address: 'Dock 4\nLeeds', phone: '030', motto: 'R&amp;D &lt;3', skills: 'CAD' };
  // The phone's line break becomes a space and its ends are trimmed, giving "031 2". The motto
  // equals the decoded stored text once trimmed, and the empty website equals a missing value, so
  // both drop out. Blank skills become an empty text, which clears "CAD".
  const entries = { phone: ' 031\n2 ', motto: 'R&D <3 ', skills: '  ', website: '' };
  expect(changedEntries(entries, stored)).toEqual({ phone: '031 2', skills: '' });
  // Somebody has typed something and taken it back.
  expect(changedEntries({ address: 'Dock 4\nLeeds' }, stored)).toEqual({});
  expect(changedEntries({ address: 'Dock 4 Leeds' }, stored)).toEqual({ address: 'Dock 4 Leeds' });
  expect(plainValue('<b>Ada</b> &amp; Co')).toBe('Ada & Co');
});
