/*
 * Edits a comment that already exists, starting from its present content. The draft holds what is
 * written and feeds the banner, the field and the task choice, and submitting hands the result to
 * the parent, which does the saving.
 */
import type { FormEvent } from 'react';
import { useTexts } from '@/core/adapters';
import { DraftField, ReviewFormActions } from './DraftField';
import { GiveAccessBanner } from './GiveAccessBanner';
import type { ReviewComment, WrittenComment } from './ReviewApi';
import { TaskTypeChoice, useTaskType } from './TaskTypeChoice';
import { useDraft } from './useDraft';

interface ReviewCommentEditFormProps {
  comment: ReviewComment;
  onSave: (written: WrittenComment) => void;
  onCancel: () => void;
}

export function ReviewCommentEditForm({ comment, onSave, onCancel }: ReviewCommentEditFormProps) {
  const texts = useTexts();
  // The comment's id is the place of this draft; ReviewCommentText uses the same id when it keeps
  // or drops the text.
  const draft = useDraft(comment.sourceId, comment.id, comment.astContent);
  const choice = useTaskType(draft);
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // Spreading false or undefined adds nothing, so a reply, or a comment without a chosen task,
    // is saved as astContent alone.
    if (draft.hasContent) onSave({ astContent: draft.document, ...(!comment.parentId && choice.task) });
  };
  return (
    <form className="review-form" onSubmit={submit}>
      <GiveAccessBanner draft={draft} />
      <DraftField draft={draft} label={texts.get('content-reviews.comment.edit')} autofocus />
      <ReviewFormActions testId="edit-button" isDisabled={!draft.hasContent} onCancel={onCancel}>
        {texts.get('content-reviews.comment.save')}
      </ReviewFormActions>
      {!comment.parentId && <TaskTypeChoice {...choice} />}
    </form>
  );
}
