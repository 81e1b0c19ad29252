import { DISCOVERY } from '@/api/app-info';
import { type ApiErrorRecord, isOutage } from '@/api/errors';
import { api } from '@/api/legacy/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import type { SessionInfo } from '@/auth/session/types';
import { App } from '@/core/app';
import { fetchTwice } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';
import { uiState } from '@/core/ui/state';
import { browserHistory } from '@/navigation/history';
import { urlToPath } from '@/navigation/navigationUrlUtil';
import { afterSignupStep, hasPublicArea } from './we-helpers';

/** The session, null without one, or the error that kept a sign-on from being completed. */
export type StartSession = SessionInfo | ApiErrorRecord | null;

/** Asks the platform who is signed in. `cachePrefix` keeps the answers apart that native apps store. */
export const discoverSession = (cachePrefix: string) =>
  api.discover({ cachePrefix }, { headers: { Accept: DISCOVERY } });

/** The platform wants something from the user before anything else. */
export const isInputRequired = (session: StartSession): boolean =>
  api.isBreakingException(session as ApiErrorRecord | null);

/** Finds the session to start with. Answers nothing when this page has done its work and is being left. */
export async function findSession(isRepeated = false): Promise<StartSession | undefined> {
  const identifier = uiState.signInIdentifier;
  if (identifier) AppStorage.setItem(StorageKey.SigninCredentials, { identifier });
  if (AppStorage.getItem(StorageKey.SsoFinished) === true) {
    AppStorage.setItem(StorageKey.SsoFinished, false);
    App.urlParameters.sso = 'true';
  }

  if (AuthMgr.hasUser()) {
    const session = await discoverOrHalt('check_login_has_user');
    const hasEnded = session ? isVisitor(session) : !AuthMgr.hasUser();
    // Whose session has ended goes on as a visitor. A cached answer would say so again and again.
    return hasEnded && !isRepeated ? findSession(true) : session;
  }
  return App.urlParameters.sso ? finishSingleSignOn() : findVisitorSession();
}

async function findVisitorSession(): Promise<SessionInfo | null> {
  if (uiState.embedMode) {
    App.isPublic = false;
    const session = await discoverOrHalt('check_login_embed_mode');
    if (session) App.disablePublicArea();
    return session;
  }
  if (!App.hasPublicArea) return null;
  App.isPublic = true;
  const session = await discoverOrHalt('check_login_public_area');
  if (session && !hasPublicArea(session)) {
    App.disablePublicArea();
    App.isPublic = false;
  }
  return session;
}

const isVisitor = (session: SessionInfo | null) => !session?.user && !isInputRequired(session);

/** A failure never stops the start: after a second one the navigation shows it in place of content. */
async function discoverOrHalt(cachePrefix: string): Promise<SessionInfo | null> {
  try {
    return await fetchTwice(() => discoverSession(cachePrefix), isOutage);
  } catch (error) {
    halt(error as ApiErrorRecord | null);
    return null;
  }
}

/** A failure without an error means that the session has just ended, which is no reason to halt. */
function halt(error: ApiErrorRecord | null): void {
  if (error) App.haltLoadErrorOrUpdate = error;
}

/** The person comes back from the identity provider, perhaps in a popup of the page where they started. */
async function finishSingleSignOn(): Promise<StartSession | undefined> {
  if (uiState.SSOFlowInPopup && window.opener && !App.isNative) {
    window.opener.postMessage('embeddedSSOFinished', location.origin);
    window.close();
    return undefined;
  }
  if (uiState.SSOFlowInTeamsPopup && !App.isNative) {
    const { notifySuccessInTeamsSSOFlow } = await import('@/auth/sso/teams');
    await notifySuccessInTeamsSSOFlow();
    return undefined;
  }
  const address = new URL(location.href);
  address.searchParams.delete('SSOFlowInPopup');
  address.searchParams.delete('SSOFlowInTeamsPopup');
  browserHistory.amend(urlToPath(address));
  return new Promise((goOn, fail) => {
    afterSignupStep(
      null,
      // Without a session there is nothing on the sign-in page until the platform has answered the visitor.
      (session) => goOn(isVisitor(session) ? findVisitorSession() : session),
      (error) => {
        halt(error);
        goOn(error);
      },
    ).catch(fail);
  });
}
