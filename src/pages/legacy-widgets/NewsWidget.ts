import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { toCamelCase } from '../blocks/attributes';
import { getSourceLink } from './feedSource';
import { pickOptions, type WidgetValues } from './options';
import { WidgetBase, type WidgetKind } from './WidgetBase';
import type { WidgetConfig } from './widget';

interface SourceOptions {
  newspageId: string;
  channelId: string;
  titleAllLink?: boolean;
  hideIfEmpty?: boolean;
}

/** What the widgets that show the posts of a channel or a news page have in common: their source and how an editor sees them. */
export abstract class NewsWidget<Options extends SourceOptions> extends WidgetBase {
  readonly mayBeEmpty = true;

  constructor(
    config: WidgetConfig,
    readonly options: Options,
    kind: WidgetKind,
  ) {
    super(config, kind);
    if (options.titleAllLink) config.titleLink = getSourceLink(options);
    this.wrapperClassName += ' dynamic-widget-with-ptr';
  }

  protected build(): HTMLElement {
    return this.config.isEditor ? this.#createPlaceholder() : this.buildForReaders();
  }

  protected abstract buildForReaders(): HTMLElement;

  protected override getEditorValues(): WidgetValues {
    const options = { ...this.options, hideIfEmpty: this.options.hideIfEmpty || undefined };
    return pickOptions(options, this.kind.written, toCamelCase);
  }

  /** In an editor a feed is only its name. */
  #createPlaceholder(): HTMLElement {
    const { name } = this.kind;
    const placeholder = DomUtil.createEl('div', `${name}-widget`);
    const text = i18n.get(`editor.toolbar.widgets.${name}`);
    DomUtil.createEl('p', 'widget-placeholder', text, null, placeholder);
    return this.withMenu(placeholder);
  }
}
