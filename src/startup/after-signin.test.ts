/*
 * Checks which addresses an embedding host may have stored as the place after the sign-in, and
 * that an unusable stored value does not stop the start. The tests share uiState and the local
 * storage, so both are reset after each.
 */
import { afterEach, expect, test } from 'vitest';
import { App } from '@/core/app';
import { AppStorage } from '@/core/storage';
import { uiState } from '@/core/ui/state';
import { leaveForAfterSigninUrl, setAfterSigninUrlBasedOnUrlParams } from './after-signin';

afterEach(() => {
  Object.assign(uiState, { embedMode: '', redirectAfterSignin: '' });
  localStorage.clear();
});

test.each([
  ['/content/page/1?a=b', '/content/page/1?a=b'],
  ['%2Fcontent%2Fpage', '/content/page'],
  ['@evil.example/x', '/@evil.example/x'],
  ['.evil.example', '/.evil.example'],
  ['//evil.example/x', null],
  ['https://evil.example', null],
  ['%2Fapi%2Fslo', null],
  ['100%', null],
])('a host that asks for %s leads to %s on this system', (parameter, path) => {
  Object.assign(uiState, { embedMode: 'sharepoint', redirectAfterSignin: parameter });
  setAfterSigninUrlBasedOnUrlParams();
  expect(AppStorage.getItem('after-signin-url')).toBe(path && App.system.baseURL + path);
});

test('only embedding hosts choose the place', () => {
  uiState.redirectAfterSignin = '/content';
  setAfterSigninUrlBasedOnUrlParams();
  expect(AppStorage.getItem('after-signin-url')).toBeNull();
});

test('the start goes on when the browser has kept something else in the place of an address', () => {
  AppStorage.setItem('after-signin-url', { path: '/content' });
  expect(leaveForAfterSigninUrl()).toBe(false);
});
