import { loadImages } from '@/core/ui/content-images';
import { sanitizeLinkElAttributes } from '@/core/ui/links';

/** What every text needs once it stands on the page. */
export function prepareShownText(section: HTMLElement): void {
  prepareLinks(section);
  loadImages(section);
}

export function prepareLinks(section: HTMLElement): void {
  for (const link of section.querySelectorAll('a')) sanitizeLinkElAttributes(link);
}
