import { useEffect } from 'react';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { isWelcomeActive } from '@/navigation/pages/welcome/tutorial';
import { PasskeyPromptContent } from './AfterSignIn';

/** The offer on phones, and the way on from it. */
export function PasskeyAfterSignInPage() {
  const { setAttribute } = usePageContext();
  useEffect(() => setAttribute('data-snap-ignore', 'true'), [setAttribute]);
  const goOn = async () => {
    if (App.isMobile && isWelcomeActive()) {
      App.reload();
      return;
    }
    reach('NavigationMgr').hideTopMostOverlay();
    const { SigninPage } = await load('signinPage');
    await SigninPage._afterSignin({});
  };
  return (
    <PageContent className="no-header pt-5">
      <PasskeyPromptContent onClose={() => void goOn()} />
    </PageContent>
  );
}
