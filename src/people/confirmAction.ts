import { defaultOnError } from '@/core/ui/forms';
import { Dialog, type DialogOptions } from '@/design/legacy/Dialog';

/**
 * Asks before something is done. The work runs behind the OK button; the dialog stays until it has succeeded, and
 * after a failure for another try.
 */
export function confirmAction(
  options: DialogOptions,
  loadingText: string,
  run: () => PromiseLike<unknown>,
): Dialog {
  const confirm = async () => {
    dialog.okButtonLoading(true, loadingText, true);
    try {
      await run();
      dialog.hide();
    } catch (error) {
      defaultOnError(error);
      dialog.okButtonLoading(false);
    }
  };
  const dialog = new Dialog(
    { ...options, type: 'confirm', autoHide: false, skipNavigation: true },
    () => void confirm(),
    () => dialog.hide(),
  );
  return dialog;
}
