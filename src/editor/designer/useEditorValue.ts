import type { Editor } from '@tiptap/core';
import { useCallback, useSyncExternalStore } from 'react';

/** What a block shows of the text around it. Hundreds of blocks ask with each letter, more than `useEditorState` is for. */
export function useEditorValue<Value extends string | boolean>(editor: Editor, read: () => Value): Value {
  const subscribe = useCallback(
    (listener: () => void) => {
      editor.on('transaction', listener);
      return () => void editor.off('transaction', listener);
    },
    [editor],
  );
  return useSyncExternalStore(subscribe, read);
}
