/** Copies a text; fails when the browser lets nobody copy here. */
export async function copyText(text: string): Promise<void> {
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    // On unprotected pages there is no clipboard, and in the frame of another site it may not be used.
    if (!copyByCommand(text)) throw error;
  }
}

function copyByCommand(text: string): boolean {
  const focused = document.activeElement as HTMLElement | null;
  const area = document.createElement('textarea');
  area.value = text;
  area.style.cssText = 'position: fixed; inset: 0 auto auto 0; width: 2em; height: 2em; opacity: 0';
  // Beside what was pressed: dialogs keep the focus inside.
  (focused?.parentElement?.closest('body *') ?? document.body).append(area);
  area.focus({ preventScroll: true });
  area.select();
  try {
    return document.execCommand('copy');
  } catch {
    return false;
  } finally {
    // First: a menu closes when the focus goes nowhere.
    focused?.focus({ preventScroll: true });
    area.remove();
  }
}
