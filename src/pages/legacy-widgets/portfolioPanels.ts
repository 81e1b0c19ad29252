/*
 * Translates between the stored markup of a portfolio and a list of panel objects. Image, link and
 * crop live in attributes of each panel, the two texts in elements inside it. Both directions must
 * use the same attribute names, or values get lost on the next save.
 */
import { parseInert } from '@/core/util/dom';
import { type Crop, readCrop } from './croppedImage';

/** Title and description are markup. */
export interface PortfolioPanel {
  title: string;
  description: string;
  imageUrl: string;
  url: string;
  cropInfo?: Crop | null;
}

export const PANEL_TEXTS = ['title', 'description'] as const;

export const textIn = (panel: Element, name: (typeof PANEL_TEXTS)[number]): string =>
  panel.querySelector(`div[data-panel-${name}]`)?.innerHTML ?? '';

export function readPanels(stored: string): PortfolioPanel[] {
  // Only direct children count, so a `data-panel` element nested in a description does not become
  // a panel of its own.
  return [...parseInert(stored).querySelectorAll(':scope > [data-panel]')].map((panel) => {
    const read = (name: string) => panel.getAttribute(`data-panel-${name}`);
    const imageUrl = read('image') ?? '';
    return {
      title: textIn(panel, 'title'),
      description: textIn(panel, 'description'),
      imageUrl,
      url: read('link') ?? '',
      cropInfo: (imageUrl && readCrop(read)) || null,
    };
  });
}

export const writePanels = (panels: PortfolioPanel[]): string =>
  panels
    .map(({ title, description, imageUrl, url, cropInfo }) => {
      const panel = parseInert(
        `<div data-panel=""><div data-panel-title="">${title}</div><div data-panel-description="">${description}</div></div>`,
      ).firstElementChild as Element;
      const write = (name: string, value: string | number) =>
        panel.setAttribute(`data-panel-${name}`, String(value));
      // Written even when empty, unlike the link, which gets no attribute without an address.
      write('image', imageUrl);
      // Tests the object and not its numbers, so an origin of 0 is still written.
      if (cropInfo) {
        write('crop-width', cropInfo.width);
        write('crop-height', cropInfo.height);
        write('crop-origin-x', cropInfo.x);
        write('crop-origin-y', cropInfo.y);
      }
      if (url) write('link', url);
      return panel.outerHTML;
    })
    .join('');
