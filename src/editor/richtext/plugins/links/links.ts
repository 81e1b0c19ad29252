import type { Editor } from 'hugerte';
import { DomUtil } from '@/core/util/dom';
import { sanitize } from '@/core/util/html';
import { scrollToSelection } from '../../../utilities/scroll';
import { fieldOf } from '../../component';
import { isClosed, placeCaretBehind, regionOf } from '../../regions';
import { leaveAdded, nodeAt } from '../../writingPlace';
import { addToolbarButton } from '../toolbarButton';
import { readAddress, type WrittenAddress, writeAddress } from './address';
import { linkWrittenAddresses } from './autolink';
import { keepsFocus, openLinkDialog } from './linkDialog';

const INTERNAL = ['internal-link', 'colored', 'clickable'];

export function startLinks(editor: Editor): undefined {
  addToolbarButton(editor, {
    name: 'hyperlink',
    icon: 'link',
    tooltip: 'editor.field.rich-text.plugin.link.add',
    activeIn: 'a',
    isUsable: takesLink,
    press: () => addLink(editor),
  });
  const onKeyDown = ({ key }: KeyboardEvent) => {
    if (key === ' ') leaveEndedLink(editor);
  };
  editor.on('keydown', onKeyDown, true);
  linkWrittenAddresses(editor);
}

/** Widgets are of one piece. */
const takesLink = (node: Element | null): boolean => !isClosed(regionOf(node));

/** Letters that are typed at its end come behind a link. The editor would put the blank before them inside. */
function leaveEndedLink(editor: Editor): void {
  const link = editor.selection.getNode().closest('a[href]');
  const rest = editor.selection.getRng().cloneRange();
  if (!link || !rest.collapsed) return;
  rest.setEnd(link, link.childNodes.length);
  if (!rest.toString()) leaveLink(editor, link);
}

function addLink(editor: Editor): void {
  leaveAdded(editor);
  const node = nodeAt(editor);
  if (!takesLink(node)) return;
  leaveBlankBehind(editor);
  const link = node.closest('a');
  const image = findImage(node);
  const initial = readAddress(link?.href ?? '');
  const text = link?.textContent || editor.selection.getContent({ format: 'text' });
  // As its field shows it: several paragraphs stand there in one line.
  const title = text.trim().replace(/\s*\n\s*/g, ' ');
  // Where only the end of a paragraph is selected, the link would take the whole of it.
  const isNothing = !link && !image && !title && !editor.selection.getContent().includes('<img');
  if (isNothing) editor.selection.collapse(true);
  scrollToSelection(editor, true);
  openLinkDialog({
    address: initial,
    title,
    image,
    onRemove: link
      ? () => {
          editor.undoManager.transact(() => editor.dom.remove(link, true));
          editor.focus();
        }
      : undefined,
    onDone(address, text) {
      const isAddressKept = address.kind === initial.kind && address.text === initial.text;
      const nextTitle = image || text === title ? undefined : text;
      if (link) updateLink(editor, link, isAddressKept ? undefined : address, nextTitle);
      else createLink(editor, address, image, nextTitle);
      if (keepsFocus()) editor.focus();
    },
  });
}

/** On many systems a double click takes it along with the word. */
function leaveBlankBehind({ selection }: Editor): void {
  const range = selection.getRng();
  const { endContainer: end, endOffset } = range;
  if (!/\S\s$/.test(range.toString()) || !/\s$/.test(end.nodeValue?.slice(0, endOffset) ?? '')) return;
  range.setEnd(end, endOffset - 1);
  selection.setRng(range);
}

const findImage = (node: Element): HTMLImageElement | null =>
  node.closest('img') ??
  (node.childNodes.length === 1 ? node.querySelector<HTMLImageElement>(':scope > img') : null);

/** What nobody has touched stays: an address to the letter, a title with its formatting. */
function updateLink(editor: Editor, link: HTMLElement, address?: WrittenAddress, title?: string): void {
  editor.undoManager.transact(() => {
    if (address) {
      const { href, isInternal } = writeAddress(address);
      editor.dom.setAttribs(link, { href, 'data-mce-href': href });
      if (isInternal !== link.classList.contains('internal-link')) {
        for (const name of INTERNAL) link.classList.toggle(name, isInternal);
        if (link.classList.length === 0) link.removeAttribute('class');
      }
    }
    if (title !== undefined) link.innerHTML = toMarkup(title);
    leaveLink(editor, link);
  });
}

function createLink(
  editor: Editor,
  address: WrittenAddress,
  image?: HTMLElement | null,
  title?: string,
): void {
  const { selection } = editor;
  const { href, isInternal } = writeAddress(address);
  const attributes = {
    href,
    target: '_blank',
    rel: 'nofollow',
    class: isInternal ? INTERNAL.join(' ') : null,
  };
  if (image?.isConnected) {
    editor.undoManager.transact(() => {
      const link = editor.dom.create('a', attributes);
      image.replaceWith(link);
      link.append(image);
      leaveLink(editor, link);
    });
  } else if (title === undefined && !selection.isCollapsed()) {
    // The selected text keeps its formatting.
    editor.execCommand('mceInsertLink', false, attributes);
    leaveLink(editor, selection.getEnd().closest('a'));
  } else {
    const link = DomUtil.createEl('a', null, null, attributes);
    link.innerHTML = toMarkup(title ?? '');
    editor.undoManager.transact(() => {
      if (!selection.isCollapsed()) {
        // After a double click the browser would take a blank along with the word, unless it is selected anew.
        selection.setRng(selection.getRng());
        editor.execCommand('Delete');
      }
      // A link that comes into another one would part it.
      leaveEndedLink(editor);
      fieldOf(editor)?.insertHTML(link);
    });
  }
}

/** What is typed next comes behind the link, not in its place. */
function leaveLink(editor: Editor, link: Element | null): void {
  if (link?.parentNode) placeCaretBehind(editor, link);
}

/** Without a word nobody could find the link again. */
const toMarkup = (title: string): string => sanitize(title, 'formatOnly').trim() || '[Link]';
