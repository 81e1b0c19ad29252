import { RequestBuilder, setRequestBuilder } from '@/api/service/request-builder';
import { AppApiClient } from '@/api/typed/client';
import { AuthMgr } from '@/auth/session/AuthMgr';

/** For unit tests that ask the sandbox itself: an editor is signed in, and requests go to the page's own origin. */
export async function startSandboxSession(): Promise<void> {
  await fetch('/sandbox/sign-in?as=editor', { method: 'POST' });
  AuthMgr.setSessionInfo(await AppApiClient.auth.discover());
  const csrfToken = AuthMgr.getCsrfToken();
  setRequestBuilder(new RequestBuilder({ baseUrl: location.origin, corvantelApp: 'test', csrfToken }));
}
