/** Draws the entries of a menu anew. The one that has the focus keeps it. */
export function redraw(menu: HTMLElement, draw: () => void): void {
  const focused = menu.contains(document.activeElement) ? (document.activeElement as HTMLElement) : null;
  const id = focused?.dataset.menuItemId;
  draw();
  if (!id) return;
  const entries = [...menu.querySelectorAll<HTMLElement>('[data-menu-item-id]')];
  entries.find(({ dataset }) => dataset.menuItemId === id)?.focus({ preventScroll: true });
}
