import { type ComponentProps, type ReactNode, useId } from 'react';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { Announcement } from '@/design/shared/Announcement';
import { Button } from '@/design/system';
import type { Draft } from './useDraft';
import './writing.css';

/** The editor is large: the page shows before it. */
const CommentDesigner = onDemand(async () => (await import('./CommentDesigner')).CommentDesigner);

interface DraftFieldProps extends ComponentProps<'div'> {
  draft: Draft;
  label: string;
  /** Otherwise only those who listen to the screen learn it. */
  isLabelShown?: boolean;
  /** Begins to write at once. */
  autofocus?: boolean;
}

/** The field in which a draft is written. Further attributes go to its frame. */
export function DraftField({ draft, label, isLabelShown, autofocus, ...frame }: DraftFieldProps) {
  const texts = useTexts();
  const labelId = useId();
  return (
    <>
      <span id={labelId} className={isLabelShown ? 'review-label' : 'a11y-description'}>
        {label}
      </span>
      <div className="review-field" {...frame}>
        <CommentDesigner draft={draft} labelledBy={labelId} autofocus={autofocus} />
      </div>
      <Announcement>
        {draft.hasArrived ? texts.get('rendering.comments.compose.create.success') : ''}
      </Announcement>
    </>
  );
}

interface ReviewFormActionsProps {
  onCancel: () => void;
  /** What the button does that sends the form. */
  children: ReactNode;
  isDisabled?: boolean;
  testId: string;
}

export function ReviewFormActions({ onCancel, children, isDisabled, testId }: ReviewFormActionsProps) {
  const texts = useTexts();
  return (
    <div className="review-form-actions">
      <Button type="button" variant="secondary" data-testid="cancel-button" onClick={onCancel}>
        {texts.get('content-reviews.comment.cancel')}
      </Button>
      <Button type="submit" disabled={isDisabled} data-testid={testId}>
        {children}
      </Button>
    </div>
  );
}
