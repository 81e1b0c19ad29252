import { AppApiClient } from '@/api/typed/client';
import { isDomainAssociationEnabled } from '@/auth/passkeyChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { isOffline } from '@/core/connection';
import { FlagMgr } from '@/core/flags';
import { load } from '@/core/on-demand';
import { AppStorage, StorageKey } from '@/core/storage';

/**
 * Remembers whether passkeys work in this native app; the sign-in page asks before it offers them. Without a
 * connection they do not, and a notice of a failed request would only cover the saved pages.
 */
export async function preparePasskeys(): Promise<void> {
  if (AuthMgr.hasUser() && FlagMgr.has('PASSKEYS')) await setWellKnownAppConfig().catch(() => {});
  const isEnabled = !(await isOffline()) && (await isDomainAssociationEnabled());
  AppStorage.setItem(StorageKey.PasskeysSetup, isEnabled);
}

/** An administrator's native app tells the platform which app may use the passkeys of this system. */
async function setWellKnownAppConfig(): Promise<void> {
  if (AuthMgr.getUser()?.branchRole !== 'WeBranchAdminRole') return;
  const { CorvantelSystem } = await load('plugins');
  const { androidPackageName, androidSigningKeySignature, iosAppIdentifier } =
    await CorvantelSystem.getWellKnownConfigOptions();
  const distMode = App.distributionType;
  if (App.isAndroid && androidPackageName && androidSigningKeySignature) {
    const sha256CertFingerprint = androidSigningKeySignature;
    await updateWellKnown({ distMode, packageName: androidPackageName, sha256CertFingerprint });
  } else if (App.isIOS && iosAppIdentifier) {
    await updateWellKnown({ distMode, appID: iosAppIdentifier });
  }
}

async function updateWellKnown(body: object): Promise<void> {
  await AppApiClient.wellknown.update(body, App.platform);
}
