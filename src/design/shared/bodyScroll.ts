const RESTORE_DELAY = 20;

let restoring: ReturnType<typeof setTimeout> | undefined;

const wrapper = () => document.getElementById('wrapper');

/** Freezes the page under a modal where it stands. Callers lock with their first modal, unlock with the last. */
export function lockBodyScroll(): void {
  const element = wrapper();
  // One modal may follow the other before the page is back at its place: the offset then still counts.
  if (restoring === undefined && element) element.style.top = `${-window.scrollY}px`;
  clearTimeout(restoring);
  restoring = undefined;
  const scrollbar = window.innerWidth - document.documentElement.clientWidth;
  Object.assign(document.body.style, {
    width: `calc(100vw - ${scrollbar}px)`,
    overflow: 'hidden',
    position: 'fixed',
    transform: 'translateZ(0)',
    // The transform makes the body the frame of every fixed element in it.
    height: '100%',
  });
}

export function unlockBodyScroll(): void {
  Object.assign(document.body.style, { width: '', overflow: '', position: '', transform: '', height: '' });
  clearTimeout(restoring);
  restoring = setTimeout(() => {
    restoring = undefined;
    const element = wrapper();
    if (!element?.style.top) return;
    const offset = Math.abs(Number.parseInt(element.style.top, 10));
    element.style.top = '';
    document.body.scrollTop = offset;
    document.documentElement.scrollTop = offset;
  }, RESTORE_DELAY);
}
