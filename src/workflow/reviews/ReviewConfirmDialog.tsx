/*
 * Asks for confirmation in one of several fixed wordings. The caller names the question and owns
 * the open state; the table supplies the texts and the look of the button, and confirming closes
 * the dialog before the caller's action runs.
 */
import { useTexts } from '@/core/adapters';
import { ModalDialog, WarningIcon } from '@/design/system';

const WARNING = 'content-reviews.comment.action.confirm.warning';

/** What is asked before something that cannot be taken back. */
const QUESTIONS = {
  approve: {
    title: 'content-reviews.comment.dialog.approve.title',
    text: [WARNING],
    confirm: 'content-reviews.comment.approve.approval.request',
    variant: 'primary',
  },
  reject: {
    title: 'content-reviews.comment.dialog.reject.title',
    text: [WARNING, 'content-reviews.comment.action.confirm-rejection.additional-warning'],
    confirm: 'content-reviews.comment.reject.approval.request',
    variant: 'critical',
  },
  deleteReply: {
    title: 'content-reviews.comment.dialog.delete-reply.title',
    text: ['content-reviews.comment.dialog.delete-reply.text'],
    confirm: 'content-reviews.comment.delete',
    variant: 'critical',
  },
  deleteThread: {
    title: 'content-reviews.comment.dialog.delete-thread.title',
    text: ['content-reviews.comment.dialog.delete-thread.text'],
    confirm: 'content-reviews.comment.delete',
    variant: 'critical',
  },
} as const;

interface ReviewConfirmDialogProps {
  /**
   * Taken from the table's keys, so a question without an entry there does not compile.
   */
  question: keyof typeof QUESTIONS;
  isOpen: boolean;
  onClose: () => void;
  onConfirm: () => void;
}

export function ReviewConfirmDialog({ question, isOpen, onClose, onConfirm }: ReviewConfirmDialogProps) {
  const texts = useTexts();
  // The warning icon goes by the name of the question: those that begin with delete have it, while
  // reject is critical without one. A new key gets or misses the icon by its name alone.
  const { title, text, confirm, variant } = QUESTIONS[question];
  return (
    <ModalDialog
      isOpen={isOpen}
      icon={question.startsWith('delete') && <WarningIcon />}
      title={texts.get(title)}
      text={text.map((key) => texts.get(key)).join('')}
      confirmButtonText={texts.get(confirm)}
      confirmButtonVariant={variant}
      cancelButtonText={texts.get('content-reviews.comment.cancel')}
      onCancel={onClose}
      onConfirm={() => {
        // It fades for a moment, and can be pressed again.
        if (!isOpen) return;
        // Closing first makes isOpen false in the next render, and the check above then stops a
        // second press from confirming twice.
        onClose();
        onConfirm();
      }}
    />
  );
}
