/*
 * Checks the hidden build details behind the version and the list of dependencies in a rendered
 * page. Session and flags are set directly, while `fetch` is replaced by a spy that `afterEach`
 * restores.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { render } from 'vitest-browser-react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { FlagMgr } from '@/core/flags';
import { AppThemeScope } from '@/design/shared/theme';
import { AppVersionItem } from './AppVersionItem';
import { DependenciesPage } from './DependenciesPage';

afterEach(() => vi.restoreAllMocks());

test('the fifth tap on the version shows what the support team asks for', async () => {
  AuthMgr.setSessionInfo({ user: { id: 'u1' }, versions: { backend: '7.1' } });
  // With the deployed flags off, the report ends with the one flag added here, written in lower
  // case.
  FlagMgr.useDeployedFlags = false;
  FlagMgr.addUserFlag('CHAT');
  const screen = await render(<AppVersionItem />);
  const version = screen.getByRole('button', { name: 'about.version' });
  for (let taps = 0; taps < 4; taps++) await version.click();
  // Four taps are one short of the limit, so there is no copy button yet.
  expect(screen.getByTestId('copyButton').elements()).toHaveLength(0);
  await version.click();
  await expect.element(screen.getByText('(aaddccee; Backend 7.1)')).toBeVisible();
  const report = screen.getByTestId('copyButton').element().getAttribute('data-clipboard-text');
  // The two spaces come from the report's template and from the start of the build text.
  expect(report).toMatch(/^1\.2\.3 {2}\(aaddccee; Backend 7\.1\) \n\n-{10}\nApp version: 1\.2\.3\n/);
  expect(report).toMatch(/\n-{10}\nFlags:\nchat$/);
});

const show = () =>
  render(
    <AppThemeScope>
      <DependenciesPage />
    </AppThemeScope>,
  );

test('components of the client open to their licences, if they have one', async () => {
  const list = [
    { name: 'alpha', licenseText: 'As is' },
    { name: 'beta', licenseText: '' },
  ];
  vi.spyOn(window, 'fetch').mockResolvedValue(Response.json(list));
  const screen = await show();
  await screen.getByRole('button', { name: 'alpha' }).click();
  await expect.element(screen.getByText('As is')).toBeVisible();
  await screen.getByRole('button', { name: 'beta' }).click();
  // One open entry means that alpha stayed open and that beta, whose licence is empty, did not
  // open.
  expect(document.querySelectorAll('.details')).toHaveLength(1);
});

test('a deployment without the list says so', async () => {
  // A 404 resolves `fetch`, so this takes the path of the empty list, not that of the error.
  vi.spyOn(window, 'fetch').mockResolvedValue(new Response(null, { status: 404 }));
  const screen = await show();
  await expect.element(screen.getByText('about.dependencies.missing')).toBeVisible();
});
