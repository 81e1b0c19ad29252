/*
 * Renders a confirmation sheet that is steered entirely from outside and keeps no state. Neither
 * button changes `isOpen`, so the owner has to do that in its callbacks.
 */
import { ModalBottomSheet } from '@/design/shared/ModalBottomSheet';
import { Button, type ButtonProps } from '@/design/system';

interface BottomSheetConfirmationProps {
  isOpen: boolean;
  title: string;
  text: string;
  confirmButtonVariant?: ButtonProps['variant'];
  confirmButtonText: string;
  onConfirm(): void;
  cancelButtonText: string;
  /**
   * Reached in two ways, by the second button and by closing the sheet, so it must not assume that
   * a button was pressed.
   */
  onCancel(): void;
}

const BLOCK = 'ds-modal-bottom-sheet-confirmation-dialog';

/** Asks a question at the bottom of the screen. Closing the sheet counts as cancel. */
export function BottomSheetConfirmation(props: BottomSheetConfirmationProps) {
  // The two ids tie the heading and the text to the sheet's aria attributes; change them together.
  return (
    <ModalBottomSheet
      isOpen={props.isOpen}
      onClose={props.onCancel}
      className={BLOCK}
      aria-labelledby="dialog-title"
      aria-describedby="dialog-text"
    >
      <div className={`${BLOCK}__content`}>
        <h2 id="dialog-title" className={`${BLOCK}__title`}>
          {props.title}
        </h2>
        <p id="dialog-text" className={`${BLOCK}__text`}>
          {props.text}
        </p>
        <div className={`${BLOCK}__button-container`}>
          <Button variant={props.confirmButtonVariant} onClick={props.onConfirm}>
            {props.confirmButtonText}
          </Button>
          <Button variant="secondary" onClick={props.onCancel}>
            {props.cancelButtonText}
          </Button>
        </div>
      </div>
    </ModalBottomSheet>
  );
}
