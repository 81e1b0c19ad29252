import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { Header } from '@/frame/header/Header';
import { TolvaneLinkHelper } from '@/frame/header/TolvaneLinkHelper';

interface EditorFrame {
  title: string;
  action: 'save' | 'publish';
  onSave: (event?: Event) => unknown;
  onClose: (event?: Event) => void;
}

/** The title bar of phones, with the way back and the button that saves. */
export function createEditorHeader({ title, action, onSave, onClose }: EditorFrame): Header {
  const save = i18n.get(`editor.action.${action}`);
  return new Header({
    title: { text: title },
    type: 'header-editor',
    withLogo: false,
    asOverlay: true,
    buttons: [
      App.isIOS ? { text: i18n.get('close'), type: 'left custom', action: onClose } : { action: onClose },
      { label: save, text: save, type: 'right custom', action: onSave },
    ],
  });
}

interface EditorDialog extends EditorFrame {
  content: HTMLElement;
  /** The same content in the administration. */
  fullEditorLink?: string;
}

export function openEditorDialog(frame: EditorDialog): Dialog {
  const dialog = new Dialog(
    {
      type: 'confirm',
      headline: frame.title,
      content: frame.content,
      cancelButtonText: i18n.get('editor.action.cancel'),
      okButtonText: i18n.get(`editor.action.${frame.action}`),
      cssClass: 'wide editor-dialog sticky-container',
      nativeUI: false,
      autoHide: false,
      preventFocus: true,
      atTop: true,
    },
    (event?: Event) => void frame.onSave(event),
    () => frame.onClose(),
  );
  const inner = dialog.widget?.querySelector<HTMLElement>('.dialog-inner');
  // Tenants' style sheets know by the class that the dialog stands still.
  inner?.addEventListener('transitionend', () => inner.classList.add('clean'), { once: true });
  if (frame.fullEditorLink) {
    const link = { href: frame.fullEditorLink, target: '_blank', rel: 'noopener' };
    const anchor = DomUtil.createEl('a', 'open-full-editor tooltip-parent', null, link);
    TolvaneLinkHelper.appendOpenInPanelBtn(anchor);
    // The keyboard comes by where the eye does; what stands at the very end lies outside the dialog for it.
    inner?.querySelector(':scope > h3')?.after(anchor);
  }
  return dialog;
}

/** A button that has to wait. On phones it stays, since a press there says why nothing happens. */
export function showBlocked(button: HTMLElement, isBlocked: boolean, reason?: string): void {
  if (App.isMobile) {
    button.setAttribute('aria-disabled', String(isBlocked));
    return;
  }
  button.toggleAttribute('disabled', isBlocked);
  const hasReason = isBlocked && reason !== undefined;
  button.classList.toggle('tooltip-parent', hasReason);
  const tooltip = button.querySelector('.tooltip');
  if (!hasReason) tooltip?.remove();
  else if (!tooltip) DomUtil.createEl('p', 'tooltip', reason, null, button);
}
