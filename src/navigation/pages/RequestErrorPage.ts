/*
 * Builds the screen for a client that failed to start and gets the app going again. show stores
 * the error type, from which title and getWidget pick texts and icon; getWidget builds the
 * elements once and keeps them until dispose. For an outage it also polls the platform in the
 * background and reloads on an answer, while the button reloads at any time. Legal links arrive
 * later, in a footer that is already in place.
 */
import { DISCOVERY } from '@/api/app-info';
import { isOutage } from '@/api/errors';
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { fetchUntilThere } from '@/core/on-demand';
import { AS_SHEET, followLink } from '@/core/ui/followLink';
import { DomUtil } from '@/core/util/dom';
import { NavigationMgr } from '../NavigationMgr';
import { type RequestError, RequestErrors } from '../requestErrors';
import type { NavigablePage } from '../types';
import './statePages.css';

const WARNING_SIGN =
  '<svg viewBox="0 0 48 48" width="96" height="96" fill="none" stroke="currentColor" stroke-width="3"' +
  ' stroke-linecap="round" stroke-linejoin="round"><path d="M24 6 44 41H4Zm0 13v11m0 5.5v.1"/></svg>';
const CLOUD_GLYPH = '\ue881';

/** Explains why the client could not start, and what can be done about it. */
class RequestErrorPage implements NavigablePage {
  id = 'error';
  widget: HTMLElement | null = null;
  errorType?: string;
  #wait?: AbortController;

  get title(): string {
    return i18n.get(`error.page.headline.${kindOf(this.errorType)}`);
  }

  async show({ type }: { type?: unknown }): Promise<void> {
    // Set before showPage, because the title and the widget are derived from it. Anything but a
    // string becomes undefined, which kindOf turns into ServerDown.
    this.errorType = typeof type === 'string' ? type : undefined;
    await NavigationMgr.showPage(this);
    NavigationMgr.updateTitle(this);
  }

  getWidget(): HTMLElement {
    // Asked before the widget is assigned, so that repeated calls start no second poll. After
    // dispose the widget is null again, and the next call builds and polls anew.
    if (!this.widget) this.#waitForAnswer();
    this.widget ??= this.#build(kindOf(this.errorType));
    return this.widget;
  }

  /** The app starts as soon as the platform answers again. */
  #waitForAnswer(): void {
    if (!isOutage({ type: this.errorType })) return;
    this.#wait = new AbortController();
    void fetchUntilThere(askPlatform, this.#wait.signal).then(() => App.reload());
  }

  dispose(): void {
    this.#wait?.abort();
    this.widget?.remove();
    this.widget = null;
  }

  #build(kind: RequestError): HTMLElement {
    const widget = DomUtil.createEl('div', 'page error');
    const content = DomUtil.createEl('div', 'page-content scrolling', null, null, widget);
    const scroller = DomUtil.createEl('div', 'scroller error-page__scroller', null, null, content);
    const body = DomUtil.createEl('div', 'error-page__info-body', null, null, scroller);
    const footer = DomUtil.createEl('div', 'error-page__footer', null, null, scroller);

    const icon = kind === RequestErrors.CfMitigated ? WARNING_SIGN : CLOUD_GLYPH;
    DomUtil.createEl('span', 'we-icon error-icon', icon, { 'aria-hidden': true }, body);
    DomUtil.createEl('h1', null, i18n.get(`error.page.headline.${kind}`), null, body);
    DomUtil.createEl('p', null, i18n.get(`error.${kind}`), null, body);
    if (!FlagMgr.has('DISABLE_SUPPORT_EMAIL')) addSupportLink(kind, body);
    const button = DomUtil.createEl('button', 'light neutral', i18n.get('error.page.button'), null, body);
    button.addEventListener('click', () => App.reload());
    void addLegalLinks(footer);
    // One listener serves links that come later too: clicks bubble up from the footer, which
    // addLegalLinks fills after this method has returned.
    scroller.addEventListener('click', openPageLink);
    return widget;
  }
}

export const requestErrorPage = new RequestErrorPage();

/** Without an effect on this page. A refusal is an answer, too. */
async function askPlatform(): Promise<void> {
  try {
    await api.discover({}, { headers: { Accept: DISCOVERY }, sessionProcessing: false });
  } catch (error) {
    // Thrown on, an outage keeps fetchUntilThere asking. Other errors end here, so the promise
    // resolves and the app reloads.
    if (isOutage(error)) throw error;
  }
}

function kindOf(type?: string): RequestError {
  // ServerDown needs no place in the list, being the fallback for undefined and unknown types.
  const known = [RequestErrors.BadConnection, RequestErrors.CfMitigated];
  return known.find((kind) => kind === type) ?? RequestErrors.ServerDown;
}

function addSupportLink(kind: RequestError, body: HTMLElement): void {
  const address = i18n.get('support.mailto');
  // Escaped, since a subject such as "A & B" would otherwise end at the ampersand; it becomes
  // A%20%26%20B.
  const subject = encodeURIComponent(i18n.get(`error.page.contact.subject.${kind}`));
  const paragraph = DomUtil.createEl('p', 'small', null, null, body);
  const link = DomUtil.createEl('a', null, address, {
    href: `mailto:${address}?subject=${subject}`,
    target: '_blank',
  });
  paragraph.append(i18n.get('error.page.contact'), ' ', link, '.');
}

async function addLegalLinks(footer: HTMLElement): Promise<void> {
  const { LegalDocuments } = await import('@/api/legal/documents');
  const links = await LegalDocuments.getLegalLinks();
  if (links.length === 0) return;
  const container = DomUtil.createEl('div', 'error-page__legal legal', null, null, footer);
  for (const link of links)
    LegalDocuments.renderLegalLink(link, 'error-page__clickable clickable', container);
}

function openPageLink(event: MouseEvent): void {
  // Both classes are set above: small by addSupportLink, legal by addLegalLinks. Clicks elsewhere
  // pass through.
  if (DomUtil.closest(event.target, '.small a, .legal a')) followLink(event, { outside: AS_SHEET });
}
