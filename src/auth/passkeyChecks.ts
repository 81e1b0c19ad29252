import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { AppStorage, StorageKey } from '@/core/storage';
import { isInFrame } from '@/core/util/frame';
import { getOnboardingView } from './session/onboarding';

/** Whether passkeys work here. The native app needs the platform to vouch for it at the branch's domain. */
export function isPasskeysEnabled(): boolean {
  return (
    FlagMgr.has('PASSKEYS') &&
    getOnboardingView('passkeys')?.enabled === true &&
    (!App.isNative || AppStorage.getItem(StorageKey.PasskeysSetup) === true)
  );
}

/**
 * Another site that shows the client in a frame has to let it use or create them. Only some browsers tell, and older
 * ones refuse what they don't know, outside frames as well.
 */
export function isFrameAllowed(action: 'get' | 'create'): boolean {
  const { featurePolicy } = document as { featurePolicy?: { allowsFeature(name: string): boolean } };
  return !isInFrame() || featurePolicy?.allowsFeature(`publickey-credentials-${action}`) !== false;
}

/** Whether somebody who has just signed in is offered one. A browser that cannot keep a refusal would ask for ever. */
export const isPasskeyOffered = (): boolean =>
  AppStorage.isAllowed &&
  isFrameAllowed('create') &&
  isPasskeysEnabled() &&
  AppStorage.getItem(StorageKey.SkipPasskeyPrompt) !== true;

export async function isDomainAssociationEnabled(): Promise<boolean> {
  try {
    const { AppApiClient } = await import('@/api/typed/client');
    return (await AppApiClient.wellknown.getCurrent<{ enabled: boolean }>()).enabled;
  } catch {
    return false;
  }
}
