import type { Tenant } from '.';

/** The ways of signing in that the company offers, in the form in which the sign-in page gets them. */
export function signInViews({ origin }: Tenant) {
  const text = (english: string, german: string) => ({ en_US: { title: english }, de_DE: { title: german } });
  return [
    {
      id: 'signin',
      type: 'form',
      display: 'embedded',
      enabled: true,
      localization: text('Sign in', 'Anmelden'),
      links: {
        create: {
          href: `${origin}/api/sessions`,
          method: 'POST',
          contentType: 'application/json; charset=UTF-8',
          parameters: {},
          form: [
            {
              id: 'identifier',
              format: 'text',
              required: true,
              localization: text('User name or email address', 'Benutzername oder E-Mail-Adresse'),
            },
            { id: 'secret', format: 'password', required: true, localization: text('Password', 'Passwort') },
          ],
        },
      },
    },
  ];
}
