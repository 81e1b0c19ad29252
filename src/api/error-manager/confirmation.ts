import { App } from '@/core/app';
import { Deferred, type DeferredResult } from '@/core/deferred';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { applySafeAreaInsets } from '@/core/ui/page-styles';
import { bridge } from '@/native/bridge';
import type { ApiCallContext } from '../call-context';
import { type BlockingError, ErrorFlowUtil, type ErrorHandler } from './flow';

/** Start-up does not go past an open question. */
export const setOngoingConfirmation = (isOngoing: boolean): void =>
  AppStorage.setItem(StorageKey.OngoingConfirmation, isOngoing);

interface Question extends Pick<ErrorHandler, 'type' | 'identifier'> {
  /** Opens the dialog; the result is the user's decision. */
  ask(error: BlockingError): DeferredResult;
  /** The failure is left to the page that is shown. */
  isLeftToPage?(): boolean;
}

/**
 * Asks the user once, however many calls are refused meanwhile. These wait for the decision and are then sent
 * again one after another, in the order of their failures.
 */
export class ConfirmationHandler implements ErrorHandler {
  readonly type: string;
  readonly identifier: number;
  _ongoingConfirmAction: DeferredResult | null = null;
  readonly #question: Question;
  #repeatedCall = '';

  constructor(question: Question) {
    this.type = question.type;
    this.identifier = question.identifier;
    this.#question = question;
  }

  handleError(error: BlockingError, context: ApiCallContext): DeferredResult {
    const session = reach('we.authMgr');
    if (!session.getBranchConfig()) {
      session.applyTemporarySessionInfo({ user: error.user, type: error.type });
    }
    if (this.#question.isLeftToPage?.()) return new Deferred().resolve(error, context);

    const call = ErrorFlowUtil.getApiCall(context);
    if (this._ongoingConfirmAction?.state() !== 'pending') {
      this.#repeatedCall = '';
      setOngoingConfirmation(true);
      prepareScreen(context);
      this._ongoingConfirmAction = this.#question.ask(error).fail(() => setOngoingConfirmation(false));
    } else if (call && call === this.#repeatedCall) {
      // Refused again although the user agreed: to queue it would have it wait for itself.
      return ErrorFlowUtil.skipHandling(error, context);
    }
    this._ongoingConfirmAction.done(() => {
      this.#repeatedCall = call;
    });
    this._ongoingConfirmAction = ErrorFlowUtil.blockAndResumeIfPossible(this._ongoingConfirmAction, context);
    return this._ongoingConfirmAction;
  }
}

/** Before the first page the splash screen and the status bar would cover the dialog. */
function prepareScreen({ callParams }: ApiCallContext): void {
  if (ErrorFlowUtil.isAppInitialized() || callParams?.apiMethodName !== 'discover') return;
  if (App.isNative) void bridge.setStatusBarTransparent().then(() => bridge.hideSplashScreen());
  if (App.isMobile) applySafeAreaInsets();
}
