/*
 * Lets a signed-in person write a comment on a post, either plain or as a task or approval request
 * for somebody. The draft holds the text and the choice holds the task; submitting joins both into
 * one request body, and cancelling empties both.
 */
import type { FormEvent } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { DraftField, ReviewFormActions } from './DraftField';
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
  const draft = useDraft(postId, postId);
  const choice = useTaskType(draft);
  const { mutateAsync: create } = useCreateReviewComment(postId);
  // Stands below the hooks because React needs them called in the same order on every render.
  if (!AuthMgr.hasUser()) return null;

  const forgetTask = () => choice.setTaskType(undefined);
  const submit = (event: FormEvent) => {
    event.preventDefault();
    // The task is forgotten only after create has succeeded. If it fails, the rejection passes on
    // to send and the chosen task remains for another try.
    draft.send((astContent) => create({ astContent, ...choice.task }).then(forgetTask));
  };
  // Unlike sending, this drops task and text at once, without waiting for anything.
  const cancel = () => {
    forgetTask();
    draft.clear();
  };
  return (
    <form id="textarea-form" className="review-form" inert={draft.isSent} onSubmit={submit}>
      <GiveAccessBanner draft={draft} />
      <DraftField
        draft={draft}
        label={texts.get('content-reviews.comment-input.label')}
        isLabelShown
        id="comment-editor-wrapper"
        data-testid="textarea-block"
      />
      <TaskTypeChoice {...choice} />
      {draft.hasContent && (
        <ReviewFormActions testId="save-button" onCancel={cancel}>
          {texts.get(choice.taskType ? ACTIONS[choice.taskType] : 'content-reviews.comment.simple-comment')}
        </ReviewFormActions>
      )}
    </form>
  );
}
