import { extendSanitizationRules } from '@/core/util/html';
import { type BlockDefinition, type BlockWindow, WIDGET_ATTRIBUTES } from './definitions';

/** All that can stand in stored texts: the client's own blocks, then the tenant's. */
export const definitions = new Map<string, BlockDefinition>();

/** From now on texts keep the block. */
export function addDefinition(definition: BlockDefinition): void {
  definitions.set(definition.name, definition);
  extendSanitizationRules({ elements: [definition.name], attributes: definition.attributes });
}

/** The page, and the frames in which somebody edits. */
const windows = new Set<BlockWindow>();

/** Brings the blocks to life in a window that does not know them yet, also those that become known later. */
export function defineBlocks(win: BlockWindow = window): void {
  windows.add(win);
  for (const definition of definitions.values()) define(definition, win);
}

/** Lets go of a frame that closes: the whole editor hangs on it. */
export function leaveWindow(win: BlockWindow): void {
  windows.delete(win);
}

/** Has all windows know the block. */
export function defineBlock(definition: BlockDefinition): void {
  for (const win of windows) define(definition, win);
}

/** A widget of the tenant that fails takes neither the others away nor the text that somebody edits. */
function define({ name, factory, options }: BlockDefinition, win: BlockWindow): void {
  try {
    if (factory && !win.customElements.get(name)) win.customElements.define(name, factory(win), options);
  } catch (error) {
    reportError(error);
  }
}

export const withWidgetAttributes = (own: string[]): string[] => [...new Set([...WIDGET_ATTRIBUTES, ...own])];
