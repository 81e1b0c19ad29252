import type { Editor } from 'hugerte';
import { findAddresses, type WrittenAddress } from '@/core/text/written-addresses';

/** What is written in them leads somewhere already. */
const LINKS = 'a, mention-block, hashtag-block';
/** What may stand between an address and the end of its sentence. */
const ENDING = /^\p{P}*$/u;

/**
 * An address becomes a link when somebody goes on behind it, or elsewhere. Whoever publishes at once has done neither:
 * what is stored has the link then, while the text still waits for the rest of the address.
 */
export function linkWrittenAddresses(editor: Editor): void {
  /** Behind what was written last. */
  let written: Range | undefined;
  const link = () => {
    const address = written && findBefore(written);
    const text = written?.startContainer as Text;
    written = undefined;
    if (address) linkInText(editor, text, address);
  };
  const linkAsStep = () => {
    if (written && findBefore(written)) editor.undoManager.transact(link);
  };

  const linkWhatIsLeft = () => {
    const address = written && findBefore(written);
    const { startContainer, startOffset } = editor.selection.getRng();
    if (address && (startContainer !== written?.startContainer || startOffset < address.start)) linkAsStep();
  };
  const follow = (back = 0) => {
    linkWhatIsLeft();
    const { startContainer, startOffset } = editor.selection.getRng();
    written = editor.dom.createRng();
    written.setStart(startContainer, startOffset - back);
  };

  const correct = followAddress(editor);

  editor.on('input', ({ isComposing }) => {
    correct();
    const { startContainer, startOffset } = editor.selection.getRng();
    const isParted = /\s/.test(startContainer.nodeValue?.[startOffset - 1] ?? '');
    follow(isParted ? 1 : 0);
    if (isParted && !isComposing) linkAsStep();
  });
  editor.on('keydown', (event) => {
    if (event.key === 'Enter' && !event.isDefaultPrevented()) linkAsStep();
  });
  editor.on('NodeChange', linkWhatIsLeft);
  // One step takes back the link together with what was pasted.
  editor.on(
    'ExecCommand',
    ({ command, value }) => {
      if (command !== 'mceInsertContent' || !value?.paste) return;
      follow();
      link();
    },
    true,
  );
  // Before anything is taken out of the copy that is stored: there the place is counted.
  editor.on(
    'PreProcess',
    ({ node }) => {
      const address = written && findBefore(written);
      const text = written?.startContainer as Text;
      const copy = address && findCopy(text, editor.getBody(), node);
      if (copy?.nodeValue === text?.data && address) surround(copy as Text, address);
    },
    true,
  );
}

/** Whoever corrects an address that is a link corrects where it leads. Answers what has to be done after each change. */
function followAddress(editor: Editor): () => void {
  let link: Element | null = null;
  let showsAddress = false;
  const findLink = () => editor.selection.getNode().closest('a[href]');
  const readAddress = (element: Element) => {
    const text = element.textContent ?? '';
    const [address] = findAddresses(text);
    return address?.start === 0 && address.end === text.length ? address.href : undefined;
  };
  editor.on('beforeinput', () => {
    const next = findLink();
    // In the midst of a change it may be no address.
    if (next === link) return;
    link = next;
    showsAddress = link !== null && readAddress(link) === link.getAttribute('href');
  });
  return () => {
    const href = showsAddress && link && link === findLink() && readAddress(link);
    if (href) editor.dom.setAttrib(link, 'href', href);
  };
}

/** Links the addresses in a text that comes from elsewhere. */
export function linkAddressesIn(root: HTMLElement): void {
  root.normalize();
  const walker = root.ownerDocument.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const texts: Text[] = [];
  while (walker.nextNode()) texts.push(walker.currentNode as Text);
  for (const text of texts) {
    if (text.parentElement?.closest(LINKS)) continue;
    for (const address of findAddresses(text.data).reverse()) surround(text, address);
  }
}

function findBefore({ startContainer: text, startOffset }: Range): WrittenAddress | undefined {
  if (text.nodeType !== Node.TEXT_NODE || text.parentElement?.closest(LINKS)) return undefined;
  const [word = ''] = /\S*$/.exec((text as Text).data.slice(0, startOffset)) ?? [];
  const last = findAddresses(word).at(-1);
  if (!last || !ENDING.test(word.slice(last.end))) return undefined;
  const start = startOffset - word.length;
  return { start: start + last.start, end: start + last.end, href: last.href };
}

/** The caret stays behind the link where it was. */
function linkInText(editor: Editor, text: Text, address: WrittenAddress): void {
  const { startContainer, startOffset } = editor.selection.getRng();
  const link = surround(text, address);
  editor.dom.setAttrib(link, 'href', address.href);
  if (startContainer !== text || startOffset < address.end) return;
  editor.selection.setCursorLocation(link.nextSibling as Text, startOffset - address.end);
}

function surround(text: Text, { start, end, href }: WrittenAddress): Element {
  const link = text.ownerDocument.createElement('a');
  link.setAttribute('href', href);
  const range = text.ownerDocument.createRange();
  range.setStart(text, start);
  range.setEnd(text, end);
  range.surroundContents(link);
  return link;
}

function findCopy(node: Node, root: Node, copy: Node): Node | undefined {
  if (node === root) return copy;
  const parent = node.parentNode && findCopy(node.parentNode, root, copy);
  return parent?.childNodes[[...(node.parentNode?.childNodes ?? [])].indexOf(node as ChildNode)];
}
