import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { debounce } from '@/core/util/common';
import { linkPatterns } from '@/core/util/link-patterns';
import { isSigninAction, parseURLParams } from '@/core/util/url-parameters';

const BURST = 500;

let pendingLink: (() => void) | undefined;

/** Follows a link of the app's own schemes. Of several in a row, such as a repeated one, the first counts. */
export function handleAppLink({ url }: { url: string }): void {
  if (!linkPatterns.APP_URL_SCHEME.test(url)) return;
  const path = url.replace(linkPatterns.APP_URL_SCHEME, '');
  signInSupport(path);
  pendingLink ??= debounce(() => {
    pendingLink = undefined;
    void followLink(path);
  }, BURST);
  pendingLink();
}

/** Support staff sign in with a one-time code that the platform checks. */
function signInSupport(path: string): void {
  const { pathname, searchParams } = new URL(path.replace(/^\/*/, '/'), location.origin);
  const otp = searchParams.get('otp');
  if (pathname !== '/support-login' || !otp || reach('we.authMgr').hasUser()) return;
  const options = { type: 'GET', apiPath: 'auth/', contentType: 'application/json; charset=UTF-8' };
  reach('we.api')
    .call('supportlogin', { otp, skipToken: true }, options)
    .done(() => App.reload());
}

/** Whoever comes from outside the app sees the page: nothing that stood open covers it. */
export function openFromOutside(path: string): void {
  const navigation = reach('NavigationMgr');
  void navigation.uncoverPages();
  navigation.goTo(path);
}

async function followLink(path: string): Promise<void> {
  const [, query] = path.split(/\?(.*)/s);
  if (query !== undefined) App.urlParameters = parseURLParams(query);
  if (reach('we.authMgr').hasUser() || !isSigninAction(App.urlParameters.action)) {
    openFromOutside(path);
    return;
  }
  const { SigninPage } = await load('signinPage');
  SigninPage.handleURLAction(App.urlParameters);
}
