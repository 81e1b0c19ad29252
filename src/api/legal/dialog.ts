/*
 * Assembles a heading and a scrollable area from one document, then hands them to a dialog whose
 * class is loaded on demand. The returned promise resolves with the new Dialog.
 */
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { scrollTo } from '@/core/ui/scroll';
import { DomUtil } from '@/core/util/dom';
import { plainText, sanitize } from '@/core/util/html';
import type { Dialog } from '@/design/legacy/Dialog';
import './dialog.css';

const OPENING_TIME = 150;

/** Shows one legal document above the page. */
export async function openLegalDocumentDialog(document: {
  title?: string;
  content?: string;
}): Promise<Dialog> {
  const { Dialog } = await load('dialog');
  const content = DomUtil.createEl('div', 'legal-content');
  DomUtil.createEl('h3', null, null, null, content).textContent = plainText(document.title);
  const area = DomUtil.createEl('div', 'scrollable innerScroll', null, { tabindex: 0 }, content);
  area.innerHTML = sanitize(document.content ?? '', 'basic');
  // The wait counts from here, before the dialog is constructed. No await follows, so the callback
  // cannot run until the Dialog has been built around this area.
  setTimeout(() => scrollTo(area, 0), OPENING_TIME);
  return new Dialog({
    type: 'alert',
    content,
    cssClass: 'legal-document',
    nativeUI: false,
    submitByButton: true,
    fullCoverWithLogo: !reach('we.authMgr').isAdminPanel(),
    okButtonText: i18n.get('legal.confirmation.back'),
  });
}
