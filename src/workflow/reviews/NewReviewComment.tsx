import { type FormEvent, useId } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { CommentField, ReviewFormActions } from './CommentField';
import { GiveAccessBanner } from './GiveAccessBanner';
import { useCreateReviewComment } from './mutations';
import { TaskTypeChoice, useTaskType } from './TaskTypeChoice';
import { useDraft } from './useDraft';

const ACTIONS = {
  TASK: 'content-reviews.comment.assign',
  APPROVAL: 'content-reviews.comment.request',
};

/** The text stays until the platform has it. */
export function NewReviewComment({ postId }: { postId: string }) {
  const texts = useTexts();
  const labelId = useId();
  const draft = useDraft(postId, postId);
  const choice = useTaskType(draft);
  const { mutateAsync: send } = useCreateReviewComment(postId);
  if (!AuthMgr.hasUser()) return null;

  const clear = () => {
    choice.setTaskType(undefined);
    draft.clear();
  };
  const submit = (event: FormEvent) => {
    event.preventDefault();
    if (!draft.hasContent || draft.isSent) return;
    draft.markSent();
    // Also when the page is left meanwhile.
    send({ astContent: draft.document, ...choice.task }).then(clear, draft.resume);
  };
  return (
    <form id="textarea-form" className="review-form" inert={draft.isSent} onSubmit={submit}>
      <GiveAccessBanner draft={draft} />
      <span id={labelId} className="review-label">
        {texts.get('content-reviews.comment-input.label')}
      </span>
      <div id="comment-editor-wrapper" className="review-field" data-testid="textarea-block">
        <CommentField draft={draft} labelledBy={labelId} />
      </div>
      <TaskTypeChoice {...choice} />
      {draft.hasContent && (
        <ReviewFormActions testId="save-button" onCancel={clear}>
          {texts.get(choice.taskType ? ACTIONS[choice.taskType] : 'content-reviews.comment.simple-comment')}
        </ReviewFormActions>
      )}
    </form>
  );
}
