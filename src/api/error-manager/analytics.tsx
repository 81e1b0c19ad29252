/*
 * Asks the user about tracking when a call is refused for want of that choice, and saves the
 * answer in their configuration. The handler calls `ask`, which returns a pending decision at once
 * and opens the dialog in the background. Either button leads to `save`; only a successful save
 * resolves the decision, on which the blocked calls wait.
 */
import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { i18n } from '@/core/i18n';
import { load } from '@/core/on-demand';
import { renderInto, safeUnmount } from '@/core/react/render';
import { reach } from '@/core/registry';
import { defaultOnError } from '@/core/ui/forms';
import type { Dialog } from '@/design/legacy/Dialog';
import { api } from '../legacy/client';
import { AnalyticsOptInContent } from './AnalyticsOptInContent';
import { ConfirmationHandler, setOngoingConfirmation } from './confirmation';
import { openTermsConfirmationDialog } from './dialog';
import type { BlockingError } from './flow';

const ACCEPT = 'analytics.opt-in.modal.accept';
const REFUSE = 'analytics.opt-in.modal.cancel';

/** The user has not said yet whether the platform may track what they do. */
export const AnalyticsOptInNotDecidedExceptionHandler = new ConfirmationHandler({
  type: 'AnalyticsOptInNotDecidedException',
  identifier: 40326,
  ask,
});

/**
 * The documents that came with the refusal replace the items in the session's legal configuration,
 * and its other settings stay.
 */
function ask({ legalDocs }: BlockingError): DeferredResult {
  const session = reach('we.authMgr');
  if (!session.isAdminPanel() && legalDocs) {
    session.updateBranchLegalConfig({ ...session.getBranchLegalConfig(), items: legalDocs });
  }
  const decision = new Deferred();
  const content = document.createElement('div');
  content.dataset.testid = 'analytics-opt-in-modal-root';
  // The promise is kept because `save` needs the dialog it yields. If loading or rendering fails,
  // the decision is rejected, so the waiting calls do not hang.
  const opening = open();
  opening.catch((error) => decision.reject(error));

  async function open(): Promise<Dialog> {
    const { IconGlyph } = await load('iconGlyph');
    await renderInto(content, <AnalyticsOptInContent legalDocs={legalDocs} Glyph={IconGlyph} />);
    return openTermsConfirmationDialog({
      content,
      accept: ACCEPT,
      refuse: REFUSE,
      cssClass: 'analytics-opt-in',
      autoHide: false,
      // The saved setting is the opposite of the question: agreeing stores `preventTracking:
      // false`, refusing stores true. Both are answers, so refusing lets the blocked calls go on
      // as well.
      onAccept: () => save(false),
      onRefuse: () => save(true),
    });
  }

  async function save(preventTracking: boolean): Promise<void> {
    setOngoingConfirmation(false);
    const dialog = await opening;
    const showLoading = (isLoading: boolean) =>
      preventTracking
        ? dialog.cancelButtonLoading(isLoading, i18n.get(REFUSE), true)
        : dialog.okButtonLoading(isLoading, i18n.get(ACCEPT), true);
    showLoading(true);
    try {
      const config = await api.updateUserConfig({ preventTracking });
      close(dialog);
      decision.resolve(config);
    } catch (error) {
      // The decision stays pending and the dialog open, so the user can press either button again.
      showLoading(false);
      defaultOnError(error);
    }
  }

  /** During start-up the dialog covers the page until it is loaded again. */
  function close(dialog: Dialog): void {
    if (App.isLoading) return;
    safeUnmount(content);
    dialog.hide();
  }

  return decision;
}
