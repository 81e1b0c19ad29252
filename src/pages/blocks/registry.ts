import { load } from '@/core/on-demand';
import { createBlock } from './BlockElement';
import { type BlockDefinition, type BlockWindow, blockAttributes } from './definitions';
import { blocksStand } from './drawings';
import { addDefinition, defineBlock, definitions, withWidgetAttributes } from './elements';
import type { BlockRegistration } from './TenantBlock';

declare global {
  interface Window {
    /** How the scripts of a tenant hand over the widgets that they bring. */
    defineBlock?: (registration: BlockRegistration) => void;
  }
}

const loadTenantWidgets = () => import('./tenantWidgets');

/** Makes the blocks of stored texts known to the windows in which they show. It comes with the first text. */
export const ContentBlockRegistry = {
  /** For the page itself, and for each frame in which somebody edits. */
  defineBlocks(win: BlockWindow = window): void {
    for (const definition of definitions.values()) defineBlock(definition, win);
  },

  /** Resolves when the client's own blocks stand in a text. Those of the tenant come when they can. */
  async showBlocks(text: Element): Promise<void> {
    void loadTenantWidgets().then(({ loadScripts }) => loadScripts(text));
    await blocksStand(text);
  },

  /** Fetches what draws blocks before there are any, so that they show at once. */
  async loadAhead(): Promise<void> {
    await Promise.all([load('blockView'), loadTenantWidgets().then((widgets) => widgets.discoverWidgets())]);
  },

  /** Runs the scripts of the tenant, wherever their widgets may stand. */
  async loadScripts(): Promise<void> {
    await (await loadTenantWidgets()).loadScripts();
  },
};

for (const [name, defaults] of Object.entries(blockAttributes)) addDefinition(toDefinition(name, defaults));
ContentBlockRegistry.defineBlocks();

window.defineBlock = (registration) => {
  const { name, attributes } = registration.blockDefinition;
  if (!attributes) throw new TypeError(`The block "${name}" does not name its attributes.`);
  void loadTenantWidgets().then(({ registerWidget }) => registerWidget(registration));
};

function toDefinition(name: string, defaults: object): BlockDefinition {
  const own = Object.keys(defaults);
  // This one starts anew only when it is told to, and the widget around it has the title.
  const isSlider = own.includes('updated');
  const attributes = isSlider ? own : withWidgetAttributes(own);
  return { name, attributes, factory: createBlock(isSlider ? ['updated'] : attributes) };
}
