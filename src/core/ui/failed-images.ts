import { fetchWithRetry } from '../fetch-retry';
import { loadImages } from './content-images';
import { uploadedPicture } from './picture-elements';

/** Browsers do not ask again for pictures that failed while there was no connection. */
export function reloadFailedImages(): void {
  window.addEventListener('online', () => {
    for (const image of document.images) {
      // Pictures of a text show a small placeholder until their own has come.
      if (image.matches('.optimized.loading')) loadImages(image.parentElement, true);
      else if (hasFailed(image)) reload(image);
    }
    reloadBackgrounds();
  });
  document.addEventListener(
    'error',
    ({ target }) => target instanceof HTMLImageElement && askFor(target),
    true,
  );
}

const hasFailed = (image: HTMLImageElement) => image.complete && image.naturalWidth === 0;

/** Addresses that were asked for a second time. What fails again is not there. */
const asked = new Set<string>();
let question: Promise<unknown> | undefined;

/** Where only pictures are on their way, nothing else would notice that the line is lost, and so that it is back. */
async function askFor(picture: HTMLImageElement): Promise<void> {
  if (question || asked.has(picture.src) || !uploadedPicture(picture.src)) return;
  question = fetchWithRetry(picture.src, { method: 'HEAD', mode: 'no-cors' });
  try {
    await question;
    for (const image of document.images) {
      if (!hasFailed(image) || asked.has(image.src)) continue;
      asked.add(image.src);
      reload(image);
    }
  } catch {
    // They come with the line.
  } finally {
    question = undefined;
  }
}

function reload(image: HTMLImageElement): void {
  const address = image.getAttribute('src');
  // Safari does not ask again for an address that stays.
  image.removeAttribute('src');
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
