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

/** Makes the blocks of stored texts known to the windows in which they show. Every first page loads it. */
export const ContentBlockRegistry = {
  async initialize(): Promise<void> {
    for (const [name, defaults] of Object.entries(blockAttributes))
      addDefinition(toDefinition(name, defaults));
    ContentBlockRegistry.defineBlocks();
    window.defineBlock = (registration) => {
      const { name, attributes } = registration.blockDefinition;
      if (!attributes) throw new TypeError(`The block "${name}" does not name its attributes.`);
      void loadTenantWidgets().then(({ registerWidget }) => registerWidget(registration));
    };
    // Whoever opens a text directly needs them now; others when the first page has its data.
    if (location.pathname.startsWith('/content/')) void ContentBlockRegistry.loadAhead();
  },

  /** For the page itself, and for each frame in which somebody edits. */
  defineBlocks(win: BlockWindow = window): void {
    for (const definition of definitions.values()) defineBlock(definition, win);
  },

  /** Resolves when the client's own blocks stand in a text. Those of the tenant come when they can. */
  async showBlocks(text: Element): Promise<void> {
    void loadTenantWidgets().then(({ loadScripts }) => loadScripts(text));
    await blocksStand(text);
  },

  /** Fetches what the first page does without, so that blocks show at once on others. */
  async loadAhead(): Promise<void> {
    const [{ loadScripts }] = await Promise.all([loadTenantWidgets(), import('./BlockView')]);
    await loadScripts();
  },
};

function toDefinition(name: string, defaults: object): BlockDefinition {
  const own = Object.keys(defaults);
  // This one starts anew only when it is told to, and the widget around it has the title.
  const isSlider = own.includes('updated');
  const attributes = isSlider ? own : withWidgetAttributes(own);
  return { name, attributes, factory: createBlock(isSlider ? ['updated'] : attributes) };
}
