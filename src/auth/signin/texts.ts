import { i18n } from '@/core/i18n';
import type { OnboardingField } from '../session/types';
import type { SigninLink, SigninView } from './views';

// The texts of the sign-in page. What the tenant has written comes first, then the client's own. A missing
// description stays away, any other missing text shows its key.

export function viewTexts(view: SigninView): { title: string; description: string } {
  const own = i18n.getContent(view.localization);
  const title =
    own?.title || (view.type === 'sso' ? ssoText(view, 'title') : i18n.get(`new-signin.${view.id}.title`));
  const hasDefault = view.id !== 'choose-groups';
  return {
    title,
    description:
      own?.description || (hasDefault ? i18n.get(`new-signin.${view.id}.description`, null, '') : ''),
  };
}

/** The text of a link or button that opens the view. */
export function viewLabel(view: SigninView): string {
  const own = i18n.getContent(view.localization)?.label;
  return own || (view.type === 'sso' ? ssoText(view, 'label') : i18n.get(`new-signin.${view.id}.label`));
}

export function buttonLabel(view: SigninView, link: SigninLink): string {
  return (
    i18n.getContent(link.data.localization)?.label || i18n.get(`new-signin.${view.id}.button.${link.action}`)
  );
}

export function fieldTexts(view: SigninView, field: OnboardingField, slug: string) {
  const own = i18n.getContent(field.localization);
  const key = `${view.id}.field.${slug === 'identifier' ? `identifier.${field.format}` : slug}`;
  return {
    label: own?.title || i18n.get(`new-signin.${key}.label`),
    description: own?.description || i18n.get(`new-signin.${key}.description`, null, ''),
    icon: own?.icon,
  };
}

/** The name of the identity provider; empty when nobody has given it one. */
export const providerName = (view: SigninView): string =>
  i18n.get(`new-signin.sso.name.${view.configKey}`, null, view.displayName ?? '');

function ssoText(view: SigninView, kind: 'title' | 'label'): string {
  const name = providerName(view);
  const general = name
    ? i18n.get(`new-signin.sso.${kind}.using-name`, name)
    : i18n.get(`new-signin.sso.${kind}`);
  return i18n.get(
    `new-signin.sso.${kind}.${view.configKey}`,
    name || i18n.get('new-signin.sso.name.default'),
    general,
  );
}
