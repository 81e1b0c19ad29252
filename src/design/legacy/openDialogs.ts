import { we } from '@/core/device';
import type { Dialog } from './Dialog';

/** Every dialog appends "<type>-dialog" to the address on desktop, so that the browser's Back closes it. */
const DIALOG_SEGMENTS = /(^|\/)(alert|confirm|select)-dialog/g;

/** The open legacy dialogs by their number. Older code reads the same record from `we`. */
export const openDialogs = (we._dialogs ??= {}) as Record<number, Dialog>;

export function getTopMostDialog(): Dialog | undefined {
  return openDialogs[highestNumber()];
}

/** Above every open dialog, also when one below the top has closed first. */
export const nextDialogNumber = (): number => highestNumber() + 1;

/** The open dialogs that have an entry in the browser's history, the oldest first. */
export const getDialogsInAddress = (): Dialog[] =>
  Object.values(openDialogs).filter(({ options }) => !options.skipNavigation);

export const countDialogSegments = (): number => location.pathname.match(DIALOG_SEGMENTS)?.length ?? 0;

export const trapDialogFocus = (dialog?: Dialog): void => dialog?.trapFocus();
export const untrapDialogFocus = (dialog?: Dialog): void => dialog?.untrapFocus();

/** Counts component-rendered modals beside the legacy dialogs: both lock the page and trap the focus. */
export const ModalCounter = {
  _modalCount: 0,

  get modalCount(): number {
    return this._modalCount;
  },
  get dialogCount(): number {
    return Object.keys(openDialogs).length;
  },
  get totalDialogCount(): number {
    return this.modalCount + this.dialogCount;
  },

  registerModal(): void {
    this._modalCount += 1;
  },
  unregisterModal(): void {
    this._modalCount -= 1;
  },
  resetModalCount(): void {
    this._modalCount = 0;
  },
};

function highestNumber(): number {
  return Math.max(-1, ...Object.keys(openDialogs).map(Number));
}
