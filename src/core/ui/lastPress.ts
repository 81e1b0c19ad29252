/** Where and when somebody has pressed. */
export const lastPress = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };

/** Hears each press from the start on: the code of a dialog may come with the one that opens it. */
export function notePresses(): void {
  const note = ({ clientX: x, clientY: y, timeStamp: time }: PointerEvent) =>
    Object.assign(lastPress, { x, y, time });
  window.addEventListener('pointerdown', note, true);
}
