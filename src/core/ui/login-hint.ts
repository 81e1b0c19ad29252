/*
 * Builds a detached element with a text and a button that ask a visitor to sign in, which the
 * caller has to insert. The link in the translated text and the button have their handlers before
 * the element is handed out.
 */
import { i18n } from '../i18n';
import { DomUtil } from '../util/dom';
import { onClickPublicAreaLoginHint } from './public-sign-in';

/** Invites visitors of the public area to sign in. */
export function getPublicLoginHint({ buttonClass = 'positive' }: { buttonClass?: string } = {}): HTMLElement {
  const hint = DomUtil.createEl('div', 'public-login-hint');
  const text = i18n.get('feed.public.login', [i18n.get('app.title')]);
  const description = DomUtil.createEl('p', 'description', text, null, hint);
  // A plain function, because `this` has to be the pressed link.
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
