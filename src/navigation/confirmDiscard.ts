import { i18n } from '@/core/i18n';
import { wait } from '@/core/util/common';
import { countDialogSegments, getDialogsInAddress } from '@/design/legacy/openDialogs';

const DIALOG_DELAY = 50;

/** Asks whether unsaved changes may be lost; anything but the button that says so keeps them. */
export async function confirmChangeDiscard(discard?: unknown, keep?: unknown): Promise<void> {
  const { Dialog } = await import('@/design/legacy/Dialog');
  const afterwards = (answer: unknown) => () => {
    if (typeof answer === 'function') onceDialogLeft(() => answer());
  };
  await wait(DIALOG_DELAY);
  new Dialog(
    {
      type: 'confirm',
      cssClass: 'wide',
      headline: i18n.get('dialog.discard.headline'),
      content: i18n.get('dialog.discard.content'),
      okButtonText: i18n.get('dialog.discard.ok'),
      okButtonClass: 'negative',
      cancelButtonText: i18n.get('dialog.discard.cancel'),
    },
    afterwards(discard),
    afterwards(keep),
  );
}

/** The dialog takes its segment out of the address by a step back, which must not meet that of the answer. */
function onceDialogLeft(answer: () => void): void {
  setTimeout(() => {
    if (countDialogSegments() > getDialogsInAddress().length) onceDialogLeft(answer);
    else answer();
  }, DIALOG_DELAY);
}
