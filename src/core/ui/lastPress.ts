/** Where and when somebody has pressed. */
export const lastPress = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };

const PRESSED = 'a, button, [role="button"], [role="menuitem"], [role="option"]';
/** How long (ms) what happens counts as the answer to a press. */
const ANSWER_TIME = 1000;

let pressed: Element | null = null;
let pressedAt = 0;

/** Hears each press from the start on: the code of a dialog may come with the one that opens it. */
export function notePresses(): void {
  const note = ({ clientX: x, clientY: y, timeStamp: time }: PointerEvent) =>
    Object.assign(lastPress, { x, y, time });
  window.addEventListener('pointerdown', note, true);
  // Keys press as well.
  const notePressed = ({ target, timeStamp }: Event) => {
    pressed = target instanceof Element ? target.closest(PRESSED) : null;
    pressedAt = timeStamp;
  };
  window.addEventListener('click', notePressed, true);
}

/** What somebody has just pressed. */
export const pressedElement = (): Element | null =>
  performance.now() - pressedAt < ANSWER_TIME ? pressed : null;
