import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { load } from '@/core/on-demand';
import { reach } from '@/core/registry';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { isWelcomeActive } from '@/navigation/pages/welcome/isWelcomeActive';
import { PasskeyPrompt } from './AfterSignIn';

/** The offer on phones, and the way on from it. */
export function PasskeyAfterSignInPage() {
  const texts = useTexts();
  const { identify, setTitle } = usePageContext();
  useEffect(() => {
    identify({ attributes: { 'data-snap-ignore': 'true' } });
    setTitle(texts.get('passkeys.after-signin.title'));
  }, [identify, setTitle, texts]);
  const goOn = async () => {
    if (App.isMobile && isWelcomeActive()) {
      App.reload();
      return;
    }
    const navigation = reach('NavigationMgr');
    navigation.hideTopMostOverlay();
    // At once: the client starts anew in a moment, and would open again what is still closing.
    navigation.settleTransition();
    const { SigninPage } = await load('signinPage');
    await SigninPage._afterSignin({});
  };
  return (
    <PageContent className="no-header pt-5">
      <PasskeyPrompt onClose={() => void goOn()} />
    </PageContent>
  );
}
