import { we } from '@/core/device';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import type { Dialog } from './Dialog';

export type DialogType = 'alert' | 'confirm' | 'select';

/** Text (with markup), an element, or a promise or deferred result of either. */
export type DialogContent = string | Node | null | undefined;

export interface DialogItem {
  id?: string;
  text?: string;
  /** An existing element that the list adopts. */
  el?: HTMLElement;
  /** The item becomes a link that opens in a new window. */
  link?: string;
  classes?: string[];
  onclick?: (event: MouseEvent) => void;
}

// biome-ignore lint/suspicious/noConfusingVoidType: callers pass functions with and without a result
export type DialogAnswer = (this: Dialog, ...values: never[]) => unknown | void;

export interface DialogOptions {
  type?: DialogType;
  headline?: string;
  ariaLabel?: string;
  content?: DialogContent | PromiseLike<DialogContent>;
  cssClass?: string;
  /** Uses the device's own dialog. */
  nativeUI?: boolean;
  autoHide?: boolean;
  submitByButton?: boolean;
  noAnimations?: boolean;
  preventFocus?: boolean;
  preventHide?: boolean;
  /** Whoever leaves it otherwise than by its buttons is asked first whether what was filled in may be lost. */
  isFilledIn?: () => boolean;
  onHide?: () => void;
  negativeOnDismiss?: boolean;
  positiveOnDismiss?: boolean;
  okButton?: boolean;
  okButtonText?: string;
  okButtonClass?: string;
  okButtonLink?: string;
  okButtonLinkTarget?: string;
  cancelButtonText?: string;
  cancelButtonClass?: string;
  cancelButtonLink?: string;
  cancelButtonLinkTarget?: string;
  fullCoverWithLogo?: boolean;
  /** For content that grows while people use it: the box stands still at the top, and not in the middle. */
  atTop?: boolean;
  items?: DialogItem[];
  skipNavigation?: boolean;
  positive?: DialogAnswer | null;
  negative?: DialogAnswer | null;
}

/** Callers read the completed options from their own record: `submitByButton` is a class text by then. */
export type CompleteDialogOptions = ReturnType<typeof completeOptions>;

export function completeOptions(
  options: DialogOptions,
  positive?: DialogAnswer | null,
  negative?: DialogAnswer | null,
) {
  const type = options.type ?? 'alert';
  const headline = options.headline ?? '';
  const complete = {
    type,
    headline,
    ariaLabel: options.ariaLabel || headline || i18n.get('dialog.headline.label'),
    content: (options.content ?? '') as DialogOptions['content'],
    cssClass: options.cssClass ? ` ${options.cssClass}` : '',
    nativeUI: Boolean(options.nativeUI ?? we.native),
    autoHide: options.autoHide !== false,
    submitByButton: options.submitByButton ? ' submit-by-button' : '',
    noAnimations: Boolean(options.noAnimations),
    preventFocus: Boolean(options.preventFocus),
    preventHide: Boolean(options.preventHide),
    negativeOnDismiss: options.negativeOnDismiss === true,
    positiveOnDismiss: options.positiveOnDismiss === true,
    okButton: options.okButton !== false,
    okButtonText: options.okButtonText ?? i18n.get('dialog.ok'),
    okButtonClass: options.okButtonClass ?? '',
    okButtonLinkTarget: options.okButtonLinkTarget ?? '_blank',
    cancelButtonText: options.cancelButtonText ?? i18n.get('dialog.cancel'),
    cancelButtonClass: options.cancelButtonClass ?? (type === 'confirm' ? 'neutral light' : ''),
    cancelButtonLinkTarget: options.cancelButtonLinkTarget ?? '_blank',
    fullCoverWithLogo: Boolean(options.fullCoverWithLogo),
    skipNavigation:
      options.skipNavigation === true ||
      FlagMgr.has('DIALOGS_WITHOUT_NAVIGATION') ||
      we.component === 'admin',
    positive: options.positive ?? positive,
    negative: options.negative ?? negative,
  };
  return Object.assign(options as Omit<DialogOptions, keyof typeof complete>, complete);
}
