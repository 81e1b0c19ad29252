/*
 * Opens two dialogs built on one shared frame: one sends a new file, the other edits the title and
 * preview of an existing card. Each passes its own first element and callbacks to the frame and
 * gets back the title input, which it reads only on confirmation. The callbacks hide the dialog
 * themselves, or pass it on to the upload as the object to hide.
 */
import { createElement } from 'react';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { confirmByEnter } from '@/design/legacy/confirmByEnter';
import { Dialog } from '@/design/legacy/Dialog';
import { SwitchToggle } from '@/design/shared/controls/SwitchToggle';
import type { RichTextField } from '../../RichTextField';
import type { FileCard } from './card';
import { FileChoice } from './FileChoice';
import '../dialogs.css';

const TEXTS = 'editor.field.rich-text.plugin.attachment';

/** Takes a new file into the text. */
export function openUploadDialog(field: RichTextField): void {
  const place = DomUtil.createEl('div', 'file-choice');
  // Lives outside React, so drawing the chooser again with another disabled state does not lose
  // the choice.
  let file: File | undefined;
  const onChoose = (chosen: File) => {
    file = chosen;
  };
  const draw = (isDisabled: boolean) =>
    renderInto(place, createElement(FileChoice, { onChoose, isDisabled }));
  // One signal serves every attempt in this dialog. Only cancelling aborts it, so it can still be
  // used for another try after a refused file.
  const upload = new AbortController();
  const { dialog, title } = openDialog(place, '', {
    onDone: () => void send(),
    // What is on its way is no longer wanted.
    onCancel: () => upload.abort(),
    onHide: () => safeUnmount(place),
  });
  // Drawing is asynchronous, so the position is worked out again once the chooser has its height.
  void draw(false).then(() => dialog.recalcPos());
  const send = async () => {
    // With no file chosen the list is empty. Without a handle the dialog closes and nothing is
    // sent.
    const [handle] = field.convertFileHandles(file ? [file] : []);
    if (!handle) {
      dialog.hide();
      return;
    }
    dialog.okButtonLoading(true, i18n.get('editor.field.rich-text.plugin.image.uploading'), true);
    void draw(true);
    await field.uploadFile(handle, {
      objToHide: dialog,
      fileTitle: title.value.trim(),
      signal: upload.signal,
    });
    // The file was refused or did not arrive: somebody may try again, or choose another one.
    dialog.okButtonLoading(false);
    // The dialog may have gone during the upload and its tree been unmounted. Drawing into the
    // detached place would mount one that nobody unmounts.
    if (place.isConnected) void draw(false);
  };
}

/** Changes the title of a file, and whether its preview shows. */
export function openCardDialog(card: FileCard, onChange: (card: FileCard) => void): void {
  const address = DomUtil.createEl('input', null, null, {
    type: 'text',
    disabled: true,
    'aria-label': i18n.get(`${TEXTS}.file`),
  });
  address.value = card.address;
  let isPreviewHidden = card.isPreviewHidden === true;
  const { dialog, title, content } = openDialog(address, card.title || card.label, {
    onDone() {
      const text = title.value.trim();
      // A title equal to the file name counts as none: "report.pdf" left untouched becomes
      // undefined, and the card shows no second line for the name.
      onChange({ ...card, isPreviewHidden, title: text === card.label ? undefined : text });
      dialog.hide();
    },
  });
  const place = DomUtil.createEl('div');
  // Without a preview there is nothing to hide, so the title stays the only thing to edit.
  if (!card.preview) return;
  const label = i18n.get(`${TEXTS}.hide-preview`);
  const group = DomUtil.createEl('div', 'hideImage-group', null, null, content);
  group.append(DomUtil.createEl('label', null, label), place);
  const onToggle = (isShown: boolean) => {
    isPreviewHidden = !isShown;
  };
  void renderInto(place, createElement(SwitchToggle, { label, status: !isPreviewHidden, onToggle })).then(
    () => dialog.recalcPos(),
  );
}

function openDialog(
  file: HTMLElement,
  text: string,
  { onDone, onCancel, onHide }: { onDone(): void; onCancel?(): void; onHide?(): void },
) {
  const content = DomUtil.createEl('div');
  DomUtil.createEl('div', 'input-group file', null, null, content).append(file);
  const placeholder = i18n.get(`${TEXTS}.title`);
  const title = DomUtil.createEl('input', null, null, {
    type: 'text',
    placeholder,
    'aria-label': placeholder,
  });
  title.value = text;
  DomUtil.createEl('div', 'input-group title', null, null, content).append(title);
  // Passed as a function because the dialog is assigned only in the next statement; reading it
  // right here would throw.
  confirmByEnter(content, () => dialog.okButton);
  const dialog: Dialog = new Dialog({
    type: 'confirm',
    cssClass: 'attachment-dialog',
    headline: i18n.get(`${TEXTS}.add`),
    content,
    cancelButtonText: i18n.get(`${TEXTS}.cancel`),
    okButtonText: i18n.get(`${TEXTS}.ok`),
    nativeUI: false,
    autoHide: false,
    onHide,
    positive: onDone,
    // Cancels first and hides second, so an upload is aborted before the dialog goes.
    negative() {
      onCancel?.();
      dialog.hide();
    },
  });
  return { dialog, title, content };
}
