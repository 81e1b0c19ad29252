import { i18n } from '../i18n';
import { load } from '../on-demand';
import { DomUtil } from '../util/dom';

/** Invites visitors of the public area to sign in. */
export function getPublicLoginHint({ buttonClass = 'positive' }: { buttonClass?: string } = {}): HTMLElement {
  const hint = DomUtil.createEl('div', 'public-login-hint');
  const text = i18n.get('feed.public.login', [i18n.get('app.title')]);
  const description = DomUtil.createEl('p', 'description', text, null, hint);
  DomUtil.on(description, 'click', 'a[target="_blank"]', function (event) {
    event.preventDefault();
    window.open((this as HTMLAnchorElement).href, '_blank', 'noopener');
  });
  const label = i18n.get('feed.public.login.button');
  const attributes = { id: 'public-login-hint', type: 'button' };
  const button = DomUtil.createEl('button', buttonClass, label, attributes, hint);
  button.addEventListener('click', (event) => void onClickPublicAreaLoginHint(event, button));
  return hint;
}

/** Signs in at once where the tenant's single sign-on needs no page of ours. */
export async function onClickPublicAreaLoginHint(
  event: Event,
  focusTarget?: { focus?(): void } | null,
): Promise<void> {
  const { SigninPage } = await load('signinPage');
  if (SigninPage.canSubmitWithoutShow()) await SigninPage.submitWithoutShow(event);
  else SigninPage.show({ onCloseCallback: () => focusTarget?.focus?.() });
}
