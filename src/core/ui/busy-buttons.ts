/** The button that was switched off while it had the focus. */
let left: HTMLButtonElement | undefined;

/**
 * A button that is switched off while its work runs loses the focus, and whoever uses the keyboard their place. It gets
 * the focus back when it can be pressed again, unless somebody has gone on meanwhile.
 */
export function returnFocusToButtons(): void {
  for (const type of ['keydown', 'pointerdown', 'focusin']) {
    document.addEventListener(type, () => (left = undefined), true);
  }
  new MutationObserver((changes) => {
    for (const { target } of changes) {
      if (!(target instanceof HTMLButtonElement)) continue;
      if (target.disabled) {
        // The browser takes the focus away only when it draws the page.
        if (target === document.activeElement) left = target;
      } else if (target === left && document.activeElement === document.body) {
        target.focus({ preventScroll: true });
      }
    }
  }).observe(document.body, { subtree: true, attributeFilter: ['disabled'] });
}
