import { defaultOnError } from '@/core/ui/forms';
import { Dialog, type DialogOptions } from './Dialog';

/**
 * Asks before something is done, also with a form as content. The work runs behind the OK button; the dialog stays
 * until it has succeeded. After a failure, and when the work answers false, there is another try.
 */
export function confirmAction(
  options: DialogOptions,
  loadingText: string,
  run: () => PromiseLike<unknown>,
): Dialog {
  const confirm = async () => {
    dialog.okButtonLoading(true, loadingText, true);
    try {
      if ((await run()) !== false) {
        dialog.hide();
        return;
      }
    } catch (error) {
      defaultOnError(error);
    }
    dialog.okButtonLoading(false);
  };
  const dialog = new Dialog(
    { ...options, type: 'confirm', autoHide: false },
    () => void confirm(),
    () => dialog.hide(),
  );
  return dialog;
}
