import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { AppStorage } from '@/core/storage';
import { getOnboardingView } from './session/onboarding';

/** Set once a passkey was created or declined on this device: the offer after a sign-in does not come back. */
export const SKIP_PROMPT = 'skipPasskeyAfterSignInPrompt';

/** Whether passkeys work here. The native app needs the platform to vouch for it at the branch's domain. */
export function isPasskeysEnabled(): boolean {
  return (
    FlagMgr.has('PASSKEYS') &&
    getOnboardingView('passkeys')?.enabled === true &&
    (!App.isNative || AppStorage.getItem('passkeys-wellknown-setup') === true)
  );
}

/** Whether somebody who has just signed in is offered one. A browser that cannot keep a refusal would ask for ever. */
export const isPasskeyOffered = (): boolean =>
  AppStorage.isAllowed && isPasskeysEnabled() && AppStorage.getItem(SKIP_PROMPT) !== true;

export async function isDomainAssociationEnabled(): Promise<boolean> {
  try {
    const { AppApiClient } = await import('@/api/typed/client');
    return (await AppApiClient.wellknown.getCurrent<{ enabled: boolean }>()).enabled;
  } catch {
    return false;
  }
}
