/*
 * Opens dialogs in a real browser page and checks what they answer, where the focus goes, how they
 * hold the page beneath and what they tell the navigation. `open` gives a dialog two callbacks
 * that write into the shared list `answers`, from which a test reads which of them ran and how
 * often; `press` imitates a mouse button going down on the dialog's widget. The list is emptied
 * before a test, and dialogs and page content are removed after it, as later tests count on ids
 * that begin at 0. Tests that change `we` or the navigation put the old values back themselves.
 */
import { createElement } from 'react';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { render } from 'vitest-browser-react';
import '@/auth/session/AuthMgr';
import { Deferred } from '@/core/deferred';
import { we } from '@/core/device';
import { FocusMgr } from '@/core/focus';
import { renderInto } from '@/core/react/render';
import { tryReach } from '@/core/registry';
import { notePresses } from '@/core/ui/lastPress';
import { ModalDialog } from '@/design/system';
import { Dialog, type DialogOptions } from './Dialog';
import { ModalCounter, openDialogs } from './openDialogs';

const answers: string[] = [];
/**
 * The given options come last, so a test can override the defaults, as the one about the
 * navigation does with `skipNavigation`.
 */
const open = (options: DialogOptions = {}) =>
  new Dialog(
    { noAnimations: true, content: 'Text', skipNavigation: true, ...options },
    () => answers.push('positive'),
    () => answers.push('negative'),
  );
/**
 * Answers false when a listener has prevented the browser's own reaction. The position matters,
 * since a press near the right edge may be meant for the scrollbar.
 */
const press = (dialog: Dialog, clientX = 10) =>
  dialog.widget?.dispatchEvent(new MouseEvent('mousedown', { bubbles: true, cancelable: true, clientX }));

beforeEach(() => {
  // Emptied in place, because the callbacks of `open` write into this very list.
  answers.length = 0;
});
afterEach(() => {
  // `Object.values` takes a snapshot, so entries may disappear while the loop runs. Reversed, it
  // closes the dialogs listed last first.
  for (const dialog of Object.values(openDialogs).reverse()) dialog.hide();
  document.body.replaceChildren();
});

// Without further options a plain dialog takes dismissal as consent, while a question or a list
// takes it as refusal. The two options turn that round.
test.each<[DialogOptions, string]>([
  [{}, 'positive'],
  [{ negativeOnDismiss: true }, 'negative'],
  [{ type: 'confirm' }, 'negative'],
  [{ type: 'confirm', positiveOnDismiss: true }, 'positive'],
  [{ type: 'select', items: [{ id: 'a', text: 'A' }] }, 'negative'],
])('a dismissed dialog %o answers %s once', (options, answer) => {
  const dialog = open(options);
  press(dialog);
  // The press has already closed the dialog and given the answer; hiding it again must not add a
  // second one.
  dialog.hide();
  expect(answers).toEqual([answer]);
  expect(document.querySelector('.dialog')).toBeNull();
});

test.each<[string, DialogOptions, number]>([
  ['the scrollbar', {}, window.outerWidth - 20],
  ['a dialog that only its buttons close', { submitByButton: true }, 10],
  ['a dialog that stays open', { preventHide: true }, 10],
])('a press beside %s closes nothing', (_, options, clientX) => {
  press(open(options), clientX);
  expect(answers).toEqual([]);
});

test('the device asks a question of mere text; what is more stands in the page', async () => {
  // Returning false plays a person who declines. Headline and text arrive as one message with an
  // empty line between them, and the markup for a line break becomes a real one.
  const confirm = vi.spyOn(window, 'confirm').mockReturnValue(false);
  const dialog = open({ type: 'confirm', nativeUI: true, headline: 'Leave?', content: 'All<br/>of it' });
  expect(confirm).toHaveBeenCalledExactlyOnceWith('Leave?\n\nAll\nof it');
  await vi.waitFor(() => expect(answers).toEqual(['negative']));
  expect(dialog.widget).toBeNull();
  const content = document.createElement('p');
  // The same option is set, but an element cannot be handed to the device's question, so the
  // content has to be found in the page.
  open({ nativeUI: true, content });
  expect(content.isConnected).toBe(true);
});

test('the focus begins in what components draw into a dialog, before its buttons', async () => {
  const content = document.createElement('div');
  open({ type: 'confirm', content });
  // Drawn only after the dialog has opened, so the field may not exist yet when the dialog first
  // looks for something to focus.
  void renderInto(content, createElement('input'));
  await vi.waitFor(() => expect(document.activeElement?.localName).toBe('input'));
});

test('Escape closes the top-most dialog alone, and the focus goes back step by step', async () => {
  const opener = document.body.appendChild(document.createElement('button'));
  opener.focus();
  const first = open({ type: 'confirm' });
  const second = open({ type: 'confirm' });
  // The second dialog remembers the first one's button and the first remembers the opener, so two
  // presses of Escape lead back along that chain.
  expect([first.id, second.id]).toEqual([0, 1]);
  await userEvent.keyboard('{Escape}');
  expect(Object.values(openDialogs)).toEqual([first]);
  expect(first.cancelButton).toBe(document.activeElement);
  await userEvent.keyboard('{Escape}');
  expect(document.activeElement).toBe(opener);
});

// The number is how many dialogs remain. An expanded button alone does not keep Escape from the
// dialog; one that announces a list does, as the key then belongs to the list.
test.each([
  ['a part of the dialog that is unfolded', '', 0],
  ['an open list', 'aria-haspopup="listbox"', 1],
])('Escape on the button of %s', async (_, attributes, remaining) => {
  open({ type: 'confirm', content: `<button aria-expanded="true" ${attributes}>Shown as</button>` });
  await userEvent.keyboard('{Escape}');
  expect(Object.keys(openDialogs)).toHaveLength(remaining);
});

test('Escape that gives up a word of an input method leaves the dialog open', async () => {
  const dialog = open({ type: 'confirm', content: '<input>' });
  // Browsers report the key code 229 for keys that an input method handles itself. The check waits
  // for a frame, so that a dialog closing with a delay would be noticed.
  const press = new KeyboardEvent('keydown', { key: 'Escape', keyCode: 229, bubbles: true });
  dialog.widget?.querySelector('input')?.dispatchEvent(press);
  // A field has the key first.
  await new Promise(requestAnimationFrame);
  expect(Object.values(openDialogs)).toEqual([dialog]);
});

test('a keyboard at a phone closes dialogs by Escape, too', async () => {
  const { mobile, touch } = we;
  Object.assign(we, { mobile: true, touch: true });
  open({ type: 'select', items: [{ id: 'a', text: 'A' }] });
  // Put back before the key is pressed: the dialog has to listen for Escape because of what held
  // when it was opened.
  Object.assign(we, { mobile, touch });
  await userEvent.keyboard('{Escape}');
  expect(answers).toEqual(['negative']);
});

test('Escape in a dialog leaves the layer beneath it open', async () => {
  const onCancel = vi.fn();
  const question = { title: 'Delete?', confirmButtonText: 'Yes', cancelButtonText: 'No' };
  await render(createElement(ModalDialog, { ...question, isOpen: true, onCancel }));
  // Waits until the lower layer reports that it is open, so that the question is certain to come
  // on top of it.
  await expect.element(page.getByRole('dialog')).toHaveAttribute('data-status', 'open');
  open({ type: 'confirm' });
  await userEvent.keyboard('{Escape}');
  expect([answers, onCancel.mock.calls]).toEqual([['negative'], []]);
  // The question is gone, but the layer beneath still holds the page. Only the second Escape may
  // reach `onCancel`.
  expect(document.documentElement.style.overflow).toBe('hidden');
  await userEvent.keyboard('{Escape}');
  expect(onCancel).toHaveBeenCalledOnce();
});

test('a double click does not answer the question that it opens', async () => {
  notePresses();
  const opener = document.body.appendChild(document.createElement('button'));
  // The button fills the window, so the second click lands where the question has just appeared.
  // Taken as a press beside it, that click would answer "negative".
  opener.style.cssText = 'position: fixed; inset: 0; width: 100%';
  opener.onclick = () => open({ type: 'confirm' });
  await page.elementLocator(opener).dblClick({ position: { x: 60, y: 60 } });
  await expect.element(page.getByRole('dialog')).toBeVisible();
  expect(answers).toEqual([]);
});

test('a question takes the keyboard from a text whose frame keeps it, and gives it back where the text stood', async () => {
  document.body.innerHTML = '<div style="height: 100px; overflow: auto"><iframe height="900"></iframe></div>';
  const frame = document.querySelector('iframe') as HTMLIFrameElement;
  frame.focus();
  const dialog = open({ type: 'confirm' });
  // The frame takes the keyboard back after the dialog has opened, and the dialog has to win it
  // again.
  frame.contentWindow?.focus();
  await vi.waitFor(() => expect(document.activeElement).toBe(dialog.cancelButton));
  const scroller = frame.parentElement as HTMLElement;
  // Scrolled while the question is open. Focusing an element normally scrolls it into view, so
  // giving the focus back must not move the box away from 300.
  scroller.scrollTop = 300;
  dialog.hide();
  expect([document.activeElement, scroller.scrollTop]).toEqual([frame, 300]);
});

test('a dialog that nobody opened from a button leaves the keyboard where it was', async () => {
  document.body.innerHTML = '<a href="#content">Skip</a>';
  open().hide();
  // A focus that is moved with a delay would escape a check made at once. The link is there as
  // something that could wrongly receive it.
  await new Promise((done) => setTimeout(done));
  expect(document.activeElement).toBe(document.body);
});

test('a dialog that removes what opened it leads on beside that', async () => {
  document.body.innerHTML = '<ul><li><button>a</button></li><li><button>b</button></li></ul>';
  const [kept, opener] = document.querySelectorAll('button');
  opener?.focus();
  open({ type: 'confirm' }).hide();
  expect(document.activeElement).toBe(opener);
  // The focus starts on the button that cancels, so Tab leads to the one that agrees. Its callback
  // removes the opener along with its list item, which leaves the other button as the nearest
  // place to go on.
  open({ type: 'confirm', noAnimations: false, positive: () => opener?.parentElement?.remove() });
  await userEvent.keyboard('{Tab}{Enter}');
  await vi.waitFor(() => expect(document.activeElement).toBe(kept));
});

test.each([
  ['client', false, 0],
  ['admin', false, 1],
  ['admin', true, 0],
])(
  'Enter in a field of the %s (button disabled: %s) answers %i times',
  async (component, disabled, times) => {
    we.component = component;
    const dialog = open({ type: 'confirm', content: '<input>' });
    if (disabled) dialog.disableOkButton();
    await userEvent.keyboard('{Enter}');
    await new Promise(requestAnimationFrame);
    // Reset before the check, so that a failure does not leave the following tests with another
    // component.
    we.component = 'client';
    expect(answers).toHaveLength(times);
  },
);

test('the page is held until the last dialog closes, in whatever order they close', () => {
  const first = open();
  const second = open();
  first.hide();
  expect(document.documentElement.style.overflow).toBe('hidden');
  const third = open();
  // The id is not the number of open dialogs: that is 1 here, an id which the second dialog still
  // has.
  expect(third.id).toBe(2);
  expect(ModalCounter.totalDialogCount).toBe(2);
  second.hide();
  third.hide();
  expect(document.documentElement.style.overflow).toBe('');
  // True means that no listener prevented the event: with the last dialog closed, the wheel
  // belongs to the page again.
  expect(window.dispatchEvent(new WheelEvent('wheel', { cancelable: true }))).toBe(true);
});

test('the wheel scrolls the dialog and the lists that open from it, never the page', () => {
  const list = document.createElement('div');
  list.style.cssText = 'height: 50px; overflow: auto';
  const item = list.appendChild(document.createElement('p'));
  item.style.height = '200px';
  // True if the wheel may do its work, false if it was stopped. Events made by scripts scroll
  // nothing, so the list stays at its top throughout: it has room downwards, but upwards the
  // movement would pass to the page.
  const scrolls = (target?: Element | null, deltaY = 10) =>
    target?.dispatchEvent(new WheelEvent('wheel', { bubbles: true, cancelable: true, deltaY }));
  const dialog = open();
  document.body.append(list);
  expect([scrolls(dialog.widget), scrolls(item), scrolls(item, -10)]).toEqual([false, true, false]);
  // The same list within the dialog must give the same answers as beside it.
  dialog._contentEl?.append(list);
  expect([scrolls(item), scrolls(item, -10)]).toEqual([true, false]);
});

test('a press beside a dialog that stays open leaves the focus where Escape is heard', () => {
  // False shows that the browser's reaction to the press, which would move the focus away, was
  // prevented.
  expect(press(open({ preventHide: true }))).toBe(false);
});

test('an item of a list answers with its id, once for each press, unless it is disabled', async () => {
  const chosen = vi.fn();
  const onclick = vi.fn();
  const items = [
    { id: 'a', text: 'A', classes: ['disabled'] },
    { id: 'b', text: 'B', onclick },
    { text: 'without id' },
  ];
  FocusMgr.setupGlobalListeners();
  const options = {
    type: 'select',
    items,
    autoHide: false,
    skipNavigation: true,
    noAnimations: true,
  } as const;
  // Built without `open`, because this test needs the arguments of the callback. As `autoHide` is
  // off, the dialog survives the first choice and can be pressed again.
  const dialog = new Dialog({ ...options, items }, chosen);
  const [disabled, free, ...others] = dialog.widget?.querySelectorAll<HTMLElement>('.item') ?? [];
  disabled?.click();
  expect(chosen).not.toHaveBeenCalled();
  free?.click();
  expect(chosen).toHaveBeenCalledExactlyOnceWith(expect.any(Event), 'b');
  // The entry without an id gets no element that could be chosen.
  expect(others).toEqual([]);
  disabled?.focus();
  // The arrow leads from the disabled item to the free one. A total of two calls shows that Enter
  // counts once, and not again as a click.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(chosen).toHaveBeenCalledTimes(2);
  expect(onclick).toHaveBeenCalledTimes(2);
});

test('promised content brings the buttons with it; content that fails takes the dialog away', async () => {
  const content = new Deferred<[string]>();
  const dialog = open({ content: content as unknown as PromiseLike<string> });
  expect(dialog.okButton).toBeNull();
  expect(dialog.widget?.querySelector('.loader-wrapper')).not.toBeNull();
  content.resolve('<b>There</b>');
  // Checked without waiting: the content and the focused button must be there as soon as the
  // promise is resolved.
  expect(dialog._contentEl?.textContent).toBe('There');
  expect(dialog.okButton).toBe(document.activeElement);

  const failing = open({ content: Promise.reject(new Error('offline')) });
  await vi.waitFor(() => expect(failing.widget?.isConnected).toBe(false));
  // Content that cannot be loaded is no decision, so neither callback may run.
  expect(answers).toEqual([]);
});

test('the navigation hears once that a dialog has opened, and once that it has closed', () => {
  const NavigationMgr = { followLayers: vi.fn() };
  const scope = window as unknown as { NavigationMgr?: unknown };
  const original = tryReach('NavigationMgr');
  scope.NavigationMgr = NavigationMgr;
  const dialog = open({ type: 'confirm', skipNavigation: false });
  expect(NavigationMgr.followLayers).toHaveBeenCalledOnce();
  dialog.hide();
  dialog.hide();
  // One call for opening and one for closing; the second `hide` finds nothing left to report.
  expect(NavigationMgr.followLayers).toHaveBeenCalledTimes(2);
  scope.NavigationMgr = original;
});

test('iOS fields that were disabled before stay so', () => {
  const platform = we.platform;
  we.platform = 'ios';
  document.body.innerHTML = '<input><input disabled>';
  const fields = [...document.querySelectorAll('input')];
  const dialog = open();
  // While the dialog is open both fields are disabled. Closing may enable only the first, so the
  // dialog has to remember which ones it disabled itself.
  expect(fields.map((field) => field.disabled)).toEqual([true, true]);
  dialog.hide();
  expect(fields.map((field) => field.disabled)).toEqual([false, true]);
  we.platform = platform;
});
