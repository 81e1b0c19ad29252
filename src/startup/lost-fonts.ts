import { newConnection } from '@/core/on-demand';

const FONT_RULES = /@font-face\s*\{[^}]*\}/g;
const renewed = document.createElement('style');
let pause = 1000;

/** Browsers ask once for each font, and signs show as letters without theirs. What got lost before counts as well. */
export function fetchLostFonts(): void {
  document.fonts.addEventListener('loadingerror', askAgain);
  if (findLostFonts().length > 0) void askAgain();
}

const findLostFonts = () =>
  [...document.fonts]
    .filter(({ status }) => status === 'error')
    .map(({ family }) => family.replaceAll('"', ''));

/** For new rules the browser fetches anew. All others stay as they are, or the texts of the whole page would jump. */
async function askAgain(): Promise<void> {
  await newConnection(pause);
  pause *= 2;
  const lost = findLostFonts();
  renewed.remove();
  const rules = [...document.querySelectorAll('style')]
    .flatMap((style) => style.textContent.match(FONT_RULES) ?? [])
    .filter((rule) => lost.some((family) => rule.includes(family)));
  // The same text would be the same rules.
  renewed.textContent = `${rules.join('')}/* ${pause} */`;
  document.head.append(renewed);
}
