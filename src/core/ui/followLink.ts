import type { SyntheticEvent } from 'react';
import { App } from '../app';
import { PostReferrerMgr, type ReferrerParams } from '../referrer';
import { reach } from '../registry';
import { DomUtil } from '../util/dom';
import { handleLocalAnchorLink, isLocalAnchorLink, parseInternalLink } from './links';
import { type LinkOptions, openLink } from './open-link';

interface Way {
  /** Where the reader comes from. */
  origin?: ReferrerParams;
  /** On phones the page comes above the one that is open, whatever its kind. */
  forceOverlay?: boolean;
  /** How the device shows what lies outside the client. */
  outside?: LinkOptions;
}

/** For what belongs to no text, such as terms of use. */
export const AS_SHEET: LinkOptions = { title: '', animation: 'slide-bottom', iosNavbar: false };

/** For what people write to each other: of the native apps, that of iOS alone shows it itself. */
export const asInTexts = (): LinkOptions => ({ useDefault: !(App.isNative && App.isIOS) });

/**
 * Follows a link that was pressed: to a place on the page, to another page of the client, or out of it, as the device
 * does. Answers whether the client has dealt with it; else the browser goes on.
 */
export function followLink(
  event: Event | SyntheticEvent,
  { origin, forceOverlay, outside }: Way = {},
): boolean {
  const press = 'nativeEvent' in event ? event.nativeEvent : event;
  const link = DomUtil.closest(press.target, 'a');
  const address = link?.getAttribute('href') ?? '';
  const path = parseInternalLink(link, address);
  if (!path) return !openLink({ useDefault: !App.isNative, ...outside }, press);
  event.preventDefault();
  const navigation = reach('NavigationMgr');
  if (isLocalAnchorLink(address, navigation.getPage()?.menuItemID)) {
    handleLocalAnchorLink(address);
    return true;
  }
  if (origin) PostReferrerMgr.derivePostReferrerFromEvent(press);
  navigation.goTo(origin ? PostReferrerMgr.addUTMToInternalURL(path, origin) : path, { forceOverlay });
  return true;
}
