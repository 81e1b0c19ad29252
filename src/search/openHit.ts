import type { SyntheticEvent } from 'react';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { parseInternalLink, sanitizeURL } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { openApp } from '@/frame/menu/clicks';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { goToResults, isOnResultsPage, readAddress, searchAddress } from './state/address';

/** Shows the results of a text; the section that is open stays open unless another is named. */
export function navigateToSearchUrl(query: string, section = openSection()): void {
  goToResults(searchAddress(query, section));
}

const openSection = () => (isOnResultsPage() ? readAddress(location.search).section : undefined);

/** Opens a hit: inside the client where it belongs there. `inNewWindow` keeps phones from framing it. */
export function openHit(link: string, event?: SyntheticEvent, inNewWindow = false): void {
  if (event) take(event);
  const path = parseInternalLink(null, link);
  if (path) goToHit(path);
  else openExternalLink(link, event, inNewWindow);
}

function openExternalLink(link: string, event?: SyntheticEvent, inNewWindow = false): void {
  const address = sanitizeURL(link);
  // Phones may have a way of their own, and take the title of what opens from the link.
  const options = { useDefault: inNewWindow, ...(event && { title: '' }) };
  if (App.isMobile && !openLink(options, event?.nativeEvent ?? address)) return;
  if (address !== '#') window.open(address, '_blank', 'noopener,noreferrer');
}

/** Neither the browser nor the page around the hit shall follow the link as well. */
function take(event: SyntheticEvent): void {
  event.preventDefault();
  event.stopPropagation();
}

/** Opens a page of the client with the text marked in it. */
export function openWithOnPageSearch(query: string, link: string, event: SyntheticEvent): void {
  take(event);
  const path = parseInternalLink(null, link);
  if (path) goToHit(path, { search: query });
}

function goToHit(path: string, parameters: Record<string, string> = {}): void {
  const url = PostReferrerMgr.setReferrer(new URL(path, location.origin), {
    utm_medium: PostReferrerSource.SEARCH,
  });
  for (const [name, value] of Object.entries(parameters)) url.searchParams.set(name, value);
  PostReferrerMgr.setPostReferrer(PostReferrerSource.SEARCH);
  NavigationMgr.goTo(url.pathname + url.search + url.hash, { forceOverlay: App.isMobile });
}

interface HitToOpen {
  /** The type of the entry, or the section that it was found in. */
  kind: string;
  link: string;
  query: string;
  enforceNewWindow?: boolean;
}

type Open = (hit: HitToOpen, event: SyntheticEvent) => unknown;

const isAbsolute = (link: string) => link.startsWith('http');
const opensInDeviceBrowser = () => App.isNative && FlagMgr.has('USE_DEFAULT_BROWSER_FOR_M365');

/** Each kind of hit has its way. The first row that fits opens it; what has none is a plain link. */
const WAYS: Array<{ kinds: string[]; when?: (link: string) => boolean; open: Open }> = [
  {
    kinds: ['launchpadApp', 'apps'],
    open: ({ enforceNewWindow }, event) => openApp(event, { enforceNewWindow }),
  },
  { kinds: ['installation', 'pages', 'forms'], when: isAbsolute, open: () => {} },
  {
    kinds: ['installation', 'pages', 'news'],
    when: (link) => !isAbsolute(link) && FlagMgr.has('ON_PAGE_SEARCH'),
    open: ({ query, link }, event) => openWithOnPageSearch(query, link, event),
  },
  {
    kinds: ['ms365.listitem', 'ms365.site', 'ms365'],
    when: opensInDeviceBrowser,
    open: async ({ link }, event) => {
      take(event);
      const { bridge } = await load('bridge');
      void bridge.openUrl(sanitizeURL(link));
    },
  },
];

/** Opens a hit the way that its kind asks for. */
export function openHitOfKind(hit: HitToOpen, event: SyntheticEvent): void {
  const { kind, link, enforceNewWindow = false } = hit;
  const way = WAYS.find(({ kinds, when }) => kinds.includes(kind) && (!when || when(link)));
  if (way) way.open(hit, event);
  else openHit(link, event, !App.isMobile || enforceNewWindow);
}
