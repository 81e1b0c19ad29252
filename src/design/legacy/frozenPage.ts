import { we } from '@/core/device';
import { lockBodyScroll, unlockBodyScroll } from '../shared/bodyScroll';
import { getTopMostDialog, ModalCounter, openDialogs } from './openDialogs';

/** What the window hears while dialogs are open. */
export const pageEvents = { onWheel, onResize };

let disabledFields: Element[] = [];

/** What an open dialog does to the page behind it, most of it only the first one. Call it before that is in the page. */
export function freezePage(): void {
  if (!we.native) lockBodyScroll();
  if (ModalCounter.dialogCount > 0) return;
  // The previous and next buttons of the iOS keyboard would lead to fields behind the dialog.
  if (we.platform === 'ios') {
    disabledFields = [...document.body.querySelectorAll('input:enabled, textarea:enabled')];
    for (const field of disabledFields) field.setAttribute('disabled', 'disabled');
  }
  if (we.minimalUI) holdMinimalPage();
  if (we.mobile) return;
  window.addEventListener('wheel', onWheel, { passive: false });
  window.addEventListener('resize', onResize);
}

/** Undoes it, once the dialog has left the registry. */
export function releasePage(): void {
  if (!we.native) unlockBodyScroll();
  if (ModalCounter.dialogCount > 0) return;
  for (const field of disabledFields.splice(0)) field.removeAttribute('disabled');
  if (we.minimalUI) releaseMinimalPage();
  window.removeEventListener('wheel', onWheel);
  window.removeEventListener('resize', onResize);
}

function holdMinimalPage(): void {
  const { body, documentElement: root } = document;
  if (we.platform !== 'ios') {
    body.style.overflow = 'hidden';
    return;
  }
  root.style.top = `${-(body.scrollTop || root.scrollTop)}px`;
  root.style.position = 'fixed';
}

function releaseMinimalPage(): void {
  const { body, documentElement: root } = document;
  if (we.platform !== 'ios') {
    body.style.overflow = '';
    return;
  }
  root.style.position = '';
  body.scrollTop = Math.abs(Number.parseInt(root.style.top, 10) || 0);
  root.style.top = '';
}

function onResize(): void {
  for (const dialog of Object.values(openDialogs)) dialog.recalcPos();
}

/** The wheel scrolls the dialog, or what lies in it or opened from it, and never the page behind. */
function onWheel(event: WheelEvent): void {
  const widget = getTopMostDialog()?.widget;
  const target = event.target as Element;
  // The page behind never moves sideways, wide tables do.
  const isSideways = Math.abs(event.deltaX) > Math.abs(event.deltaY);
  if (!widget || isSideways || target.closest('.innerScroll')) return;
  const scroller = nearestScroller(target) ?? widget;
  if (!canScroll(scroller) || isAtEnd(scroller, event.deltaY)) event.preventDefault();
}

function nearestScroller(element: Element | null): Element | null {
  if (!element || canScroll(element)) return element;
  return nearestScroller(element.parentElement);
}

function canScroll(element: Element): boolean {
  if (element.scrollHeight <= element.clientHeight) return false;
  return ['auto', 'scroll'].includes(getComputedStyle(element).overflowY);
}

function isAtEnd({ scrollTop, clientHeight, scrollHeight }: Element, deltaY: number): boolean {
  return deltaY < 0 ? scrollTop <= 0 : scrollTop + clientHeight >= scrollHeight;
}
