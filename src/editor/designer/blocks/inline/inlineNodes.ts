import type { Editor } from '@tiptap/core';
import type { ResolvedPos } from '@tiptap/pm/model';
import { Plugin, PluginKey } from '@tiptap/pm/state';
import type { Range } from '../../editing';

/** Headings, for one, hold nothing but letters. */
export const canStandAt =
  (nodeName: string) =>
  ({ parent }: ResolvedPos): boolean => {
    const type = parent.type.schema.nodes[nodeName];
    return type !== undefined && parent.type.contentMatch.matchType(type) !== null;
  };

/** What goes in brings a blank: the one that follows the range already goes. */
export function rangeWithBlank({ state: { doc } }: Editor, { from, to }: Range): Range {
  const isBlank = doc.resolve(to).nodeAfter?.text?.startsWith(' ');
  return { from, to: isBlank ? to + 1 : to };
}

/** The text around it may be bold; the node itself, which is stored without that, never is. */
export function stripNodeMarks(nodeName: string): Plugin {
  return new Plugin({
    key: new PluginKey(`${nodeName}ClearMarks`),
    appendTransaction(transactions, _earlier, { doc, tr }) {
      if (!transactions.some(({ docChanged }) => docChanged)) return null;
      doc.descendants((node, position) => {
        if (node.type.name === nodeName && node.marks.length > 0) {
          tr.removeMark(position, position + node.nodeSize);
        }
      });
      return tr.docChanged ? tr : null;
    },
  });
}
