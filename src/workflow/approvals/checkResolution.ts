import { countDocumentTextLength, type ReviewDocument } from '../document/reviewDocument';

export const LONGEST_TEXT = 500;

/** The text that says what is wrong with a decision. */
export function checkResolution(
  state: 'approved' | 'rejected',
  resolutionText: ReviewDocument,
): string | undefined {
  const length = countDocumentTextLength(resolutionText);
  if (length > LONGEST_TEXT) return 'approvals.modal.message.error.tooLong';
  return state === 'rejected' && length === 0 ? 'approvals.modal.feedback.error-message' : undefined;
}
