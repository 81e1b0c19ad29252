import { newConnection } from '@/core/on-demand';

let pause = 1000;

/** Browsers ask once for each font, and signs show as letters without theirs. What got lost before counts as well. */
export function fetchLostFonts(): void {
  document.fonts.addEventListener('loadingerror', askAgain);
  if ([...document.fonts].some(({ status }) => status === 'error')) void askAgain();
}

/** For new rules the browser fetches anew. */
async function askAgain(): Promise<void> {
  await newConnection(pause);
  pause *= 2;
  for (const style of document.querySelectorAll('style')) {
    if (style.textContent.includes('@font-face')) style.textContent += ' ';
  }
}
