/*
 * Draws a search form and sends its query to the address in the widget's configuration. The form
 * is built on the first getWidget call and kept for later ones. A submission takes one of two
 * paths: the listener added in #build makes an address out of the query and opens it, or the
 * browser sends the form by itself.
 */
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { register } from '@/core/registry';
import { sanitizeURL } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { DomUtil } from '@/core/util/dom';
import { ICON_GLYPHS } from '@/design/shared/icons/IconGlyph';
import { option } from './options';
import type { LegacyWidget, WidgetConfig } from './widget';

const NAME = 'corvantel.content.widgets.ExternalSearchBar';

/** Sends what somebody looks for to a search elsewhere. */
export class ExternalSearchBar implements LegacyWidget {
  readonly #url: string;
  #widget?: HTMLElement;

  constructor(readonly config: WidgetConfig = {}) {
    // With no url configured the form still gets an action, about:blank.
    this.#url = sanitizeURL(option.asWritten(config.url) ?? 'about:blank');
  }

  getWidget(): HTMLElement {
    this.#widget ??= this.#build();
    return this.#widget;
  }

  #build(): HTMLElement {
    const { config } = this;
    const widget = DomUtil.createEl('div', 'external-searchbar-widget');
    const form = DomUtil.createEl(
      'form',
      'input-group with-button',
      null,
      {
        action: this.#url,
        method: config.method || 'GET',
        target: config.target || '_blank',
        rel: 'noopener',
        role: 'search',
      },
      widget,
    );
    const placeholder = option.text(config.placeholder);
    // Whoever set the bar up may have written neither text.
    const label = i18n.get('search.search-button');
    const attributes = {
      name: this.#parameter,
      'aria-label': placeholder || label,
      pattern: '.{1,}',
      required: 'required',
      placeholder,
      type: 'search',
    };
    const field = DomUtil.createEl('input', 'external-searchbar-field', null, attributes, form);
    const text = option.text(config['btn-text']);
    const button = DomUtil.createEl(
      'button',
      'external-searchbar-btn',
      null,
      { type: 'submit', title: text || undefined, 'aria-label': text || label },
      form,
    );
    DomUtil.createEl('span', 'we-icon search', ICON_GLYPHS.search, { 'aria-hidden': true }, button);
    if (text) DomUtil.createEl('span', 'external-searchbar-btn-text', null, null, button).textContent = text;
    // Others the browser sends itself, if the page's policy names their host for forms.
    if (App.isNative || config['param-placeholder'] || form.method === 'get') {
      // A browser that sends a GET form itself replaces the query string of the action. Going
      // through #withParameter keeps the parameters that the configured address already has.
      form.addEventListener('submit', (event) => {
        event.preventDefault();
        // Three blanks satisfy both required and the pattern, but are trimmed to nothing here, so
        // no window opens.
        const query = field.value.trim();
        if (query) this.#open(query, form.target);
      });
    }
    return widget;
  }

  get #parameter(): string {
    return option.asWritten(this.config['param-name']) ?? 'q';
  }

  #open(query: string, target: string): void {
    const marker = option.asWritten(this.config['param-placeholder']);
    // Only the first marker in the address is replaced: with the marker {q}, /find/{q} and the
    // query "a b" become /find/a%20b.
    const address = marker
      ? this.#url.replace(marker, () => encodeURIComponent(query))
      : this.#withParameter(query);
    // The configured target counts only in a browser and without a marker.
    if (App.isNative) openLink(undefined, address);
    else window.open(address, marker ? '_blank' : target, 'noopener');
  }

  #withParameter(query: string): string {
    const address = new URL(this.#url, location.href);
    // A parameter of the same name is overwritten and the others stay: ?q=old&lang=en with the
    // query fog becomes ?q=fog&lang=en.
    address.searchParams.set(this.#parameter, query);
    return address.href;
  }
}

register(NAME, ExternalSearchBar);
