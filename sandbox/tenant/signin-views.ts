/*
 * Describes four ways of signing in as data: a form with a recovery form inside it, a single
 * sign-on button, passkeys and an access code. Each carries links built on the tenant's origin,
 * and the links that belong to a form also list its fields. The texts name the codes that work
 * here, taken from the same constants as the people, so that hint and code cannot drift apart.
 */
import type { Tenant } from '.';
import { CODE, INVITATION } from './people';

/** The ways of signing in that the company offers, in the form in which the sign-in page gets them. */
export function signInViews({ origin }: Tenant) {
  // One object serves both the sign-in and the recovery form, so a change to it shows in both.
  const identifier = { id: 'identifier', format: 'text', required: true };
  // The access code form posts to the same address as the first form. What differs is the body,
  // which has a slug where the other has an identifier.
  return [
    {
      id: 'signin',
      type: 'form',
      display: 'embedded',
      enabled: true,
      links: {
        create: posting(`${origin}/api/sessions`, identifier, {
          id: 'secret',
          format: 'password',
          required: true,
        }),
      },
      recovery: {
        id: 'email',
        type: 'form',
        enabled: true,
        localization: description(
          `Here every code that is sent is ${CODE}.`,
          `Hier lautet jeder gesendete Code ${CODE}.`,
        ),
        links: {
          create: posting(`${origin}/api/recoveries`, identifier, { id: 'recoveryCode', format: 'text' }),
        },
      },
    },
    {
      id: 'sso',
      type: 'sso',
      display: 'button',
      enabled: true,
      configKey: 'halvern-id',
      displayName: 'Halvern ID',
      links: { start: { href: `${origin}/auth/saml/halvern` } },
    },
    {
      id: 'passkeys',
      display: 'embedded',
      enabled: true,
      links: { create: { href: `${origin}/api/passkeys/validate`, method: 'POST' } },
    },
    {
      id: 'accesscode',
      type: 'form',
      enabled: true,
      localization: description(
        `New here? Use the company “halvern” and the code ${INVITATION}.`,
        `Neu hier? Verwenden Sie das Unternehmen „halvern“ und den Code ${INVITATION}.`,
      ),
      links: {
        create: posting(
          `${origin}/api/sessions`,
          { id: 'slug', format: 'text', required: true },
          { id: 'secret', format: 'text', required: true },
        ),
      },
    },
  ];
}

/**
 * A constant, unlike the function below, has no value until the module has run this far. That is
 * enough here because signInViews uses it only when called.
 */
const description = (english: string, german: string) => ({
  en_US: { description: english },
  de_DE: { description: german },
});

/**
 * The fields keep the order in which they are passed. One without "required", such as
 * recoveryCode, is listed without that mark.
 */
function posting(href: string, ...form: Array<{ id: string; format: string; required?: boolean }>) {
  return { href, method: 'POST', contentType: 'application/json; charset=UTF-8', parameters: {}, form };
}
