/*
 * Runs the loading of a branch's theme inside a simulated Android shell and reads the outcome from
 * the computed header colour. The theme service is mocked, while the store on the device is played
 * by the shell, whose recorded calls show what was written. That store is not emptied between
 * tests, so their order matters.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { playNativeShell } from '../../../tests/native-shell';
import { App } from '../app';
import { FlagMgr } from '../flags';
import { load } from '../on-demand';

/**
 * The shell has to exist before the bridge and the theme module load. Static imports would be
 * hoisted above this call, hence the dynamic ones.
 */
const shell = playNativeShell('android');
await import('@/native/native-bridge');
const { getAppTheme, loadAppTheme } = await import('./app-theme');

const source = {
  components: { navigation: { backgroundColor: 'sea', textColor: '#ffffff' } },
  customColors: [{ id: 'sea', color: '#004466' }],
  interfaceColor: 'sea',
};
const headerColor = () =>
  getComputedStyle(document.documentElement).getPropertyValue('--kx-background-header-appintranet');
const writes = () => shell.calls.filter(({ name }) => name === 'CorvantelKVStore.setItem').length;

beforeEach(async () => {
  const { firstPageApi } = await load('appClient');
  vi.spyOn(firstPageApi, 'discoverTheme').mockResolvedValue(source);
  FlagMgr.setBranchFlags(['branding_appintranet']);
  FlagMgr.useDeployedFlags = false;
});

// Removing the style element keeps the colours of one test from showing up in the next.
afterEach(() => {
  vi.restoreAllMocks();
  document.getElementById('theme-colors')?.remove();
  App.urlParameters = {};
  FlagMgr.reset();
});

test('the look of the branch is applied, and kept on the device while it stays the same', async () => {
  await loadAppTheme();
  expect([getAppTheme()?.interfaceColor, headerColor()]).toEqual(['#004466', '#004466']);
  await loadAppTheme();
  expect(writes()).toBe(1);
});

// Shows the theme that the test before has stored. The colours apply, yet the call returns
// undefined.
test('without a connection the kept look is shown', async () => {
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  expect([await loadAppTheme(), headerColor()]).toEqual([undefined, '#004466']);
});

test('an administrator sees a theme before it is saved', async () => {
  App.urlParameters = { themePreview: 'true' };
  const desktopTheme = { components: { navigation: { backgroundColor: '#112233' } } };
  localStorage.setItem('previewTheme', JSON.stringify({ desktopTheme, globalTheme: {} }));
  await loadAppTheme();
  // Comes before the check, so that a failure leaves no preview behind.
  localStorage.removeItem('previewTheme');
  expect(headerColor()).toBe('#112233');
});

// Earlier tests have already loaded a theme into the module, so getAppTheme has to withhold it
// when the flag is off.
test('a branch without a theme of its own keeps its colours', async () => {
  FlagMgr.reset();
  expect([await loadAppTheme(), getAppTheme(), headerColor()]).toEqual([undefined, undefined, '']);
});
