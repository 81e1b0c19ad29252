import { loadImages } from './content-images';

/** Browsers do not ask again for pictures that failed while there was no connection. */
export function reloadFailedImages(): void {
  window.addEventListener('online', () => {
    for (const image of document.images) {
      // Pictures of a text show a small placeholder until their own has come.
      if (image.matches('.optimized.loading')) loadImages(image.parentElement, true);
      else if (image.complete && image.naturalWidth === 0) reload(image);
    }
    reloadBackgrounds();
  });
}

function reload(image: HTMLImageElement): void {
  const address = image.getAttribute('src');
  if (address) image.setAttribute('src', address);
}

/** They do not tell whether they have come. Those that have are still at hand. */
function reloadBackgrounds(): void {
  const elements = [...document.querySelectorAll<HTMLElement>('[style*="background-image"]')];
  const images = elements.map(({ style }) => style.backgroundImage);
  for (const { style } of elements) style.backgroundImage = 'none';
  // The browser has to notice that they were gone.
  document.body.getBoundingClientRect();
  elements.forEach(({ style }, index) => {
    style.backgroundImage = images[index] ?? '';
  });
}
