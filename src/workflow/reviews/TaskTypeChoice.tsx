/*
 * Lets a comment be turned into a task or an approval request for the person it mentions. The hook
 * derives from the draft whether this is offered and what to save; the component draws the
 * checkboxes from the hook's result.
 */
import { useState } from 'react';
import { useTexts } from '@/core/adapters';
import { Checkbox } from '@/design/system';
import type { ReviewTaskType } from './ReviewApi';
import type { Draft } from './useDraft';

const CHOICES = [
  { type: 'TASK', name: 'assign-task-checkbox', text: 'content-reviews.comment.assign-task' },
  { type: 'APPROVAL', name: 'request-approval-checkbox', text: 'content-reviews.comment.request-approval' },
] as const;

/** A comment can be meant for the one person whom it names. What is no longer offered is not chosen either. */
export function useTaskType({ mentions, withoutAccess }: Draft) {
  const [chosen, setChosen] = useState<ReviewTaskType>();
  const [person] = mentions;
  // withoutAccess must be an empty list. While it is undefined nothing is offered.
  const isOffered = mentions.length === 1 && person?.externalId && withoutAccess?.length === 0;
  // The choice itself is kept: a second mention hides it, and removing that mention brings it
  // back.
  const taskType = isOffered ? chosen : undefined;
  return {
    person: isOffered ? person : undefined,
    taskType,
    setTaskType: setChosen,
    /** What a comment says of it. */
    task: taskType && { taskType, assignedUser: person?.externalId ?? undefined },
  };
}

export function TaskTypeChoice({ person, taskType, setTaskType }: ReturnType<typeof useTaskType>) {
  const texts = useTexts();
  if (!person) return null;
  // One ticked box disables the other, so changing from TASK to APPROVAL means clearing the first.
  return (
    <div className="review-task-choice">
      {CHOICES.map(({ type, name, text }) => (
        <Checkbox
          key={type}
          name={name}
          label={texts.get(text, person.value)}
          checked={taskType === type}
          disabled={taskType !== undefined && taskType !== type}
          onChange={({ target }) => setTaskType(target.checked ? type : undefined)}
        />
      ))}
    </div>
  );
}
