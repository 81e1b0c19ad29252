/*
 * Turns the legal documents of the session, or those passed in, into links, dialogs and the
 * question for consent. Records become a LegalLink in _prepareLegalDocument and then an anchor in
 * linkElement. The confirmation builds its anchors from the same parts and handles their clicks in
 * one listener, which picks between a dialog, an overlay and the usual way to open a link. Nothing
 * is cached here: the session's config is read anew on each lookup.
 */
import type { LegalConfig, LegalDocumentRecord } from '@/auth/session/types';
import { App, PLATFORM_DOMAIN } from '@/core/app';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { reach, tryReach } from '@/core/registry';
import { AS_SHEET, followLink } from '@/core/ui/followLink';
import { parseInternalLink } from '@/core/ui/links';
import { openLink } from '@/core/ui/open-link';
import { scrollTo } from '@/core/ui/scroll';
import { DomUtil } from '@/core/util/dom';
import { plainText } from '@/core/util/html';
import { api } from '../legacy/client';
import { openLegalDocumentDialog } from './dialog';

export interface LegalLink {
  id?: string;
  title: string;
  url: string;
  /**
   * Follows from whether the localized text has an address of its own; absent on what
   * platformLinks returns.
   */
  classes?: 'internal-link' | 'external-link';
  showInPublic?: boolean;
  visibility?: string;
  confirmable?: boolean;
}

/** The question whether the user agrees to the terms: what to show, and the text keys of the answers. */
export interface TermsConfirmation {
  content: HTMLElement;
  accept: string;
  cancel: string;
}

const OPENING_TIME = 250;

/** What the tenant publishes as its terms, privacy notice and the like. */
export const LegalDocuments = {
  async getLegalLinks(): Promise<LegalLink[]> {
    // Has to finish before the documents are read, as they are taken from the session right after.
    // Other apps skip the request.
    if (App.isWhitelabelApp) await refreshLegalConfig();
    const documents = LegalDocuments.getAllLegalDocuments();
    if (documents.length > 0) return documents.map((doc) => LegalDocuments._prepareLegalDocument(doc));
    return App.isWhitelabelApp ? [] : platformLinks();
  },

  _prepareLegalDocument(doc: LegalDocumentRecord, locale?: string): LegalLink {
    const { id, slug, showInPublic, visibility, confirmable } = doc;
    // A locale without a text of its own falls back to the choice of i18n, just as no locale does.
    const content = (locale && doc.localization?.[locale]) || i18n.getContent(doc.localization);
    return {
      id,
      title: plainText(content?.title),
      url: content?.url ? forThisApp(content.url) : `/legal/${slug}`,
      classes: content?.url ? 'external-link' : 'internal-link',
      showInPublic,
      visibility,
      confirmable,
    };
  },

  getLegalDocumentLink({ doc, locale }: { doc: LegalDocumentRecord; locale?: string }): HTMLAnchorElement {
    const { classes, ...link } = LegalDocuments._prepareLegalDocument(doc, locale);
    const element = linkElement(link, classes);
    // openFromConfirmation finds the record of a clicked link by this id.
    element.dataset.id = doc.id;
    return element;
  },

  /** With `inDialog` a document of the app opens above the page instead of in a new window. */
  renderLegalLink(link: LegalLink, classes: string, parent: Element, inDialog?: boolean): void {
    const element = linkElement(link, classes);
    parent.append(element);
    // In these cases no listener is added, and the anchor keeps its own behaviour: a new window,
    // by its target.
    if (App.isMobile || !inDialog || !element.classList.contains('internal-link')) return;
    element.addEventListener('click', (event) => {
      event.preventDefault();
      void LegalDocuments.openLegalDocumentAsDialog({ id: link.id });
    });
  },

  openLegalLink(event: Event): void {
    if (App.isMobile) followLink(event, { outside: AS_SHEET });
    // Beside what somebody is reading.
    else openLink({ useDefault: true }, event);
  },

  async openLegalDocumentAsDialog({ id }: { id?: string }) {
    // Looks only in the session and resolves with undefined when the id is not there. The
    // confirmation therefore opens its dialog from its own items instead.
    const doc = LegalDocuments.getLegalDocument({ id });
    return doc && openLegalDocumentDialog(i18n.getContent(doc.localization) ?? {});
  },

  /** Shows the document's page without an entry in the history: it works before navigation has started. */
  async openLegalDocumentAsOverlay(event: Event): Promise<void> {
    const path = parseInternalLink(DomUtil.closest(event.target, 'a'));
    if (!path) return;
    const [{ NavigationMgr }, { applyNavigationRules }] = await Promise.all([
      load('navigation'),
      load('navigationRules'),
    ]);
    // The path goes in without its leading slash: "/legal/terms" becomes "legal/terms".
    await applyNavigationRules(path.replace(/^\//, ''), NavigationMgr._load, {});
  },

  getAllLegalDocuments: (): LegalDocumentRecord[] => reach('we.authMgr').getBranchLegalConfig().items ?? [],

  getLegalDocument: ({ id }: { id?: string }): LegalDocumentRecord | undefined =>
    LegalDocuments.getAllLegalDocuments().find((doc) => doc.id === id),

  needsTermsConfirmation(config?: LegalConfig): TermsConfirmation | false {
    // A given config replaces that of the session as a whole. If it has no items, those of the
    // session are not used in their place.
    const { confirmation, items } = config ?? reach('we.authMgr').getBranchLegalConfig();
    if (!confirmation?.enabled) return false;
    const content = i18n.getContent(confirmation.localization)?.content;
    return {
      content: LegalDocuments.getLegalConfirmationDialogContent(content, items),
      accept: 'legal.confirmation.accept',
      cancel: 'legal.confirmation.cancel',
    };
  },

  /** The tenant's text; the name of a document in braces becomes a link to it. */
  getLegalConfirmationDialogContent(
    content?: string,
    items?: LegalDocumentRecord[],
    locale?: string,
  ): HTMLElement {
    const container = DomUtil.createEl('div', 'confirm-content');
    DomUtil.createEl('h3', null, i18n.get('legal.confirmation.title'), null, container);
    const message = DomUtil.createEl('div', 'confirm-message scrollable innerScroll', null, null, container);
    setTimeout(() => scrollTo(message, 0), OPENING_TIME);

    const linkTo = (doc: LegalDocumentRecord) => LegalDocuments.getLegalDocumentLink({ doc, locale });
    for (const text of paragraphsOf(content)) {
      const paragraph = DomUtil.createEl('p', null, null, null, message);
      // The group in the pattern makes split keep the marks: "See {terms}." gives "See ",
      // "{terms}" and ".".
      for (const part of text.split(/(\{[\w-]+\})/)) {
        const doc = items?.find(({ slug }) => part === `{${slug}}`);
        // A string is appended as a text node, so a mark without a matching slug shows as it was
        // written.
        paragraph.append(doc ? linkTo(doc) : part);
      }
    }
    if (items && hasTargetedDocuments()) {
      const list = DomUtil.createEl('ul', 'legal-item-list', null, null, message);
      for (const doc of LegalDocuments.filterConfirmableLegalDocuments(items)) {
        DomUtil.createEl('li', null, null, null, list).append(linkTo(doc));
      }
    }
    // One listener serves the links in the text and those in the list. It is a function, not an
    // arrow, because the clicked link arrives as its this.
    DomUtil.on(message, 'click', 'a', function (event) {
      openFromConfirmation(this, event, items);
    });
    return container;
  },

  filterConfirmableLegalDocuments: (list: LegalDocumentRecord[]): LegalDocumentRecord[] =>
    list.filter((doc) => doc.confirmable === true),

  getConfirmedLegalDocuments: (list?: LegalDocumentRecord[]) =>
    LegalDocuments.filterConfirmableLegalDocuments(list ?? LegalDocuments.getAllLegalDocuments()).map(
      ({ id, majorVersion, minorVersion }) => ({
        id,
        majorVersion,
        minorVersion,
      }),
    ),
};

const hasTargetedDocuments = () => reach('we.authMgr').hasFlag('LEGAL_DOC_TARGETING_V2');

/** The links of the session are good enough when the platform has no newer ones to offer. */
async function refreshLegalConfig(): Promise<void> {
  // A failed request is swallowed, so getLegalLinks goes on with what the session already holds.
  try {
    await api.discoverLegalConfig();
  } catch {}
}

/** What applies where no tenant has documents of its own. */
export function platformLinks(): LegalLink[] {
  // Selects the text key of the address: "legal.terms.url_seamless" in the native app,
  // "legal.terms.url" elsewhere.
  const variant = App.isNative ? '_seamless' : '';
  return ['terms', 'privacy'].map((id) => ({
    id,
    title: i18n.get(`legal.${id}.title`),
    url: i18n.get(`legal.${id}.url${variant}`),
  }));
}

/** The platform's own web site has a plainer form for readers inside the native app. */
function forThisApp(address: string): string {
  // The URL constructor throws on a relative address, so such an address is returned unchanged
  // before it gets there.
  if (!App.isNative || !URL.canParse(address)) return address;
  const url = new URL(address);
  if (!`.${url.hostname}`.endsWith(`.${PLATFORM_DOMAIN}`)) return address;
  // Replaces a mode that is already there instead of adding a second one; the other parameters and
  // the fragment stay.
  url.searchParams.set('mode', 'inapp');
  return url.href;
}

function linkElement({ title, url }: LegalLink, classes?: string): HTMLAnchorElement {
  const element = DomUtil.createEl('a', classes, null, { href: url, target: '_blank' });
  element.textContent = title;
  return element;
}

/** Plain texts: the marks of a paragraph go, its end stays. */
function paragraphsOf(markup = ''): string[] {
  // White space goes first, so that line breaks in the source do not count as ends of paragraphs.
  // "<p>Both<br>apply.</p>" then yields the lines "Both" and "apply."; the empty rest after the
  // last end is filtered out below.
  const lines = markup.replace(/\s+/g, ' ').replace(/<\/(p|div|li|h\d|blockquote|tr)>|<br\b[^>]*>/gi, '\n');
  return plainText(lines)
    .split('\n')
    .filter((text) => text.trim());
}

/** The documents come with the question: at the start, the session does not know them yet. */
function openFromConfirmation(link: HTMLElement, event: Event, items: LegalDocumentRecord[] = []): void {
  const isInternal = link.classList.contains('internal-link');
  const doc = items.find(({ id }) => id === link.dataset.id);
  // Each of the first two cases prevents the default and returns, so that a click opens one thing
  // only. External links, and internal ones that fit neither case, go on to openLegalLink.
  if (isInternal && doc && !App.isMobile && hasTargetedDocuments()) {
    event.preventDefault();
    void openLegalDocumentDialog(i18n.getContent(doc.localization) ?? {});
    return;
  }
  // Navigation counts as not started until its manager is registered and has its rules. Until then
  // a phone gets the overlay, which loads both itself.
  const isStarting = reach('we.authMgr').isClient() && !tryReach('NavigationMgr')?.applyNavigationRules;
  if (isInternal && App.isMobile && isStarting) {
    event.preventDefault();
    void LegalDocuments.openLegalDocumentAsOverlay(event);
    return;
  }
  LegalDocuments.openLegalLink(event);
}
