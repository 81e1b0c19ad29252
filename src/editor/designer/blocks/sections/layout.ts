import type { Editor } from '@tiptap/core';
import { Fragment, type Node } from '@tiptap/pm/model';

/** The ways to divide a row; each column takes its share of the width. */
export const columnLayoutPresets = [
  ['1'],
  ['1', '1'],
  ['1', '1', '1'],
  ['1', '1', '1', '1'],
  ['2', '1'],
  ['1', '2'],
  ['1', '2', '1'],
];

export const layoutOf = (row: Node): string[] => row.children.map(({ attrs }) => attrs.width);

export const isSameLayout = (a: string[], b: string[]): boolean =>
  a.length === b.length && a.every((width, index) => width === b[index]);

/** Divides a row anew. The blocks of columns that go move to the end of the last one that stays. */
export function applyColumnLayout(editor: Editor, row: Node, rowPosition: number, widths: string[]): void {
  if (isSameLayout(widths, layoutOf(row))) return;
  const columnType = editor.schema.nodes.sectionColumn;
  if (!columnType) return;
  const surplus = row.children.slice(widths.length).map(({ content }) => content);
  const columns = widths.map((width, index) => {
    const column = row.maybeChild(index);
    const content = column?.content ?? Fragment.empty;
    const isLast = index === widths.length - 1;
    return columnType.create(
      { ...column?.attrs, width },
      isLast ? surplus.reduce((all, more) => all.append(more), content) : content,
    );
  });
  const start = rowPosition + 1;
  editor.view.dispatch(editor.state.tr.replaceWith(start, start + row.content.size, columns));
}
