/*
 * Checks which parameters vanish from the address, and that the parsed parameters and the hash
 * stay in step with it.
 */
import { afterEach, expect, test } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { parseURLParams } from '@/core/util/url-parameters';
import { removeSecretsFromAddress } from './secrets-in-address';

const start = location.href;
const SIGN_IN = '?action=signin&identifier=lena&password=secret&tab=2';

afterEach(() => {
  AuthMgr.setSessionInfo(null);
  history.replaceState(null, '', start);
});

// A visitor keeps the credentials, still needed for signing in. The row with `50%` must stay
// untouched: serialising it again through URLSearchParams would give `50%25`.
test.each([
  ['a member', SIGN_IN, '?tab=2'],
  ['a visitor', SIGN_IN, SIGN_IN],
  ['a visitor', '?sessionID=jwt&tab=2', '?tab=2'],
  ['a member', '?note=50%', '?note=50%'],
])('%s who came with %s goes on with %s', (who, search, expected) => {
  AuthMgr.setSessionInfo(who === 'a member' ? { user: { id: 'u1' } } : null);
  history.replaceState(null, '', `/launchpad${search}#part`);
  // Parsed before the removal, as the function deletes single names from this object.
  App.urlParameters = parseURLParams();
  removeSecretsFromAddress();
  expect(location.search).toBe(expected);
  expect(App.urlParameters).toEqual(parseURLParams());
  expect(location.hash).toBe('#part');
});
