import { newConnection } from '@/core/on-demand';

const FONT_RULES = /@font-face\s*\{[^}]*\}/g;
const FIRST_PAUSE = 1000;

const pen = document.createElement('canvas').getContext('2d');
let isWaiting = false;

/** Browsers ask once for each font, and signs show as letters without theirs. What got lost before counts as well. */
export function fetchLostFonts(): void {
  document.fonts.addEventListener('loadingerror', fetchUntilThere);
  void fetchUntilThere();
}

async function fetchUntilThere(): Promise<void> {
  if (isWaiting) return;
  isWaiting = true;
  for (let pause = FIRST_PAUSE, missing = findMissing(); missing.length > 0; pause *= 2) {
    await newConnection(pause);
    missing = findMissing();
    // On a slow line they may be on their way.
    if (missing.length > 0 && document.fonts.status !== 'loading') renew(missing, pause);
  }
  isWaiting = false;
}

/** What the names of their families hold. */
function findMissing(): string[] {
  // Of several rules for the same signs the last one counts.
  const faces = new Map([...document.fonts].map((face) => [face.family + face.unicodeRange, face]));
  const lost = [...faces.values()].filter(({ status }) => status === 'error');
  // Safari tells of no font that it has lost. Of texts and signs it can be seen.
  const unseen = ['Inter', 'icon'].filter((name) => {
    const face = [...document.fonts].find(({ family }) => family.includes(name));
    return face && !isDrawn(face.family);
  });
  return [...lost.map(({ family }) => family.replaceAll('"', '')), ...unseen];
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
function renew(families: string[], attempt: number): void {
  const rules = [...document.querySelectorAll('style')]
    .flatMap((style) => style.textContent.match(FONT_RULES) ?? [])
    .filter((rule) => families.some((family) => rule.includes(family)));
  const style = document.createElement('style');
  // The same text would be the same rules.
  style.textContent = `${[...new Set(rules)].join('')}/* ${attempt} */`;
  document.head.append(style);
}
