/*
 * Shows a small form with the words and the address of a link, and writes the outcome into the
 * document. The selection is read once on opening, to fill both fields, and again on saving, to
 * decide what is changed. Unchanged words only gain or lose the link mark, while new words replace
 * the text. An empty address means no link, and removing relies on that.
 */
import { type Editor, getMarkRange } from '@tiptap/core';
import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { isComposing } from '@/core/ui/composing';
import { Button, TextInput } from '@/design/system';
import { getSelectionText } from '../../editing';
import { openDesignerFlyout } from '../../quick-actions/flyout';
import { designerText } from '../../texts';
import { findUrlInText, normalizeUrl } from './address';
import './links.css';

/** Lets people write the address, and the words that lead there, for what is selected. */
export function openLinkEditor(editor: Editor): void {
  const words = wordingOf(editor);
  const flyout = openDesignerFlyout({
    component: LinkEditorFlyout,
    props: {
      words,
      address: getLinkAddress(editor) ?? findUrlInText(words) ?? '',
      onCancel() {
        flyout.close();
        editor.commands.focus();
      },
      onSave(newWords: string, address: string) {
        flyout.close();
        saveLink(editor, { words: newWords, isReworded: newWords !== words, address: normalizeUrl(address) });
      },
    },
    editor,
  });
}

/** Of the link at the selection, or one that is written in the selected text. */
export const getLinkAddress = (editor: Editor): string | undefined =>
  editor.getAttributes('link').href || findUrlInText(getSelectionText(editor));

/** The selected text, or that of the whole link around the cursor. */
function wordingOf(editor: Editor): string {
  const { doc, selection, schema } = editor.state;
  // A real selection wins even if it covers only part of a link; the search for the whole link is
  // for a mere cursor.
  if (!selection.empty || !schema.marks.link) return getSelectionText(editor);
  const link = getMarkRange(selection.$from, schema.marks.link);
  return link ? doc.textBetween(link.from, link.to) : '';
}

interface NewLink {
  words: string;
  isReworded: boolean;
  address: string;
}

function saveLink(editor: Editor, { words, isReworded, address }: NewLink): void {
  const chain = editor.chain().focus();
  // The chained commands share one transaction, so the widened selection holds for the steps below
  // although the result is not kept here.
  if (editor.state.selection.empty) chain.extendMarkRange('link');
  if (words && !isReworded) {
    // Mentions and formatting in the text stay.
    (address ? chain.setMark('link', { href: address }) : chain.unsetMark('link')).run();
    return;
  }
  chain
    .command(({ tr, state: { schema } }) => {
      // Without words the address is shown as the text; without both, nothing is changed.
      const text = words || address;
      if (!text) return true;
      const { link } = schema.marks;
      // The new text takes its formatting from the first node of the replaced range. The old link
      // is taken out, or it would survive an emptied address.
      const style = link?.removeFromSet(tr.selection.$from.nodeAfter?.marks ?? []) ?? [];
      const marks = address && link ? link.create({ href: address }).addToSet(style) : style;
      // The marks are complete by now; `false` stops the replacement from taking over those at the
      // selection.
      tr.replaceSelectionWith(schema.text(text, marks), false);
      return true;
    })
    .run();
}

interface LinkEditorProps {
  words: string;
  address: string;
  onCancel: () => void;
  onSave: (words: string, address: string) => void;
}

function LinkEditorFlyout({ words, address, onCancel, onSave }: LinkEditorProps) {
  const [newWords, setWords] = useState(words);
  const [newAddress, setAddress] = useState(address);
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    // The cursor starts in the address field, one timer turn after mounting; the cleanup cancels
    // that if the form goes first.
    const timer = setTimeout(() => field.current?.focus());
    return () => clearTimeout(timer);
  }, []);
  const onKeyDown = (event: KeyboardEvent) => {
    // During composition Enter and Escape belong to the input method, not to the form.
    if (isComposing(event.nativeEvent) || !['Enter', 'Escape'].includes(event.key)) return;
    event.preventDefault();
    event.stopPropagation();
    if (event.key === 'Enter') onSave(newWords, newAddress);
    else onCancel();
  };
  const text = (key: string) => designerText(`extensions.link.${key}`);
  return (
    <div data-testid="edit-link" className="designer-link-editor">
      <TextInput
        width="100%"
        label={text('display-as')}
        value={newWords}
        onChange={({ target }) => setWords(target.value)}
        onKeyDown={onKeyDown}
      />
      <TextInput
        ref={field}
        type="url"
        width="100%"
        label={text('url')}
        value={newAddress}
        onChange={({ target }) => setAddress(target.value)}
        onKeyDown={onKeyDown}
      />
      <div className="designer-link-editor__buttons">
        {address && (
          <Button type="button" variant="critical" onClick={() => onSave(words, '')}>
            {text('remove')}
          </Button>
        )}
        <Button type="button" variant="secondary" onClick={onCancel}>
          {text('cancel')}
        </Button>
        <Button type="button" onClick={() => onSave(newWords, newAddress)}>
          {text('save')}
        </Button>
      </div>
    </div>
  );
}
