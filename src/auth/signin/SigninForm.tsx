/*
 * Draws the fields of one view and gathers their values on submit. The fields come from the link,
 * filled with what it fixes or what was kept from earlier. The inputs are uncontrolled and
 * registered by field id, and the submit handler reads them in the order of the fields. The first
 * required one without a usable value stops the submission and is pointed out; otherwise the
 * values go to `submit`, and the browser's own form post is prevented.
 */
import { type FormEvent, type Ref, useRef, useState } from 'react';
import { api } from '@/api/legacy/client';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { AppStorage, StorageKey } from '@/core/storage';
import { blur, defaultOnError, highlight } from '@/core/ui/forms';
import { scrollToTop } from '@/core/ui/scroll';
import { emailValidation } from '@/core/util/link-patterns';
import { hideGrowls, showGrowl } from '@/design/legacy/Growl';
import { LoadingSpinner } from '@/design/system';
import type { OnboardingField } from '../session/types';
import { FloatingInput } from './FloatingInput';
import { BackLink, ViewLink } from './links';
import { buttonLabel, fieldTexts } from './texts';
import { getRecoveryView, keptValues, type SigninLink, type SigninView } from './views';

interface SigninFormProps {
  view: SigninView;
  link: SigninLink;
  submit: (values: Record<string, unknown>) => Promise<void>;
}

/** A field as it begins: with the value that is known, and closed when the person has no say in it. */
interface FormField extends OnboardingField {
  initial: string;
  isLocked: boolean;
}

/** The fields of a view, its button and the ways to other views. */
export function SigninForm({ view, link, submit }: SigninFormProps) {
  // `useRef` keeps the map of the first render. Inputs that go away are not removed from it, which
  // does not matter, as reading goes by `fields`.
  const inputs = useRef(new Map<string, HTMLInputElement>()).current;
  const [invalidField, setInvalidField] = useState<string>();
  const [isBusy, setBusy] = useState(false);
  const fields = getFields(view, link);
  const recovery = getRecoveryView(view);

  const onSubmit = async (event: FormEvent) => {
    event.preventDefault();
    // The button is only marked `aria-disabled` and can still submit, so this check is what stops
    // a second request. It follows `preventDefault`, or the browser would post the form itself.
    if (isBusy) return;
    hideGrowls();
    const values: Record<string, unknown> = {};
    for (const field of fields) {
      const input = inputs.get(field.id) as HTMLInputElement;
      const value = readValue(input.value.trim(), field);
      if (value === undefined && field.required) {
        setInvalidField(field.id);
        pointAt(input);
        return;
      }
      // Null is a value here and is sent; only undefined leaves the field out.
      if (value !== undefined) values[field.id] = value;
    }
    setBusy(true);
    // What is left to fail is the code of a further step that cannot be loaded.
    await submit(values).catch(() => defaultOnError({ type: 'req-abort-bad-connection' }));
    setBusy(false);
  };

  return (
    <form
      className="signin-form"
      data-form-link={link.action}
      action={`${link.data.href}?deployedSlug=${App.branchSlug ?? ''}`}
      method="post"
      noValidate
      onSubmit={onSubmit}
      onInput={() => setInvalidField(undefined)}
    >
      {fields.map((field) => (
        <Field
          key={field.id}
          view={view}
          field={field}
          isInvalid={invalidField === field.id}
          ref={(input) => {
            if (input) inputs.set(field.id, input);
          }}
        />
      ))}
      {recovery && <ViewLink view={recovery} className="recovery" />}
      <button type="submit" className={`clickable ${link.action} type-submit`} aria-disabled={isBusy}>
        {isBusy && <LoadingSpinner sizing="24px" />}
        {buttonLabel(view, link)}
        {isBusy && ' ...'}
      </button>
      <input type="hidden" name="returnURL" value={getFormReturnURL()} />
      <input type="hidden" name="appinfo" value={api._getAppInfo()} />
      <BackLink views={view.previousViews} />
    </form>
  );
}

const ICONS: Record<string, string> = {
  identifier: 'person',
  firstName: 'person',
  // Stands below the first name.
  lastName: '',
  userName: 'person',
  secret: 'password',
};

interface FieldProps {
  view: SigninView;
  field: FormField;
  isInvalid: boolean;
  ref: Ref<HTMLInputElement>;
}

function Field({ view, field, isInvalid, ref }: FieldProps) {
  // A locked input is disabled, yet the submit handler still reads it through its ref. Native form
  // data leaves disabled inputs out, so `recovery_mixed` adds a hidden one with the same value.
  const { id, format, initial, isLocked, required } = field;
  // Makes a name fit for classes and text keys: `emails/primary` and `emails.primary` become
  // `email`, and `address.city` would become `address-city`. The input keeps the full id as its
  // name.
  const slug = /^emails[./]primary$/.test(id) ? 'email' : id.replace(/\W+/g, '-');
  const { icon, ...texts } = fieldTexts(view, field, slug);
  return (
    <>
      <FloatingInput
        {...texts}
        ref={ref}
        name={id}
        slug={slug}
        icon={icon ?? (format === 'email' ? format : (ICONS[id] ?? format))}
        type={format}
        defaultValue={initial}
        disabled={isLocked}
        required={required}
        invalid={isInvalid}
        hidden={slug === 'slug' && initial !== ''}
      />
      {isLocked && view.id === 'recovery_mixed' && <input type="hidden" name={id} value={initial} />}
    </>
  );
}

/** A recovery asks for the code only when it knows whom it was sent to, and that person then stays. */
function getFields(view: SigninView, link: SigninLink): FormField[] {
  const kept = keptValues.get(view.id);
  // A value from the link wins and locks the field. A kept one only fills it in and can be
  // changed.
  const fields = (link.data.form ?? []).map((field) => ({
    ...field,
    initial: field.value || kept?.[field.id] || '',
    isLocked: Boolean(field.value),
  }));
  if (view.id !== 'recovery_email' && view.id !== 'recovery_mixed') return fields;

  const known = (name: string) => String(getParameter(link, name) || kept?.[name] || '');
  const identifier = known('identifier');
  const isSent = identifier !== '' && !known('recoveryCode');
  // With a known identifier and no code yet, the first field shows that identifier and is locked,
  // and the code becomes required. Without an identifier the code field is dropped. The position
  // is tested before the filter, so it refers to the order in the link.
  return fields
    .map((field, position) =>
      position === 0 && isSent ? { ...field, initial: identifier, isLocked: true } : field,
    )
    .filter((field) => field.id !== 'recoveryCode' || identifier)
    .map((field) => (field.id === 'recoveryCode' ? { ...field, required: true } : field));
}

/**
 * Parameters come either as a list of entries with an `id` or as an object keyed by name.
 */
function getParameter({ data: { parameters } }: SigninLink, name: string): unknown {
  return Array.isArray(parameters)
    ? parameters.find((parameter) => parameter.id === name)?.value
    : parameters?.[name]?.value;
}

/** What a field sends; undefined when it sends nothing. */
function readValue(value: string, { id, format, required }: OnboardingField): string | null | undefined {
  // A malformed address counts as missing: `lena` gives undefined and stops the form. An optional
  // address is passed on unchecked.
  if (format === 'email' && required) return emailValidation.test(value) ? value : undefined;
  if (value) return value;
  // Only a hint: an optional field without a value does not stop the submission.
  if (format === 'password' && !required) showGrowl({ type: 'new-signin.secret-input' });
  // An emptied, optional primary address is sent as null, whereas other empty fields are left out.
  return id === 'emails/primary' && !required ? null : undefined;
}

function pointAt(input: HTMLInputElement): void {
  scrollToTop();
  if (App.isIOS) blur();
  requestAnimationFrame(() => {
    highlight(input.closest<HTMLElement>('.input-group') ?? input);
    // On iOS the field is highlighted but does not get the focus, which was taken away just
    // before.
    if (!App.isIOS) FocusMgr.attemptFocus(input);
  });
  showGrowl({ type: 'MissingParameterException' });
}

/** Password managers read where the form leads. */
function getFormReturnURL(): string {
  if (App.isIOS) return `${location.origin}/src/index.html`;
  const stored = AppStorage.getText(StorageKey.AfterSigninUrl);
  // The stored place may be a full address or a path: `/start` gets the origin put in front.
  return stored.startsWith('https') ? stored : location.origin + stored;
}
