import { App } from '../app';
import { i18n } from '../i18n';
import { load } from '../on-demand';
import { AnalyticsMgr, type TrackingEvent } from '../tracking';
import { formatBytes, getMaxFileUploadSize } from '../util/bytes';
import { copy, debounce } from '../util/common';
import { DomUtil } from '../util/dom';

export interface SpinnerOptions {
  color?: string;
  width?: number;
  radius?: number;
  length?: number;
  lines?: number;
}

export interface TrackingOptions {
  trackingEvent?: TrackingEvent;
  trackingData?: Record<string, unknown>;
}

const SPINNER_ID = 'data-spinner-id';
const NORMAL_TEXT = 'data-normal-text';
const INPUT_DELAY = 200;
/** Failed uploads whose own message tells more than the size limit. */
const TELLING_UPLOAD_ERRORS = ['req-abort-bad-connection', 'req-abort-server-down', 'MalwareFoundException'];

const spinners = new Map<string, { hide(): void }>();
let nextSpinnerId = 0;

/** The standard failure callback of requests: shows the error, or a text, as a notice. */
export function defaultOnError(error?: unknown): void {
  const { type, multiple } = (error ?? {}) as { type?: string; multiple?: boolean };
  if (!error || type === 'req-abort-by-user') return;
  const malwareText = multiple
    ? 'error.FileUpload.MultipleMalwareFoundException'
    : 'error.FileUpload.MalwareFoundException';
  const message = type === 'MalwareFoundException' ? i18n.get(malwareText) : error;
  void load('growl').then(({ showGrowl }) => showGrowl(message));
}

/** A failed upload without a telling message has most likely been too big. */
export function defaultOnUploadError(error?: unknown, sizeLimit?: number): void {
  const { type, identifier } = (error ?? {}) as { type?: string; identifier?: number };
  if (identifier !== 40003 && type === 'medialibrary-register') return;
  const isTelling = identifier === 40003 || !type || TELLING_UPLOAD_ERRORS.includes(type);
  const limit = formatBytes(sizeLimit || getMaxFileUploadSize());
  defaultOnError(isTelling ? error : i18n.get('error.FileUpload.possibly-too-big', [limit]));
}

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
  const check = debounce(() => checkBtnState(button, predicate), INPUT_DELAY);
  for (const type of ['input', 'keyup']) input.addEventListener(type, () => check());
}

export function checkBtnState(button: HTMLElement, predicate: () => boolean): void {
  if (predicate()) button.removeAttribute('disabled');
  else if (!button.hasAttribute('disabled')) button.setAttribute('disabled', 'true');
}

/** Lets a text area grow with its content. */
export function autogrow({ target }: { target: EventTarget | null }): void {
  const area = target as HTMLElement;
  area.style.height = '';
  area.style.height = `${area.scrollHeight + 2}px`;
}

export function selectInput(input: HTMLInputElement | HTMLTextAreaElement): void {
  try {
    input.setSelectionRange(0, input.value.length);
  } catch {
    input.select();
  }
}

/** Takes the focus off the active field, which closes the on-screen keyboard. */
export function blur(): void {
  const active = document.activeElement;
  if (active instanceof HTMLElement && active !== document.body) active.blur();
}

/** iOS opens its keyboard only while a gesture is handled: another field holds it open until then. */
export function delayedFocus(
  target: HTMLElement | (() => HTMLElement | null | undefined),
  delay: number,
): ReturnType<typeof setTimeout> {
  const holder = App.isIOS
    ? DomUtil.createEl('input', null, null, { style: 'position: absolute; height: 0;' }, document.body)
    : null;
  holder?.focus();
  return setTimeout(() => {
    const element = typeof target === 'function' ? target() : target;
    element?.focus();
    holder?.remove();
  }, delay);
}

export function eventWasPressEnter(event?: unknown): boolean {
  return (event as KeyboardEvent | null | undefined)?.key === 'Enter';
}

/** Flashes an element, by default as a wrong entry. */
export function highlight(element: HTMLElement, kind?: 'info' | 'error'): void {
  const { style } = element;
  style.background = kind === 'info' ? 'rgba(250, 255, 153, 0.95)' : 'rgba(255, 173, 152, 0.95)';
  setTimeout(() => {
    style.transition = 'background-color 800ms ease-in-out';
    style.background = '';
    setTimeout(() => {
      style.transition = '';
    }, 1000);
  }, 10);
}

export function clearFileInput(input: HTMLInputElement): void {
  input.value = '';
}

/** The classes of a language's flag, for locales such as "de_AT". */
export function getFlagElementClasses(locale?: string | null): string | undefined {
  if (!locale) return undefined;
  const region = locale.slice(3, 5).toLowerCase();
  return `lang lang-${['us', 'gb'].includes(region) ? 'en' : region}`;
}

export function getFlagElement(locale?: string | null): HTMLElement | undefined {
  return locale ? DomUtil.createEl('span', getFlagElementClasses(locale)) : undefined;
}

export function _sendTrackingEvent({ trackingEvent, trackingData }: TrackingOptions): void {
  if (trackingEvent) AnalyticsMgr.trackActivity(trackingEvent, copy(trackingData));
}
