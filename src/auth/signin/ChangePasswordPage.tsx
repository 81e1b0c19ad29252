/*
 * Shows a form of three password fields and sends the old and the new password to the platform.
 * `FIELDS` ties each form value to its DOM id, text key and autocomplete hint; drawing, reading
 * the inputs and the search for the first faulty one all go by it. On submit the inputs are copied
 * into the form state first, then the schema checks that state. Valid values go on to `change`,
 * otherwise the first faulty field gets the focus. A refused change leaves the entries in place, a
 * successful one empties them.
 */
import { zodResolver } from '@hookform/resolvers/zod';
import { useEffect } from 'react';
import { useForm } from 'react-hook-form';
import styled from 'styled-components';
import { z } from 'zod';
import { UsersApi } from '@/api/service/users';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FocusMgr } from '@/core/focus';
import { blur } from '@/core/ui/forms';
import { showGrowl } from '@/design/legacy/Growl';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { Button, Divider, designTokens, TextInput } from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { getPrimaryEmailAddress, getUserName } from '../session/record';

/**
 * The messages are keys of texts; which passwords are good enough is for the platform to say. The sign-in page
 * trims what is entered there: a password with blanks around it could never match.
 */
const schema = z
  .object({
    currentPassword: z.string().trim().min(1, 'error.signup.old-password-input'),
    newPassword: z.string().trim().min(1, 'error.signup.password-input'),
    confirmPassword: z.string().trim().min(1, 'error.signup.password-confirm-input'),
  })
  .refine((values) => values.confirmPassword === values.newPassword, {
    path: ['confirmPassword'],
    message: 'error.signup.password-confirm-input',
    // Has the comparison run whatever the fields' own checks have found: with an empty current
    // password, a confirmation that differs is still reported in the same pass.
    when: () => true,
  });

type Passwords = z.infer<typeof schema>;

/**
 * The order counts: it decides which of several faulty fields gets the focus. The ids also serve
 * as `#id` selectors on submit, so they must stay valid there.
 */
const FIELDS = [
  {
    name: 'currentPassword',
    id: 'current_password',
    label: 'placeholder.old-password',
    autoComplete: 'current-password',
  },
  { name: 'newPassword', id: 'new_password', label: 'placeholder1', autoComplete: 'new-password' },
  {
    name: 'confirmPassword',
    id: 'confirm_new_password',
    label: 'placeholder2',
    autoComplete: 'new-password',
  },
] as const;

const EMPTY: Passwords = { currentPassword: '', newPassword: '', confirmPassword: '' };

/** Changes a password of the platform. */
export function ChangePasswordPage() {
  const texts = useTexts();
  const { identify } = usePageContext();
  // Fields are checked when they are left, not while somebody types. `shouldFocusError` is off
  // because `submit` moves the focus itself, through `FocusMgr`.
  const { register, handleSubmit, setValue, reset, clearErrors, formState } = useForm<Passwords>({
    defaultValues: EMPTY,
    resolver: zodResolver(schema),
    mode: 'onBlur',
    reValidateMode: 'onBlur',
    shouldFocusError: false,
  });
  const { errors, isSubmitting } = formState;

  useEffect(() => {
    identify({
      classes: ['settings-password'],
      properties: { id: 'settings-password' },
    });
  }, [identify]);

  // Receives what the schema has put out, so already trimmed: ` abc ` arrives as `abc`. The
  // confirmation has done its part in the check and is not sent.
  const change = async ({ currentPassword, newPassword }: Passwords) => {
    try {
      await new UsersApi().updateUser('me', { oldPassword: currentPassword, secret: newPassword });
    } catch (error) {
      // Caught here, or the promise of `handleSubmit` would reject. The return skips the reset, so
      // nobody has to type everything again.
      showGrowl(error, { sticky: true });
      return;
    }
    // On phones the keyboard has done its work.
    if (App.isMobile) blur();
    showGrowl(texts.get('settings-password.done'), { type: 'success' });
    reset(EMPTY);
  };

  const submit = handleSubmit(change, (found) => {
    // Goes by the order on the page, not by that of the errors: when the new password and the
    // confirmation both fail, the new password gets the focus.
    const first = FIELDS.find(({ name }) => found[name]);
    FocusMgr.attemptFocus(document.getElementById(first?.id ?? ''));
  });

  // Called as a plain function, not used as a component: a component declared in here would be a
  // new type at each render, and React would mount the inputs anew and lose the focus.
  const field = ({ name, id, label, autoComplete }: (typeof FIELDS)[number]) => (
    <TextInput
      // A message that went only when the button is pressed would move the button away.
      {...register(name, {
        // A mismatch concerns two fields, so typing a new password takes the message off the
        // confirmation too.
        onChange: () => clearErrors(name === 'newPassword' ? [name, 'confirmPassword'] : name),
      })}
      id={id}
      type="password"
      width="100%"
      autoComplete={autoComplete}
      label={texts.get(`settings-password.${label}`)}
      errorMessage={errors[name]?.message && texts.get(errors[name].message)}
      icon={<IconGlyph name="password" />}
      data-snap-ignore-onfocus={App.isIOS || undefined}
    />
  );
  const [current, next, confirmation] = FIELDS;

  return (
    <>
      <PageHeader title={texts.get('settings-password.title')} />
      <PageContent data-testid="settings-password">
        <StyledForm
          noValidate
          onSubmit={(event) => {
            // Some password managers fill fields in without an event.
            for (const { name, id } of FIELDS) {
              // Must come before `submit`, which checks the form state and not the inputs.
              setValue(name, event.currentTarget.querySelector<HTMLInputElement>(`#${id}`)?.value ?? '');
            }
            return submit(event);
          }}
        >
          <h2>{texts.get('settings-password.title')}</h2>
          <Divider aria-hidden fullWidth padding={0} />
          {field(current)}
          <p>{texts.get('settings-password.reset-hint')}</p>
          <Divider aria-hidden fullWidth padding={0} />
          {field(next)}
          <Divider aria-hidden fullWidth padding={0} />
          {field(confirmation)}
          {/* Password managers ask whose new password it is. */}
          <input
            hidden
            readOnly
            autoComplete="username"
            value={getUserName() || getPrimaryEmailAddress() || ''}
          />
          {/* A field that loses the focus shows its message, which would move the button from under the pointer. */}
          <Button type="submit" disabled={isSubmitting} onMouseDown={(event) => event.preventDefault()}>
            {texts.get(isSubmitting ? 'settings-password.loading' : 'settings-password.submit')}
          </Button>
        </StyledForm>
      </PageContent>
    </>
  );
}

const { space } = designTokens;

/**
 * Margins of flex items do not collapse into the gap but add to it, so headings and paragraphs
 * give theirs up.
 */
const StyledForm = styled.form`
  display: flex;
  flex-direction: column;
  gap: ${space[16]};
  max-width: 480px;
  margin: 0 auto;
  padding: ${space[24]} ${space[16]};

  h2,
  p {
    margin: 0;
  }
`;
