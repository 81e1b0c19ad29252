/*
 * Builds the dialog in which the kind, address and title of a link are entered, as a table that a
 * Dialog shows. The helpers append their rows to that table when called, so the order of the calls
 * is the order on the screen. The input elements they return are read again when OK is pressed.
 * The text of the editor is not touched here: the outcome leaves through onDone or onRemove, and
 * close() then brings the page back to its former state.
 */
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { highlight } from '@/core/ui/forms';
import { DomUtil } from '@/core/util/dom';
import { confirmByEnter } from '@/design/legacy/confirmByEnter';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { DialogBackground } from '@/media/video/DialogBackground';
import { LINK_KINDS, type LinkKind, type WrittenAddress } from './address';
import '../dialogs.css';

const TEXTS = 'editor.field.rich-text.plugin.link';
/** The tap that opened the dialog may reach it, too. */
const GHOST_TIME = 300;

interface LinkDialogOptions {
  address: WrittenAddress;
  title: string;
  /** The picture that becomes the link. It needs no title. */
  image?: HTMLImageElement | null;
  /** Without a link that is edited there is none to remove. */
  onRemove?: () => void;
  onDone: (address: WrittenAddress, title: string) => void;
}

/** The focus would open the keyboard over the dialog, which then jumps. */
export const keepsFocus = (): boolean => App.isIOS && App.isMobile && AuthMgr.isClient();

/** Asks where a link leads, and what it says. */
export function openLinkDialog({ address, title, image, onRemove, onDone }: LinkDialogOptions): void {
  const table = DomUtil.createEl('table', 'we-custom-table link-table', null, { role: 'presentation' });
  // These are the live elements, not their values, so later handlers read what stands in them at
  // that moment.
  const fields = addAddress(table, address);
  if (image) {
    const cell = addRow(table, `${TEXTS}.image`, 'value');
    const preview = DomUtil.createEl('img', 'link-image', null, { src: image.src, alt: image.alt });
    DomUtil.createEl('div', 'input-group', null, null, cell).append(preview);
  }
  // With a picture there is no title field, and onDone then receives an empty title.
  const titleInput = image ? undefined : addTitle(table, title);
  if (onRemove) {
    DomUtil.createEl(
      'td',
      'separator',
      null,
      { colspan: 2 },
      DomUtil.createEl('tr', null, null, null, table),
    );
    const cell = addRow(table, `${TEXTS}.remove.title`, 'value delete');
    const button = DomUtil.createEl(
      'button',
      'light negative',
      i18n.get(`${TEXTS}.remove`),
      { type: 'button' },
      cell,
    );
    // close is declared further down. That works because this handler cannot run before the
    // function has finished.
    button.addEventListener('click', () => {
      onRemove();
      close();
    });
  }

  // Enter in the address field with an address but no title moves the focus to the title and names
  // no button. A second Enter finds the focus there and gets the OK button, so an empty title can
  // still be confirmed.
  confirmByEnter(table, () => {
    // Without a title the link would say no more than that it is one.
    const lacksTitle =
      titleInput?.value === '' && fields.input.value && document.activeElement === fields.input;
    if (lacksTitle) titleInput.focus();
    return lacksTitle ? null : dialog.okButton;
  });
  // Taken before the dialog is built, as the start of the time in which negative() ignores a tap.
  const openedAt = Date.now();
  const close = () => {
    DialogBackground.unhideDialogBackground();
    dialog.hide();
  };
  const dialog: Dialog = new Dialog({
    type: 'confirm',
    cssClass: 'wide link-edit link-dialog',
    headline: i18n.get(`${TEXTS}.add`),
    content: table,
    cancelButtonText: i18n.get(`${TEXTS}.cancel`),
    okButtonText: i18n.get(onRemove ? `${TEXTS}.update` : `${TEXTS}.ok`),
    autoHide: false,
    nativeUI: false,
    preventFocus: keepsFocus(),
    positive() {
      // An address of blanks counts as empty. The return below comes before onDone and close(), so
      // the dialog stays open with the focus in the field.
      const text = fields.input.value.trim();
      if (!text) {
        highlight(fields.group);
        fields.input.focus();
        showGrowl(i18n.get(`${TEXTS}.invalid.url`));
        return;
      }
      // The cast holds because the options are made from the keys of LINK_KINDS. The address is
      // trimmed, the title goes out as it was typed.
      onDone({ kind: fields.select.value as LinkKind, text }, titleInput?.value ?? '');
      close();
    },
    negative() {
      // On mobile a cancel after 120 ms does nothing, and one after 301 ms closes. Elsewhere it
      // closes at once.
      if (!App.isMobile || Date.now() - openedAt > GHOST_TIME) close();
    },
  });
  // Most links lead to a web address.
  if (!keepsFocus()) fields.input.focus();
  // close() is the counterpart, so each way out of the dialog has to go through it.
  DialogBackground.hideDialogBackground();
}

function addAddress(table: HTMLElement, { kind, text }: WrittenAddress) {
  const cell = addRow(table, `${TEXTS}.url`, 'value name');
  const label = i18n.get(`${TEXTS}.kind`);
  const protocol = DomUtil.createEl('div', 'input-group select protocol', null, null, cell);
  const select = DomUtil.createEl('select', null, null, { 'aria-label': label }, protocol);
  for (const [value, { option }] of Object.entries(LINK_KINDS)) {
    DomUtil.createEl('option', null, i18n.get(`${TEXTS}.option.${option}`), { value }, select);
  }
  // The options must exist by now: a select ignores a value for which it has no option.
  select.value = kind;
  const group = DomUtil.createEl('div', 'input-group url', null, null, cell);
  const input = DomUtil.createEl(
    'input',
    null,
    null,
    { type: 'text', autocapitalize: 'none', spellcheck: 'false', 'aria-label': i18n.get(`${TEXTS}.url`) },
    group,
  );
  input.value = text;

  const hint = addRow(table, null, 'sslHint');
  DomUtil.createEl('p', null, i18n.get(`${TEXTS}.ssl-hint`), null, hint);
  // Fits the field to the chosen kind. It runs at every change and once at the start.
  const follow = () => {
    const chosen = select.value as LinkKind;
    const { placeholder, keyboard } = LINK_KINDS[chosen];
    input.placeholder = i18n.get(`${TEXTS}.placeholder.${placeholder}`);
    input.inputMode = keyboard;
    if (hint.parentElement) hint.parentElement.hidden = chosen !== 'http://';
    if (chosen !== 'http://') input.value = input.value.replace(/^https?:\/\//, '');
  };
  select.addEventListener('change', follow);
  // Must come after both values are set, since it reads the kind and may shorten the address.
  follow();
  return { select, input, group };
}

function addTitle(table: HTMLElement, title: string): HTMLInputElement {
  const text = i18n.get(`${TEXTS}.title`);
  const group = DomUtil.createEl('div', 'input-group', null, null, addRow(table, `${TEXTS}.title`, 'value'));
  const input = DomUtil.createEl(
    'input',
    null,
    null,
    { type: 'text', placeholder: text, 'aria-label': text },
    group,
  );
  input.value = title;
  return input;
}

/**
 * Returns the second cell, already in its row and table. Without a key the first cell stays empty
 * but keeps the columns aligned.
 */
function addRow(table: HTMLElement, key: string | null, className: string): HTMLElement {
  const row = DomUtil.createEl('tr', null, null, null, table);
  DomUtil.createEl('td', 'key', key && i18n.get(key), null, row);
  return DomUtil.createEl('td', className, null, null, row);
}
