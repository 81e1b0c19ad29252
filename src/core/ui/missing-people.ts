import { textToMarkup } from '../util/html';
import { getUserPic, namesIn } from './people';

/**
 * Somebody whose picture cannot be loaded has initials, like everybody without a picture. The picture keeps its address,
 * so that it can still come. What failed before this code was there is found in the page.
 */
export function drawMissingPeople(): void {
  document.addEventListener('error', ({ target }) => showInitials(target), true);
  document.addEventListener(
    'load',
    ({ target }) => isPicture(target) && target.style.removeProperty('content'),
    true,
  );
  for (const picture of document.images) {
    if (picture.complete && picture.naturalWidth === 0) showInitials(picture);
  }
}

/** Components, whose pictures have no type, have initials of their own. */
function isPicture(target: EventTarget | null): target is HTMLImageElement {
  return target instanceof HTMLImageElement && target.matches('.user-pic[data-type]');
}

function showInitials(target: EventTarget | null): void {
  if (!isPicture(target)) return;
  const { textContent, style } = getUserPic(namesIn(target.title));
  const drawing = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100"><rect width="100" height="100" fill="${style.backgroundColor}"/><text x="50" y="50" dy=".35em" text-anchor="middle" font-family="sans-serif" font-size="48" fill="${style.color}">${textToMarkup(textContent)}</text></svg>`;
  target.style.content = `url("data:image/svg+xml,${encodeURIComponent(drawing)}")`;
}
