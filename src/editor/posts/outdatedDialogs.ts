/*
 * Asks the user what to do when the text in the editor is no longer the latest, once while saving
 * and once on return to the app. Each function wraps a dialog in a promise that its callbacks
 * resolve, so callers can simply await the answer.
 */
import { we } from '@/core/device';
import { i18n } from '@/core/i18n';
import { Dialog } from '@/design/legacy/Dialog';
import { cx } from '@/design/system/classes';
import {
  outdatedContentDialogContent,
  outdatedContentDialogSaveItems,
  outdatedContentDialogSavePostRender,
} from '../utilities/outdated';

type OutdatedAnswer = 'cancel' | 'refresh' | 'save';

const TEXTS = 'editor.outdated.confirm';

const classesFor = (occasion: string) =>
  cx(`outdated-editor-warning ${occasion}`, we.minimalUI && 'bottom-dialog');

/** Somebody else has saved meanwhile: whose text shall it be? */
export function askWhatToSave(): Promise<OutdatedAnswer> {
  return new Promise((resolve) => {
    // Leaving without a choice counts as `cancel`, so the caller is not left waiting. A promise
    // keeps its first answer, so a later call of the other callback changes nothing.
    const dialog = new Dialog(
      {
        type: 'select',
        cssClass: classesFor('on-save'),
        headline: i18n.get(`${TEXTS}.title.on-save`),
        items: outdatedContentDialogSaveItems(),
      },
      (_event: Event, answer: OutdatedAnswer) => resolve(answer),
      () => resolve('cancel'),
    );
    outdatedContentDialogSavePostRender(dialog);
    // Comes last, because a position worked out earlier could not allow for what the step above
    // does to the dialog.
    dialog.recalcPos();
  });
}

/** Tells somebody who comes back to the app; answers whether they want the new version. */
export function askWhetherToRefresh(): Promise<boolean> {
  return new Promise((resolve) => {
    new Dialog({
      type: 'confirm',
      cssClass: classesFor('on-app-resume'),
      headline: i18n.get(`${TEXTS}.title.on-app-resume`),
      content: outdatedContentDialogContent(),
      nativeUI: false,
      cancelButtonText: i18n.get(`${TEXTS}.action.cancel`),
      okButtonText: i18n.get(`${TEXTS}.action.refresh`),
      positive: () => resolve(true),
      negative: () => resolve(false),
    });
  });
}
