import { isKivGlobalReskin } from '@/auth/frameChecks';
import { FlagMgr } from '@/core/flags';
import { register } from '@/core/registry';
import { DomUtil, parseInert } from '@/core/util/dom';
import { staticContent, withLinkOrigins } from '../blocks/markup/content';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig } from './widget';

const NAME = 'corvantel.content.widgets.StaticContent';

const KIND: WidgetKind = {
  path: NAME,
  name: 'static-content',
  written: ['background-color', 'design'],
  hasNestedEditables: true,
  loadDialog: async () => (await import('./dialogs')).dialogs.StaticContent,
};

/** A piece of free text as a unit, which may stand on a coloured card. In its second design a block draws it. */
export class StaticContent extends WidgetBase {
  constructor(config: WidgetConfig = {}) {
    super(config, KIND);
  }

  protected build(): HTMLElement {
    const { isEditor, innerHTML = '', design } = this.config;
    if (design !== '2' && !FlagMgr.has('ENABLE_WIDGET_MIGRATION')) return this.#buildFirstDesign();
    const block = parseInert('').ownerDocument.createElement('static-content-block');
    const colour = String(this.config['background-color'] ?? '');
    if (colour) block.setAttribute('background-color', colour);
    block.innerHTML = innerHTML;
    const widget = isEditor ? DomUtil.createEl('div') : block;
    widget.className = 'static-content-widget design-2';
    // In the renewed look the whole card has the colour.
    if (this.config.onCard && !isKivGlobalReskin()) widget.style.backgroundColor = colour;
    if (!isEditor) return widget;
    widget.append(block);
    return this.withMenu(widget);
  }

  /** An editor shows it as a place in the text, without a menu. */
  #buildFirstDesign(): HTMLElement {
    const { isEditor, innerHTML = '' } = this.config;
    const widget = parseInert('').ownerDocument.createElement('div');
    widget.className = 'static-content-widget';
    widget.innerHTML = isEditor ? innerHTML : withLinkOrigins(innerHTML);
    if (isEditor) {
      widget.classList.add('mceEditable');
      widget.contentEditable = 'true';
    }
    return widget;
  }

  protected override readContent(shown: Element): string {
    const widget = shown.querySelector('.static-content-widget');
    const block = widget?.matches('.design-2') && widget.querySelector(':scope > static-content-block');
    return block ? staticContent.read(block) : (widget?.innerHTML ?? '');
  }
}

register(NAME, StaticContent);
