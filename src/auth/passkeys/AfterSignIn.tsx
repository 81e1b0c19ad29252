import { type ReactNode, useEffect, useState } from 'react';
import styled from 'styled-components';
import { AppQueryProvider } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { renderInto, safeUnmount } from '@/core/react/render';
import { reach } from '@/core/registry';
import { AppStorage } from '@/core/storage';
import { getThemeInfo } from '@/core/ui/theme';
import { DomUtil } from '@/core/util/dom';
import { Dialog } from '@/design/legacy/Dialog';
import { showGrowl } from '@/design/legacy/Growl';
import { Button, DesignThemeProvider, LockIcon, PlusIcon, ShieldIcon } from '@/design/system';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PASSKEY_HELP } from '../addresses';
import { SKIP_PROMPT } from '../passkeyChecks';
import { getBranch } from '../session/record';
import { PasskeyFaceIcon, PasskeyIllustration } from './drawings';
import { usePasskeyRegistration } from './queries';

const DEFAULT_COLOR = '#00a4fd';
const FADE_TIME = 1000;

export const getIllustrationColor = () => getBranch(true)?.colors?.backgroundColor || DEFAULT_COLOR;

/** Shows the offer: a page of its own on phones, above everything else elsewhere. */
export async function showAfterSignInPrompt(goOn: () => void): Promise<void> {
  if (App.isMobile) {
    // A step of the sign-in, which a web part around the client shall not open in a dialog of its own.
    reach('NavigationMgr').redirect('/passkeys-after-signin');
    return;
  }
  const content = DomUtil.createEl('div');
  const onClose = () => {
    dialog.hide();
    setTimeout(() => safeUnmount(content), FADE_TIME);
    goOn();
  };
  await renderInto(content, <PasskeyPromptContent onClose={onClose} />);
  const dialog = new Dialog({
    type: 'alert',
    ariaLabel: i18n.get('passkeys.after-signin.title'),
    content,
    okButton: false,
    nativeUI: false,
    cssClass: 'wide',
    autoHide: false,
    preventHide: true,
    submitByButton: true,
    skipNavigation: true,
    fullCoverWithLogo: true,
  });
}

/** `onClose` follows a new passkey or a refusal; either way the offer does not come back to this device. */
export function PasskeyPromptContent({ onClose }: { onClose: () => void }) {
  return (
    <AppQueryProvider>
      <DesignThemeProvider>
        <Prompt onClose={onClose} />
      </DesignThemeProvider>
    </AppQueryProvider>
  );
}

function Prompt({ onClose }: { onClose: () => void }) {
  const texts = useTexts();
  const register = usePasskeyRegistration();
  const logo = getThemeInfo().logoURL;
  const [isClosed, setClosed] = useState(false);
  const { setPageProperty } = usePageContext();
  const close = () => {
    if (isClosed) return;
    AppStorage.setItem(SKIP_PROMPT, true);
    setClosed(true);
    onClose();
  };
  // A phone's Back is a refusal, too: beneath the page the sign-in only waits for an answer.
  useEffect(() => setPageProperty('_onClose', close));
  const create = async () => {
    try {
      await register();
    } catch {
      showGrowl(texts.get('passkeys.after-signin.error'));
      return;
    }
    close();
  };
  return (
    <StyledPrompt>
      {logo && <img className="logo-picture" src={logo} alt="logo" width={140} />}
      <PasskeyIllustration color={getIllustrationColor()} width={112} height={117} />
      <h2>{texts.get('passkeys.after-signin.title')}</h2>
      <p>
        {texts.get('passkeys.after-signin.description')}{' '}
        <a href={PASSKEY_HELP} target="_blank" rel="noopener noreferrer">
          {texts.get('passkeys.after-signin.link')}
        </a>
      </p>
      <ul>
        <PasskeyBenefit
          icon={<PasskeyFaceIcon color="currentColor" />}
          text={texts.get('passkeys.after-signin.benefits.biometrics')}
        />
        <PasskeyBenefit icon={<LockIcon />} text={texts.get('passkeys.after-signin.benefits.sync')} />
        <PasskeyBenefit icon={<ShieldIcon />} text={texts.get('passkeys.after-signin.benefits.secure')} />
      </ul>
      <Button
        type="button"
        className="create-passkey-button"
        icon={<PlusIcon />}
        disabled={isClosed}
        onClick={create}
      >
        {texts.get('passkeys.after-signin.button.create')}
      </Button>
      <Button type="button" variant="secondary" disabled={isClosed} onClick={close}>
        {texts.get('passkeys.after-signin.button.skip')}
      </Button>
    </StyledPrompt>
  );
}

export const PasskeyBenefit = ({ icon, text }: { icon: ReactNode; text: string }) => (
  <li>
    {icon}
    {text}
  </li>
);

const StyledPrompt = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: ${({ theme }) => theme.space[8]};
  max-width: 480px;
  margin: 0 auto;
  padding: ${({ theme }) => theme.space[8]} ${({ theme }) => theme.space[16]};
  /* On phones no header keeps the notch away. */
  padding-top: calc(${({ theme }) => theme.space[8]} + var(--custom-safe-area-inset-top, 0px));
  color: ${({ theme }) => theme.color.neutralTextStrong};
  font: ${({ theme }) => theme.type.content.desktop.p};
  text-align: center;

  .logo-picture {
    max-height: 40px;
    margin-block: 8px 16px;
    object-fit: contain;
  }

  /* The dialog shows it above its box. */
  .fullCoverWithLogo & .logo-picture {
    display: none;
  }

  h2 {
    margin: 0;
    font: ${({ theme }) => theme.type.content.desktop.h2};
  }

  p {
    margin: 0;
  }

  ul {
    display: grid;
    gap: ${({ theme }) => theme.space[4]};
    margin: ${({ theme }) => theme.space[4]} 0 ${({ theme }) => theme.space[12]};
    padding: 0;
    list-style: none;
    text-align: start;
  }

  li {
    display: flex;
    align-items: flex-start;
    gap: ${({ theme }) => theme.space[12]};
  }

  li svg {
    flex: none;
    width: 20px;
    height: 20px;
    margin-top: 3px;
  }

  button {
    width: 100%;
    height: 44px;
  }
`;
