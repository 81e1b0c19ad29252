/*
 * Runs the navigation manager on the real history of the browser page: tests open addresses, press
 * Back and answer dialogs, then wait for the page, the address and the open questions to agree.
 * Manager and history are shared and start once, while this module loads, so what a test changes
 * on them would reach the next one. Before each test the manager goes to /first and the spies are
 * cleared. The rules turn a path into a TestPage, whose hooks let a test abort, delay or question
 * a navigation.
 */
import { createElement } from 'react';
import { afterAll, afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { getNavigationAdapter } from '@/core/adapters';
import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';
import { uiState } from '@/core/ui/state';
import '@/design/app.css';
import type { DialogOptions } from '@/design/legacy/dialogOptions';
import { openDialogs } from '@/design/legacy/openDialogs';
import { MenuApi } from '@/frame/menu/MenuApi';
import { browserHistory } from './history';
import { type LoadPage, NavigationMgr } from './NavigationMgr';
import { openWhileHere } from './openWhileHere';
import { type NavigablePage, NavigationAbortError, type NavigationData } from './types';

const start = location.pathname;
const afterLoad = vi.fn();
/**
 * Read by the pages at the moment they are asked, so setting it also changes the page that is
 * already open.
 */
let changed = false;

/**
 * Its id is the path without the leading slash, such as 'first' for /first. The hooks are fields
 * of the instance, so a test can replace one on a single page.
 */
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

/**
 * A spy, so that tests can read which data came with the last navigation, or put a slower answer
 * in its place for one call.
 */
const rules = vi.fn((path: string, load: LoadPage, data: NavigationData) =>
  load(new TestPage(path), data, `/${path}`),
);
/**
 * Looks at the page only. Where the address matters too, a test has to check it separately.
 */
const shows = (id: string) => vi.waitFor(() => expect(NavigationMgr.page?.id).toBe(id));

// One history and one manager for the whole page: they start once.
document.body.append(NavigationMgr.pageContainer);
// The address must be there before the manager starts, since the first page is read from it.
history.replaceState(null, '', '/start');
/**
 * Held back on purpose: the start has to wait for the menu, and what happens to the address in
 * between is part of the check.
 */
const menu = Promise.withResolvers<[]>();
vi.spyOn(AuthMgr, 'getMenuAsync').mockReturnValueOnce(menu.promise);
uiState.embedMode = 'some host';
const started = NavigationMgr.init(rules, afterLoad);
uiState.embedMode = '';
// The platform may ask for consent to its terms before it hands out the menu: the dialog moves through the history.
browserHistory.push('/start/confirm-dialog');
// The address has moved, yet no page may be looked up before the menu is there.
expect(rules).not.toHaveBeenCalled();
menu.resolve([]);
await started;
// The address was /start/confirm-dialog by then, but the rules get 'start': the segment of a
// dialog does not belong to the page.
await shows('start');

// The order counts. With changes still pending the way to /first would end in a question, and the
// spies are cleared last so that this navigation does not appear in the counts of the test.
beforeEach(async () => {
  changed = false;
  NavigationMgr.goTo('/first');
  await shows('first');
  vi.clearAllMocks();
});

// A veto left behind would stop the next test from reaching /first.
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

// The spy was cleared after the real start, so a call counted here would be a second one.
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
  // The query of the address and that of the data are merged, and the data wins: b=2 gives way to
  // b=3, while a=1 stays. The result travels beside the address, whose own query is empty.
  expect(rules.mock.lastCall?.[2].search).toBe('?a=1&b=3');
  expect(location.search).toBe('');
  window.scrollTo(0, 700);
  NavigationMgr.goTo('/detail');
  await shows('detail');
  expect(window.scrollY).toBe(0);
  // Without the tall content the page is too short for 700, so the place can only be restored once
  // the content is back.
  tall.remove();
  history.back();
  await shows('list');
  expect(rules.mock.lastCall?.[2].search).toBe('?a=1&b=3');
  // The page gets its content, and with it that place, only now.
  const breadcrumbs = document.createElement('div');
  breadcrumbs.style.height = '74px';
  NavigationMgr.pageContainer.append(breadcrumbs, tall);
  await vi.waitFor(() => expect(window.scrollY).toBe(700));
  // Those of the page before go a little later, which moves all that is below.
  await new Promise(requestAnimationFrame);
  breadcrumbs.remove();
  // Losing 74 pixels above could pull the position to 626. A few frames give such a shift the time
  // to show.
  for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
  expect(window.scrollY).toBe(700);
  history.forward();
  await shows('detail');
  tall.remove();
});

// Neither way may add an entry: the same link and the redirect both replace that of /second. With
// one more entry, a single Back would end on /second instead of /first.
test.each([
  ['somebody pressed the link to it again', 'second', () => NavigationMgr.goTo('/second')],
  ['its address had led on to another one', 'third', () => NavigationMgr.redirect('/third')],
])('Back leads away from a page also after %s', async (_what, shown, goOn) => {
  NavigationMgr.goTo('/second');
  await shows('second');
  goOn();
  await shows(shown);
  history.back();
  await shows('first');
});

// Both cases reject the same request for the menu item. Only the failure that says the item is
// gone leads home; a bad connection proves nothing about it, so the page stays.
test.each([
  ['no longer offers is left', { identifier: 40404 }, 'home'],
  ['cannot be asked about stays', { type: 'req-abort-bad-connection' }, 'first'],
])('a page that a changed menu %s', async (_what, failure, shown) => {
  we.getHomeLink = () => '/home';
  AuthMgr.setSessionInfo({ user: { id: 'u1' } });
  const ask = vi.spyOn(MenuApi.prototype, 'getMenuItem').mockRejectedValueOnce(failure);
  // The test page has no menu item of its own, and without one there would be nothing to ask the
  // menu about.
  Object.assign(NavigationMgr.page ?? {}, { menuItemID: 'm1', menuItemData: { level: 2 } });
  AuthMgr.emit('menuChanged', []);
  await vi.waitFor(() => expect(ask).toHaveBeenCalled());
  // In the second case the expected page is already open, so the next check would pass at once.
  // The pause gives a wrong departure time to happen.
  await calm();
  await shows(shown);
  AuthMgr.setSessionInfo(null);
});

test('Back from the groups, where they are a page, leads to the page before', async () => {
  FlagMgr.useDeployedFlags = false;
  FlagMgr.addUserFlag('MODERN_MY_GROUPS');
  NavigationMgr.goTo('/settings/groups');
  await shows('settings/groups');
  history.back();
  await shows('first');
  FlagMgr.reset();
});

// The browser clones the state of an entry and throws on a function. The rules must nevertheless
// get the very same callback, together with plain data such as the parent.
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
  // Also when it would have been the first one.
  const startFrame = vi.fn();
  // Set again so that the manager treats the next navigation as its first: the frame has to start
  // even if that page refuses to open.
  NavigationMgr.initialNavigationCallback = startFrame;
  const stop = NavigationMgr.on('onNavigate', navigated);
  NavigationMgr.goTo('/forbidden');
  await vi.waitFor(() => expect(rules).toHaveBeenCalled());
  await Promise.resolve();
  expect(NavigationMgr.page?.id).toBe('first');
  expect(navigated).not.toHaveBeenCalled();
  expect(startFrame).toHaveBeenCalledOnce();
  stop();
});

test.each(['code', 'data'])(
  'a page whose %s comes after another address was opened does not show',
  async (late) => {
    // With 'code' the rules wait before they hand over a page; with 'data' the page is handed over
    // and waits in beforeShow. It can be overtaken at either point, and both must notice.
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
    // The quick page is already there, so only a pause can reveal that the slow one pushes it
    // aside afterwards.
    await new Promise((done) => setTimeout(done, 20));
    expect(NavigationMgr.page?.id).toBe('quick');
    expect(location.pathname).toBe('/quick');
  },
);

test('on phones, a page whose code comes after one has gone on does not open', async () => {
  // The getter decides between desktop and phone behaviour. Clearing the spies does not undo this,
  // hence the explicit restore at the end.
  const isDesktop = vi.spyOn(NavigationMgr, 'useHistory', 'get').mockReturnValue(false);
  const code = Promise.withResolvers<void>();
  rules.mockImplementationOnce(async (path, load, data) => {
    await code.promise;
    await load(new TestPage(path), data, `/${path}`);
  });
  NavigationMgr.goTo('/slow');
  NavigationMgr.goTo('/quick');
  await shows('quick');
  code.resolve();
  await new Promise((done) => setTimeout(done, 20));
  expect(NavigationMgr.page?.id).toBe('quick');
  // Where the address still is.
  NavigationMgr.goTo('/first');
  await shows('first');
  // Only now do page and address both stand at /first again, which the desktop behaviour relies
  // on.
  isDesktop.mockRestore();
});

test('on phones, a page opened by a link may close before the one beneath it has come', async () => {
  const isDesktop = vi.spyOn(NavigationMgr, 'useHistory', 'get').mockReturnValue(false);
  NavigationMgr.page?.dispose?.();
  NavigationMgr.page = undefined;
  // The situation after a start by a link: one page lies on the manager's own stack, and there is
  // none beneath it yet.
  NavigationMgr.history = [new TestPage('linked')];
  const code = Promise.withResolvers<void>();
  rules.mockImplementationOnce(async (path, load, data) => {
    await code.promise;
    await load(new TestPage(path), data, `/${path}`);
  });
  NavigationMgr.goTo('/home');
  // The linked page closes while the code of the page beneath is still loading. That must not
  // count as having gone on elsewhere, or nothing would be left to show.
  NavigationMgr.history = [];
  code.resolve();
  await shows('home');
  // Where the address still is.
  NavigationMgr.goTo('/first');
  await shows('first');
  isDesktop.mockRestore();
});

test('a window whose code comes after another page was opened does not open', async () => {
  const code = Promise.withResolvers<string>();
  const open = vi.fn();
  // Begun on /first, but its code arrives only after /quick is open.
  const opening = openWhileHere(null, () => code.promise, open);
  NavigationMgr.goTo('/quick');
  await shows('quick');
  code.resolve('late');
  await opening;
  await openWhileHere(null, async () => 'in time', open);
  // Exactly one call: 'late' was dropped with its page, while the same helper still opens what
  // arrives in time.
  expect(open.mock.calls).toEqual([['in time']]);
});

// A link is stopped before or after its address shows, while Back has always moved the address
// already. Both have to end on /first when the user cancels.
test.each([
  ['a link', () => NavigationMgr.goTo('/second')],
  ['Back', () => history.back()],
])(
  'unsaved changes: %s asks once; keeping them keeps page and address, giving them up leads on',
  async (_way, leave) => {
    const { page } = NavigationMgr;
    const answer = async (button: string) => {
      const selector = `.dialog.confirm.show .${button}-button`;
      await vi.waitFor(() => expect(document.querySelector(selector)).not.toBeNull());
      document.querySelector<HTMLElement>(selector)?.click();
    };
    changed = true;
    leave();
    await answer('cancel');
    await vi.waitFor(() => {
      expect(location.pathname).toBe('/first');
      expect(Object.keys(openDialogs)).toEqual([]);
    });
    // A late step through the history could still change the address or bring a second question,
    // so both are checked again after a pause.
    await new Promise((done) => setTimeout(done, 300));
    expect(location.pathname).toBe('/first');
    expect(Object.keys(openDialogs)).toEqual([]);
    expect(NavigationMgr.page).toBe(page);
    NavigationMgr.goTo('/second');
    await answer('ok');
    await shows('second');
    // Agreeing once is enough, although the page still reports changes.
    expect(Object.keys(openDialogs)).toEqual([]);
  },
);

test('after Back, changes are kept at their place or given up for the page before', async () => {
  const { pageContainer } = NavigationMgr;
  // The padding belongs to the container, not to a page, so both pages are long enough to scroll.
  pageContainer.style.paddingBottom = '5000px';
  onTestFinished(() => {
    pageContainer.style.paddingBottom = '';
  });
  window.scrollTo(0, 1500);
  NavigationMgr.goTo('/form');
  await shows('form');
  window.scrollTo(0, 300);
  // The key identifies the entry itself. A new entry with the same path would satisfy a check of
  // the address, but would have lost the way forward and back.
  const { key } = browserHistory.location;
  const answer = async (button: string) => {
    history.back();
    const selector = `.dialog.confirm.show .${button}-button`;
    await vi.waitFor(() => expect(document.querySelector(selector)).not.toBeNull());
    document.querySelector<HTMLElement>(selector)?.click();
  };
  changed = true;
  await answer('cancel');
  await vi.waitFor(() => expect(browserHistory.location.key).toBe(key));
  await calm();
  await vi.waitFor(() => expect([location.pathname, window.scrollY]).toEqual(['/form', 300]));
  await answer('ok');
  await shows('first');
  // The page before gets the place that was stored with its entry when the link was followed, not
  // the 300 of the form.
  await vi.waitFor(() => expect(window.scrollY).toBe(1500));
});

test('Back closes an open window, one that asks first stays, and what the page wrote meanwhile stands', async () => {
  const navigation = getNavigationAdapter();
  // This window takes itself away when told to close. The other one only counts the request and
  // stays, as a form with a question would.
  const open = { kind: 'window', _onClose: vi.fn(() => navigation.removeFromHistory(open)) };
  const asking = { kind: 'window', _onClose: vi.fn() };
  navigation.pushToHistory(asking);
  navigation.pushToHistory(open);
  history.back();
  await vi.waitFor(() => expect(open._onClose).toHaveBeenCalledOnce());
  // Back removes the entry of the window, which is still open when its closing time is over, so
  // the entry is made again. The second round shows that the new entry works like the first.
  for (const press of [1, 2]) {
    history.back();
    await vi.waitFor(() => expect(asking._onClose).toHaveBeenCalledTimes(press));
    await vi.waitFor(() => expect(browserHistory.location.state?.layers).toBe(1));
  }
  NavigationMgr.showAddress('/first?part=2', { replace: true });
  // The new query was written to the entry of the window. Closing it steps back to the entry of
  // the page, which still has the old address, so the query must be carried over.
  navigation.removeFromHistory(asking);
  await vi.waitFor(() => expect(browserHistory.location.state?.layers).toBeUndefined());
  await calm();
  expect(location.search).toBe('?part=2');
  expect(rules).not.toHaveBeenCalled();
});

test('Back closes the open dialog and nothing else', async () => {
  const { Dialog } = await import('@/design/legacy/Dialog');
  const answer = vi.fn();
  new Dialog({ content: 'Done.' }, answer);
  await vi.waitFor(() => expect(location.pathname).toBe('/first/alert-dialog'));
  history.back();
  // An alert has a single callback, so Back counts as its answer.
  await vi.waitFor(() => expect(answer).toHaveBeenCalled());
  expect(rules).not.toHaveBeenCalled();
  // An address that names a dialog which is not there steps back by itself.
  const paths: string[] = [];
  const stop = NavigationMgr.onLocationChange(({ pathname }) => paths.push(pathname));
  history.forward();
  await vi.waitFor(() => expect(paths).toEqual(['/first/alert-dialog']));
  await vi.waitFor(() => expect(location.pathname).toBe('/first'));
  stop();
});

/** Opens a question; the result tells its answer, and `dialogs` what is asked at the moment. */
async function ask(content: string, options: DialogOptions = {}): Promise<boolean> {
  const { Dialog } = await import('@/design/legacy/Dialog');
  // The first callback means yes, the second no. Back counts as no, unless the question accepts
  // only its buttons.
  return new Promise((answer) => {
    const question = { type: 'confirm', content, noAnimations: true, ...options } as const;
    new Dialog(
      question,
      () => answer(true),
      () => answer(false),
    );
  });
}
const asked = () => Object.values(openDialogs).map(({ options }) => options.content);
const agree = () => Object.values(openDialogs).at(-1)?._positive();
/**
 * Path and questions are compared in one go, so they must match at the same moment. Two separate
 * waits could each pass at a different time.
 */
const standsAt = (pathname: string, ...questions: string[]) =>
  vi.waitFor(() => expect([location.pathname, ...asked()]).toEqual([pathname, ...questions]));
/** Late steps through the history would show by now. */
const calm = () => new Promise((done) => setTimeout(done, 60));

// The entry of the first question is left by a step back, just as the second one opens. Taken for
// the user's Back, that step would answer 'Really?' with no.
test('questions that follow each other at once are each answered by the user', async () => {
  const answers = ask('Delete?').then(async (first) => [first, await ask('Really?')]);
  await standsAt('/first/confirm-dialog', 'Delete?');
  agree();
  await calm();
  await standsAt('/first/confirm-dialog', 'Really?');
  agree();
  expect(await answers).toEqual([true, true]);
  await standsAt('/first');
});

test('a question above a dialog without an address waits for its answer', async () => {
  void ask('Offer', { skipNavigation: true });
  const answer = ask('Sure?');
  await calm();
  // Two questions are open but only one is named: the offer keeps out of the address. Back must
  // therefore answer 'Sure?' and leave the offer standing.
  await standsAt('/first/confirm-dialog', 'Offer', 'Sure?');
  history.back();
  expect(await answer).toBe(false);
  agree();
  await calm();
  await standsAt('/first');
});

test('dialogs that close together take their entries along before the next page opens', async () => {
  void ask('One');
  void ask('Two');
  await standsAt('/first/confirm-dialog/confirm-dialog', 'One', 'Two');
  NavigationMgr.hideAllDialogs();
  // Called while two entries still lie above the page. From /second one Back has to reach /first
  // itself, not /first/confirm-dialog.
  NavigationMgr.goTo('/second');
  await shows('second');
  history.back();
  await shows('first');
  await standsAt('/first');
});

test('neither Back nor another page answers a question that only its buttons answer', async () => {
  const answer = ask('Terms', { submitByButton: true });
  await standsAt('/first/confirm-dialog', 'Terms');
  // Each Back takes the entry away, and it has to return because the question is still open. The
  // second press proves that the restored entry holds as well.
  for (const _press of [1, 2]) {
    history.back();
    await calm();
    await standsAt('/first/confirm-dialog', 'Terms');
  }
  NavigationMgr.goTo('/second');
  await shows('second');
  // The page beneath has changed, so the same question now stands in the address of the new page.
  await standsAt('/second/confirm-dialog', 'Terms');
  agree();
  expect(await answer).toBe(true);
  await standsAt('/second');
  history.back();
  await shows('first');
});

// At once, the link is followed from within the answer, before the dialog has given up its entry.
// A moment later, the step back may already be on its way and must not undo the new page.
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

/** A page with a query, and what is told of its changes. */
async function openList(search: string) {
  NavigationMgr.goTo('/list', { search });
  await shows('list');
  const told = vi.fn();
  // The subscription returns its own removal, which runs when the test ends, even a failed one. It
  // begins after the list has opened, so only later changes are counted.
  onTestFinished(NavigationMgr.on('onUpdateQueryString', told));
  return { page: NavigationMgr.page, told };
}

test('dropping a parameter tells the new query and keeps the page', async () => {
  const { page, told } = await openList('?hint=1&tab=2');
  NavigationMgr.removeURLSearchParameter('hint');
  // Told without waiting: the query is rewritten in place, and no page is loaded for it.
  expect(told).toHaveBeenLastCalledWith('?tab=2');
  expect(browserHistory.location.state?.search).toBe('?tab=2');
  expect(NavigationMgr.page).toBe(page);
});

test('other words to look for on the page that is open are told, also on the way back', async () => {
  const { page, told } = await openList('?search=pump');
  NavigationMgr.goTo('/list', { search: '?search=valve' });
  expect(told.mock.calls).toEqual([['?search=valve']]);
  // A place on the page brings no query, which must not be read as a search for nothing.
  NavigationMgr.goTo('/list#parts');
  expect(told).toHaveBeenCalledTimes(1);
  // The list now has three entries: pump, valve and #parts. Two steps back skip valve and land on
  // pump.
  history.go(-2);
  await vi.waitFor(() => expect(told).toHaveBeenLastCalledWith('?search=pump'));
  expect(NavigationMgr.page).toBe(page);
});

test('the title shows each character as it is, and the name of the app once', () => {
  const title = (text: string) => NavigationMgr.getTitle({ title: text });
  const appTitle = title('');
  expect(title(appTitle)).toBe(appTitle);
  // The text between < and > looks like a tag. Were it stripped as markup, 'b & c' would be
  // missing; only the outer spaces may go.
  NavigationMgr.updateTitle({ title: ' a < b & c > d < e ' });
  expect(document.title).toBe(`a < b & c > d < e - ${appTitle}`);
});

test('the bar with the actions of a page waits for one whose code comes late', async () => {
  const late = Promise.withResolvers<() => string>();
  const Action = onDemand(() => late.promise);
  // The bar has its elements from the start, but nothing visible until the action arrives, so the
  // check has to go by content and not by the presence of children.
  const bar = createElement(
    'div',
    { id: 'contextual-action-toolbar' },
    createElement('div', null, createElement(Action)),
  );
  NavigationMgr.insertContextualToolbar(bar);
  const { classList } = document.documentElement;
  await vi.waitFor(() => expect(classList.contains('with-contextual-toolbar')).toBe(false));
  late.resolve(() => 'Create post');
  const container = document.querySelector('.contextual-toolbar-container');
  await vi.waitFor(() => expect(container?.checkVisibility()).toBe(true));
  expect(classList.contains('with-contextual-toolbar')).toBe(true);
  // Its buttons go with their page; the next one begins where the last one stood.
  const show = vi.fn(async () => expect(container?.checkVisibility()).toBe(false));
  // The container is checked from within show, the moment between two pages: the old buttons are
  // hidden while the room for the bar is kept.
  await NavigationMgr._load({ show });
  expect(show).toHaveBeenCalled();
  expect(classList.contains('with-contextual-toolbar')).toBe(true);
  NavigationMgr.removeContextualToolbar();
  expect(container?.checkVisibility()).toBe(false);
});
