/*
 * Reads a list of panels from inner HTML, draws a card for each and can write the list back as
 * inner HTML. Readers get cards that are links where the panel has an address; an editor gets
 * cards without links, whose texts can be changed in place. After editing, the texts come from the
 * cards and everything else from the dialog's values. The two are matched by position, so cards
 * have to stand in the order of the panels.
 */
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { PostReferrerSource } from '@/core/referrer';
import { register } from '@/core/registry';
import { sanitizeURL } from '@/core/ui/links';
import { mediaAddress } from '@/core/ui/picture-elements';
import { roundTo } from '@/core/util/common';
import { DomUtil, parseInert } from '@/core/util/dom';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { type Crop, croppedImage } from './croppedImage';
import type { WidgetValues } from './options';
import { PANEL_TEXTS, type PortfolioPanel, readPanels, textIn, writePanels } from './portfolioPanels';
import './portfolio.css';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig } from './widget';
import { withOrigin } from './withOrigin';

const NAME = 'corvantel.content.widgets.Portfolio';
const LIST = 'ui-commons__portfolio-widget__wrapper';
const CLASS = 'ui-commons__portfolio-widget__panel-';

/**
 * No attributes are listed as written, because the panels stand in the inner HTML.
 */
const KIND: WidgetKind = {
  path: NAME,
  name: 'portfolio',
  written: [],
  hasNestedEditables: true,
  loadDialog: async () => (await import('./dialogs')).dialogs.Portfolio,
};

/** Cards side by side, each with a picture, a title, a description and a link, as far as it has them. */
export class Portfolio extends WidgetBase {
  readonly panels: PortfolioPanel[];

  constructor(config: WidgetConfig = {}) {
    super(config, KIND);
    this.panels = readPanels(config.innerHTML ?? '');
  }

  protected build(): HTMLElement {
    // The number stops at 3: five panels are marked like three.
    const list = DomUtil.createEl('div', LIST, null, { 'data-panels': Math.min(this.panels.length, 3) });
    list.append(...this.panels.map(this.config.isEditor ? createEditorPanel : createPanel));
    const widget = DomUtil.createEl('div', 'portfolio-widget');
    widget.append(list);
    return this.withMenu(widget);
  }

  /** Titles and descriptions are written in place. */
  protected override getEditorValues(): WidgetValues {
    // The texts are left out of the values, as the drawn cards hold the current ones. readContent
    // puts them in again.
    return { panels: this.panels.map((panel) => ({ ...panel, title: undefined, description: undefined })) };
  }

  protected override readContent(shown: Element, { panels = [] }: WidgetValues): string {
    const drawn = shown.querySelector(`.${LIST}`)?.children;
    return writePanels(
      (panels as PortfolioPanel[]).map((panel, index) => {
        // A panel that has no card yet gets empty texts: with two cards drawn and three panels in
        // the values, the third has nothing to read from.
        const read = (name: (typeof PANEL_TEXTS)[number]) =>
          drawn?.[index] ? textIn(drawn[index], name) : '';
        return { ...panel, title: read('title'), description: read('description') };
      }),
    );
  }
}

/** The address of a panel's picture: a row holds two of them, or more. */
function urlTransform(crop: Crop | null | undefined, address: string): string {
  const { width, height } = ImageUtils.getMaxScreenContentDimensions(1);
  // Half the screen's measures are enough for a card: 1200 by 800 gives a box of 600 by 400.
  const box = { width: roundTo(width / 2), height: roundTo(height / 2) };
  return croppedImage(address, crop ?? undefined, box);
}

function createPicture({ imageUrl, cropInfo }: PortfolioPanel): HTMLElement[] {
  if (!imageUrl) return [];
  const src = mediaAddress(urlTransform(cropInfo, imageUrl));
  // With the size of the crop on the image, the browser can keep its place free until the lazy
  // picture arrives. Without a crop the size is not known here and no attributes are set.
  const size = cropInfo && { width: cropInfo.width, height: cropInfo.height };
  return [
    DomUtil.createEl('img', `${CLASS}image no-fullscreen-preview`, null, {
      src,
      alt: '',
      loading: 'lazy',
      ...size,
    }),
  ];
}

function createPanel(panel: PortfolioPanel): HTMLElement {
  const card = DomUtil.createEl('div', `${CLASS}wrapper`);
  // Both elements have the same class, so a card without an address is styled like one that has
  // it.
  const content = panel.url
    ? DomUtil.createEl('a', `${CLASS}link`, null, {
        href: sanitizeURL(withOrigin(panel.url, PostReferrerSource.LINK)),
        target: '_blank',
        rel: 'noopener noreferrer',
      })
    : DomUtil.createEl('div', `${CLASS}link`);
  const texts = DomUtil.createEl('div', `${CLASS}text-wrapper`);
  for (const name of PANEL_TEXTS) {
    // A text that is empty, or holds only an empty paragraph, gets no element.
    const html = withEmptyLines(panel[name]);
    if (html) DomUtil.createEl('div', CLASS + name, null, null, texts).innerHTML = html;
  }
  if (panel.url) {
    const classes = `${CLASS}chevron-icon we-icon`;
    DomUtil.createEl('span', classes, ICON_GLYPHS.rightArrow, { 'aria-hidden': true }, texts);
  }
  content.append(...createPicture(panel), texts);
  card.append(content);
  return card;
}

/** An empty paragraph keeps its line, unless it is all there is. */
const EMPTY = '<p>&nbsp;</p>';
/**
 * The comparison is with the whole text. A single empty paragraph gives nothing, while two of
 * them, or one after a written paragraph, stay and hold a zero-width space that keeps the line
 * open.
 */
const withEmptyLines = (html: string): string =>
  html === EMPTY ? '' : html.replaceAll(EMPTY, '<p>\u200b</p>');

/**
 * Both texts are drawn here even when empty, unlike in createPanel, so that there is a field with
 * a placeholder to write in. No link surrounds them, so a click into a text does not lead away.
 */
function createEditorPanel(panel: PortfolioPanel): HTMLElement {
  const card = DomUtil.createEl('div', `${CLASS}wrapper`, null, { 'data-panel': '' });
  card.append(...createPicture(panel));
  for (const name of PANEL_TEXTS) {
    const text = parseInert(`<div data-panel-${name}="">${panel[name]}</div>`)
      .firstElementChild as HTMLElement;
    text.className = `${CLASS}editable-${name}`;
    text.contentEditable = 'true';
    text.dataset.placeholder = i18n.get(`widgets.portfolio.placeholder-${name}`);
    card.append(text);
  }
  return card;
}

register(NAME, Portfolio);
