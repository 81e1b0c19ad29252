/*
 * Connects a draft to the rich text editor: the draft supplies the starting document and receives
 * each change through write. Mentions are offered only when the flag for advanced reviews is set.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { Mention } from '@/editor/designer/blocks/inline/Mention';
import { Designer } from '@/editor/designer/Designer';
import { getMentionAccessKind } from '../document/access';
import { fetchMentionSuggestions } from './suggestions';
import type { Draft } from './useDraft';

interface CommentDesignerProps {
  draft: Draft;
  labelledBy: string;
  /** Begins to write at once. */
  autofocus?: boolean;
}

export function CommentDesigner({ draft, labelledBy, autofocus }: CommentDesignerProps) {
  const texts = useTexts();
  const { postId, version, initial, goesOn, write } = draft;
  // Built once per mounted component, so the editor gets the same array on each render. The post
  // id and footer text of the first render stay in use, hence another post needs a new mount.
  const [extensions] = useState(() =>
    FlagMgr.has('ENABLE_ADVANCED_REVIEWS')
      ? [
          Mention.configure({
            getSuggestions: fetchMentionSuggestions,
            getMentionType: (userId) => getMentionAccessKind(userId, postId),
            suggestionsFooter: texts.get('content-reviews.mention.footer'),
          }),
        ]
      : [],
  );
  // A new version gives the editor a new key, so React mounts it afresh with the current initial
  // document.
  return (
    <Designer
      key={version}
      initialDocument={initial}
      extensions={extensions}
      // Whoever has just sent a text, or given access, goes on writing; a phone would show its keyboard.
      autofocus={(version === 0 ? autofocus : goesOn && !App.isMobile) ? 'end' : undefined}
      aria-labelledby={labelledBy}
      onChange={write}
    />
  );
}
