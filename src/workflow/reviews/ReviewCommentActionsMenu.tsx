/*
 * Shows a menu on a comment from which its author can begin an edit or delete it. Editing is left
 * to the parent through onEdit, while deletion is handled here: the menu item opens a dialog, and
 * the mutation runs once that is confirmed. The advanced flag and the presence of a parentId
 * decide which items and words appear.
 */
import { useLayoutEffect, useRef, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { ActionMenu, ActionMenuContent, ActionMenuItem, ActionMenuTrigger } from '@/design/system';
import { useDeleteReviewComment } from './mutations';
import type { ReviewComment } from './ReviewApi';
import { ReviewConfirmDialog } from './ReviewConfirmDialog';

interface ReviewCommentActionsMenuProps {
  comment: ReviewComment;
  isEditable: boolean;
  onEdit: () => void;
}

/** What authors can do with their comments. */
export function ReviewCommentActionsMenu({ comment, isEditable, onEdit }: ReviewCommentActionsMenuProps) {
  const texts = useTexts();
  const { id, sourceId, parentId } = comment;
  const [isAsking, setAsking] = useState(false);
  const { mutate } = useDeleteReviewComment(sourceId, id, parentId);
  const isAdvanced = FlagMgr.has('ENABLE_ADVANCED_REVIEWS');
  // A comment with a parentId is a reply. With the flag on, this completes the text key, such as
  // delete-reply; without it one plain delete text serves both kinds.
  const kind = parentId ? 'reply' : 'thread';
  const button = useRef<HTMLButtonElement>(null);
  // A ref and not state: the cleanup below belongs to the first render and would see only the
  // state of that time.
  const isDeleting = useRef(false);
  useLayoutEffect(() => {
    // Looked up while the button is surely in the page. For a reply this is the card of its
    // thread, since replies are drawn inside it.
    const card = button.current?.closest<HTMLElement>('.review-card');
    // It goes with the comment, and so does the dialog: the keyboard stays with the card.
    return () => {
      // The timeout lets the removal finish first. The focus moves only if it has fallen back to
      // the body, so a place that the user has chosen meanwhile is kept.
      if (isDeleting.current) setTimeout(() => document.activeElement === document.body && card?.focus());
    };
  }, []);
  return (
    <>
      <ActionMenu placement="bottom-end">
        <ActionMenuTrigger>
          <button
            ref={button}
            type="button"
            className="review-menu-button"
            aria-label={texts.get('content-reviews.comment.actions')}
            data-testid="action-menu-button"
          >
            <IconGlyph name="verticalEllipsis" />
          </button>
        </ActionMenuTrigger>
        <ActionMenuContent>
          {isEditable && isAdvanced && (
            <ActionMenuItem data-testid="edit" onClick={onEdit}>
              {texts.get('content-reviews.comment.edit')}
            </ActionMenuItem>
          )}
          <ActionMenuItem data-testid="delete" variant="critical" onClick={() => setAsking(true)}>
            {texts.get(
              isAdvanced ? `content-reviews.comment.delete-${kind}` : 'content-reviews.comment.delete',
            )}
          </ActionMenuItem>
        </ActionMenuContent>
      </ActionMenu>
      <ReviewConfirmDialog
        question={parentId ? 'deleteReply' : 'deleteThread'}
        isOpen={isAsking}
        onClose={() => setAsking(false)}
        onConfirm={() => {
          // Set before the mutation, so that the cleanup finds it however soon the comment goes.
          isDeleting.current = true;
          mutate();
        }}
      />
    </>
  );
}
