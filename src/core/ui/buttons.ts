/*
 * Puts buttons into a waiting state and back, and switches others on and off by what has been
 * typed. The waiting state is kept on the button itself: one attribute holds its former content,
 * another the number under which the spinner's loader stands in a map shared by the module.
 * Restoring reads both, so neither may be removed before. The loader's code comes on demand, so a
 * spinner can be ready later than the work it stands for.
 */
import { App } from '../app';
import { load } from '../on-demand';
import { debounce } from '../util/common';

export interface SpinnerOptions {
  color?: string;
  width?: number;
  radius?: number;
  length?: number;
  lines?: number;
}

const SPINNER_ID = 'data-spinner-id';
const NORMAL_TEXT = 'data-normal-text';
const INPUT_DELAY = 200;

const spinners = new Map<string, { hide(): void }>();
let nextSpinnerId = 0;

/**
 * Shows that a button's work is under way: disabled, with a text (markup) and a spinner in place of its
 * content. Answers null when nothing was done.
 */
export function setBtnLoading<Button extends HTMLElement>(
  button: Button | null | undefined,
  loading: unknown = true,
  text?: string | null,
  spinner?: SpinnerOptions | boolean | null,
): Button | null {
  if (!button) return null;
  if (loading === false) {
    restore(button);
    return button;
  }
  if (button.getAttribute('disabled')) return null;
  button.setAttribute('disabled', 'disabled');
  button.setAttribute(NORMAL_TEXT, button.innerHTML);
  button.innerHTML = text ?? '';
  if (spinner) void showSpinner(button, !text, spinner === true ? {} : spinner);
  return button;
}

async function showSpinner(button: HTMLElement, alone: boolean, options: SpinnerOptions): Promise<void> {
  const id = String(nextSpinnerId++);
  button.setAttribute(SPINNER_ID, id);
  const { Loader } = await load('loader');
  // During the wait the button may have been restored, or restored and set loading anew. Either
  // way the attribute no longer holds this number, and a spinner drawn now would not be found by
  // restore.
  if (button.getAttribute(SPINNER_ID) !== id) return;
  const { width, radius, length, lines } = options;
  const color = options.color || getComputedStyle(button).color;
  // The style sheet's animation blurs spinners inside dialogs.
  const isPlain = (!App.isMobile || App.isAndroid) && button.closest('.dialog') !== null;
  const loader = new Loader(
    { parent: button, cssClass: alone ? 'alone' : '' },
    { color, width, radius, length, lines, ...(isPlain && { useCssAnimations: false, hwaccel: false }) },
  );
  if (loader.wrapper) button.prepend(loader.wrapper);
  spinners.set(id, loader);
}

function restore(button: HTMLElement): void {
  const id = button.getAttribute(SPINNER_ID) ?? '';
  const normalText = button.getAttribute(NORMAL_TEXT);
  spinners.get(id)?.hide();
  spinners.delete(id);
  button.removeAttribute('disabled');
  button.removeAttribute(SPINNER_ID);
  if (!normalText) return;
  button.innerHTML = normalText;
  button.removeAttribute(NORMAL_TEXT);
}

/** Enables a button while what has been typed satisfies the predicate. */
export function checkBtnStateOnInput(
  input: HTMLElement | null | undefined,
  button: HTMLElement | null | undefined,
  predicate: () => boolean,
): void {
  if (!input || !button || typeof predicate !== 'function') return;
  button.setAttribute('disabled', 'true');
  // Both events share one debounced function, and with it one delay.
  const check = debounce(() => checkBtnState(button, predicate), INPUT_DELAY);
  for (const type of ['input', 'keyup']) input.addEventListener(type, () => check());
}

export function checkBtnState(button: HTMLElement, predicate: () => boolean): void {
  // An attribute that is already there is not written again, so the value setBtnLoading gives it
  // stays.
  if (predicate()) button.removeAttribute('disabled');
  else if (!button.hasAttribute('disabled')) button.setAttribute('disabled', 'true');
}
