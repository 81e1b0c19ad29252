/*
 * Builds a form for the sign-in page from the answer with which the platform asks for more. Links
 * that carry bare parameters get a sorted list of fields, and the type of the error becomes the id
 * of the view, by which its texts are found. A form with one action and one field may get wording
 * for just that question.
 */
import type { ApiErrorRecord } from '@/api/errors';
import { i18n } from '@/core/i18n';
import type { FormParameter, LinkRecord, OnboardingField } from '../session/types';
import type { SigninView } from './views';

const FIELD_ORDER = ['firstName', 'lastName', 'userName', 'emails/primary', 'emails.primary', 'secret'];

/** Turns an error that asks for something, such as missing profile values, into a form. */
export function createExceptionView(error: ApiErrorRecord): SigninView {
  const { type = '', localization } = error as ApiErrorRecord & Pick<SigninView, 'localization'>;
  const links = Object.fromEntries(
    Object.entries((error.links ?? {}) as Record<string, LinkRecord>).map(([name, link]) => [
      name,
      link.form || !link.parameters ? link : { ...link, form: createFields(link.parameters) },
    ]),
  );
  const view: SigninView = { id: type, type: 'form', display: 'embedded', links, localization };
  // The empty default covers an error without links: action and link are then undefined and the
  // general view is returned.
  const [[action, link] = [], ...otherLinks] = Object.entries(links);
  const [field, ...otherFields] = link?.form ?? [];
  if (!action || !link || !field || otherLinks.length + otherFields.length > 0) return view;

  // A single question can have texts of its own.
  const key = `${type}_${field.id}_only`;
  // For userName missing in an InputRequiredException the key is
  // InputRequiredException_userName_only. The null default keeps the key from standing in for a
  // missing title, so the general view remains.
  const title = i18n.get(`new-signin.${key}.title`, null, null);
  if (!title) return view;
  const texts = { title, description: i18n.get(`new-signin.${key}.description`) };
  const label = i18n.get(`new-signin.${key}.button.${action}`);
  return {
    ...view,
    links: { [action]: { ...link, localization: { en_US: { label } } } },
    localization: { en_US: texts, ...localization },
  };
}

function createFields(parameters: NonNullable<LinkRecord['parameters']>): OnboardingField[] {
  const fields = Array.isArray(parameters)
    ? parameters.map((parameter) => createField(parameter.id, parameter))
    : Object.entries(parameters).map(([id, parameter]) => createField(id, parameter));
  const known = FIELD_ORDER.flatMap((id) => fields.filter((field) => field.id === id));
  const others = fields.filter((field) => !FIELD_ORDER.includes(field.id));
  const passwordPosition = known.findIndex((field) => field.id === 'secret');
  // Other fields go in before the password. From firstName, secret, phone and city, the password
  // is at position 1 and the result is firstName, city, phone, secret.
  return passwordPosition < 0
    ? [...known, ...others]
    : known.toSpliced(passwordPosition, 0, ...others.reverse());
}

function createField(id: string, parameter: FormParameter): OnboardingField {
  // The id and format stand after the spread, so they win over what the parameter itself brings.
  return { ...parameter, id, format: formatOf(id), value: parameter.value as string | undefined };
}

function formatOf(name: string): string {
  if (name.includes('email')) return 'email';
  return ['secret', 'password'].includes(name) ? 'password' : 'text';
}
