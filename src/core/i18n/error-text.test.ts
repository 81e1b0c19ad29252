/*
 * Checks which text getErrorMessage picks for an error and which values it fills in. messageWith
 * stores a text that contains its own key and two placeholders, so the answer shows both at once.
 * The branch's password policy and the device are faked, and put back after each test.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { we } from '../device';
import { set } from './dictionary';
import { type ErrorRecord, getErrorMessage } from './error-text';

let passwordPolicy: object | undefined;

beforeEach(() => {
  we.authMgr = { getBranchConfig: () => ({ passwordPolicy }) };
});

afterEach(() => {
  passwordPolicy = undefined;
  Object.assign(we, { native: '', platform: 'web' });
});

function messageWith(key: string, error: ErrorRecord): string {
  set(`error.${key}`, `${key} {0} {1}`);
  return getErrorMessage(error);
}

// Where no rule sets values, the placeholders stay. A single value such as the domain fills {0}
// and leaves {1} empty, hence the blank at the end. 26,214,400 bytes are 25 times 1,048,576 and
// read 25.0 MB, while the limits of 4000073 stay plain numbers.
test.each<[key: string, values: string, error: ErrorRecord]>([
  ['req-abort-bad-connection.resume', '{0} {1}', { type: 'req-abort-bad-connection', afterAppResume: true }],
  ['SSOCanceledException', '{0} {1}', { type: 'OpenIDCanceledException' }],
  ['UserCSVImportException', '{0} {1}', { type: 'Other', cause: { type: 'UserCSVImportException' } }],
  ['api.40007.externalid', '{0} {1}', { identifier: 40007, extended: { conflictingProperty: 'externalID' } }],
  ['api.40105', 'x.example ', { type: 'New', identifier: 40105, extended: { domain: 'x.example' } }],
  ['api.40002.custom', '6 1', { identifier: 40002, extended: { passwordPolicy: {} } }],
  ['Bad.title', '{0} {1}', { type: 'Bad', extended: { parameterName: 'title' } }],
  [
    'MenuConstraintViolationException.depth',
    '{0} {1}',
    { type: 'MenuConstraintViolationException', extended: { constraint: 'depth' } },
  ],
  [
    'api.4130071.detailed',
    '25.0 MB 30.0 MB',
    { identifier: 4130071, extended: { limit: 26_214_400, supplied: 31_457_280 } },
  ],
  ['api.4000073.detailed', '3 4', { identifier: 4000073, extended: { limit: 3, supplied: 4 } }],
])('%s', (key, values, error) => {
  expect(messageWith(key, error)).toBe(`${key} ${values}`);
});

test('a password policy of the branch is named, no policy is not', () => {
  expect(messageWith('api.40002', { identifier: 40002 })).toBe('api.40002 {0} {1}');
  // The mocked branch config reads the variable when it is called, so assigning it is enough. The
  // missing complexity becomes 1.
  passwordPolicy = { minimumLength: 12 };
  expect(messageWith('api.40002.custom', { identifier: 40002 })).toBe('api.40002.custom 12 1');
});

test('the app on an iPhone has texts of its own', () => {
  Object.assign(we, { native: 'ios', platform: 'ios' });
  expect(messageWith('UnknownDomainException.ios', { type: 'UnknownDomainException' })).toContain('.ios');
});

test('without a text of its own an error shows its message, else the general text', () => {
  // Texts stay in the dictionary from test to test. Set any earlier, this one would answer for the
  // error with no type and no suffix in the policy test, before its api text is tried.
  set('error.unknown-error', 'Something went wrong.');
  expect(getErrorMessage({ type: 'Nameless', message: 'From the platform' })).toBe('From the platform');
  expect(getErrorMessage({ type: 'Nameless' })).toBe('Something went wrong.');
});
