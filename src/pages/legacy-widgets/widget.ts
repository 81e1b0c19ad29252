import type { WidgetValues } from './options';
import type { VisibilityRules } from './visibility';

/** What a widget is made of: its options by name, all texts, and the facts below. */
export interface WidgetConfig {
  isEditor?: boolean;
  hasTitle?: boolean;
  /** Absent when the markup does not say. */
  onCard?: boolean;
  visibility?: VisibilityRules;
  /** Attributes of the markup that survive an edit although the widget does not know them. */
  attributes?: Record<string, string>;
  innerHTML?: string;
  outerHTML?: string;
  /** Given to widgets that hide while they are empty; they are called with the widget's element. */
  onShow?: (element: Element) => void;
  onHide?: (element: Element) => void;
  /** Where the title leads; the widget may set it. */
  titleLink?: string;
  [option: string]: unknown;
}

/** What the loader of a widget gets beside its path. */
export interface WidgetOptions {
  config: WidgetConfig;
  title?: string;
  titleLink?: string | null;
  version?: string | null;
  onCard?: boolean;
  visibility: VisibilityRules;
}

/** What the editor tells the configuration dialog of a widget. */
export interface DialogContext {
  isEdit?: boolean;
  contentMetadata?: { spaceId?: string };
  /** The edited widget as the editor shows it. */
  widgetWrapperHTML?: string;
  /** Where one widget has several kinds, the one that was chosen. */
  type?: string;
}

/** What stands in rendered content; the editor asks more of it. */
export interface LegacyWidget {
  getWidget(): HTMLElement | PromiseLike<HTMLElement>;
  config?: WidgetConfig;
  wrapperClassName?: string;
  getWrapperAttributes?(options: WidgetOptions): Record<string, string>;
  ignoreOnCard?: boolean;
  ignoreTitle?: boolean;
  /** Starts hidden when its markup asks for that. */
  mayBeEmpty?: boolean;
  registerHandler?(places: { content: Element; scroller: Element | null }): void;
  afterRender?(root: Element): void;
  refresh?(): void;
  dispose?(): void;
}

/** What the editor asks of those that it shows as they look. It has one of each kind, without a configuration. */
export interface EditableWidget extends LegacyWidget {
  /** The markup that is stored; what stands inside the widget is read from its present look. */
  getCode(values: WidgetValues, wrapperHTML?: string): string;
  /** Absent while nothing is there to configure. */
  renderDialog?(
    onSubmit: (code: string) => void,
    onClosed: () => void,
    values?: WidgetValues | null,
    context?: DialogContext,
  ): Promise<void>;
}

export interface LegacyWidgetClass {
  new (config: WidgetConfig): LegacyWidget;
  version?: string;
}
