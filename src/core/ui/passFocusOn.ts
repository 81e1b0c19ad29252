const CONTROLS = 'a[href], button, [tabindex="0"]';

/**
 * The `ref` of an entry that may go while the keyboard is on it: the keyboard then goes on in the entry that takes its
 * place, or else in the last one.
 */
export function passFocusOn(entry: HTMLElement | null) {
  const list = entry?.parentElement;
  const dialog = entry?.closest<HTMLElement>('[role="dialog"]');
  return () => {
    if (!list || !entry.contains(document.activeElement)) return;
    const index = [...list.children].indexOf(entry);
    // Once the list is complete again.
    queueMicrotask(() => {
      const next = list.children[index] ?? list.lastElementChild;
      const control = [...(next?.querySelectorAll<HTMLElement>(CONTROLS) ?? [])].at(-1);
      (list.isConnected && control ? control : dialog)?.focus({ preventScroll: true });
    });
  };
}
