/*
 * Places the account lists below a page header and describes the page to its context. That
 * description also hands over chatOptOutCheck, to be run after the page has closed.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { AccountLists } from './AccountLists';
import { chatOptOutCheck } from './chatOptOutCheck';
import '../linkList.css';

/** The user's account. */
export function AccountSettingsPage() {
  const title = useTexts().get('settings.account.title');
  const { identify } = usePageContext();
  // Done in an effect, after drawing, and repeated only when the context supplies another identify
  // function.
  useEffect(() => {
    identify({
      classes: ['settings-account', 'settings user-settings'],
      properties: { id: 'settings-account', afterClose: chatOptOutCheck },
    });
  }, [identify]);
  return (
    <>
      <PageHeader title={title} />
      <PageContent scrollerClassName="link-lists">
        <AccountLists />
      </PageContent>
    </>
  );
}
