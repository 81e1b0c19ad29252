/*
 * Provides the comment editor as a component loaded on demand, and the pair of buttons that ends a
 * review form.
 */
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { onDemand } from '@/core/react/onDemand';
import { Button } from '@/design/system';
import './writing.css';

/** The editor is large: the page shows before it. */
export const CommentField = onDemand(async () => (await import('./CommentDesigner')).CommentDesigner);

interface ReviewFormActionsProps {
  onCancel: () => void;
  /** What the button does that sends the form. */
  children: ReactNode;
  isDisabled?: boolean;
  testId: string;
}

/**
 * Has to stand inside a form: the second button has no click handler and works through the form's
 * submit event. The first is of type "button", so that cancelling does not submit.
 */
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
