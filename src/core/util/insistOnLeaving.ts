/** In milliseconds. Somebody may have decided to stay. */
const PATIENCE = 30_000;

/**
 * Leaves the page. The browser forgets about that when a step through the history follows, such as that of a menu or
 * a page which is still closing: it is then told again.
 */
export function insistOnLeaving(leave: () => void): void {
  leave();
  window.addEventListener('popstate', leave, { signal: AbortSignal.timeout(PATIENCE) });
}
