import { load } from '@/core/on-demand';
import { wait } from '@/core/util/common';
import { createBlock } from './BlockElement';
import { type BlockDefinition, blockAttributes, isInline, isWidget } from './definitions';
import { blocksStand } from './drawings';
import { addDefinition, defineBlocks, leaveWindow, withWidgetAttributes } from './elements';
import type { BlockRegistration } from './TenantBlock';

declare global {
  interface Window {
    /** How the scripts of a tenant hand over the widgets that they bring. */
    defineBlock?: (registration: BlockRegistration) => void;
  }
}

type TenantWidgets = typeof import('./tenantWidgets');

/** A host that does not answer keeps nobody from editing for longer. */
const PATIENCE = 10_000;

let tenantWidgets: TenantWidgets | undefined;
/** What scripts have handed over before that code was there, in their order. */
const waiting: BlockRegistration[] = [];
let scripts: Promise<unknown> | undefined;

async function loadTenantWidgets(): Promise<TenantWidgets> {
  tenantWidgets ??= await import('./tenantWidgets');
  for (const registration of waiting.splice(0)) {
    try {
      tenantWidgets.registerWidget(registration);
    } catch (error) {
      reportError(error);
    }
  }
  return tenantWidgets;
}

/** Makes the blocks of stored texts known to the windows in which they show. It comes with the first text. */
export const ContentBlockRegistry = {
  /** For the page itself, and for each frame in which somebody edits. */
  defineBlocks,
  leaveWindow,

  /** Resolves when the client's own blocks stand in a text. Those of the tenant come when they can. */
  async showBlocks(text: Element): Promise<void> {
    void loadTenantWidgets().then(({ loadScripts }) => loadScripts(text));
    await blocksStand(text);
  },

  /** Fetches what draws blocks before there are any, so that they show at once. */
  async loadAhead(): Promise<void> {
    await Promise.all([load('blockView'), loadTenantWidgets().then((widgets) => widgets.discoverWidgets())]);
  },

  /** Before somebody edits texts: an editor drops what it does not know. Fails when the widgets cannot be known. */
  async prepareEditing(texts: Array<string | null | undefined> = []): Promise<void> {
    const { knowWidgets, keepAbsentWidgets } = await loadTenantWidgets();
    await Promise.all([knowWidgets(), scripts]);
    for (const text of texts) if (text) keepAbsentWidgets(text);
  },

  /** From then on a block is defined as soon as a script has handed it over. */
  async takeBlocks(): Promise<void> {
    await loadTenantWidgets();
  },

  /** Scripts that are on their way may define blocks, too. */
  expectScripts(loaded: Promise<unknown>): void {
    scripts = Promise.race([loaded, wait(PATIENCE)]);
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
  if (tenantWidgets) tenantWidgets.registerWidget(registration);
  else {
    waiting.push(registration);
    void loadTenantWidgets();
  }
};

function toDefinition(name: string, defaults: object): BlockDefinition {
  const own = Object.keys(defaults);
  const attributes = isWidget(name) ? withWidgetAttributes(own) : own;
  // The slider starts anew only when it is told to. Classes come and go with what an editor selects.
  const observed = own.includes('updated') ? ['updated'] : attributes.filter((each) => each !== 'class');
  return {
    name,
    attributes,
    factory: createBlock(observed, isInline(name)),
    blockLevel: isInline(name) ? 'inline' : undefined,
  };
}
