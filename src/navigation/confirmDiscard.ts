import { i18n } from '@/core/i18n';
import { wait } from '@/core/util/common';
import { countDialogSegments, getDialogsInAddress } from '@/design/legacy/openDialogs';

const DIALOG_DELAY = 50;

/** What follows the question that is about to open. */
let coming: { discard?: unknown; keep?: unknown; life?: AbortSignal } | undefined;

/**
 * Asks whether unsaved changes may be lost; anything but the button that says so keeps them. Of several presses before
 * the question is there, the last one counts. With the end of `life` there is nothing left to ask about.
 */
export async function confirmChangeDiscard(
  discard?: unknown,
  keep?: unknown,
  life?: AbortSignal,
): Promise<void> {
  const isComing = coming !== undefined;
  coming = { discard, keep, life };
  if (isComing) return;
  try {
    await openQuestion();
  } finally {
    coming = undefined;
  }
}

async function openQuestion(): Promise<void> {
  const { Dialog } = await import('@/design/legacy/Dialog');
  const afterwards = (answer: unknown) => () => {
    if (typeof answer === 'function') onceDialogLeft(() => answer());
  };
  await wait(DIALOG_DELAY);
  const life = coming?.life;
  if (life?.aborted) return;
  const question = new Dialog(
    {
      type: 'confirm',
      cssClass: 'wide',
      headline: i18n.get('dialog.discard.headline'),
      content: i18n.get('dialog.discard.content'),
      okButtonText: i18n.get('dialog.discard.ok'),
      okButtonClass: 'negative',
      cancelButtonText: i18n.get('dialog.discard.cancel'),
    },
    afterwards(coming?.discard),
    afterwards(coming?.keep),
  );
  life?.addEventListener('abort', () => question.hide());
}

/** The dialog takes its segment out of the address by a step back, which must not meet that of the answer. */
function onceDialogLeft(answer: () => void): void {
  setTimeout(() => {
    if (countDialogSegments() > getDialogsInAddress().length) onceDialogLeft(answer);
    else answer();
  }, DIALOG_DELAY);
}
