/*
 * Turns the attributes and inner HTML of a widget into a banner, and the texts edited in it back
 * into inner HTML. build sets picture, focus, height and overlay first and then adds the texts.
 * The data attributes that #addText puts on the texts are the ones readContent searches for, so
 * both have to change together.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { PostReferrerMgr } from '@/core/referrer';
import { register } from '@/core/registry';
import { background } from '@/core/ui/picture-elements';
import { DomUtil, parseInert } from '@/core/util/dom';
import { croppedImage, readCrop, readFocus } from './croppedImage';
import './heroImage.css';
import { option } from './options';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig } from './widget';

const NAME = 'corvantel.content.widgets.HeroImage';
const CLASS = 'ui-commons__hero_image__';

const KIND: WidgetKind = {
  path: NAME,
  name: 'hero-image',
  written: [
    'mobile-zone',
    'background-image-url',
    'crop-origin-x',
    'crop-origin-y',
    'crop-width',
    'crop-height',
    'background-overlay-color',
    'fixed-height-mobile',
    'fixed-height-desktop',
  ],
  hasNestedEditables: true,
  // The dynamic import keeps the dialogs from being loaded along with the banner itself.
  loadDialog: async () => (await import('./dialogs')).dialogs.HeroImage,
};

const readOpacity = option.within(0.1, 1, 1);

/** The texts over the picture, by the attribute that marks each. */
const TEXTS = ['heading', 'description'] as const;

/** A banner: a wide picture under a colour, with a heading and a description on it. */
export class HeroImage extends WidgetBase {
  constructor(config: WidgetConfig = {}) {
    super(config, KIND);
  }

  protected build(): HTMLElement {
    const { config } = this;
    const box = DomUtil.createEl('div', `${CLASS}wrapper`);
    const address = this.#findPicture();
    if (address) box.style.cssText = background(address);
    box.style.backgroundPosition = `${readFocus(config['mobile-zone'])}% center`;
    // The mobile height needs a mobile device and a compact screen; a narrow window on a desktop
    // keeps the desktop height. A missing value becomes an empty text, which below means a banner
    // with a ratio.
    const fixed = String(
      config[App.isMobile && App.isCompact ? 'fixed-height-mobile' : 'fixed-height-desktop'] ?? '',
    );
    // An editor sees 300px whatever height is configured.
    box.style.setProperty('--base-height', config.isEditor ? '300px' : toBaseHeight(fixed));
    if (!fixed) box.classList.add('with-ratio');
    const overlay = DomUtil.createEl('div', `${CLASS}overlay`, null, null, box);
    overlay.style.backgroundColor = String(config['background-overlay-color'] ?? '');
    overlay.style.opacity = String(readOpacity(config['background-overlay-opacity']));
    for (const name of TEXTS) this.#addText(box, name);
    const widget = DomUtil.createEl('div', 'hero-image-widget');
    widget.append(box);
    return this.withMenu(widget);
  }

  /** Both are written, also where they are empty. */
  protected override readContent(shown: Element): string {
    return TEXTS.map((name) => {
      // A text that is not found is written as an empty one.
      const text = shown.querySelector(`div[data-${name}]`)?.innerHTML ?? '';
      return `<div data-${name}="">${text}</div>`;
    }).join('');
  }

  #findPicture(): string {
    const { config } = this;
    const address = String(config['background-image-url'] ?? '');
    const crop = readCrop((name) => config[name]);
    return croppedImage(address, crop, ImageUtils.getMaxScreenContentDimensions(1));
  }

  #addText(box: HTMLElement, name: (typeof TEXTS)[number]): void {
    const { isEditor, innerHTML = '' } = this.config;
    // Only direct children count, so an element deeper inside a text that carries the same
    // attribute is not mistaken for it.
    const written = parseInert(innerHTML).querySelector(`:scope > [data-${name}]`)?.innerHTML ?? '';
    if (!written && !isEditor) return;
    // An editor gets the links as they are written. With the parameters added, readContent would
    // pick them up and they would be stored in the text.
    const html = isEditor
      ? written
      : PostReferrerMgr.addUTMToInternalURLForHTMLContent(written, { utm_medium: 'link' });
    const text = parseInert(`<div class="${CLASS}${name}" data-${name}="">${html}</div>`)
      .firstElementChild as HTMLElement;
    if (isEditor) {
      text.contentEditable = 'true';
      text.dataset.placeholder = i18n.get(`widgets.hero-image.placeholder-${name}`);
    }
    box.append(text);
  }
}

/** A share of the screen, or pixels; anything else is the usual height. */
function toBaseHeight(written: string): string {
  // "50%" becomes 50vh, "240" and "240px" both become 240px. "auto" does not match, leaves number
  // undefined and falls through to the usual height, 200px on a compact screen and 300px
  // otherwise.
  const [, number, unit] = /^(\d+(?:\.\d+)?)(%|px)?$/.exec(written.trim()) ?? [];
  if (number) return number + (unit === '%' ? 'vh' : 'px');
  return App.isCompact ? '200px' : '300px';
}

register(NAME, HeroImage);
