/*
 * Checks LegalDocuments with real DOM elements and dialogs, while the legal config of the session,
 * the flags and the properties of the app are stubbed. Two fixture documents serve the tests: one
 * with content of its own, one with an address elsewhere. Tests that need a session without
 * documents replace the default stub with an empty config.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { LegalDocumentRecord } from '@/auth/session/types';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { getTopMostDialog } from '@/design/legacy/openDialogs';
import { api } from '../legacy/client';
import { LegalDocuments } from './documents';

/**
 * The first has no url, so its link becomes /legal/terms; the second keeps its own address. Only
 * the first is confirmable.
 */
const documents: LegalDocumentRecord[] = [
  {
    id: 'd1',
    slug: 'terms',
    confirmable: true,
    majorVersion: 2,
    minorVersion: 1,
    localization: {
      en_US: { title: 'Terms <b>& "Rules"</b>', content: '<p>Be kind.</p><script>1</script>' },
    },
  },
  {
    id: 'd2',
    slug: 'privacy',
    localization: { en_US: { title: 'Privacy', url: 'https://www.corvantel.example/privacy?lang=en#top' } },
  },
];
/**
 * No document has the slug "other", so that mark has to survive as text. The br has to split the
 * second paragraph in two.
 */
const confirmation = {
  enabled: true,
  localization: { en_US: { content: '<p>See {terms}, {privacy} & {other}.</p><p>Both<br>apply.</p>' } },
};

beforeEach(() => {
  // Restoring comes first: after the stub below it would undo it, and without it a stub such as a
  // native app would reach the next test.
  vi.restoreAllMocks();
  vi.spyOn(AuthMgr, 'getBranchLegalConfig').mockReturnValue({ items: documents, confirmation });
});

const anchors = (element: Element) => [...element.querySelectorAll('a')];

test('the confirmation names its documents as links and keeps the rest as text', () => {
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const terms = LegalDocuments.needsTermsConfirmation();
  if (!terms) throw new Error('The terms have to be confirmed.');
  const paragraphs = [...terms.content.querySelectorAll('p')].map(({ textContent }) => textContent);
  expect(paragraphs).toEqual(['See Terms & "Rules", Privacy & {other}.', 'Both', 'apply.']);
  // The third link comes from the list of confirmable documents that the flag adds below the text.
  expect(anchors(terms.content).map((link) => [link.getAttribute('href'), link.className])).toEqual([
    ['/legal/terms', 'internal-link'],
    ['https://www.corvantel.example/privacy?lang=en#top', 'external-link'],
    ['/legal/terms', 'internal-link'],
  ]);
  expect(LegalDocuments.getConfirmedLegalDocuments()).toEqual([
    { id: 'd1', majorVersion: 2, minorVersion: 1 },
  ]);
  expect(LegalDocuments.needsTermsConfirmation({ confirmation: { ...confirmation, enabled: false } })).toBe(
    false,
  );
});

test('the documents of a question open although the session does not know them yet', async () => {
  // A lookup in the session would find nothing here, so the dialog can only open from the items
  // passed in.
  vi.spyOn(AuthMgr, 'getBranchLegalConfig').mockReturnValue({});
  vi.spyOn(FlagMgr, 'has').mockReturnValue(true);
  const terms = LegalDocuments.needsTermsConfirmation({ items: documents, confirmation });
  if (!terms) throw new Error('The terms have to be confirmed.');
  anchors(terms.content)[0]?.click();
  await vi.waitFor(() => expect(document.querySelector('.dialog.legal-document')).not.toBeNull());
  // The next test looks for the same selector and would find this dialog if it stayed open.
  getTopMostDialog()?.hide();
  await vi.waitFor(() => expect(document.querySelector('.dialog')).toBeNull());
});

test('a document of the app opens above the page, without its scripts', async () => {
  const parent = document.createElement('div');
  document.body.append(parent);
  const [link] = await LegalDocuments.getLegalLinks();
  LegalDocuments.renderLegalLink(link!, `clickable ${link?.classes}`, parent, true);
  anchors(parent)[0]?.click();
  // The dialog is loaded on demand, so it appears some time after the click; waitFor tries again
  // as long as the callback throws.
  const content = await vi.waitFor(() => {
    const found = document.querySelector('.dialog.legal-document .legal-content');
    if (!found) throw new Error('no dialog yet');
    return found;
  });
  expect(content.querySelector('h3')?.textContent).toBe('Terms & "Rules"');
  expect(content.querySelector('.scrollable')?.innerHTML).toBe('<p>Be kind.</p>');
});

test('inside the native app the web site of the platform is asked for its plain form', () => {
  vi.spyOn(App, 'isNative', 'get').mockReturnValue(true);
  const url = 'https://www.corvantel.example/privacy?lang=en&mode=inapp#top';
  expect(LegalDocuments._prepareLegalDocument(documents[1]!).url).toBe(url);
  // The end of the host decides: having the platform's name further ahead is not enough.
  const elsewhere = 'https://corvantel.example.org/privacy';
  const other = { id: 'd3', localization: { en_US: { url: elsewhere } } };
  expect(LegalDocuments._prepareLegalDocument(other).url).toBe(elsewhere);
});

test('without documents the links of the platform stand in, but not in a branded app', async () => {
  vi.spyOn(AuthMgr, 'getBranchLegalConfig').mockReturnValue({});
  const links = await LegalDocuments.getLegalLinks();
  expect(links.map(({ title }) => title)).toEqual(['legal.terms.title', 'legal.privacy.title']);
  vi.spyOn(App, 'isWhitelabelApp', 'get').mockReturnValue(true);
  // A refresh that fails must not make the call fail: the result is still an empty list.
  const refresh = vi.spyOn(api, 'discoverLegalConfig').mockRejectedValue(null as never);
  expect(await LegalDocuments.getLegalLinks()).toEqual([]);
  expect(refresh).toHaveBeenCalled();
});
