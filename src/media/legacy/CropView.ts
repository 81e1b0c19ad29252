/*
 * Shows a full page overlay in which a picture is moved below a frame, and hands the chosen part
 * to a callback. Opening it makes the navigation manager show the page, then renders the React
 * picture into the scroller that building the widget has created. The picture reports each change
 * as percentages together with its size; only the latest report is kept. Saving converts it to
 * pixels, calls the callback and closes the page.
 */
import { createElement } from 'react';
import type { Area } from 'react-easy-crop';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { ImageUtils, type Size } from '@/core/images';
import { renderInto, safeUnmount } from '@/core/react/render';
import { register } from '@/core/registry';
import { DomUtil } from '@/core/util/dom';
import { Header } from '@/frame/header/Header';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigablePage, OverlayOptions } from '@/navigation/types';
import type { CropData } from './Cropbox';
import { PictureBelowFrame, type PictureOptions } from './PictureBelowFrame';
import './widgets.css';

interface CropViewOptions extends PictureOptions {
  /**
   * Called on saving only; leaving by the cancel button does not call it.
   */
  onDone?: (crop: CropData) => void;
}

/** The page on which fingers push a picture below a fixed frame. It opens when it is created. */
export class CropView implements NavigablePage {
  readonly title = i18n.get('CropView.title');
  readonly isOverlay = true;
  readonly #options: CropViewOptions;
  widget?: HTMLElement;
  #header?: Header;
  #scroller?: HTMLElement;
  /** What lies below the frame, in per cent of the picture, and the size of the picture. */
  #chosen?: { area: Area; picture: Size };

  constructor(options: CropViewOptions) {
    this.#options = options;
    // Without an address nothing opens, and the page stays unbuilt until its widget is asked for.
    if (options.src) this.show();
  }

  show(): void {
    NavigationMgr.showOverlay(this);
    // The scroller exists only after getWidget has built the page, so the overlay must be shown
    // first.
    if (!this.#scroller) return;
    const onChange = (area: Area, picture: Size) => {
      this.#chosen = { area, picture };
    };
    // Not awaited: the save button can be pressed before the first report arrives.
    void renderInto(this.#scroller, createElement(PictureBelowFrame, { options: this.#options, onChange }));
  }

  getWidget(): HTMLElement {
    // Built once and then reused, until dispose clears the field and the next call builds a new
    // page.
    this.widget ??= this.#build();
    return this.widget;
  }

  _onClose(_event?: Event | null, options?: OverlayOptions): void {
    NavigationMgr.hideOverlay(this, options);
  }

  /** Called when the page has left. */
  dispose(): void {
    // React lets go of its tree before the elements around it are removed.
    safeUnmount(this.#scroller);
    this.#header?.dispose();
    this.widget?.remove();
    this.widget = undefined;
  }

  #build(): HTMLElement {
    const widget = DomUtil.createEl('div', `page iframe CropView slide-${App.isIOS ? 'right' : 'bottom'}`);
    const save = i18n.get('save');
    this.#header = new Header({
      type: App.isAndroid ? 'header-editor' : '',
      title: { text: this.title },
      withLogo: false,
      bypassReact: true,
      parent: widget,
      buttons: [
        { text: App.isAndroid ? i18n.get('cancel') : undefined, action: (event) => this._onClose(event) },
        { type: 'save-button right custom', text: save, label: save, action: () => this.#save() },
      ],
    });
    this.#header.getWidget();
    const content = DomUtil.createEl('div', 'page-content scrolling', null, null, widget);
    this.#scroller = DomUtil.createEl('div', 'scroller', null, { 'data-snap-ignore': true }, content);
    return widget;
  }

  #save(): void {
    // Until the picture has reported an area, a press on save does nothing and the page stays
    // open.
    if (!this.#chosen) return;
    const { area, picture } = this.#chosen;
    const { src, onDone } = this.#options;
    // With a picture 6400 wide, an x of 6.25 per cent gives 400 pixels and a width of 9.375 per
    // cent gives 600. The results are not rounded, so the callback may receive fractions.
    const offset = { x: (area.x * picture.width) / 100, y: (area.y * picture.height) / 100 };
    const size = { width: (area.width * picture.width) / 100, height: (area.height * picture.height) / 100 };
    onDone?.({ offset, size, src: ImageUtils.resizeImage(src, { cMode: 'crop', ...offset, ...size }) });
    this._onClose();
  }
}

register('we.ui.widget.CropView', CropView);

export default CropView;
