/*
 * Decides for a link whether the browser follows it or the client opens it in a tab, a frame page,
 * a document viewer or another app. `openLink` finds the address, prepares a copy of the options
 * and passes both through a list of handlers until one gives an answer. That answer is immediate;
 * loading modules, fetching a token and opening go on afterwards, so their failures cannot change
 * it. The native helpers at the end choose between device, viewer and tab.
 */
import { App } from '../app';
import { FlagMgr } from '../flags';
import { isPlatformAddress, SECURE_MEDIA_URL_REGEX } from '../images';
import { load } from '../on-demand';
import { reach } from '../registry';
import { copy } from '../util/common';
import { DomUtil } from '../util/dom';
import { defaultOnError } from './forms';
import { getAbsoluteURL, isWebAddress, sanitizeURL } from './links';
import { scrollToElementByHash } from './scroll';
import { uiState } from './state';

export interface LinkOptions {
  /** Title of the in-app tab or frame page; the empty text takes that of the link. */
  title?: string;
  /** Leaves the link to the browser or, in the native app, to the device. */
  useDefault?: boolean;
  /** Shows the address in the frame page instead of a native tab. */
  iframe?: boolean;
  /** How the frame page comes in. */
  animation?: string;
  /** Called when the tab or frame page is closed. */
  callback?: () => void;
  /**
   * Goes to the runtime as `navbarEnabled`; when absent, the bar is shown.
   */
  iosNavbar?: boolean;
  /** Its presence alone opens documents in the Android viewer, whatever the flag says. */
  ignorePdfViewerFeatureFlag?: unknown;
  /**
   * Further settings reach the frame page, as the options are handed to it whole.
   */
  [frameOption: string]: unknown;
}

/** True leaves the link to the browser, false has dealt with it, nothing passes it on. */
type LinkHandler = (address: string, options: LinkOptions) => boolean | undefined;

/**
 * The order counts, as the first answer ends the search. The host's veto comes before anything
 * opens. The native handler answers for any address in the app, so mail, telephone, maps and the
 * Android special case must come before it.
 */
const handlers: LinkHandler[] = [
  _handleBeforeNavigation,
  _handleAnchors,
  _handleEmailLink,
  _handleTelLink,
  _handleMapsLink,
  _handleAndroidLink,
  _handleNativeLink,
  _handleMobileLink,
];

/**
 * Opens a link that the calling view does not route itself. Answers whether the browser may follow it; when it
 * may not, the event's default action has been prevented.
 */
export function openLink(options: LinkOptions | null | undefined, target?: Event | string): boolean {
  if (!target) return false;
  const element = typeof target === 'string' ? null : _extractEventTarget(target);
  // Without a link, or with one that has no `href`, this is the event itself. It is not a text, so
  // the answer becomes false and the event is prevented.
  const address = element?.getAttribute('href') ?? target;
  const follows = typeof address === 'string' && follow(address, _setupLinkOptions(options, element));
  if (!follows && typeof target !== 'string') target.preventDefault();
  return follows;
}

function follow(address: string, options: LinkOptions): boolean {
  // An address that cleaning would change is refused rather than repaired, before even the host
  // hears of it.
  if (sanitizeURL(address) !== address) return false;
  for (const handler of handlers) {
    const answer = handler(address, options);
    // False is an answer, too, so a check for truth would wrongly go on to the next handler.
    if (answer !== undefined) return answer;
  }
  return true;
}

export function _extractEventTarget({ target }: Event): Element | null {
  return target instanceof HTMLAnchorElement ? target : DomUtil.closest(target, 'a[href]');
}

export function _setupLinkOptions(
  options: LinkOptions | null | undefined,
  element: Element | null,
): LinkOptions {
  // The steps below write to this copy, so callers can use their options again. The callback is
  // taken from the original.
  const prepared: LinkOptions = { ...copy(options), callback: options?.callback };
  if (prepared.title === '') prepared.title = titleOf(element);
  const parts = [element, element?.parentElement];
  // The class works on the link or its direct parent, not further up, and overrules an explicit
  // false.
  if (parts.some((part) => part?.classList.contains('default-link-handling'))) prepared.useDefault = true;
  // Desktop browsers follow links unless told otherwise; on mobile the client opens them itself.
  // An explicit false is kept.
  prepared.useDefault ??= !App.isMobile;
  return prepared;
}

/**
 * Empty texts are passed over, too. A link with a number and then a name as its last child gets
 * just the name.
 */
function titleOf(element: Element | null): string {
  return (
    element?.getAttribute('data-tab-title') || element?.lastChild?.textContent || element?.textContent || ''
  );
}

export function _handleBeforeNavigation(address: string, options: LinkOptions): boolean | undefined {
  if (typeof uiState.beforeNavigation !== 'function') return undefined;
  const allowed = uiState.beforeNavigation(getAbsoluteURL(address), { options, event: window.event });
  // Nothing but a strict false is a veto, so a host function that returns nothing lets the link
  // through.
  return allowed === false ? false : undefined;
}

export function _handleAnchors(address: string): boolean | undefined {
  if (!address.startsWith('#')) return undefined;
  void scrollToElementByHash(address);
  return false;
}

export function _handleEmailLink(address: string, { title }: LinkOptions): boolean | undefined {
  if (!_isEmailLink(address)) return undefined;
  if (App.isNative) void _openNativeLink(address);
  else if (App.isMobile) return true;
  else window.open(address, title);
  return false;
}

/**
 * In the app the device dials; any browser, desktop or mobile, is left to handle the address.
 */
export function _handleTelLink(address: string): boolean | undefined {
  if (!_isTelLink(address)) return undefined;
  if (App.isNative) void _openNativeLink(address);
  return !App.isNative;
}

export function _handleMapsLink(address: string): boolean | undefined {
  // Desktop browsers get no kind and treat maps like other pages.
  const kind = App.isMobile && _getMapsLinkType(address);
  if (!kind) return undefined;
  // Answered here, because `_handleMobileLink` would otherwise put the map into a frame.
  if (!App.isNative) return true;
  if (App.isIOS) void openIosMap(address, kind);
  else void _openNativeLink(address);
  return false;
}

async function openIosMap(address: string, kind: number): Promise<void> {
  const { bridge } = await load('bridge');
  const target = kind === appleMapsLinkType ? `maps://q${address.replace(appleMapsScheme, '')}` : address;
  // If no app can take the address, nothing opens; the link has already been answered with false.
  if (await bridge.canOpenUrl(target)) void bridge.openUrl(target);
}

export function _handleAndroidLink(address: string, options: LinkOptions): boolean | undefined {
  // Asks for the key, not its value, so false counts as well.
  if (!App.isNative || !App.isAndroid || !('ignorePdfViewerFeatureFlag' in options)) return undefined;
  if (options.useDefault) void _openNativeLink(address, true);
  else void _openUrlInNativeTab(address, options, true, true);
  return false;
}

export function _handleNativeLink(address: string, options: LinkOptions): boolean | undefined {
  if (!App.isNative) return undefined;
  const needsToken = _isSecureMediaTokenNeeded(address);
  const opensOutside = FlagMgr.has('NATIVE_ALLOW_OPEN_SECURE_FILE_LINKS_EXTERNALLY');
  // A secure file that needs a token goes outside just with this flag. Without it, `useDefault` is
  // passed over and the file opens in a frame page or tab.
  if (options.useDefault && needsToken && opensOutside) void openWithMediaToken(address);
  else if (options.useDefault && !needsToken) void _openNativeLink(address);
  else if (options.iframe) _openLinkInIFrame(address, options);
  else void _openUrlInNativeTab(address, options, false, true);
  return false;
}

/**
 * Nobody waits for this promise, so errors have to be dealt with inside.
 */
async function openWithMediaToken(address: string): Promise<void> {
  try {
    const reply = await reach('we.api').getSecureMediaToken();
    // An address ending in `/a` gets `?token=T`, one ending in `/a?b=c` gets `&token=T`. If the
    // reply has no token, the address is opened unchanged.
    const separator = address.includes('?') ? '&' : '?';
    const authorized = reply?.token ? `${address}${separator}token=${reply.token}` : address;
    await _openNativeLink(authorized, true);
  } catch (error) {
    defaultOnError(error);
  }
}

export function _handleMobileLink(address: string, options: LinkOptions): boolean | undefined {
  // Schemes such as `sms:` are left to the browser. Desktop needs no check of its own, since
  // `useDefault` is true there unless a caller sets it to false.
  if (options.useDefault || !isWebAddress(address)) return undefined;
  if (isDownload(getAbsoluteURL(address))) window.open(address, '_blank', 'noopener');
  else _openLinkInIFrame(address, options);
  return false;
}

/** A frame would stay empty, and nothing tells that the file has come. */
const isDownload = (address: string): boolean =>
  _isDocUrl(address) && !(navigator.pdfViewerEnabled && _isPDFUrl(address));

/** Hands the address to the device. */
export async function _openNativeLink(address: string, skipPdfViewer = false): Promise<void> {
  const isDocument = _isDocUrl(address);
  if (isDocument && address.includes(SHAREPOINT_DOMAIN)) {
    // The last argument keeps Android from handing the file to the document viewer after all.
    await _openUrlInNativeTab(address, {}, false, false);
    return;
  }
  const { bridge } = await load('bridge');
  if (App.isAndroid && _isTelLink(address)) {
    void bridge.openTelephoneUrl(address);
  } else if (App.isAndroid && isDocument) {
    const { getRuntimeAdapter } = await load('runtime');
    // The second value is true just when the flag is on and the caller has not asked to skip the
    // viewer.
    getRuntimeAdapter().openDocument(address, !skipPdfViewer && FlagMgr.has('ANDROID_PDF_VIEWER'));
  } else {
    void bridge.openUrl(address);
  }
}

export async function _openUrlInNativeTab(
  address: string,
  options: LinkOptions,
  forcePdfViewer: boolean,
  allowDocumentViewer: boolean,
): Promise<void> {
  const { getRuntimeAdapter } = await load('runtime');
  if (App.isAndroid && allowDocumentViewer && _isDocUrl(address)) {
    getRuntimeAdapter().openDocument(address, forcePdfViewer || FlagMgr.has('ANDROID_PDF_VIEWER'));
    return;
  }
  try {
    const tab = await getRuntimeAdapter().openTab({
      url: address,
      title: options.title || undefined,
      navbarEnabled: options.iosNavbar ?? true,
    });
    // The callback belongs to the tab: it is not called when opening fails or when a document went
    // to the viewer above.
    tab.addListener('closed', () => options.callback?.());
  } catch (error) {
    defaultOnError(error);
  }
}

export function _openLinkInIFrame(address: string, options: LinkOptions): void {
  reach('NavigationMgr').goTo('/external', { url: address, options });
}

const SHAREPOINT_DOMAIN = 'sharepoint.com';
/**
 * `doc` does not cover `docx`, as the pattern wants the extension to end there, so each form is
 * listed.
 */
const DOCUMENT_EXTENSIONS = ['doc', 'docx', 'ppt', 'pptx', 'xls', 'xlsx', 'pdf'];

export const googleMapsScheme =
  /^https?:\/\/(?:maps\.google\.(?:com|de)|(?:www\.)?google\.(?:com|de)\/maps|goo\.gl\/maps|maps\.app\.goo\.gl)\/?/i;
/**
 * The slash is part of the match, so that what remains begins with the query. Neither pattern has
 * the `g` flag, so `test` keeps no position between calls.
 */
export const appleMapsScheme = /^https?:\/\/maps\.apple\.com\/?/i;
/**
 * The kinds must not be 0, because `_handleMapsLink` takes a falsy kind for no map.
 */
export const googleMapsLinkType = 1;
export const appleMapsLinkType = 2;

export function _getMapsLinkType(address: string): number | undefined {
  if (googleMapsScheme.test(address)) return googleMapsLinkType;
  return appleMapsScheme.test(address) ? appleMapsLinkType : undefined;
}

export const _isEmailLink = (address: string): boolean => address.startsWith('mailto:');
export const _isTelLink = (address: string): boolean => address.startsWith('tel:');
export const _isDocUrl = (address: string): boolean =>
  DOCUMENT_EXTENSIONS.some((extension) => _isUrlOfType(address, extension));
export const _isPDFUrl = (address: string): boolean => _isUrlOfType(address, 'pdf');

/**
 * The extension counts at the end or before `?`, `#` or `&`, and also as a folder: `/b.PDF` and
 * `/pdf/7` match, `/b.pdfx` does not. It goes into the pattern unescaped, so it must be plain
 * letters.
 */
export function _isUrlOfType(address: string, extension: string): boolean {
  return new RegExp(`^https?://.*(?:\\.${extension}(?:$|[?#&])|/${extension}/)`, 'i').test(address);
}

/** Only the platform's own hosts get to see a person's media token. */
export function _isSecureMediaTokenNeeded(address: string): boolean {
  // An address that already carries a token keeps it and gets no second one.
  return SECURE_MEDIA_URL_REGEX.test(address) && !/[?&]token=/.test(address) && isPlatformAddress(address);
}
