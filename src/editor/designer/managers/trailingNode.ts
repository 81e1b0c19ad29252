import { Extension } from '@tiptap/core';
import type { Node } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';

interface TrailingNodeOptions {
  defaultNode: string;
  /** Blocks behind which a text could not go on. */
  insertAfter: string[];
}

/** Keeps a paragraph at the end, where the last block takes no text. */
export const TrailingNode = Extension.create<TrailingNodeOptions>({
  name: 'trailingNode',

  addOptions: () => ({ defaultNode: 'paragraph', insertAfter: [] }),

  addProseMirrorPlugins() {
    const { defaultNode, insertAfter } = this.options;
    const key = new PluginKey<boolean>(this.name);
    const needsNode = ({ lastChild }: Node) =>
      lastChild !== null && insertAfter.includes(lastChild.type.name);
    return [
      new Plugin({
        key,
        state: {
          init: (_config, { doc }) => needsNode(doc),
          apply: (transaction, value) => (transaction.docChanged ? needsNode(transaction.doc) : value),
        },
        appendTransaction(transactions, _before, state) {
          const type = state.schema.nodes[defaultNode];
          // In a shared text whoever wrote the block adds the paragraph.
          const isOthers = transactions.some((transaction) => transaction.getMeta('y-sync$'));
          if (!type || isOthers || !key.getState(state)) return null;
          return state.tr.insert(state.doc.content.size, type.create());
        },
      }),
    ];
  },
});
