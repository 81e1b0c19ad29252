import { register } from '@/core/registry';
import { loadImages } from '@/core/ui/content-images';
import { DomUtil } from '@/core/util/dom';
import { option } from './options';
import type { LegacyWidget, WidgetConfig } from './widget';

const NAME = 'corvantel.content.widgets.ExternalScript';

/** A piece of a text with the script that it names. Companies have to ask for it: see the loader. */
export class ExternalScript implements LegacyWidget {
  static version = '1.0.0';
  #widget?: HTMLElement;

  constructor(readonly config: WidgetConfig = {}) {}

  getWidget(): HTMLElement {
    this.#widget ??= this.#build();
    return this.#widget;
  }

  afterRender(): void {
    loadImages(this.#widget, true);
  }

  #build(): HTMLElement {
    const widget = DomUtil.createEl('div', 'external-script-widget', this.config.innerHTML);
    const address = option.asWritten(this.config['script-src']);
    // It runs anew wherever the widget stands.
    const src = address && `${address}${address.includes('?') ? '&' : '?'}v=${Date.now()}`;
    if (src) DomUtil.createEl('script', null, null, { src }, widget);
    return widget;
  }
}

register(NAME, ExternalScript);
