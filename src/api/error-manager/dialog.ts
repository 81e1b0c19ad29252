import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { scrollTo } from '@/core/ui/scroll';
import type { Dialog } from '@/design/legacy/Dialog';
import './dialog.css';

interface Question {
  content: HTMLElement;
  /** Text keys of the two buttons. */
  accept: string;
  refuse: string;
  onAccept(): void;
  onRefuse(): void;
  cssClass?: string;
  /** False keeps the dialog open after an answer, until its owner hides it. */
  autoHide?: boolean;
}

const OPENING_TIME = 250;
const LOWEST_TOP = 160;
const TOP_FOR_FULL_LOGO = 180;

/** A question over the whole page that only its two buttons can end. */
export async function openTermsConfirmationDialog(question: Question): Promise<Dialog> {
  const { content, accept, refuse, onAccept, onRefuse, cssClass, autoHide } = question;
  if (App.isLoading) await (await load('preparePage')).preparePage();
  const { Dialog } = await load('dialog');
  const dialog = new Dialog(
    {
      type: 'confirm',
      content,
      okButtonText: i18n.get(accept),
      cancelButtonText: i18n.get(refuse),
      cssClass: ['terms-confirmation react-dialog clean', cssClass].filter(Boolean).join(' '),
      nativeUI: false,
      autoHide: autoHide !== false,
      submitByButton: true,
      fullCoverWithLogo: !reach('we.authMgr').isAdminPanel(),
    },
    onAccept,
    onRefuse,
  );
  dialog._inner.classList.add('clean');
  setTimeout(() => dialog.widget && scrollTo(dialog.widget, 0), OPENING_TIME);
  if (App.isMobile) placeOnPhone(dialog);
  return dialog;
}

/** Leaves the logo its space above the box; a tall box gets a small logo. */
function placeOnPhone({ widget, _inner: box }: Dialog): void {
  if (!widget) return;
  const top = Math.max(LOWEST_TOP, Math.round((widget.offsetHeight - box.offsetHeight) / 2));
  const inset = 'max(env(safe-area-inset-top, 0px), var(--safe-area-inset-top, 0px))';
  box.style.top = `calc(${top}px + ${inset})`;
  if (top < TOP_FOR_FULL_LOGO && !reach('we.authMgr').isAdminPanel()) widget.classList.add('small-logo');
}
