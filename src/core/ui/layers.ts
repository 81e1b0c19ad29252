/** Whether nothing lies above the middle of a layer that fills the window. */
export function isOnTop(layer?: Element | null): boolean {
  return layer?.contains(document.elementFromPoint(window.innerWidth / 2, window.innerHeight / 2)) === true;
}

const CONTAINER_ID = 'corvantel-ui-portal-container';

/** Never one that somebody has written into a text. */
export const findPortalContainer = () => document.querySelector<HTMLElement>(`body > #${CONTAINER_ID}`);

/** Stands at the end of the body and holds the layers that views open outside themselves. */
export function getPortalContainer(): HTMLElement {
  const known = findPortalContainer();
  if (known) return known;
  const container = document.createElement('div');
  container.id = CONTAINER_ID;
  document.body.append(container);
  return container;
}
