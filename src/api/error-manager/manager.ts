import type { DeferredResult } from '@/core/deferred';
import { setInitialPendingUserClientLanguage } from '@/core/i18n';
import { reach, register } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { applyTheming } from '@/core/ui/theme';
import type { ApiCallContext } from '../call-context';
import { isTokenRefusal } from '../ended-session';
import { AnalyticsOptInNotDecidedExceptionHandler } from './analytics';
import { type BlockingError, ErrorFlowUtil, type ErrorHandler } from './flow';
import { InputRequiredExceptionHandler } from './profile';
import { LegalNotificationNotConfirmedExceptionHandler } from './terms';

const handlers = [
  AnalyticsOptInNotDecidedExceptionHandler,
  InputRequiredExceptionHandler,
  LegalNotificationNotConfirmedExceptionHandler,
];
const errorHandlerTable = new Map<unknown, ErrorHandler>(
  handlers.flatMap((handler) => [
    [handler.type, handler],
    [handler.identifier, handler],
  ]),
);

/**
 * Every failed call of the platform comes by here. Where the user has to settle something first, they are asked,
 * and the call is sent again; any other failure goes back to its caller.
 */
export const errorMgr = {
  handleError(failure: unknown, context: ApiCallContext = {}): DeferredResult {
    const error = (typeof failure === 'object' ? failure : null) as BlockingError | null;
    const session = reach('we.authMgr');
    if (error?.csrfToken && !isForeign(error)) session.setCsrfToken(error.csrfToken);
    if (error?.user) setInitialPendingUserClientLanguage(error.user);
    const handler = errorMgr._findErrorHandler(error);
    if (!error || !handler) return ErrorFlowUtil.skipHandling(failure, context);
    errorMgr._bootstrap();
    return handler.handleError(error, context);
  },

  /** The exception's name counts before its number. */
  _findErrorHandler: (error?: BlockingError | null): ErrorHandler | null =>
    errorHandlerTable.get(error?.type) ?? errorHandlerTable.get(error?.identifier) ?? null,

  /** Dialogs shown to visitors carry the colours of the tenant, too. */
  _bootstrap(): void {
    const session = reach('we.authMgr');
    const branch = session.getBranch() ? null : session.getBranch(true);
    if (branch) applyTheming(branch, true);
  },
};

/** Somebody else may have signed in in another tab: with their token, this page would act in their name. */
function isForeign(error: BlockingError): boolean {
  const userId = reach('we.authMgr').getUserId();
  const lastUserId = AppStorage.getItem(StorageKey.UserId);
  return isTokenRefusal(error) || Boolean(userId && lastUserId && userId !== lastUserId);
}

register('corvantel.errorMgr', errorMgr);
