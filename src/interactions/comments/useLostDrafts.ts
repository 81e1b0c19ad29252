import { useEffect, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import type { CommentRecord } from '@/news/model/records';
import { moveCommentDraft } from './drafts';

/**
 * Somebody may delete a comment while others answer it: what they have written moves into the form for new comments,
 * which then begins anew. Answers how often that has happened, and whether one goes on writing there.
 */
export function useLostDrafts(comments: CommentRecord[], isComplete: boolean, form: string) {
  const texts = useTexts();
  const before = useRef(comments);
  const [moved, setMoved] = useState({ count: 0, isWriting: false });
  useEffect(() => {
    const isGone = ({ id, created = '' }: CommentRecord) =>
      !comments.some((comment) => comment.id === id) &&
      // The last one of a page may only have been pushed to the next.
      (isComplete || comments.some((comment) => (comment.created ?? '') < created));
    const gone = before.current.filter(isGone);
    before.current = comments;
    const forms = gone.flatMap(({ id }) => [`reply_${id}`, `edit_${id}`]);
    if (forms.filter((lost) => moveCommentDraft(lost, form)).length === 0) return;
    const isWriting = document.activeElement === document.body;
    setMoved(({ count }) => ({ count: count + 1, isWriting }));
    showGrowl(texts.get('rendering.comments.compose.moved'), { type: 'warning' });
  }, [comments, isComplete, form, texts]);
  return moved;
}
