import type { NavigablePage } from '@/navigation/types';

/** The entry of a menu that leads to the page. Overlays belong to the page beneath them and have none. */
export function findEntryOf(
  page: NavigablePage,
  entries: HTMLElement[],
  address?: string,
): HTMLElement | undefined {
  const { id, menuItemID, installationID, channelID } = page;
  const byId = (menuItemId?: string | null) =>
    menuItemId ? entries.find(({ dataset }) => dataset.menuItemId === menuItemId) : undefined;
  const installation = installationID || channelID;
  return (
    byId(menuItemID) ??
    (installation ? entries.find(({ dataset }) => dataset.installationId === installation) : undefined) ??
    byId(id) ??
    (address ? entries.find((entry) => entry.getAttribute('href') === address) : undefined)
  );
}

/** Also before the overlay has come: its post may arrive first. */
export const isOverlay = (page: NavigablePage): boolean =>
  page.isOverlay || page.widget?.classList.contains('overlay') === true;

/** Marks one entry of a menu, for the eye and for assistive technology. */
export function markSelected(entries: HTMLElement[], selected?: HTMLElement): void {
  for (const entry of entries) {
    entry.classList.toggle('selected', entry === selected);
    if (entry === selected) entry.setAttribute('aria-current', 'page');
    else entry.removeAttribute('aria-current');
  }
}
