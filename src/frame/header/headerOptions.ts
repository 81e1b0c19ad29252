import type { ReactElement, ReactNode } from 'react';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { NavigationMgr } from '@/navigation/NavigationMgr';

export interface HeaderTitle {
  text?: string;
  /** A ready element in place of the text. */
  dom?: Element;
  /** A character of the icon font, shown first. */
  icon?: string;
  action?: (event: Event) => unknown;
}

export interface HeaderButton {
  /** The classes of the button; "back", "left" and "right" also place it. */
  type?: string;
  text?: string;
  /** Without one the button is hidden from assistive technology. */
  label?: string;
  disabled?: boolean;
  /** Shows the sign of the menus in place of the way back. */
  opensMenu?: boolean;
  action?: ((event: Event) => unknown) | null;
  /** The button of the desktop's bar. */
  barElement?: ReactElement;
  position?: string;
}

/** A ready element is used as it is. */
export type HeaderEntry = HeaderButton | Element;

export interface HeaderOptions {
  type?: string;
  title?: HeaderTitle | null;
  subtitle?: string | null;
  withLogo?: boolean;
  parent?: Element | null;
  /** The first is the back button, unless it says otherwise; null keeps it away. */
  buttons?: Array<HeaderEntry | null>;
  /** Required on the desktop. */
  asOverlay?: boolean;
  /** The caller does not care how the desktop shows the page. */
  bypassReact?: boolean;
  /** A quick link opened the page, which then stands beside the menus and not above them. */
  fromQuicklinks?: boolean;
  children?: ReactNode;
}

/** The complete description of a header. */
export interface PreparedHeader extends Omit<HeaderOptions, 'buttons' | 'bypassReact' | 'type'> {
  type: string;
  buttons: HeaderEntry[];
  isMainPage: boolean;
  /** On Android the title is part of the back button. */
  titleInBackButton?: { title?: HeaderTitle; subtitle?: string | null };
}

export const DROPDOWN_TITLE = 'dropdown-title-header';

export const isElement = (entry: HeaderEntry): entry is Element => entry instanceof Element;
export const isBackButton = (entry?: HeaderEntry): boolean =>
  entry !== undefined && !isElement(entry) && entry.type === 'back';

export function isLeftButton(entry: HeaderEntry): boolean {
  if (!isElement(entry)) return entry.type?.includes('left') === true;
  return entry.matches('.left') || entry.querySelector('button.left') !== null;
}

/** Fills in what the caller left open. */
export function prepareHeader(options: HeaderOptions = {}): PreparedHeader {
  const { bypassReact, buttons = [], ...given } = options;
  if (!App.isMobile && bypassReact !== true && options.asOverlay === undefined) {
    throw new Error('The header option `asOverlay` must not be empty!');
  }
  const header = {
    ...given,
    type: options.type ?? '',
    isMainPage: NavigationMgr.isMainPage(NavigationMgr.page),
  };
  if (!App.isMobile) return { ...header, buttons: buttons.filter((entry) => entry !== null) };
  const entries = withBackButton(buttons);
  return { ...header, buttons: entries, ...(isBackButton(entries[0]) && placeTitle(header)) };
}

function withBackButton([first, ...others]: Array<HeaderEntry | null>): HeaderEntry[] {
  const rest = others.filter((entry) => entry !== null);
  if (first === null) return rest;
  if (first && isElement(first)) return [first, ...rest];
  const text = first?.text ?? i18n.get('back');
  return [{ ...first, type: first?.type || 'back', text, label: first?.label ?? text }, ...rest];
}

function placeTitle({ type, title, subtitle }: HeaderOptions): Partial<PreparedHeader> | undefined {
  if (!App.isAndroid || !title) return undefined;
  const isDropdown = type === DROPDOWN_TITLE;
  const shownTitle = isDropdown ? { icon: title.icon } : title;
  return {
    titleInBackButton: {
      title: type === 'header-editor' ? undefined : shownTitle,
      subtitle: isDropdown ? null : subtitle,
    },
    title: isDropdown || type === 'search-header' ? title : null,
  };
}
