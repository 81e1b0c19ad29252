import { nanoid } from 'nanoid';
import { loadImages } from '@/core/ui/content-images';
import { parseInert } from '@/core/util/dom';
import { toCamelCase } from '../blocks/attributes';
import { commonValues, islandAttributes, option, type WidgetValues, writeWidget } from './options';
import { createOverlayMenu } from './overlayMenu';
import type { DialogContext, EditableWidget, WidgetConfig, WidgetOptions } from './widget';

interface WidgetDialog {
  /** Those of the edited widget; a new one has none. */
  values?: WidgetValues | null;
  context?: DialogContext;
  onSubmit: (values: WidgetValues) => void;
  onClosed: () => void;
}

/** Shows the form of a widget; answers what takes it away at once. */
export type OpenDialog = (dialog: WidgetDialog) => Promise<() => void>;

export interface WidgetKind {
  /** The name under which the markup asks for the widget. */
  path: string;
  /** Begins the names of its classes, such as "button-wrapper". */
  name: string;
  /** The options that an edit writes anew. */
  written: readonly string[];
  /** In an editor one writes in the widget itself. */
  hasNestedEditables?: boolean;
  loadDialog: () => Promise<OpenDialog>;
}

/** What all widgets of the older kind have in common that can be configured: a place in the text and the editor's side. */
export abstract class WidgetBase<Kind extends WidgetKind = WidgetKind> implements EditableWidget {
  wrapperClassName: string;
  readonly #id = nanoid();
  #widget?: HTMLElement;
  #endDialog?: () => void;

  constructor(
    readonly config: WidgetConfig,
    protected readonly kind: Kind,
  ) {
    const classes = [`${kind.name}-wrapper`];
    if (config.isEditor) classes.push('mceNonEditable', 'widget-overlay-menu-container');
    if (config.isEditor && kind.hasNestedEditables) classes.push('has-nested-editables');
    this.wrapperClassName = classes.join(' ');
  }

  getWidget(): HTMLElement {
    this.#widget ??= this.build();
    return this.#widget;
  }

  getWrapperAttributes(options: WidgetOptions): Record<string, string> {
    if (!this.config.isEditor) return {};
    const values = { ...this.getEditorValues(), ...commonValues(options) };
    return islandAttributes(this.kind.path, this.#id, values);
  }

  afterRender(): void {
    loadImages(this.#widget, true);
  }

  getCode(values: WidgetValues, wrapperHTML = ''): string {
    const { path, written } = this.kind;
    return writeWidget(path, values, written, this.#contentOf(values, wrapperHTML));
  }

  async renderDialog(
    onSubmit: (code: string) => void,
    onClosed: () => void,
    values?: WidgetValues | null,
    context?: DialogContext,
  ): Promise<void> {
    const shown = context?.widgetWrapperHTML;
    const open = await this.kind.loadDialog();
    this.#endDialog = await open({
      values: values && { ...values, content: this.#contentOf(values, shown) },
      context,
      onSubmit: (next) => onSubmit(this.getCode(next, shown)),
      onClosed,
    });
  }

  dispose(): void {
    this.#endDialog?.();
    this.#widget?.remove();
    this.#widget = undefined;
  }

  #contentOf(values: WidgetValues, wrapperHTML = ''): string {
    return values.content ?? this.readContent(parseInert(wrapperHTML), values);
  }

  protected abstract build(): HTMLElement;

  /** What somebody has written in the widget, as it is stored. */
  protected readContent(_shown: Element, _values: WidgetValues): string {
    return '';
  }

  /** What the editor keeps beside the widget. */
  protected getEditorValues(): WidgetValues {
    const { written, hasNestedEditables } = this.kind;
    const options = Object.fromEntries(written.map((name) => [toCamelCase(name), this.config[name]]));
    const content = hasNestedEditables ? undefined : option.asWritten(this.config.innerHTML);
    return { ...options, content };
  }

  /** What can be done with the widget in an editor; elsewhere nothing is added. */
  protected withMenu(widget: HTMLElement, orientation?: 'horizontal'): HTMLElement {
    const menu = createOverlayMenu(this.#id, this.config, orientation);
    if (menu) widget.append(menu);
    return widget;
  }
}
