import { useTexts } from '@/core/adapters';
import { ConfirmDialog } from '@/design/shared/controls/ConfirmDialog';
import { useInterfaceRtl } from '../direction';

interface ChatConfirmDialogProps {
  isShown: boolean;
  title: string;
  description: string;
  confirmButtonLabel: string;
  /** The dialog waits for it. It stays when that fails, so that one can try again; the failure is reported. */
  onConfirm: () => unknown;
  /** `isDone` after the answer was yes. */
  onClose: (isDone: boolean) => void;
  'data-testid'?: string;
}

/** Asks before something is lost. */
export function ChatConfirmDialog({
  confirmButtonLabel,
  onConfirm,
  onClose,
  ...dialog
}: ChatConfirmDialogProps) {
  const texts = useTexts();
  const isRtl = useInterfaceRtl();
  const confirm = async () => {
    try {
      await onConfirm();
    } catch {
      // Whoever sent the request has told the user.
      return;
    }
    onClose(true);
  };
  return (
    <ConfirmDialog
      {...dialog}
      dir={isRtl ? 'rtl' : undefined}
      cancelButtonTitle={texts.get('cancel')}
      confirmButtonTitle={confirmButtonLabel}
      onSubmit={confirm}
      onClose={() => onClose(false)}
      // For React it still lies inside the row or balloon that asks.
      onClick={(event) => event.stopPropagation()}
    />
  );
}
