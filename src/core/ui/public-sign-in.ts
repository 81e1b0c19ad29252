import { load } from '../on-demand';

/** Signs in at once where the tenant's single sign-on needs no page of ours. */
export async function onClickPublicAreaLoginHint(
  event: Event,
  focusTarget?: { focus?(): void } | null,
): Promise<void> {
  const { SigninPage } = await load('signinPage');
  if (SigninPage.canSubmitWithoutShow()) await SigninPage.submitWithoutShow(event);
  else SigninPage.show({ onCloseCallback: () => focusTarget?.focus?.() });
}
