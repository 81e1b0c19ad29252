type Control = HTMLInputElement | HTMLTextAreaElement;

/** What each control has held since it shows its present language; the last is what it holds. */
const texts = new WeakMap<Control, Set<string>>();

/** The text of another language. */
export function showText(control: Control, text: string): void {
  control.value = text;
  // What was wrong was the text of the former one.
  control.ariaInvalid = null;
  texts.set(control, new Set([control.value]));
}

/** With "undo" and "redo" a browser would mix in what was typed while the control showed another language. */
export function keepOwnHistory(control: Control): void {
  showText(control, control.value);
  control.addEventListener('input', (event) => {
    const known = texts.get(control) ?? new Set();
    const isOwn = !(event as InputEvent).inputType?.startsWith('history') || known.has(control.value);
    if (!isOwn) control.value = [...known].at(-1) ?? '';
    known.delete(control.value);
    known.add(control.value);
  });
}
