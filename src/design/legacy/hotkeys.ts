import { isComposing } from '@/core/ui/composing';

const KEY_CODES: Record<string, number> = {
  backspace: 8,
  enter: 13,
  esc: 27,
  escape: 27,
  space: 32,
  spacebar: 32,
  ' ': 32,
  left: 37,
  up: 38,
  right: 39,
  down: 40,
  ...numbered(112, 12, (index) => `f${index + 1}`),
  ...numbered(65, 26, (index) => String.fromCharCode(97 + index)),
};

const MODIFIERS = ['ctrl', 'alt', 'shift', 'meta'] as const;

interface HotkeyOptions {
  element?: EventTarget;
  ignoreOnTextarea?: boolean;
  ignoreOnInput?: boolean;
}

export interface Hotkey {
  keyCombination: string;
  element: EventTarget;
  listener: (event: Event) => void;
}

/** Newest last. Of several registrations of one combination only the newest acts. */
const hotkeys: Hotkey[] = [];

export const HotkeyManager = {
  /** Combinations are key names joined with "+", modifiers first: "esc", "ctrl+enter". */
  add(combination: string, callback: (time?: number) => void, options: HotkeyOptions = {}): Hotkey {
    const { element = document, ignoreOnTextarea = false, ignoreOnInput = false } = options;
    const keyCombination = combination.toLowerCase();
    const names = keyCombination.split('+');
    const keyCode = KEY_CODES[names.at(-1) ?? ''];

    const listener = (event: Event) => {
      if (!(event instanceof KeyboardEvent) || !(event.target instanceof Element)) return;
      if (codeOf(event) !== keyCode || !hasExactly(event, names) || isComposing(event)) return;
      if (hotkeys.findLast((other) => other.keyCombination === keyCombination) !== hotkey) return;
      const { target } = event;
      const isEditable = Boolean(target.getAttribute('contenteditable'));
      if (ignoreOnTextarea && (target.matches('textarea') || isEditable)) return;
      if (ignoreOnInput && target.matches('input')) return;
      if (belongsToTarget(target, keyCode)) return;
      // A layer beneath the dialog listens at the document and would close by the same press.
      if (keyCode === KEY_CODES.esc) event.stopPropagation();
      if (target.matches('textarea, input, [contenteditable]')) requestAnimationFrame(callback);
      else callback();
    };

    const hotkey = { keyCombination, element, listener };
    hotkeys.push(hotkey);
    element.addEventListener('keydown', listener, true);
    return hotkey;
  },

  remove(hotkey?: Hotkey): void {
    const index = hotkey ? hotkeys.indexOf(hotkey) : -1;
    if (!hotkey || index < 0) return;
    hotkeys.splice(index, 1);
    hotkey.element.removeEventListener('keydown', hotkey.listener, true);
  },
};

/** What merely unfolds a part of the dialog does not answer to Escape. */
const OPEN_LIST = '[aria-expanded="true"]:is([aria-haspopup], [role="combobox"])';

/** Keys that the focused element itself answers to. */
function belongsToTarget(target: Element, keyCode?: number): boolean {
  if (target.classList.contains('autocomplete-input')) return true;
  if (target.closest('[role="menu"], .in-editor-ai-container, .sections-toolbar')) return true;
  // Escape first closes the list or menu that hangs on the focused element.
  if (keyCode === KEY_CODES.esc && target.matches(OPEN_LIST)) return true;
  if ((keyCode === KEY_CODES.enter || keyCode === KEY_CODES.space) && target.matches('button, a'))
    return true;
  return [target, target.lastElementChild].some((element) => element?.classList.contains('tox-tbtn'));
}

function codeOf(event: KeyboardEvent): number {
  return KEY_CODES[event.key.toLowerCase()] ?? -1;
}

function hasExactly(event: KeyboardEvent, names: string[]): boolean {
  return MODIFIERS.every((modifier) => event[`${modifier}Key`] === names.includes(modifier));
}

function numbered(firstCode: number, count: number, name: (index: number) => string): Record<string, number> {
  return Object.fromEntries(Array.from({ length: count }, (_, index) => [name(index), firstCode + index]));
}
