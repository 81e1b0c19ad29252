import hugerte, { type AstNode, type Editor } from 'hugerte';
import { hideEnds } from '@/pages/blocks/editing';

const SPACE = '\u00a0';

/** Marks a paragraph that stands around a text only while one writes. */
export const ADDED_PARAGRAPH = 'data-added-paragraph';

/** What is empty needs something for the caret while one writes, and a blank where it is stored. */
export function filterContent(editor: Editor): void {
  const { parser, serializer } = editor;
  editor.on('PreProcess', ({ node }) => {
    // Written as markup, what lies over a paragraph would part it, and become text.
    for (const part of node.querySelectorAll('[data-mce-bogus="all"]')) part.remove();
    hideEnds(node);
  });
  const append = (parent: AstNode, name: string, value?: string) => {
    const child = new hugerte.html.Node(name, value === undefined ? 1 : 3);
    if (value !== undefined) child.value = value;
    parent.empty().append(child);
  };
  const isOnly = (node: AstNode, test: (child: AstNode) => boolean) =>
    !node.firstChild || (node.firstChild === node.lastChild && test(node.firstChild));
  parser.addNodeFilter('td,th', (cells) => {
    for (const cell of cells) if (isOnly(cell, ({ value }) => value === SPACE)) append(cell, 'br');
  });
  serializer.addNodeFilter('td,th', (cells) => {
    for (const cell of cells) if (isOnly(cell, ({ name }) => name === 'br')) append(cell, '#text', SPACE);
  });
  parser.addNodeFilter('p', (paragraphs) => {
    for (const paragraph of paragraphs) if (!paragraph.firstChild) append(paragraph, 'br');
  });
  // Nobody has written these: a place that held mere text holds it again, unless somebody has parted it.
  serializer.addAttributeFilter(ADDED_PARAGRAPH, (nodes) => {
    const isAdded = (node?: AstNode | null) => Boolean(node && nodes.includes(node));
    const single = nodes.filter((node) => !isAdded(node.prev) && !isAdded(node.next));
    for (const node of nodes) node.attr(ADDED_PARAGRAPH, null);
    for (const node of single) {
      if (node.name !== 'p' || node.attributes?.length) continue;
      if (isOnly(node, ({ name, value }) => name === 'br' || value === SPACE)) node.remove();
      else node.unwrap();
    }
  });
}
