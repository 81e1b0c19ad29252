import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { reach, register, tryReach } from '@/core/registry';
import { defaultOnError } from '@/core/ui/forms';
import { api } from '../legacy/client';
import { LegalDocuments, type TermsConfirmation } from '../legal/documents';
import { ConfirmationHandler, setOngoingConfirmation } from './confirmation';
import { openTermsConfirmationDialog } from './dialog';
import { type BlockingError, ErrorFlowUtil } from './flow';

/** The tenant's terms wait for the user's consent. */
export const LegalNotificationNotConfirmedExceptionHandler = new ConfirmationHandler({
  type: 'LegalNotificationNotConfirmedException',
  identifier: 40325,
  ask,
  // Whoever reads the terms on their own page must not find the question above them.
  isLeftToPage: () => {
    const address = tryReach('NavigationMgr')?.getCurrentURL() ?? location.pathname;
    return !App.isMobile && reach('we.authMgr').isClient() && address.includes('legal');
  },
});

function ask(error: BlockingError): DeferredResult {
  const { legalConfig } = error;
  const session = reach('we.authMgr');
  if (!session.isAdminPanel()) session.updateBranchLegalConfig(legalConfig);
  // A branch without settings of its own has no place to keep them.
  const terms = LegalDocuments.needsTermsConfirmation(legalConfig);
  return Deferred.when(terms ? askForConsent(terms, error) : leaveWithoutTerms());
}

/** Nobody can agree to terms that the tenant does not offer. */
async function leaveWithoutTerms(): Promise<void> {
  const { signOut } = await load('signOut');
  await signOut('Unable to obtain legal terms. Logout user ...');
}

async function askForConsent({ content, accept }: TermsConfirmation, error: BlockingError): Promise<void> {
  const agreed = await new Promise<boolean>((decide, fail) => {
    openTermsConfirmationDialog({
      content,
      accept,
      refuse: 'legal.confirmation.logout',
      onAccept: () => decide(true),
      onRefuse: () => decide(false),
    }).catch(fail);
  });
  setOngoingConfirmation(false);
  if (!agreed) return refuse(error);
  const withVersions = FlagMgr.has('LEGAL_DOC_TARGETING_V2');
  const consent = {
    acceptedLegalNotification: true,
    acceptedDocuments: withVersions
      ? LegalDocuments.getConfirmedLegalDocuments(error.legalConfig?.items)
      : null,
  };
  // The blocked call fails without a word.
  await api.updateUserConfig(consent).fail(defaultOnError);
}

async function refuse(error: BlockingError): Promise<never> {
  const { breakOffSignIn } = await load('signOut');
  try {
    await breakOffSignIn('declined legal terms');
  } finally {
    if (!ErrorFlowUtil.isInTheApp()) App.reload();
  }
  throw error;
}

register(
  'corvantel.errors.LegalNotificationNotConfirmedExceptionHandler',
  LegalNotificationNotConfirmedExceptionHandler,
);
