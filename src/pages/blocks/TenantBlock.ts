/*
 * Turns a tenant's block definition into a custom element class for one window. createTenantBlock
 * builds a base class on top of createBlock, hands it with the host services to the tenant's
 * factory, and then fixes the list of observed attributes on the class that comes back. The base
 * ties the widget's properties to its element: getters read anew at each access, and updateBlock
 * writes a whole set of values in one go.
 */
import type { Editor } from 'hugerte';
import { i18n } from '@/core/i18n';
import { readBlockAttributes, serializeBlockAttributes } from './attributes';
import { createBlock } from './BlockElement';
import { type BlockDefinition, type BlockWindow, WIDGET_ATTRIBUTES } from './definitions';
import { editorOf, isInEditor, undoTransact } from './surroundings';
import { WidgetHostServices } from './WidgetHostServices';
import {
  isVisible,
  readWidgetSettings,
  type WidgetSettings,
  widgetSettings,
  writeWidgetSettings,
} from './widgetRules';

/** What the widgets of a tenant are built upon. They draw into the element that they are given. */
export interface TenantBlock extends HTMLElement, WidgetSettings {
  readonly blockName: string;
  readonly isInEditor: boolean;
  readonly editor: Editor | null;
  contentLanguage: string;
  isVisible(): boolean;
  /** The widget's own settings by attribute, and the way back from a form. */
  parseAttributes(): Record<string, unknown>;
  updateBlock(values: Record<string, unknown>): void;
  renderBlock(host: HTMLElement): void;
  renderBlockInEditor(host: HTMLElement): void;
  unmountBlock(host: HTMLElement): void;
}

type TenantBlockClass = (new () => TenantBlock) & { observedAttributes?: string[] };

/** What a script hands to `window.defineBlock` for each of its widgets. */
export interface BlockRegistration {
  blockDefinition: Omit<BlockDefinition, 'factory'> & {
    factory: (Base: TenantBlockClass, services: typeof WidgetHostServices) => TenantBlockClass;
  };
}

export const createTenantBlock =
  ({ factory, ...definition }: BlockRegistration['blockDefinition']) =>
  (win: BlockWindow): TenantBlockClass => {
    const Widget = factory(createBase(definition, win), WidgetHostServices);
    // A widget with a list of its own hides an inherited one, so the common attributes are merged
    // in, and the Set drops duplicates. The browser reads the list when the element is defined, so
    // this has to happen before the class is registered.
    const observed = new Set([...(Widget.observedAttributes ?? []), ...WIDGET_ATTRIBUTES]);
    // Scripts may have written it as a getter, and may hand over the same class for each window.
    Object.defineProperty(Widget, 'observedAttributes', { value: [...observed], configurable: true });
    return Widget;
  };

function createBase({ name, attributes }: BlockDefinition, win: BlockWindow): TenantBlockClass {
  class Base extends createBlock(attributes)(win) {
    get blockName(): string {
      return name;
    }

    get isInEditor(): boolean {
      return isInEditor(this);
    }

    get contentLanguage(): string {
      // An empty attribute falls back to the language of the interface, just as a missing one
      // does.
      return this.getAttribute('content-language') || i18n.getLanguage().locale;
    }

    set contentLanguage(locale: string) {
      this.setAttribute('content-language', locale);
    }

    get editor(): Editor | null {
      return editorOf(this);
    }

    isVisible(): boolean {
      return isVisible(this);
    }

    parseAttributes(): Record<string, unknown> {
      // The names come from the definition, so an attribute that it does not list stays out of the
      // result.
      return readBlockAttributes(attributes, (attribute) => this.getAttribute(attribute));
    }

    updateBlock(values: Record<string, unknown>): void {
      undoTransact(this, () => this.#write(values));
    }

    #write(values: Record<string, unknown>): void {
      // Null and undefined values have been dropped by the serializing, so they leave a present
      // attribute as it is instead of removing it. Names known to widgetSettings take the way of
      // the common settings; the others are written directly, lists and records in encoded form.
      for (const [attribute, text] of Object.entries(serializeBlockAttributes(values))) {
        const setting = widgetSettings.get(attribute);
        if (setting) writeWidgetSettings(this, { [setting]: text }, false);
        else this.setAttribute(attribute, text);
      }
    }

    /**
     * These do nothing, so a widget needs to override only the ones that it uses.
     */
    renderBlock(): void {}
    renderBlockInEditor(): void {}
    unmountBlock(): void {}
  }
  // One accessor for each common setting goes onto the prototype, where `this` is the element in
  // use.
  for (const setting of widgetSettings.values()) {
    Object.defineProperty(Base.prototype, setting, {
      configurable: true,
      get(this: HTMLElement) {
        return readWidgetSettings(this, false)[setting];
      },
      set(this: HTMLElement, value: unknown) {
        writeWidgetSettings(this, { [setting]: value }, false);
      },
    });
  }
  // TypeScript does not see accessors that are defined in a loop, hence the cast through unknown.
  return Base as unknown as TenantBlockClass;
}
