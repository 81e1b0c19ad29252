/*
 * Builds pieces of a dialog's markup or, as the other way, passes the whole question to the
 * device. The append functions put their elements at the end of the parent they are given, so the
 * order of calls is the order in the markup. They keep no state between calls; `askDevice` creates
 * no elements and answers through its promise.
 */
import { App } from '@/core/app';
import { we } from '@/core/device';
import { cssUrl } from '@/core/ui/picture-elements';
import { getThemeInfo } from '@/core/ui/theme';
import { DomUtil } from '@/core/util/dom';
import { getRuntimeAdapter } from '@/native/runtime';
import type { CompleteDialogOptions, DialogItem } from './dialogOptions';

/** The tenant's logo, or its name. */
export function appendLogo(parent: HTMLElement): void {
  const { logoURL } = getThemeInfo();
  const logo = DomUtil.createEl('div', 'logo', null, null, parent);
  if (logoURL) logo.style.backgroundImage = cssUrl(logoURL);
  else DomUtil.createEl('span', null, null, null, logo).textContent = App.displayName;
}

/** Items without an id, or without anything to show, are left out. */
export function appendItems(list: HTMLElement, items: DialogItem[]): void {
  for (const [index, { id, text, el, link, classes = [], onclick }] of items.entries()) {
    if (!id || !(text || el)) continue;
    // `el` wins over `text`, and `append` moves it out of its former place.
    const item = el ?? DomUtil.createEl(link ? 'a' : 'div', null, text);
    item.classList.add('item', 'clickable', ...classes);
    if (we.platform !== 'ios') {
      item.classList.toggle('first', index === 0);
      item.classList.toggle('last', index === items.length - 1);
    }
    item.setAttribute('select-item-id', id);
    const attributes = link ? { href: link, target: '_blank' } : { role: 'option', tabindex: '0' };
    for (const [name, value] of Object.entries(attributes)) item.setAttribute(name, value);
    if (onclick) item.addEventListener('click', onclick);
    list.append(item);
  }
}

interface DialogButton {
  classes: string;
  text: string;
  href?: string;
  target: string;
  onClick: (event: MouseEvent) => void;
}

/** A button, inside a link when it also leads somewhere. */
export function appendButton(parent: HTMLElement, options: DialogButton): HTMLButtonElement {
  const { classes, text, href, target, onClick } = options;
  const link = href
    ? DomUtil.createEl('a', 'dialog-link-button', null, { href, target, tabindex: 0 }, parent)
    : null;
  // With a link there is one tab stop, the link; the button inside is skipped.
  const attributes = { type: 'button', tabindex: link ? -1 : 0 };
  const button = DomUtil.createEl('button', classes.trim(), text, attributes, link ?? parent);
  // Enter on the link presses the link and not the button inside it.
  const pressed: HTMLElement = link ?? button;
  // One listener is enough: a click on the inner button bubbles up to the link.
  pressed.addEventListener('click', onClick);
  return button;
}

/** Hands an alert or a confirm to the device's own dialog; answers whether the user agreed. */
export async function askDevice(options: CompleteDialogOptions): Promise<boolean> {
  const { type, headline, okButtonText, cancelButtonText } = options;
  // Just this spelling of the line break is replaced; other markup stays in the text, and a
  // promise is not awaited here.
  const message = String(options.content ?? '').replaceAll('<br/>', '\n');
  const isConfirm = type === 'confirm';
  if (we.native) {
    const runtime = getRuntimeAdapter();
    if (isConfirm) {
      const titles = { confirmButtonTitle: okButtonText, cancelButtonTitle: cancelButtonText };
      return runtime.confirm({ title: headline, message, ...titles });
    }
    // Whatever is not a confirm is shown as an alert and counts as agreed once it is closed.
    await runtime.alert({ title: headline, message });
    return true;
  }
  // The browser's dialogs take no title, so the headline goes on top: "Delete" and "Sure?" become
  // "Delete", a blank line and "Sure?".
  const text = headline ? `${headline}\n\n${message}` : message;
  if (isConfirm) return window.confirm(text);
  window.alert(text);
  return true;
}
