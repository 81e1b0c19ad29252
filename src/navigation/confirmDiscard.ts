import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { wait } from '@/core/util/common';
import { Dialog } from '@/design/legacy/Dialog';

const DIALOG_DELAY = 50;

/** What follows the question that is open, or about to. */
let asked: Record<'discard' | 'keep', unknown> | undefined;

/**
 * Asks whether unsaved changes may be lost; anything but the button that says so keeps them. It is asked once: of
 * several reasons, the last one counts. With the end of `life` there is nothing left to ask about.
 */
export async function confirmChangeDiscard(
  discard?: unknown,
  keep?: unknown,
  life?: AbortSignal,
): Promise<void> {
  const isAsked = asked !== undefined;
  asked = { discard, keep };
  if (isAsked) return;
  await wait(DIALOG_DELAY);
  if (life?.aborted) asked = undefined;
  else openQuestion(life);
}

function openQuestion(life?: AbortSignal): void {
  /** What follows finds the dialog gone. */
  const answer = (choice: 'discard' | 'keep') => () => {
    const next = asked?.[choice];
    asked = undefined;
    if (typeof next === 'function') setTimeout(() => next(), DIALOG_DELAY);
  };
  const question = new Dialog(
    {
      type: 'confirm',
      // Its entry would take away what Forward leads to.
      skipNavigation: !App.isMobile,
      cssClass: 'wide',
      headline: i18n.get('dialog.discard.headline'),
      content: i18n.get('dialog.discard.content'),
      okButtonText: i18n.get('dialog.discard.ok'),
      okButtonClass: 'negative',
      cancelButtonText: i18n.get('dialog.discard.cancel'),
    },
    answer('discard'),
    answer('keep'),
  );
  life?.addEventListener('abort', () => {
    asked = undefined;
    question.hide();
  });
}
