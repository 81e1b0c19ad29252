/*
 * Checks the busy state of buttons, the notices for failed requests and uploads, the focus
 * handling and the marking of wrong fields, through the DOM they leave behind. The modules that
 * come on demand are replaced before each test, so a notice ends up in `showGrowl` and a spinner
 * is a `Loader`. Both arrive through promises: a test has to let a turn of the event loop pass
 * before it reads the result. The mocks, the document and the platform are shared, which is why
 * the hooks reset them around each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { we } from '../device';
import { i18n } from '../i18n';
import { provideOnDemand } from '../on-demand';
import { checkBtnStateOnInput, setBtnLoading } from './buttons';
import * as forms from './forms';
import { getFlagElementClasses } from './script-forms';
import { defaultOnUploadError } from './upload-errors';

const showGrowl = vi.fn();
const hide = vi.fn();

class Loader {
  wrapper = document.createElement('i');
  /**
   * One mock for all instances: a test can count the calls without getting hold of the spinner
   * that the button has made.
   */
  hide = hide;
  constructor(
    public options: { cssClass: string },
    public spinOptions: object,
  ) {
    // An empty `cssClass` still writes the attribute, hence the `<i class="">` that the busy
    // button is expected to hold.
    this.wrapper.className = options.cssClass;
  }
}

beforeEach(() => {
  provideOnDemand({ growl: async () => ({ showGrowl }), loader: async () => ({ Loader }) } as never);
  i18n.set('error.FileUpload.possibly-too-big', 'Over {0}');
  i18n.set('error.FileUpload.MalwareFoundException', 'Malware');
  // Error 50000, used further down, gets no text here, and its notice is expected to be
  // `unknown-error`.
  for (const reason of ['too-big', 'InvalidParameterException', 'api.40300']) {
    i18n.set(`error.${reason}`, reason);
  }
  document.body.innerHTML = '<button><b>Save</b></button><input>';
});

afterEach(() => {
  vi.clearAllMocks();
  vi.useRealTimers();
  we.platform = 'web';
});

const button = () => document.querySelector('button') as HTMLButtonElement;
const input = () => document.querySelector('input') as HTMLInputElement;

test('a busy button shows its text and spinner once, and its content afterwards', async () => {
  expect(setBtnLoading(button(), true, 'Saving', true)).toBe(button());
  // The second call finds the button busy and answers null. It must neither replace "Saving" nor
  // add another spinner.
  expect(setBtnLoading(button())).toBeNull();
  await vi.waitFor(() => expect(button().innerHTML).toBe('<i class=""></i>Saving'));
  setBtnLoading(button(), false);
  // Comparing the outer markup also proves that no class or `disabled` attribute stays behind on
  // the button.
  expect(button().outerHTML).toBe('<button><b>Save</b></button>');
  expect(hide).toHaveBeenCalledOnce();
});

test('a spinner that arrives after the work has ended does not show', async () => {
  setBtnLoading(button(), true, null, {});
  setBtnLoading(button(), false);
  // A timer runs after the promises that are already settled, so a late spinner would have been
  // inserted by now.
  await new Promise((done) => setTimeout(done));
  expect(button().outerHTML).toBe('<button><b>Save</b></button>');
});

const record = { type: 'other' };
// Second column: the one notice expected, where undefined means none. Texts and unknown records
// pass through as they are, malware is translated, and an abort by the user or a null error stays
// silent.
test.each<[unknown, unknown]>([
  ['A text', 'A text'],
  [record, record],
  [{ type: 'MalwareFoundException' }, 'Malware'],
  [{ type: 'req-abort-by-user' }, undefined],
  [null, undefined],
])('the error %j shows %j', async (error, notice) => {
  forms.defaultOnError(error);
  await new Promise((done) => setTimeout(done));
  // Comparing the whole list of calls fails on a second notice as well as on a wrong one.
  expect(showGrowl.mock.calls).toEqual(notice ? [[notice]] : []);
});

const offline = { type: 'req-abort-server-down' };
const tooLarge = { type: 'other', identifier: 40003 };
const forbidden = { type: 'ForbiddenException', identifier: 40300 };
// The identifier decides between rows of the same type: "other" with 40003 is shown as it came,
// while "other" without one leads to the guess that the file is too big. That text is "Over {0}"
// with the limit filled in.
test.each<[unknown, unknown]>([
  [{ message: 'A' }, { message: 'A' }],
  [offline, offline],
  [tooLarge, tooLarge],
  [forbidden, forbidden],
  [{ type: 'too-big' }, { type: 'too-big' }],
  [{ type: 'InternalServerErrorException', identifier: 50000 }, { type: 'unknown-error' }],
  [{ type: 'InvalidParameterException', identifier: 4003 }, 'Over 25.0 MB'],
  [{ type: 'req-abort-by-user' }, undefined],
  [{ type: 'medialibrary-register' }, undefined],
  [{ type: 'other' }, 'Over 25.0 MB'],
])('the failed upload %j shows %j', async (error, notice) => {
  defaultOnUploadError(error);
  await new Promise((done) => setTimeout(done));
  expect(showGrowl.mock.calls).toEqual(notice ? [[notice]] : []);
});

test('a button waits until what has been typed is enough', () => {
  vi.useFakeTimers();
  // The check runs once at the start, so an empty field disables the button before anybody types.
  checkBtnStateOnInput(input(), button(), () => input().value !== '');
  expect(button().disabled).toBe(true);
  for (const [value, disabled] of [
    ['a', false],
    ['', true],
  ] as const) {
    input().value = value;
    // Setting `value` from a script fires no event, so it has to be sent by hand.
    input().dispatchEvent(new Event('input'));
    // Right after the event the old state must still hold. For "a" the button stays disabled here
    // and is enabled once the 200 ms have passed.
    expect(button().disabled).toBe(!disabled);
    vi.advanceTimersByTime(200);
    expect(button().disabled).toBe(disabled);
  }
});

test('on iOS another field holds the keyboard open until the target takes over', () => {
  vi.useFakeTimers();
  we.platform = 'ios';
  // Passes the function, not the element: `delayedFocus` calls it only when the timer fires, so
  // the target may appear in the meantime.
  forms.delayedFocus(input, 100);
  expect(document.activeElement).toBe(document.body.lastElementChild);
  expect(document.activeElement).not.toBe(input());
  vi.advanceTimersByTime(100);
  expect(document.activeElement).toBe(input());
  // The helper field is removed after the target has the focus. Left behind, it would be counted
  // here as a second input.
  expect(document.querySelectorAll('input')).toHaveLength(1);
  forms.blur();
  expect(document.activeElement).toBe(document.body);
});

test('flags follow the region', () => {
  // Austria gets a flag of its own by region, but `en_GB` falls under "en", and an empty locale
  // yields no classes.
  expect(['de_AT', 'en_GB', ''].map(getFlagElementClasses)).toEqual([
    'lang lang-at',
    'lang lang-en',
    undefined,
  ]);
});

test('a wrong field stays marked until somebody changes it, and none inside of a text is', () => {
  document.body.innerHTML = '<p><input></p><p contenteditable><input></p>';
  const groups = document.querySelectorAll('p');
  const fields = [...document.querySelectorAll('input')];
  const marked = () => fields.map(({ ariaInvalid }) => ariaInvalid);
  for (const group of groups) forms.highlight(group);
  // `highlight` gets the paragraph and looks for the field inside. The second one is editable
  // text, where the attribute would be saved along with the content, so it stays unmarked.
  expect(marked()).toEqual(['true', null]);
  fields[0]?.dispatchEvent(new Event('input'));
  expect(marked()).toEqual([null, null]);
});
