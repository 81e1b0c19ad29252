/** What has the focus in place of a button that went away with its press. */
let place: HTMLElement | undefined;

/**
 * The `ref` of a button that tries again. It often gives way to a loader, or to what was asked for: the keyboard then
 * goes on where the button stood, and on the button itself when that is there once more.
 */
export function retryFocus(button: HTMLElement | null) {
  if (!button) return;
  if (place?.contains(button)) button.focus({ preventScroll: true });
  return () => {
    if (document.activeElement !== button) return;
    const surroundings: HTMLElement[] = [];
    let element = button.parentElement;
    for (; element && element !== document.body; element = element.parentElement) surroundings.push(element);
    // Once the page is complete again; something in it may have taken the focus.
    queueMicrotask(() => {
      const nearest = surroundings.find(({ isConnected }) => isConnected);
      if (nearest && document.activeElement?.contains(nearest)) stand(nearest);
    });
  };
}

function stand(element: HTMLElement): void {
  const isFocusable = element.hasAttribute('tabindex');
  if (!isFocusable) element.tabIndex = -1;
  element.classList.add('quiet-focus');
  place = element;
  element.focus({ preventScroll: true });
  element.addEventListener(
    'blur',
    () => {
      place = undefined;
      if (!isFocusable) element.removeAttribute('tabindex');
      element.classList.remove('quiet-focus');
    },
    { once: true },
  );
}
