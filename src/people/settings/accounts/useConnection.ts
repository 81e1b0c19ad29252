/*
 * Runs sign-in and sign-out for one target and turns their outcome into a boolean. Both go through
 * `attempt`, which keeps `isBusy` true during the work so that callers can disable their button.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useState } from 'react';
import { IntegrationsApi } from '@/api/service/integrations';
import { openIntegrationLogin } from '@/auth/openIntegrationLogin';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { getIntegrationDisplayName } from '@/integrations/systems';

const integrations = new IntegrationsApi();

/** Signs the user in to an outside system and out of it. Both answer whether that went well, and tell if not. */
export function useConnection(target: string) {
  const texts = useTexts();
  const queries = useQueryClient();
  const [isBusy, setBusy] = useState(false);

  // Catches whatever the work throws, so callers check the answer and need no `catch`. The busy
  // state ends on both paths, which allows another try.
  const attempt = async (work: () => Promise<unknown>, errorText: string): Promise<boolean> => {
    setBusy(true);
    try {
      await work();
      return true;
    } catch {
      showGrowl(errorText);
      return false;
    } finally {
      setBusy(false);
    }
  };

  return {
    isBusy,
    signIn: (title: string) =>
      attempt(
        () => openIntegrationLogin(target, title),
        texts.get(
          'settings.account.connected-accounts.detail.login.error',
          getIntegrationDisplayName(target),
        ),
      ),
    signOut: (errorText: string) =>
      attempt(async () => {
        await integrations.logout(target);
        // Follows the logout, or the refetch could bring back the old state. It is awaited, so the
        // button stays busy until the active queries are done.
        await queries.invalidateQueries({ queryKey: ['integrations'] });
      }, errorText),
  };
}
