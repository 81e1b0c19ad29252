import { App } from '@/core/app';

/** Opens the panel in which a place of the page lies, if there is one; the selector is the hash of a link. */
export function openAccordionPanelAt(selector?: string): void {
  const panel = renderedPanelOf(document.getElementById(selector?.slice(1) ?? ''));
  const header = panel?.firstElementChild;
  if (!header || header.firstElementChild?.getAttribute('aria-expanded') === 'true') return;
  const button = App.isIOS ? header.lastElementChild : header;
  setTimeout(() => (button as HTMLElement | null)?.click());
}

function renderedPanelOf(element?: Element | null): Element | null {
  return element?.closest('accordion-block > div > div[data-panel]') ?? null;
}
