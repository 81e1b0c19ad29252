import { extendSanitizationRules } from '@/core/util/html';
import { type BlockDefinition, type BlockWindow, WIDGET_ATTRIBUTES } from './definitions';

/** All that can stand in stored texts: the client's own blocks, then the tenant's. */
export const definitions = new Map<string, BlockDefinition>();

/** From now on texts keep the block. */
export function addDefinition(definition: BlockDefinition): void {
  definitions.set(definition.name, definition);
  extendSanitizationRules({ elements: [definition.name], attributes: definition.attributes });
}

/** Brings the block to life in a window that does not know it yet. */
export function defineBlock({ name, factory, options }: BlockDefinition, win: BlockWindow = window): void {
  if (factory && !win.customElements.get(name)) win.customElements.define(name, factory(win), options);
}

export const withWidgetAttributes = (own: string[]): string[] => [...new Set([...WIDGET_ATTRIBUTES, ...own])];
