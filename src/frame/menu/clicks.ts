/*
 * Sends a click inside a menu anchor either to openLink or to the client's own navigation. The
 * anchor's classes, data attributes and href decide, so whoever draws it must write them to match.
 */
import type { SyntheticEvent } from 'react';
import { App } from '@/core/app';
import { AS_SHEET, followLink } from '@/core/ui/followLink';
import { openLink } from '@/core/ui/open-link';
import { DomUtil } from '@/core/util/dom';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigationData } from '@/navigation/types';
import { resetUnreadMarker } from './unread';

type Click = Event | SyntheticEvent;

/** Every click on a menu entry ends here: the classes of its anchor say where it leads. */
export function routeMenuClick(event: Click, data?: NavigationData): boolean | undefined {
  const anchor = DomUtil.closest<HTMLAnchorElement>(event.target, 'a');
  if (!anchor) return undefined;
  const { classList, dataset } = anchor;
  const href = anchor.getAttribute('href');
  // Comes before the branches, so that the marker is reset whichever way the link opens.
  if (classList.contains('with-unread-count')) resetUnreadMarker(anchor);
  if (classList.contains('link-external') || href === '/admin') {
    // Data attributes are strings, and "false" would count as true; hence the comparison with
    // 'true'. A missing or empty attribute falls back to the default.
    const { showIosNavbar, enableBasicAuth } = dataset;
    const options = {
      useDefault: !App.isNative || classList.contains('default-link-handling'),
      title: '',
      animation: 'slide-bottom',
      iosNavbar: showIosNavbar ? showIosNavbar === 'true' : !classList.contains('link-external-simple'),
      basicAuth: enableBasicAuth ? enableBasicAuth === 'true' : undefined,
    };
    return openLink(options, nativeEvent(event));
  }
  if (!href) return undefined;
  // Without this the browser would follow the href itself and load a page beside the client's own
  // navigation.
  event.preventDefault();
  event.stopPropagation();
  NavigationMgr.goTo(href, data);
  return undefined;
}

/** Opens an entry of the launchpad. */
export function openApp(event: Click, { enforceNewWindow = false }: { enforceNewWindow?: boolean }): void {
  followLink(event, { outside: { ...AS_SHEET, useDefault: enforceNewWindow || !App.isNative } });
}

const nativeEvent = (event: Click): Event => ('nativeEvent' in event ? event.nativeEvent : event);
