import { newConnection } from '@/core/on-demand';

const FONT_RULES = /@font-face\s*\{[^}]*\}/g;
const FIRST_PAUSE = 1000;

const renewed = document.createElement('style');
const pen = document.createElement('canvas').getContext('2d');
/** By a part of their names, all families that were ever lost: `renewed` holds the rules of each. */
const lost = new Set<string>();
let isWaiting = false;

/** Browsers ask once for each font, and signs show as letters without theirs. What got lost before counts as well. */
export function fetchLostFonts(): void {
  document.fonts.addEventListener('loadingerror', fetchUntilThere);
  void fetchUntilThere();
}

async function fetchUntilThere(): Promise<void> {
  if (isWaiting) return;
  isWaiting = true;
  // Some browsers are told to load no fonts at all: there each pause is longer.
  for (let pause = FIRST_PAUSE, missing = findMissing(); missing.length > 0; pause *= 2) {
    await newConnection(pause);
    missing = findMissing();
    for (const name of missing) lost.add(name);
    // On a slow line they may be on their way.
    if (missing.length > 0 && document.fonts.status !== 'loading') renew();
  }
  isWaiting = false;
}

function findMissing(): string[] {
  // Of several rules for the same signs the last one counts.
  const faces = new Map([...document.fonts].map((face) => [face.family + face.unicodeRange, face]));
  const failed = [...faces.values()].filter(({ status }) => status === 'error');
  // Safari tells of no font that it has lost. Of texts and signs it can be seen.
  const unseen = ['Inter', 'icon'].filter((name) => {
    const face = [...document.fonts].find(({ family }) => family.includes(name));
    return face && !isDrawn(face.family);
  });
  return [...failed.map(({ family }) => family.replaceAll('"', '')), ...unseen];
}

/** A font that is there is drawn whatever would take its place. */
function isDrawn(family: string): boolean {
  const [width, other] = ['serif', 'monospace'].map((substitute) => {
    if (pen) pen.font = `100px ${family}, ${substitute}`;
    return pen?.measureText('N').width;
  });
  return width === other;
}

/** For new rules the browser fetches anew. All others stay as they are, or the texts of the whole page would jump. */
function renew(): void {
  renewed.remove();
  const rules = [...document.querySelectorAll('style')]
    .flatMap((style) => style.textContent.match(FONT_RULES) ?? [])
    .filter((rule) => [...lost].some((name) => rule.includes(name)));
  // The same text would be the same rules.
  renewed.textContent = `${rules.join('')}/* ${performance.now()} */`;
  document.head.append(renewed);
}
