/*
 * Turns a stored document, a flat map of blocks that name their children by id, into the editor's
 * tree of nodes, and back. The work for a type is done by entries in the shared `processors`
 * lists; the functions here look them up, and container entries call back into them for their
 * children. Results for nodes are remembered by object unless the caller supplies an id generator.
 * A block or node without an entry is logged and left out, and the conversion goes on.
 */
import { v4, v5 } from 'uuid';
import { designerLog } from './log';
import {
  type ConvertedNode,
  type IdGenerator,
  processors,
  registerBlockProcessor,
  registerNodeProcessor,
} from './processors';
import type { Block, BlockDocument, EditorNode } from './types';

/**
 * Goes into the id of every text block; another value would give equal texts other ids than the
 * stored ones.
 */
const TEXT_BLOCK_ID_NAMESPACE = '41b2edc2-47f7-4493-8710-307bd654c8c4';

/** All designers that open empty begin with this paragraph. */
const emptyParagraph: EditorNode = { type: 'paragraph', attrs: { id: v4() } };

export function toEditorDocument(document: BlockDocument): EditorNode {
  // Only an empty list of ids counts: if all named blocks are left out, the result is a doc with
  // empty content.
  const isEmpty = document.content.length === 0;
  return { type: 'doc', content: isEmpty ? [emptyParagraph] : blocksToNodes(document.content, document) };
}

export function toBlockDocument(node: EditorNode, nextId?: IdGenerator): ConvertedNodes | undefined {
  return node.type === 'doc' ? nodesToBlocks(node.content ?? [], nextId) : undefined;
}

export function blocksToNodes(ids: string[], document: BlockDocument): EditorNode[] {
  return ids.flatMap((id) => {
    const block = document.blocks[id];
    if (!block) return leaveOut(`No block with id ${id}.`);
    // Where an entry has `shouldProcess`, that decides instead of the type. The first match in
    // order of registration wins.
    const entry = processors.block.find(({ type, shouldProcess }) =>
      shouldProcess ? shouldProcess(block) : type === block.type,
    );
    if (!entry) return leaveOut(`No processor registered for '${block.type}' block type.`);
    return entry.processor(id, block, document);
  });
}

interface ConvertedNodes {
  ids: string[];
  blocks: Record<string, Block>;
}

/**
 * The ids keep the order of the nodes, while the blocks also include all descendants. Two equal
 * texts give the same id twice in `ids` but one entry in `blocks`.
 */
export function nodesToBlocks(nodes: EditorNode[], nextId?: IdGenerator): ConvertedNodes {
  const result: ConvertedNodes = { ids: [], blocks: {} };
  for (const node of nodes) {
    // A remembered result keeps its id even if that was made up for a node without one. This
    // requires that a node is not altered after its conversion. With a generator the memory is
    // neither read nor filled, as each call needs new ids.
    const converted = nextId ? convertNode(node, nextId) : (known.get(node) ?? convertNode(node));
    if (!converted) continue;
    if (!nextId) known.set(node, converted);
    result.ids.push(converted.rootId);
    Object.assign(result.blocks, converted.blocks);
  }
  return result;
}

/** What has become of each record. */
const known = new WeakMap<EditorNode, ConvertedNode>();

function convertNode(node: EditorNode, nextId?: IdGenerator): ConvertedNode | undefined {
  const entry = processors.node.find(({ type }) => type === node.type);
  if (!entry) leaveOut(`No processor registered for '${node.type}' node type.`);
  return entry?.processor(node, nextId);
}

export interface ContainerSettings {
  /** The node's attributes for the settings of a block; absent for types without settings. */
  read?: (config: Record<string, unknown>) => Record<string, unknown>;
  /** The settings for a node's attributes, or nothing when none is set. */
  write?: (attributes: Record<string, unknown>) => Record<string, unknown> | undefined;
  /** For blocks that are stored only when there is something in them. */
  isKept?: (block: Block) => boolean;
}

/** Both ways for a block that is one node of the same name, with or without content. */
export function registerContainer(type: string, { read, write, isKept }: ContainerSettings): void {
  registerBlockProcessor({
    type,
    // What `read` returns is spread after the id, so it must not contain an `id` of its own.
    processor: (id, { config = {}, children }, document) => [
      {
        type,
        attrs: { id, ...read?.(config) },
        ...(children && { content: blocksToNodes(children, document) }),
      },
    ],
  });
  registerNodeProcessor({
    type,
    processor({ attrs = {}, content }, nextId) {
      // Taken before the children are converted, so a generator hands out ids from parent to
      // child.
      const rootId = idOf(attrs, nextId);
      const inner = nodesToBlocks(content ?? [], nextId);
      const config = write?.(attrs);
      // Keys without a value are left off, not set to undefined or []: an empty paragraph is
      // stored as just its type, as it was before.
      const block: Block = {
        type,
        ...(config && { config }),
        ...(inner.ids.length > 0 && { children: inner.ids }),
      };
      // The converted children go with the block, since their blocks are not passed on.
      if (isKept && !isKept(block)) return undefined;
      return { rootId, blocks: { [rootId]: block, ...inner.blocks } };
    },
  });
}

/** The id of the block that a node becomes. */
export const idOf = (attributes: Record<string, unknown>, nextId?: IdGenerator): string =>
  nextId?.() ?? (typeof attributes.id === 'string' ? attributes.id : v4());

function leaveOut(message: string): [] {
  designerLog(message, 'error');
  return [];
}

registerBlockProcessor({
  type: 'text',
  // Each matching entry receives the text as the previous one left it. The block's id is dropped
  // here, because the way back derives it from the content.
  processor: (_id, block) => [
    processors.config
      .filter(({ shouldProcess }) => shouldProcess(block))
      .reduce<EditorNode>((text, { processor }) => processor(block, text), {
        type: 'text',
        text: String(block.config?.value ?? ''),
      }),
  ],
});

registerNodeProcessor({
  type: 'text',
  processor(node, nextId) {
    const id = nextId?.() ?? textIdOf(node);
    const plain: ConvertedNode = {
      rootId: id,
      blocks: { [id]: { type: 'text', config: { value: node.text } } },
    };
    // Marks apply in their order, each to the result of the one before. All get the text's own id,
    // even after a mark has put another block around it and changed `rootId`. An unknown mark
    // leaves the result unchanged.
    return (node.marks ?? []).reduce((converted, mark) => {
      const entry = processors.mark.find(({ type }) => type === mark.type);
      if (!entry) leaveOut(`No processor registered for '${mark.type}' mark type.`);
      return entry?.processor(mark, id, converted, nextId) ?? converted;
    }, plain);
  },
});

/** Equal texts share one block. Stored ids rely on the order of these fields. */
function textIdOf({ text, marks }: EditorNode): string {
  // A plain "Hi" becomes {"text":"Hi"}, whether its marks are absent or an empty list. The order
  // of the marks counts as well.
  const identity = {
    text,
    ...(marks?.length && { marks: marks.map(({ type, attrs }) => ({ type, ...(attrs && { attrs }) })) }),
  };
  return v5(JSON.stringify(identity), TEXT_BLOCK_ID_NAMESPACE);
}
