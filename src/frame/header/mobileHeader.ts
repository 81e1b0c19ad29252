/*
 * Turns a prepared header description into the DOM of a phone's title bar. `buildMobileHeader`
 * adds the title, the buttons and the logo in this order and sets the markers last, since they
 * look up buttons that must already be in the bar. On Android the back button can take in the
 * title, the subtitle, the logo and the unread marker. Titles and labels given as strings are
 * added as text, so markup in them shows literally. `updateUnreadMarker` can run again on a
 * finished header.
 */
import { isKivMobileMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { we } from '@/core/device';
import { cssUrl } from '@/core/ui/picture-elements';
import { scrollToPageTop } from '@/core/ui/scroll';
import { DomUtil } from '@/core/util/dom';
import { getCurrentAppTheme, headerLogoSize } from '@/design/shared/theme';
import { cx } from '@/design/system';
import { ownLogoFilter } from './appHeaderParts';
import defaultLogo from './default-logo.svg';
import {
  DROPDOWN_TITLE,
  type HeaderButton,
  type HeaderTitle,
  isElement,
  isLeftButton,
  type PreparedHeader,
} from './headerOptions';
import { hasSidebarUnreads } from './sidebarUnreads';
import './mobileHeader.css';

/** Builds the title bar of phones. */
export function buildMobileHeader(options: PreparedHeader): HTMLElement {
  const { type, title, subtitle, buttons, withLogo, fromQuicklinks, parent } = options;
  const classes = [Boolean(subtitle) && 'with-subtitle', fromQuicklinks && 'quick-link-widget__page-header'];
  const header = DomUtil.createEl('header', cx('page-header', type, ...classes));
  if (title) header.append(createTitle(title, options));

  // The logo counts like a button except on Android: two buttons and a logo make `buttons-3` on
  // iOS, but `buttons-2` on Android.
  let count = buttons.length;
  for (const entry of buttons) {
    if (isElement(entry)) header.append(entry);
    else if (!fromQuicklinks || !entry.type?.includes('menu-button'))
      header.append(createButton(entry, options));
  }
  if (withLogo && !buttons.some(isLeftButton)) {
    const logo = createLogo(fromQuicklinks);
    placeLogo(logo, header, fromQuicklinks);
    if (!App.isAndroid) count++;
    // `placeLogo` can leave the logo out, so the class depends on whether it really is in the bar.
    if (header.contains(logo)) header.classList.add('with-logo');
  }
  header.classList.add(`buttons-${count}`);
  if (isKivMobileMenu()) header.classList.add('rework');
  parent?.append(header);
  if (we.os === 'ios' && !App.isNative) header.addEventListener('click', () => void scrollToPageTop());
  // For quick links the menu buttons are skipped and the back button is idle, so no marker is set.
  if (!fromQuicklinks) {
    updateUnreadMarker(header);
    showUpdateMarker(header);
  }
  return header;
}

function createTitle(title: HeaderTitle, { type, subtitle }: PreparedHeader): HTMLElement {
  const isDropdown = type === DROPDOWN_TITLE;
  // When the first entry is a back button, Android leaves just the titles of dropdown and search
  // headers to be built here.
  const element = isDropdown && App.isAndroid ? createDropdownTitle(title) : createHeading(title, subtitle);
  if (isDropdown) element.classList.add('clickable', DROPDOWN_TITLE);
  if (typeof title.action === 'function') element.addEventListener('click', title.action);
  return element;
}

function createDropdownTitle({ text = '' }: HeaderTitle): HTMLElement {
  const attributes = { role: 'button', tabindex: 0, 'aria-haspopup': 'listbox', 'aria-label': text };
  const element = DomUtil.createEl('div', null, null, attributes);
  element.textContent = text;
  return element;
}

function createHeading({ text, dom, icon }: HeaderTitle, subtitle?: string | null): HTMLElement {
  const className = cx('title', App.isIOS && 'centered');
  const element = DomUtil.createEl(dom ? 'div' : 'h1', className, null, { dir: 'auto' });
  if (icon) element.append(createTitleIcon(icon));
  // Text wins over a ready element. With neither, the heading still gets an empty span.
  if (text || !dom) element.append(createText('span', 'title-span', text));
  else element.append(dom);
  if (subtitle && App.isIOS) element.append(createText('small', 'subtitle', subtitle));
  return element;
}

function createButton(entry: HeaderButton, options: PreparedHeader): HTMLElement {
  const { type = '', text, label, disabled, opensMenu, action } = entry;
  const button = DomUtil.createEl('button', cx(type, opensMenu && 'opens-menu'), null, {
    type: 'button',
    ...(label ? { 'aria-label': label } : { 'aria-hidden': true }),
  });
  const isBack = type.toLowerCase() === 'back';
  // Buttons other than the back button fall back to the empty object and show their own text.
  const { title, subtitle } = (isBack && options.titleInBackButton) || {};
  if (title?.icon) button.append(createTitleIcon(title.icon));
  if (title?.text) button.classList.add('with-title');
  // A title replaces the button's text even if it has none itself: the title of a dropdown is
  // reduced to its icon here, so the icon stands without the word for going back. For
  // `header-editor` the title is undefined, and the button keeps its text.
  button.append((title ? title.text : text) ?? '');
  if (subtitle) button.append(createText('small', 'subtitle', subtitle));
  // On a page opened by a quick link the back button is still built, but disabled.
  const isIdle = isBack && options.fromQuicklinks === true;
  if (isIdle) button.classList.add('no-before');
  button.disabled = disabled === true || isIdle;
  if (typeof action === 'function') button.addEventListener('click', action);
  return button;
}

function createTitleIcon(glyph: string): HTMLElement {
  const element = createText('span', 'we-icon title-icon', glyph);
  element.setAttribute('aria-hidden', 'true');
  return element;
}

function createText(tag: string, className: string, text = ''): HTMLElement {
  const element = DomUtil.createEl(tag, className);
  element.textContent = text;
  return element;
}

function createLogo(fromQuicklinks = false): HTMLElement {
  const theme = getCurrentAppTheme();
  const { logoURL } = theme;
  const { width, height } = headerLogoSize();
  const style = `max-width:${width}px;max-height:${height}px`;
  if (fromQuicklinks && logoURL) {
    return DomUtil.createEl('img', 'header-logo', null, {
      src: logoURL,
      alt: '',
      'aria-hidden': true,
      style,
    });
  }
  const logo = DomUtil.createEl('span', 'logo', null, { style });
  // An element without a child, since tenants' style sheets may have a picture of their own for it.
  logo.style.content = cssUrl(logoURL || defaultLogo);
  // A tenant's logo keeps its colours. The default one turns black when the luminance is above
  // 160: 200 gives `brightness(0)`, while 160 still gives `none`.
  if (!logoURL) logo.style.filter = ownLogoFilter(theme);
  return logo;
}

/** On Android the logo is part of the back button, or of what stands first. */
function placeLogo(logo: HTMLElement, header: HTMLElement, fromQuicklinks = false): void {
  // For quick links the back button is passed over, and on Android the logo goes before the first
  // element. In other Android headers without a back button, a first element that is empty or
  // missing means that the logo is not inserted.
  const first = header.firstElementChild;
  const back = fromQuicklinks ? null : header.querySelector('.back');
  if (!App.isAndroid) header.append(logo);
  else if (back) back.append(logo);
  else if (fromQuicklinks) first?.before(logo);
  else if (first?.hasChildNodes()) first.prepend(logo);
}

/** The marker stands on the button that leads to the menus. */
export function updateUnreadMarker(header: HTMLElement): void {
  // `firstSidebarButton` sets no type, so `withBackButton` makes it the back button; that is why
  // `.back` leads to the menus on Android.
  const button = header.querySelector(App.isAndroid ? '.back' : '.menu-button.right');
  toggleMarker(button, hasSidebarUnreads());
}

function showUpdateMarker(header: HTMLElement): void {
  if (!App.isNative || !App.isAndroid) return;
  // This marker has the same class as the unread one but stands on another button, since on
  // Android the unread one goes to `.back`. Neither overwrites the other.
  const button = header.querySelector('.menu-button.right, .public-info-button.right');
  toggleMarker(button, AuthMgr.isUpdateAvailable());
}

function toggleMarker(button: Element | null, isShown: boolean): void {
  if (!button) return;
  // The marker is created when it is first needed and afterwards just shown or hidden. Finding the
  // existing one keeps repeated calls from adding a second.
  let marker = button.querySelector(':scope > .unread-count');
  if (!marker && isShown) {
    marker = DomUtil.createEl('span', 'unread-count hidden', null, { 'data-label': '', label: '' }, button);
  }
  marker?.classList.toggle('hidden', !isShown);
}
