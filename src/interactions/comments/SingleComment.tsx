/*
 * Draws one comment as an article that can hold the focus: its author, then either the edit form,
 * or a placeholder or the content with menu and footer below. Whether it is being edited comes
 * from the client store and so outlasts this component, while what the reader has uncovered is
 * local state and goes when it unmounts. The two hooks work on the article through the same ref:
 * one brings the comment that the address names into view, the other gives the keyboard a place
 * once the form has gone.
 */
import { type RefObject, useContext, useEffect, useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { isEditingComment, useClientStore } from '@/api/store';
import { useTexts } from '@/core/adapters';
import { holdInView } from '@/core/ui/holdInView';
import { cx } from '@/design/system';
import { CommentActionsMenu } from './CommentActionsMenu';
import { CommentAuthor } from './CommentAuthor';
import { CommentContent, CommentImage, CommentPlaceholder, CommentStatusLabel } from './CommentBody';
import { CommentFooter } from './CommentFooter';
import type { CommentModel } from './CommentModel';
import { CommentSectionContext } from './CommentSectionContext';
import { useCommentAuthor } from './commentAuthor';
import { CommentStatus, STATUS_TEXTS } from './commentStatus';
import { CommentEditForm } from './composers';

/** A comment without its answers. */
export function SingleComment({ comment }: { comment: CommentModel }) {
  const { id, raw, status } = comment;
  const texts = useTexts();
  const { fullName } = useCommentAuthor(id);
  const isEditing = useClientStore((state) => isEditingComment(state, id));
  // Who comes back to a form that was left open wants to read first.
  const [isLeftOpen, setIsLeftOpen] = useState(isEditing);
  // Set while rendering, so React renders again before it draws the children. A form that was open
  // at mounting gets no focus; once it has closed, this is false for good, and the next opening in
  // the same mount focuses its field.
  if (isLeftOpen && !isEditing) setIsLeftOpen(false);
  const element = useRef<HTMLElement>(null);
  useScrollToTarget(element, id);
  useFocusAfterEditing(element, isEditing);

  // Whatever changes the comment covers it again.
  const version = `${status} ${raw.text}`;
  const [revealedVersion, setRevealedVersion] = useState<string>();
  const { label, placeholder } = STATUS_TEXTS[status ?? ''] ?? {};
  // Without a placeholder for its status a comment is never covered. At first nothing has been
  // revealed, and undefined equals no version. Revealed as "REMOVED Hi" and then changed to
  // "REMOVED Ho", it no longer matches and is covered again without any effect to reset it.
  const isHidden = Boolean(placeholder) && revealedVersion !== version;
  const reveal = () => {
    // The content has to be in the document before the focus moves. A control that goes away with
    // the placeholder would otherwise take the focus with it.
    flushSync(() => setRevealedVersion(version));
    element.current?.focus({ preventScroll: true });
  };

  const classes = cx(
    'comment',
    comment.hasReplies && 'has-replies',
    comment.allowsEditing && 'can-edit',
    comment.offers('publish') && 'can-publish',
    comment.offers('unpublish') && 'can-unpublish',
    comment.offers('delete') && 'can-delete',
    status === CommentStatus.Unpublished && 'unpublished',
    isEditing && 'editing',
  );
  return (
    <article
      ref={element}
      className={classes}
      tabIndex={-1}
      aria-label={label && texts.get(label)}
      data-comment-id={id}
      data-author={fullName ?? ''}
      data-reply-rights={comment.allowsReplies ? comment.replyRights?.join() : undefined}
      data-testid="comment-item"
    >
      <CommentAuthor comment={comment} isHidden={isHidden && !isEditing} />
      {isEditing ? (
        <CommentEditForm comment={raw} autoFocus={!isLeftOpen} />
      ) : (
        <>
          {isHidden ? (
            <CommentPlaceholder comment={comment} onReveal={reveal} />
          ) : (
            <>
              <CommentContent comment={comment} />
              <CommentImage comment={comment} />
              <CommentStatusLabel comment={comment} />
            </>
          )}
          <CommentActionsMenu comment={comment} />
          <CommentFooter comment={comment} canTranslate={!isHidden} />
        </>
      )}
    </article>
  );
}

/** The comment that the address names comes into view once, unless the reader has gone elsewhere meanwhile. */
function useScrollToTarget(element: RefObject<HTMLElement | null>, id: string): void {
  const { focusTarget, approach } = useContext(CommentSectionContext);
  const isTarget = focusTarget === id;
  useEffect(() => {
    // An approach that is already aborted means that the reader has moved on, so a comment that
    // arrives late must not pull them back.
    if (!isTarget || !element.current || !approach || approach.aborted) return;
    const end = new AbortController();
    // The comments around it are drawn, and get their answers and pictures, only now.
    holdInView(element.current, { block: 'center' }, end.signal);
    // There the keyboard waits for a comment that has to be looked for.
    if (document.activeElement?.matches('.comments-section')) element.current.focus({ preventScroll: true });
    // Stops the holding when the comment unmounts, ceases to be the target or gets another
    // approach.
    return () => end.abort();
  }, [isTarget, approach, element]);
}

/** The form took the focus and has left with it. */
function useFocusAfterEditing(element: RefObject<HTMLElement | null>, isEditing: boolean): void {
  // Holds the value of the previous run. It starts with the current one, so mounting never counts
  // as the end of editing.
  const wasEditing = useRef(isEditing);
  useEffect(() => {
    const hasEnded = wasEditing.current && !isEditing;
    wasEditing.current = isEditing;
    // The body is active when nothing else has the focus. Somebody who has already gone to another
    // field stays there.
    if (!hasEnded || document.activeElement !== document.body) return;
    element.current?.querySelector<HTMLElement>('.comment-actions')?.focus({ preventScroll: true });
  }, [isEditing, element]);
}
