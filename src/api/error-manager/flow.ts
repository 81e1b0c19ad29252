import type { LegalConfig, LegalDocumentRecord, User } from '@/auth/session/types';
import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { register, tryReach } from '@/core/registry';
import type { ApiCallContext } from '../call-context';
import type { ApiErrorRecord } from '../errors';
import { api } from '../legacy/client';

/** A failure that waits for the user, with what the platform sends along. */
export interface BlockingError extends ApiErrorRecord {
  user?: User;
  legalConfig?: LegalConfig;
  legalDocs?: LegalDocumentRecord[];
  ref?: string;
}

export interface ErrorHandler {
  readonly type: string;
  readonly identifier: number;
  handleError(error: BlockingError, context: ApiCallContext): DeferredResult;
}

const hasRootClass = (name: string) => document.documentElement.classList.contains(name);

/** What the handlers share: where the app stands, which call is blocked, and how it goes on. */
export const ErrorFlowUtil = {
  /** Navigation sets one of the two classes when it starts. */
  isAppInitialized: (): boolean => hasRootClass('loggedin') || hasRootClass('loggedout'),

  isInTheApp: (): boolean => tryReach('NavigationMgr')?.getPage()?.id !== 'login' && hasRootClass('loggedin'),

  /** Such as "GET /auth/discover"; the empty text when the context does not say. */
  getApiCall({ callParams = {} }: ApiCallContext): string {
    const { type, apiPath, apiMethodName } = callParams;
    const isKnown = type !== undefined && apiPath !== undefined && apiMethodName !== undefined;
    return isKnown ? `${type} /${apiPath}${apiMethodName}` : '';
  },

  matchesApiCall: (name: string, context: ApiCallContext): boolean =>
    ErrorFlowUtil.getApiCall(context) === name,

  /**
   * Sends the blocked call again once the user has agreed. A decision made before the app has started reloads it
   * instead, and the result stays open.
   */
  blockAndResumeIfPossible(decision: DeferredResult, context: ApiCallContext): Deferred {
    const resume = (next: () => PromiseLike<unknown>) => {
      if (ErrorFlowUtil.isAppInitialized()) return next();
      App.reload();
      return new Deferred();
    };
    return decision.then(
      () => resume(() => repeat(context)),
      () => resume(() => new Deferred().reject(null)),
    );
  },

  skipHandling: (error: unknown, context: ApiCallContext): Deferred => new Deferred().reject(error, context),
};

function repeat({ repeat, callParams = {}, callOpts }: ApiCallContext): PromiseLike<unknown> {
  return repeat?.() ?? api.call(callParams.apiMethodName ?? '', callOpts as object, callParams);
}

register('corvantel.errors.util', ErrorFlowUtil);
