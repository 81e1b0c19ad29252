import { afterAll, afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { uiState } from '@/core/ui/state';
import { openDialogs } from '@/design/legacy/openDialogs';
import { browserHistory } from './history';
import { type LoadPage, NavigationMgr } from './NavigationMgr';
import { type NavigablePage, NavigationAbortError, type NavigationData } from './types';

const start = location.pathname;
const afterLoad = vi.fn();
let changed = false;

class TestPage implements NavigablePage {
  widget = document.createElement('div');
  constructor(readonly id: string) {}
  title = 'Test';
  hasChanged = () => changed;
  beforeShow = () => {
    if (this.id === 'forbidden') throw new NavigationAbortError('No.');
  };
  show = () => NavigationMgr.showPage(this);
  dispose = vi.fn(() => this.widget.remove());
}

const rules = vi.fn((path: string, load: LoadPage, data: NavigationData) =>
  load(new TestPage(path), data, `/${path}`),
);
const shows = (id: string) => vi.waitFor(() => expect(NavigationMgr.page?.id).toBe(id));

// One history and one manager for the whole page: they start once.
document.body.append(NavigationMgr.pageContainer);
history.replaceState(null, '', '/start');
const menu = Promise.withResolvers<[]>();
vi.spyOn(AuthMgr, 'getMenuAsync').mockReturnValueOnce(menu.promise);
const navigate = vi.spyOn(NavigationMgr, '_navigate');
uiState.embedMode = 'some host';
const started = NavigationMgr.init(rules, afterLoad);
uiState.embedMode = '';
// The platform may ask for consent to its terms before it hands out the menu: the dialog moves through the history.
browserHistory.push('/start/confirm-dialog');
await vi.waitFor(() => expect(navigate).toHaveBeenCalled());
navigate.mockRestore();
browserHistory.replace('/start');
menu.resolve([]);
await started;
await shows('start');

beforeEach(async () => {
  changed = false;
  NavigationMgr.goTo('/first');
  await shows('first');
  vi.clearAllMocks();
});

afterEach(() => {
  changed = false;
  NavigationMgr.beforeNavigation = undefined;
});

afterAll(() => {
  NavigationMgr.pageContainer.remove();
  history.replaceState(null, '', start);
});

test('the document tells which host shows it, whatever the address calls it', () => {
  expect(document.documentElement.classList).toContain('embed-env-some-host');
});

test('the first page starts the frame, once', async () => {
  NavigationMgr._finishFirstNavigation();
  expect(afterLoad).not.toHaveBeenCalled();
});

test('Back and Forward lead to the page, with its query and where it was scrolled to', async () => {
  const tall = document.createElement('div');
  tall.style.height = '5000px';
  NavigationMgr.pageContainer.append(tall);
  NavigationMgr.goTo('/list?a=1&b=2', { search: '?b=3' });
  await shows('list');
  expect(rules.mock.lastCall?.[2].search).toBe('?a=1&b=3');
  expect(location.search).toBe('');
  window.scrollTo(0, 700);
  NavigationMgr.goTo('/detail');
  await shows('detail');
  expect(window.scrollY).toBe(0);
  tall.remove();
  history.back();
  await shows('list');
  expect(rules.mock.lastCall?.[2].search).toBe('?a=1&b=3');
  // The page gets its content, and with it that place, only now.
  NavigationMgr.pageContainer.append(tall);
  await vi.waitFor(() => expect(window.scrollY).toBe(700));
  history.forward();
  await shows('detail');
  tall.remove();
});

test('functions travel with a navigation although the browser cannot store them', async () => {
  const callback = () => {};
  NavigationMgr.goTo('/frame', { options: { callback }, parentID: 'm1' });
  await shows('frame');
  expect(rules.mock.lastCall?.[2]).toMatchObject({ options: { callback }, parentID: 'm1' });
});

test('a veto leaves everything as it is', () => {
  NavigationMgr.beforeNavigation = () => false;
  NavigationMgr.goTo('/second');
  expect(location.pathname).toBe('/first');
});

test('a page that aborts is thrown away, and the previous one stays', async () => {
  const navigated = vi.fn();
  const stop = NavigationMgr.on('onNavigate', navigated);
  NavigationMgr.goTo('/forbidden');
  await vi.waitFor(() => expect(rules).toHaveBeenCalled());
  await Promise.resolve();
  expect(NavigationMgr.page?.id).toBe('first');
  expect(navigated).not.toHaveBeenCalled();
  stop();
});

test.each(['code', 'data'])(
  'a page whose %s comes after another address was opened does not show',
  async (late) => {
    const arrival = Promise.withResolvers<void>();
    rules.mockImplementationOnce(async (path, load, data) => {
      const page = new TestPage(path);
      if (late === 'code') await arrival.promise;
      else page.beforeShow = () => arrival.promise;
      await load(page, data, `/${path}`);
    });
    NavigationMgr.goTo('/slow');
    await vi.waitFor(() => expect(rules).toHaveBeenCalled());
    NavigationMgr.goTo('/quick');
    await shows('quick');
    arrival.resolve();
    await new Promise((done) => setTimeout(done, 20));
    expect(NavigationMgr.page?.id).toBe('quick');
    expect(location.pathname).toBe('/quick');
  },
);

test.each([
  ['a link', () => NavigationMgr.goTo('/second')],
  ['Back', () => history.back()],
])('unsaved changes: %s asks once, and keeping them keeps page and address', async (_way, leave) => {
  const { page } = NavigationMgr;
  changed = true;
  leave();
  await vi.waitFor(() =>
    expect(document.querySelector('.dialog.confirm.show .cancel-button')).not.toBeNull(),
  );
  document.querySelector<HTMLElement>('.dialog.confirm.show .cancel-button')?.click();
  await vi.waitFor(() => {
    expect(location.pathname).toBe('/first');
    expect(Object.keys(openDialogs)).toEqual([]);
  });
  await new Promise((done) => setTimeout(done, 300));
  expect(location.pathname).toBe('/first');
  expect(Object.keys(openDialogs)).toEqual([]);
  expect(NavigationMgr.page).toBe(page);
  changed = false;
  NavigationMgr.goTo('/second');
  await shows('second');
});

test('Back closes the open dialog and nothing else', async () => {
  const { Dialog } = await import('@/design/legacy/Dialog');
  const answer = vi.fn();
  new Dialog({ content: 'Done.' }, answer);
  await vi.waitFor(() => expect(location.pathname).toBe('/first/alert-dialog'));
  history.back();
  await vi.waitFor(() => expect(answer).toHaveBeenCalled());
  expect(rules).not.toHaveBeenCalled();
  // An address that names a dialog which is not there steps back by itself.
  const paths: string[] = [];
  const stop = NavigationMgr.onLocationChange(({ pathname }) => paths.push(pathname));
  history.forward();
  await vi.waitFor(() => expect(paths).toEqual(['/first/alert-dialog', '/first']));
  stop();
});

test.each([
  ['at once', (go: () => void) => go()],
  ['a moment later', (go: () => void) => setTimeout(go)],
])('what a dialog leads to %s shows, and Back leads beneath the dialog', async (_when, lead) => {
  const { Dialog } = await import('@/design/legacy/Dialog');
  const dialog = new Dialog({ content: 'Go on?' }, () => lead(() => NavigationMgr.goTo('/second')));
  await vi.waitFor(() => expect(location.pathname).toBe('/first/alert-dialog'));
  dialog._positive();
  await shows('second');
  expect(location.pathname).toBe('/second');
  history.back();
  await shows('first');
  expect(location.pathname).toBe('/first');
});

test('dropping a parameter tells the new query and keeps the page', async () => {
  NavigationMgr.goTo('/list', { search: '?hint=1&tab=2' });
  await shows('list');
  const { page } = NavigationMgr;
  const told = vi.fn();
  const stop = NavigationMgr.on('onUpdateQueryString', told);
  NavigationMgr.removeURLSearchParameter('hint');
  expect(told).toHaveBeenLastCalledWith('?tab=2');
  expect(browserHistory.location.state?.search).toBe('?tab=2');
  expect(NavigationMgr.page).toBe(page);
  stop();
});

test('the title shows each character as it is, and the name of the app once', () => {
  const title = (text: string) => NavigationMgr.getTitle({ title: text });
  const appTitle = title('');
  expect(title(appTitle)).toBe(appTitle);
  NavigationMgr.updateTitle({ title: ' a < b & c > d < e ' });
  expect(document.title).toBe(`a < b & c > d < e - ${appTitle}`);
});
