import { isFloatingNavigation } from '@/auth/frameChecks';
import { contrastWithWhite } from '@/core/theme/colour-space';
import { uiState } from '@/core/ui/state';

/** On lighter grounds than this, black is easier to read than white. */
const MIDDLE_CONTRAST = 1.05 / (0.179 + 0.05);

/** The designed pages that are there, with the colour at their top. The one before the last ends a moment later. */
const pages: Array<{ colour?: string }> = [];

/**
 * Marks the wrapper for the style sheets of a designed page, and lays the breadcrumbs over its top, in the same colour.
 * Answers what takes that back.
 */
export function markWrapper(top?: Element | null): () => void {
  const page: (typeof pages)[number] = {};
  pages.push(page);
  showMarks();
  // A page that was kept is drawn before it stands in the document, and has no colour until then.
  const observer = new ResizeObserver((changes) => {
    for (const { target } of changes) page.colour = getComputedStyle(target).backgroundColor;
    showMarks();
  });
  if (top) observer.observe(top);
  return () => {
    observer.disconnect();
    pages.splice(pages.indexOf(page), 1);
    showMarks();
  };
}

function showMarks(): void {
  const { style, classList } = uiState.wrapperEl;
  const shown = pages.at(-1);
  const tone = shown?.colour && toneOf(shown.colour);
  classList.toggle('is-content-document-page', Boolean(shown));
  for (const each of ['dark', 'light']) classList.toggle(`has-${each}-breadcrumbs`, each === tone);
  // An empty value removes the property.
  style.setProperty('--breadcrumbs-background', shown?.colour ?? '');
  style.setProperty('--background-top-offset', tone ? (isFloatingNavigation() ? '0' : '56px') : '');
}

/** Of the text on a ground; a transparent one lets the light page through. */
export function toneOf(colour: string): 'dark' | 'light' {
  const channels = colour.match(/\d+/g) ?? [];
  if (channels.length === 4 && channels[3] === '0') return 'dark';
  const [red = 0, green = 0, blue = 0] = channels.map(Number);
  return contrastWithWhite([red, green, blue, 1]) < MIDDLE_CONTRAST ? 'dark' : 'light';
}
