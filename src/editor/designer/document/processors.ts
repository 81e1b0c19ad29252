import type { Block, BlockDocument, EditorMark, EditorNode } from './types';

/** Supplies the ids of a conversion, in place of those that the nodes carry. */
export type IdGenerator = () => string;

/** A node turned into blocks; `rootId` names the one that stands for the node. */
export interface ConvertedNode {
  rootId: string;
  blocks: Record<string, Block>;
}

interface NodeEntry {
  type: string;
  /** Answers nothing for a node that is not worth keeping. */
  processor: (node: EditorNode, nextId?: IdGenerator) => ConvertedNode | undefined;
}

interface BlockEntry {
  type: string;
  shouldProcess?: (block: Block) => boolean;
  processor: (id: string, block: Block, document: BlockDocument) => EditorNode[];
}

interface MarkEntry {
  type: string;
  /** Styles the text's block, puts another block around it, or takes its place. */
  processor: (
    mark: EditorMark,
    textId: string,
    converted: ConvertedNode,
    nextId?: IdGenerator,
  ) => ConvertedNode | undefined;
}

interface ConfigEntry {
  type: string;
  shouldProcess: (block: Block) => boolean;
  /** Adds the mark that a setting of the text's block stands for. */
  processor: (block: Block, text: EditorNode) => EditorNode;
}

/** How blocks become nodes and back: one list of each kind for the page, filled while the code loads. */
export const processors = {
  node: [] as NodeEntry[],
  block: [] as BlockEntry[],
  mark: [] as MarkEntry[],
  config: [] as ConfigEntry[],
};

export const registerNodeProcessor = (entry: NodeEntry) => register('Node', processors.node, entry);
export const registerBlockProcessor = (entry: BlockEntry) => register('Block', processors.block, entry);
export const registerMarkProcessor = (entry: MarkEntry) => register('Mark', processors.mark, entry);
export const registerConfigProcessor = (entry: ConfigEntry) => register('Config', processors.config, entry);

function register<Entry extends { type: string }>(kind: string, entries: Entry[], entry: Entry): void {
  if (entries.some(({ type }) => type === entry.type)) {
    throw new Error(`${kind} processor with type ${entry.type} already registered`);
  }
  entries.push(entry);
}
