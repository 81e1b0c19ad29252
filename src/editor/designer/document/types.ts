/** A text as the designer's owners store it: flat, so that each block is found by its id. */
export interface BlockDocument {
  /** The ids of the outermost blocks, in order. */
  content: string[];
  blocks: Record<string, Block>;
}

export interface Block {
  type: string;
  /** Absent for types without settings. */
  config?: Record<string, unknown>;
  /** Ids of the blocks inside, in order; absent when there are none. */
  children?: string[];
}

/** A node of the tree that is edited, as JSON. */
export interface EditorNode {
  type: string;
  attrs?: Record<string, unknown>;
  content?: EditorNode[];
  text?: string;
  marks?: EditorMark[];
}

export interface EditorMark {
  type: string;
  attrs?: Record<string, unknown>;
}

export const EMPTY_DOCUMENT: BlockDocument = { content: [], blocks: {} };
