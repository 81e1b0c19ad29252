/*
 * Makes links of http and https addresses, pasted or typed, with a mark that holds no address of
 * its own: the marked text is the address. The plugins add a preview at the cursor, without an
 * edit button, and watch for the key that ends an address.
 */
import { Mark, markPasteRule } from '@tiptap/core';
import type { MarkType } from '@tiptap/pm/model';
import { Plugin, PluginKey, type Transaction } from '@tiptap/pm/state';
import { getTextAtSelection } from '../../editing';
import { linkPreview } from './linkPreview';
import './links.css';

/** An address in the text that leads there by itself. */
export const LiteralLink = Mark.create({
  name: 'literalLink',
  inclusive: false,
  keepOnSplit: false,
  // It is stored without any other formatting.
  excludes: '_',

  renderHTML: () => ['span', { class: 'designer-link' }, 0],

  addPasteRules() {
    return [markPasteRule({ find: /(?:^|\s)(https?:\/\/\S+)/gi, type: this.type })];
  },

  addProseMirrorPlugins() {
    const { editor, name, type } = this;
    return [
      linkPreview({ editor, markName: name, delay: 300, getAddress: () => getTextAtSelection(editor) }),
      typedAddresses(type),
    ];
  },
});

/** A blank or a new line after an address makes a link of it. */
const typedAddresses = (type: MarkType) =>
  new Plugin({
    key: new PluginKey('typedAddresses'),
    props: {
      handleTextInput(view, from, to, text) {
        const { tr } = view.state;
        if (!/^\s$/.test(text) || !markAddressBefore(tr, from, type)) return false;
        // Mark and blank go into one transaction. Answering true then keeps the editor from
        // inserting the blank a second time.
        view.dispatch(tr.insertText(text, from, to));
        return true;
      },
      handleKeyDown(view, event) {
        const { tr, selection } = view.state;
        // The answer stays false, so Enter still splits the paragraph after the mark is set.
        if (event.key === 'Enter' && markAddressBefore(tr, selection.from, type)) view.dispatch(tr);
        return false;
      },
    },
  });

function markAddressBefore(transaction: Transaction, position: number, type: MarkType): boolean {
  const { parent, parentOffset } = transaction.doc.resolve(position);
  if (!parent.type.allowsMarkType(type)) return false;
  // An inline leaf such as a mention counts as one blank, so an address may begin right after it.
  const text = parent.textBetween(0, parentOffset, undefined, ' ');
  const address = /(?:^|\s)(https?:\/\/\S+)$/i.exec(text)?.[1];
  if (!address) return false;
  // An address of 12 letters that ends at position 40 is marked from 28 to 40.
  transaction.addMark(position - address.length, position, type.create());
  return true;
}
