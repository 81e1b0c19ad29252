import { App } from '@/core/app';
import { loadImages } from '@/core/ui/content-images';
import { sanitizeLinkElAttributes } from '@/core/ui/links';
import { preventSnapSwipeOnTable } from '@/core/ui/scroll';

/** What every text needs once it stands on the page. */
export function prepareShownText(section: HTMLElement): void {
  prepareLinks(section);
  loadImages(section);
  requestAnimationFrame(() => openToKeyboard(section));
  // A table that is wider than the phone is swiped itself.
  if (App.isIOS) requestAnimationFrame(() => preventSnapSwipeOnTable(section));
}

/** Not every browser lets the arrow keys scroll a table that is wider than its text. */
function openToKeyboard(section: HTMLElement): void {
  for (const wrap of section.querySelectorAll<HTMLElement>('.table-wrap')) {
    if (wrap.scrollWidth > wrap.clientWidth) wrap.tabIndex = 0;
  }
}

export function prepareLinks(section: HTMLElement): void {
  for (const link of section.querySelectorAll('a')) sanitizeLinkElAttributes(link);
}
