/**
 * For what a dialog gives the focus to as it opens. That serves keyboards and screen readers: a frame shows once a key
 * is pressed.
 */
export function focusQuietly(element: Element | null): void {
  const showFrame = () => element?.classList.remove('quiet-focus');
  element?.classList.add('quiet-focus');
  for (const event of ['keydown', 'blur']) element?.addEventListener(event, showFrame, { once: true });
}
