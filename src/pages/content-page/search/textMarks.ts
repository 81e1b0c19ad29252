const MATCH_CLASS = 'on-page-search-match';

/** The text nodes below an element that contain a term, whatever its case. What is not shown is left out. */
export function findMatchingTextNodes(root: Node, term: string, ignoreSelector: string): Text[] {
  const wanted = lowerCase(term);
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT, (node) => {
    if (node instanceof Text) {
      return lowerCase(node.data).includes(wanted) ? NodeFilter.FILTER_ACCEPT : NodeFilter.FILTER_SKIP;
    }
    const element = node as Element;
    const isLeftOut = element.matches(ignoreSelector) || getComputedStyle(element).display === 'none';
    return isLeftOut ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_SKIP;
  });
  const found: Text[] = [];
  while (walker.nextNode()) found.push(walker.currentNode as Text);
  return found;
}

/** How often a text contains a term; one find begins where the last one ended. */
export const countMatches = (text: string, term: string): number =>
  lowerCase(text).split(lowerCase(term)).length - 1;

/** Keeps the places of all letters: the browser makes two of a Turkish capital i. */
const lowerCase = (text: string): string => text.replaceAll('İ', 'i').toLowerCase();

interface MarkedText {
  /** All marks, in the order of the page. */
  marks: HTMLElement[];
  /** Gives the page its text back. */
  remove: () => void;
}

/** Marks each find of a term in the given texts. */
export function markMatches(nodes: Text[], term: string): MarkedText {
  const marked = nodes.map((node) => markNode(node, term));
  return {
    marks: marked.flatMap(({ marks }) => marks),
    remove: () => {
      for (const { remove } of marked) remove();
    },
  };
}

/**
 * The node itself stays, shortened to what stands before the first find: the component that drew it will write its
 * next text there.
 */
function markNode(node: Text, term: string): MarkedText {
  const text = node.data;
  const added: ChildNode[] = [];
  const marks: HTMLElement[] = [];
  const lower = lowerCase(text);
  const wanted = lowerCase(term);
  const start = lower.indexOf(wanted);
  for (let position = start; position >= 0; ) {
    const end = position + wanted.length;
    const next = lower.indexOf(wanted, end);
    const mark = document.createElement('mark');
    mark.className = MATCH_CLASS;
    mark.textContent = text.slice(position, end);
    marks.push(mark);
    added.push(mark, document.createTextNode(text.slice(end, next < 0 ? undefined : next)));
    position = next;
  }
  const before = text.slice(0, start);
  node.data = before;
  node.after(...added);
  return {
    marks,
    remove: () => {
      for (const part of added) part.remove();
      if (node.data === before) node.data = text;
    },
  };
}
