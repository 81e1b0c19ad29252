/*
 * Draws the account settings as groups of rows: personal details and sign-in first, then passkeys,
 * deletion and connected accounts. Which rows appear depends on the user's record and on checks of
 * what this account may do. The chat installation is the one thing waited for; until it is
 * settled, a spinner stands in for the remaining rows of the first group, and FurtherLists is held
 * back.
 */
import { useUser } from '@/api/query/users';
import { isPasskeysEnabled } from '@/auth/passkeyChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { Spinner } from '@/design/shared/controls/Spinner';
import { mayHaveIntegrations } from '@/integrations/systems';
import { useOwnUser } from '../useOwnUser';
import { ConnectedAccountsSection } from './accounts/ConnectedAccounts';
import { ChatSettings, useChatInstallation } from './chatSettings';
import { deleteAccount } from './deleteAccount';
import { DetailRow, EmailAddress, Group, LogoutButton, MenuLink } from './lists';
import { TrackingSwitch } from './TrackingSwitch';

/** What the signed-in user may see and change of their account. */
export function AccountLists() {
  const texts = useTexts();
  const [user] = useOwnUser();
  // Only isLoading holds the rows back, not a missing chat. Without an installation the chat
  // settings are left out, while logout and deletion still appear.
  const { data: chat, isLoading } = useChatInstallation();
  const userName = AuthMgr.getUserName(user);
  // A user without a name gets a non-breaking space, so that the row does not end up empty.
  return (
    <>
      <Group>
        <h2 className="first">{texts.get('settings.account')}</h2>
        <DetailRow title={texts.get('settings.account.name')}>{decodeHTML(name(user)) || '\u00a0'}</DetailRow>
        {userName && <DetailRow title={texts.get('settings.account.identifier')}>{userName}</DetailRow>}
        {AuthMgr.getPrimaryEmailAddress(user) && <PrimaryEmailRow />}
        {AuthMgr.canEditPrimaryEmail() && (
          <MenuLink text="settings.account.change-email" href="/settings/email" className="action-email" />
        )}
        {!AuthMgr.isSSOUserOnly() && (
          <MenuLink text="settings.account.password" href="/settings/password" className="action-password" />
        )}
        {isLoading ? (
          // What comes later would move the rows below, while somebody presses them.
          <Spinner />
        ) : (
          <>
            {chat && <ChatSettings chat={chat} />}
            <TrackingSwitch />
            <LogoutButton />
          </>
        )}
      </Group>
      {!isLoading && <FurtherLists />}
    </>
  );
}

/** At once as the session knows it, and anew once it has been changed. */
function PrimaryEmailRow() {
  const texts = useTexts();
  // A query takes null for data, so a missing session is handed over as undefined. The page that
  // changes the address invalidates the queries of the same user, me.
  const { data: user } = useUser('me', { initialData: AuthMgr.getUser() ?? undefined });
  // AccountLists draws this row only when its own user record has an address. The empty text
  // covers a refreshed record that has none.
  return (
    <DetailRow title={texts.get('settings.account.email')}>
      <EmailAddress value={AuthMgr.getPrimaryEmailAddress(user) ?? ''} />
    </DetailRow>
  );
}

/**
 * Passkeys and connected accounts each depend on a check, while the deletion group is drawn in any
 * case.
 */
function FurtherLists() {
  const texts = useTexts();
  return (
    <>
      {isPasskeysEnabled() && (
        <Group>
          <h2>{texts.get('settings.security.title')}</h2>
          <MenuLink text="passkeys.settings.title" href="/settings/passkeys" />
        </Group>
      )}
      <Group className="deletion-group">
        <button type="button" className="item with-arrow clickable delete first last" onClick={deleteAccount}>
          {texts.get('settings.account.delete')}
        </button>
      </Group>
      {mayHaveIntegrations() && (
        <Group>
          <ConnectedAccountsSection />
        </Group>
      )}
    </>
  );
}
