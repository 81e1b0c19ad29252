/*
 * Shows the current primary e-mail address in a read-only field and sends a new one through a
 * form. The current address comes from a query, the new one lives in local state until it is sent.
 * Success empties the field and refreshes all queries of the own user, which brings the changed
 * address into the first field; failure keeps what was typed. While this lasts, isBusy locks the
 * button.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type ComponentProps, type FormEvent, useEffect, useId, useRef, useState } from 'react';
import { userQueryKeys } from '@/api/query/users';
import { UsersApi } from '@/api/service/users';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isInterfaceRtl } from '@/core/i18n';
import { showGrowl } from '@/design/legacy/Growl';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import '../linkList.css';
import './settings.css';

const SMALL_SPINNER = { color: 'currentColor', radius: 2, length: 3, lines: 9 };
const OWN_USER = userQueryKeys.user('me');

const users = new UsersApi();

/** Shows the user's primary e-mail address and changes it. */
export function EmailSettingsPage() {
  const texts = useTexts();
  const queries = useQueryClient();
  const { identify } = usePageContext();
  const [address, setAddress] = useState('');
  const [isBusy, setBusy] = useState(false);
  // Points to the field for the new address, which gets the focus back after sending.
  const field = useRef<HTMLInputElement>(null);
  // Below the key of the user's record: what refreshes that one refreshes this one.
  const { data: current, isError } = useQuery({
    queryKey: [...OWN_USER, 'primaryEmail'],
    // With a stale time of zero, a cached address is shown at once and still fetched anew when the
    // page opens.
    queryFn: () => users.getPrimaryEmail(),
    staleTime: 0,
  });
  useEffect(() => {
    identify({
      classes: ['settings-email', isInterfaceRtl() && 'content-direction-rtl'],
      properties: { id: 'settings-email' },
    });
  }, [identify]);

  const change = async (event: FormEvent) => {
    event.preventDefault();
    setBusy(true);
    try {
      await users.updateUserPrimaryEmail(address);
      // Reached only when the change was accepted. The empty field also keeps the button disabled
      // after isBusy ends, so the same address is not sent twice by accident.
      setAddress('');
      showGrowl(texts.get('settings.email.done'), { type: 'success' });
      // The key matches everything that begins with it, including the address query above. Waiting
      // here keeps the button busy until the queries in use have been fetched again.
      await queries.invalidateQueries({ queryKey: OWN_USER });
    } catch (error) {
      showGrowl(error);
    } finally {
      // React draws this only after the handler has gone on, so a focused button is still disabled
      // in the document when the next check looks for it.
      setBusy(false);
      // The button has lost the focus, unless somebody has gone on meanwhile. Phones would open their keyboard.
      if (!App.isTouchDevice && document.activeElement?.matches('body, :disabled')) field.current?.focus();
    }
  };
  return (
    <>
      <PageHeader title={texts.get('settings.email.title')} />
      <PageContent scrollerClassName="link-lists">
        {/* The platform knows best what an address is. */}
        <form className="ma-list" noValidate onSubmit={(event) => void change(event)}>
          <h2>{texts.get('settings.email.title')}</h2>
          <EmailField
            label={texts.get('settings.email.email.current')}
            readOnly
            value={current?.value ?? ''}
            placeholder={isError ? texts.get('feed.error') : undefined}
          />
          <EmailField
            ref={field}
            className="last"
            label={texts.get('settings.email.email.new')}
            data-testid="email_input"
            autoComplete="email"
            value={address}
            onChange={({ target }) => setAddress(target.value)}
          />
          <button type="submit" className="default save" disabled={isBusy || !address}>
            {isBusy && <LoaderComponent className="edit-email-action-loader" spinOptions={SMALL_SPINNER} />}
            {texts.get(isBusy ? 'settings.email.loading' : 'settings.email.submit')}
          </button>
        </form>
      </PageContent>
    </>
  );
}

/**
 * Label and class name go to the elements around the input, and everything else, the ref included,
 * to the input itself. Type, id and direction come after the spread, so callers cannot override
 * them.
 */
function EmailField({ label, className, ...input }: { label: string } & ComponentProps<'input'>) {
  // The form has two of these fields, and each label needs an id of its own to point to.
  const id = useId();
  return (
    <div className={cx('item with-details with-details-input', className)}>
      <label className="item-title" htmlFor={id}>
        {label}
      </label>
      <div className="input-group custom-icon with-icon">
        <IconGlyph name="email" className="icon" />
        <input {...input} id={id} type="email" dir="auto" />
      </div>
    </div>
  );
}
