import { nanoid } from 'nanoid';
import { getSourceLink } from './feedSource';
import { createPlaceholder, editorAttributes, type WidgetValues, writeWidget } from './options';
import type { DialogContext, LegacyWidget, WidgetConfig, WidgetOptions } from './widget';

interface NewsWidgetKind {
  /** The name under which the markup asks for the widget. */
  path: string;
  wrapperClassName: string;
  /** The options that the configuration dialog decides. */
  written: readonly string[];
  dialog: 'openFeedDialog' | 'openStageDialog';
}

interface SourceOptions {
  newspageId: string;
  channelId: string;
  titleAllLink?: boolean;
  hideIfEmpty?: boolean;
}

/** What the widgets that show the posts of a channel or a news page have in common: their source and the editor's side. */
export abstract class NewsWidget<Options extends SourceOptions> implements LegacyWidget {
  readonly mayBeEmpty = true;
  readonly wrapperClassName: string;
  readonly #kind: NewsWidgetKind;
  readonly #id = nanoid();
  #endDialog?: () => void;

  constructor(
    readonly config: WidgetConfig,
    readonly options: Options,
    kind: NewsWidgetKind,
  ) {
    this.#kind = kind;
    if (options.titleAllLink) config.titleLink = getSourceLink(options);
    const forEditor = config.isEditor ? ' mceNonEditable widget-overlay-menu-container' : '';
    this.wrapperClassName = `${kind.wrapperClassName} dynamic-widget-with-ptr${forEditor}`;
  }

  abstract getWidget(): HTMLElement;

  dispose(): void {
    this.#endDialog?.();
  }

  getWrapperAttributes(options: WidgetOptions): Record<string, string> {
    if (!this.config.isEditor) return {};
    const { path, written } = this.#kind;
    return editorAttributes(path, this.#id, options, this.getEditorValues(), written);
  }

  getCode(values: WidgetValues): string {
    return writeWidget(this.#kind.path, values, this.#kind.written);
  }

  /** Opens the form that configures the widget; `onSubmit` gets the new markup. */
  async renderDialog(
    onSubmit: (code: string) => void,
    onClosed: () => void,
    values?: WidgetValues | null,
    context?: DialogContext,
  ): Promise<void> {
    const dialogs = await import('./newsDialogs');
    const save = (next: WidgetValues) => onSubmit(this.getCode(next));
    this.#endDialog = await dialogs[this.#kind.dialog]({ values, context, onSubmit: save, onClosed });
  }

  protected createPlaceholder(className: string): HTMLElement {
    return createPlaceholder(this.#kind.path, this.#id, className, this.config);
  }

  protected getEditorValues(): object {
    return { ...this.options, hideIfEmpty: this.options.hideIfEmpty || undefined };
  }
}
