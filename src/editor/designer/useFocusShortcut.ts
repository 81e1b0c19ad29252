import type { Editor } from '@tiptap/core';
import { useEffect } from 'react';
import { registerShortcut } from './storages';

/** The designers on the page; the one that had the focus last stands at the end. */
const designers: Editor[] = [];

/** Alt+F11 leads back into the text from anywhere on the page. */
export function useFocusShortcut(editor: Editor, isReady: boolean): void {
  useEffect(() => {
    if (!isReady) return;
    registerShortcut(editor, {
      id: 'focus-editor',
      label: 'designer.shortcut.focus',
      keySequence: ['{alt}', 'F11'],
    });
    const leave = () => void designers.splice(designers.indexOf(editor), 1);
    const onFocus = () => {
      leave();
      designers.push(editor);
    };
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.key !== 'F11' || !event.altKey || designers.at(-1) !== editor) return;
      event.preventDefault();
      editor.commands.focus();
    };
    designers.push(editor);
    editor.on('focus', onFocus);
    window.addEventListener('keydown', onKeyDown);
    return () => {
      leave();
      editor.off('focus', onFocus);
      window.removeEventListener('keydown', onKeyDown);
    };
  }, [editor, isReady]);
}
