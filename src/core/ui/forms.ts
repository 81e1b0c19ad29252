import { getGrowlAdapter } from '../adapters';
import { App } from '../app';
import { i18n } from '../i18n';
import { isMissingCode, load } from '../on-demand';
import { AnalyticsMgr, type TrackingEvent } from '../tracking';
import { copy } from '../util/common';
import { DomUtil } from '../util/dom';

export interface TrackingOptions {
  trackingEvent?: TrackingEvent;
  trackingData?: Record<string, unknown>;
}

/** The standard failure callback of requests: shows the error, or a text, as a notice. */
export function defaultOnError(error?: unknown): void {
  const { type, multiple } = (error ?? {}) as { type?: string; multiple?: boolean };
  if (!error || type === 'req-abort-by-user') return;
  const malwareText = multiple
    ? 'error.FileUpload.MultipleMalwareFoundException'
    : 'error.FileUpload.MalwareFoundException';
  const message = type === 'MalwareFoundException' ? i18n.get(malwareText) : error;
  const tell = (told: unknown) => getGrowlAdapter().show(told);
  if (!isMissingCode(error)) tell(message);
  else
    load('newVersion').then(
      ({ tellMissingCode }) => tellMissingCode(error),
      () => tell({ type: 'req-abort-bad-connection' }),
    );
}

/** Lets a text area grow with its content. */
export function autogrow({ target }: { target: EventTarget | null }): void {
  const area = target as HTMLElement;
  area.style.height = '';
  area.style.height = `${area.scrollHeight + 2}px`;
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

/** Flashes an element, by default as a wrong entry. Its field then stays marked until somebody changes it. */
export function highlight(element: HTMLElement, kind?: 'info' | 'error'): void {
  if (kind !== 'info') markWrong(element);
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

function markWrong(element: HTMLElement): void {
  const fields = 'input:not([type="file"]), textarea, select';
  const field = element.matches(fields) ? element : element.querySelector(fields);
  // What stands in a text is stored with it.
  if (!field || element.isContentEditable) return;
  field.ariaInvalid = 'true';
  field.addEventListener('input', () => (field.ariaInvalid = null), { once: true });
}

export function _sendTrackingEvent({ trackingEvent, trackingData }: TrackingOptions): void {
  if (trackingEvent) AnalyticsMgr.trackActivity(trackingEvent, copy(trackingData));
}
