import { type Editor, getTextBetween, getTextSerializersFromSchema } from '@tiptap/core';
import type { NodeType } from '@tiptap/pm/model';
import type { Transaction } from '@tiptap/pm/state';

/** Makes headings or paragraphs of the selected texts. */
export function setTextFormat(editor: Editor, nodeName: string): boolean {
  const type = editor.schema.nodes[nodeName];
  if (!type) return false;
  return editor
    .chain()
    .focus()
    .command(({ tr }) => keepWordsFor(type, tr))
    .setNode(nodeName)
    .run();
}

/** What the new kind of text cannot hold, such as a mention, becomes its words; otherwise it would be gone. */
export function keepWordsFor(type: NodeType, transaction: Transaction): true {
  const { doc, selection } = transaction;
  const textSerializers = getTextSerializersFromSchema(type.schema);
  const foreign: { from: number; to: number; words: string }[] = [];
  doc.nodesBetween(selection.from, selection.to, (text, start) => {
    if (!text.isTextblock) return true;
    text.forEach((node, from) => {
      if (type.contentMatch.matchType(node.type)) return;
      const to = from + node.nodeSize;
      const words = getTextBetween(text, { from, to }, { textSerializers });
      foreign.push({ from: start + 1 + from, to: start + 1 + to, words });
    });
    return false;
  });
  for (const { from, to, words } of foreign.toReversed()) transaction.insertText(words, from, to);
  return true;
}
