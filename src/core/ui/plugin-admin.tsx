/*
 * Builds the entry to a plugin's administration in two forms, a DOM anchor and a React element
 * attached to it, which share one click handler. A click is tracked, then opens a dialog around an
 * iframe with the plugin's page. The dialog code is loaded on demand, so the click returns before
 * anything is visible. Where a full editor is given, its link is added after the dialog exists,
 * since it is placed next to the dialog's own button.
 */
import type { ReactElement } from 'react';
import { styled } from 'styled-components';
import { App } from '../app';
import { we } from '../device';
import { i18n } from '../i18n';
import { load } from '../on-demand';
import { wait } from '../util/common';
import { DomUtil } from '../util/dom';
import { getEnhancedTheme } from './enhanced-theme';
import { _sendTrackingEvent, type TrackingOptions } from './forms';

export interface PluginAdminOptions extends TrackingOptions {
  /** Address of the plugin's administration page. */
  link?: string;
  /**
   * Visible label and accessible name of the anchor; with `asButton` it serves as the accessible
   * name alone.
   */
  buttonText?: string;
  /**
   * First choice for the dialog's headline, before `textLong` and `text`; empty strings are passed
   * over.
   */
  headerText?: string;
  textLong?: string;
  text?: string;
  asButton?: boolean;
  /**
   * Becomes a class of the icon button, so it matters only together with `asButton`; `position` is
   * worked out separately.
   */
  side?: string;
  /**
   * Affects the rendered component alone; the anchor keeps its icon.
   */
  noIcon?: boolean;
  isMainPage?: boolean;
  asOverlay?: boolean;
  /** Offered in the dialog. */
  fullEditorLink?: string;
  /** Called when the dialog has closed. */
  callback?: () => void;
}

/** The button for headers built by hand; `component` is the same one for rendered headers. */
export type PluginAdminLink = HTMLAnchorElement & { position: 'left' | 'right'; component: ReactElement };

const ICON = 'a';
/**
 * Passed to `wait` before a dialog opens while others are still registered.
 */
const DIALOG_DELAY = 150;
const FRAME_MARGIN = 300;
/**
 * Lower limit of the frame's height: a window 700 high would leave 400 after the margin, so the
 * frame gets 500.
 */
const SMALLEST_FRAME = 500;

/** Lets an editor administer a plugin from its page. Phones have no room for it. */
export function getPluginAdminLink(options: PluginAdminOptions): PluginAdminLink | undefined {
  const { link, buttonText, asButton, side = 'right', isMainPage, asOverlay } = options;
  if (we.mobile || !link) return undefined;
  // Needs just `preventDefault`, so it takes both the DOM event of the anchor and the React event
  // of the component. The dialog's promise is not awaited.
  const open = (event: { preventDefault(): void }) => {
    event.preventDefault();
    _sendTrackingEvent(options);
    void _showAdminDialog(options);
  };
  // Without a text there is nothing to announce, so the anchor is hidden from assistive technology
  // instead of being named.
  const name = buttonText ? { 'aria-label': buttonText } : { 'aria-hidden': true };
  const anchor = DomUtil.createEl('a', null, null, { role: 'button', tabindex: 0, ...name });
  if (asButton) DomUtil.createEl('button', `we-icon ${side}`, ICON, { 'aria-hidden': true }, anchor);
  else {
    DomUtil.createEl('span', 'we-icon', ICON, null, anchor);
    anchor.append(buttonText ?? '');
  }
  anchor.addEventListener('click', open);
  // `Object.assign` returns the anchor itself, so callers can insert the result directly. The left
  // side is chosen only on iOS, for a page that is neither the main page nor an overlay.
  return Object.assign(anchor, {
    position: App.isIOS && isMainPage !== true && !asOverlay ? ('left' as const) : ('right' as const),
    component: <PluginAdminButton options={options} onClick={open} />,
  });
}

function PluginAdminButton({
  options,
  onClick,
}: {
  options: PluginAdminOptions;
  onClick: (event: { preventDefault(): void }) => void;
}) {
  return (
    <ButtonStyledLink
      type="button"
      className="header-button header-button-plugin-admin-link"
      $flavour="default"
      onClick={onClick}
    >
      {!options.noIcon && (
        <span className="we-icon" aria-hidden>
          {ICON}
        </span>
      )}
      {options.buttonText}
    </ButtonStyledLink>
  );
}

/**
 * Opens the dialog in a fixed order: load its code, let other dialogs settle, build the frame,
 * construct the dialog, then add the optional link. The promise resolves once the dialog is set
 * up, not when it closes; `callback` covers closing.
 */
export async function _showAdminDialog(options: PluginAdminOptions): Promise<void> {
  const { Dialog } = await load('dialog');
  if (Object.keys(we._dialogs ?? {}).length > 0) await wait(DIALOG_DELAY);
  const headline = options.headerText || options.textLong || options.text;
  const name = headline ?? options.buttonText;
  const frame = DomUtil.createEl('iframe', null, null, {
    src: options.link,
    height: Math.max(window.innerHeight - FRAME_MARGIN, SMALLEST_FRAME),
    title: name,
    style: 'width: 100%; border: none;',
  });
  // The positive callback may refer to `dialog` before its assignment is complete, because it runs
  // only on a later press.
  const dialog = new Dialog(
    {
      type: 'alert',
      headline,
      ariaLabel: name,
      cssClass: 'wide edit-plugin',
      content: frame,
      cancelButtonText: i18n.get('cancel'),
      okButtonText: i18n.get('close'),
      autoHide: false,
      onHide: options.callback,
    },
    () => dialog.hide(),
  );
  // `contentWindow` is null while a frame is outside the document, hence the optional call. The
  // target origin limits delivery to a page of the same origin.
  frame.contentWindow?.postMessage('init', location.origin);
  if (!options.fullEditorLink) return;
  const anchor = DomUtil.createEl('a', 'open-full-editor tooltip-parent', null, {
    href: options.fullEditorLink,
    target: '_blank',
  });
  // Not behind all else: there the keyboard focus turns back to the top.
  dialog.okButton?.after(anchor);
  const { TolvaneLinkHelper } = await load('tolvaneLinkHelper');
  TolvaneLinkHelper.appendOpenInPanelBtn(anchor);
}

/**
 * The light flavour swaps the theme's two colours, and either one falls back to a CSS variable
 * where the theme has none. The `$` keeps `$flavour` from reaching the DOM as an attribute.
 */
export const ButtonStyledLink = styled.button<{ $flavour: 'default' | 'light' }>`
  display: inline-block;
  width: auto;
  min-height: 40px;
  border: 1px solid rgba(0, 0, 0, 0.1);
  border-radius: 3px;
  ${({ $flavour }) => {
    const { bgColor = 'var(--kx-color-blue-600)', textColor = 'var(--kx-color-white)' } = getEnhancedTheme();
    const [background, text] = $flavour === 'light' ? [textColor, bgColor] : [bgColor, textColor];
    return `background: ${background}; color: ${text};`;
  }}
`;
