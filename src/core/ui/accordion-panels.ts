import { App } from '../app';
import { wait } from '../util/common';

/** A panel opens before its content has a place. */
const OPENING_TIME = 200;

/** Opens the panels in which a place of the page lies, if there are any. Resolves when they stand open. */
export async function openPanelsAround(place: Element): Promise<void> {
  const innermost = renderedPanelOf(place);
  for (let panel = innermost; panel; panel = renderedPanelOf(panel.parentElement)) toggle(panel, true);
  if (innermost) await wait(OPENING_TIME);
}

/** Opens the panels around the find that a search on the page has reached, and closes those it came from. */
export function followFocusInAccordions(target?: Element | null, previous?: Element | null): void {
  for (const panel of panelsAround(target)) toggle(panel, true);
  for (const panel of panelsAround(previous)) {
    if (target && panel.children[1]?.contains(target)) return;
    const accordion = panel.closest('accordion-block[auto-collapse="true"]');
    // Such an accordion closes the panel itself when it opens another.
    if (!target || !accordion?.contains(target)) toggle(panel, false);
  }
}

/** The panels in whose content an element lies, from the inside out. */
function panelsAround(element?: Element | null): Element[] {
  const panel = renderedPanelOf(element);
  if (!panel || !element) return [];
  const outer = panelsAround(panel.parentElement);
  return panel.children[1]?.contains(element) ? [panel, ...outer] : outer;
}

function renderedPanelOf(element?: Element | null): Element | null {
  return element?.closest('accordion-block > div > div[data-panel]') ?? null;
}

function toggle(panel: Element, isWanted: boolean): void {
  // What else the click brings about comes first.
  setTimeout(() => {
    const header = panel.firstElementChild;
    const isExpanded = header?.firstElementChild?.getAttribute('aria-expanded') === 'true';
    const button = App.isIOS ? header?.lastElementChild : header;
    if (isExpanded !== isWanted) (button as HTMLElement | null | undefined)?.click();
  });
}
