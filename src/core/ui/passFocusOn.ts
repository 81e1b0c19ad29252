import { CONTROLS } from './controls';

/**
 * The `ref` of an entry that may go while the keyboard is on it: the keyboard then goes on with the control that takes
 * its place, or else with the last one of the list.
 */
export function passFocusOn(entry: HTMLElement | null) {
  const list = entry?.parentElement;
  const dialog = entry?.closest<HTMLElement>('[role="dialog"]');
  const getControls = () => [...(list?.querySelectorAll<HTMLElement>(CONTROLS) ?? [])];
  return () => {
    const { activeElement } = document;
    if (!list || !(activeElement instanceof HTMLElement) || !entry.contains(activeElement)) return;
    const place = getControls().indexOf(activeElement);
    // Once the list is complete again.
    queueMicrotask(() => {
      const control = getControls()[place] ?? getControls().at(-1);
      (list.isConnected && control ? control : dialog)?.focus({ preventScroll: true });
    });
  };
}
