/*
 * Offers a passkey to somebody who has just signed in and stores that the offer was answered. On
 * phones `showAfterSignInPrompt` only redirects to a page, which renders `PasskeyPrompt` with its
 * own way on; elsewhere it opens a dialog around the same prompt. Creating and skipping both end
 * in `close`, which writes the flag that `isPasskeyOffered` reads and then hands control to
 * `onClose`. A failed creation does not get that far, so the prompt stays open.
 */
import { type ReactNode, useEffect, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { reach } from '@/core/registry';
import { AppStorage, StorageKey } from '@/core/storage';
import { getThemeInfo } from '@/core/ui/theme';
import { showGrowl } from '@/design/legacy/Growl';
import { Button, designTokens, LockIcon, PlusIcon, ShieldIcon } from '@/design/system';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PASSKEY_HELP } from '../addresses';
import { getBranch } from '../session/record';
import { openStepDialog } from '../signin/stepDialog';
import { PasskeyFaceIcon, PasskeyIllustration } from './drawings';
import { createPasskey } from './queries';

const DEFAULT_COLOR = '#00a4fd';

/**
 * Uses `||`, so an empty colour falls back to the default just as a missing branch or missing
 * colours do. The settings page draws its illustration with the same colour.
 */
export const getIllustrationColor = () => getBranch(true)?.colors?.backgroundColor || DEFAULT_COLOR;

/** Shows the offer: a page of its own on phones, above everything else elsewhere. */
export async function showAfterSignInPrompt(goOn: () => void): Promise<void> {
  // `goOn` is not called on this path: the page brings its own continuation, so whatever the
  // caller puts into `goOn` happens in the dialog case only.
  if (App.isMobile) {
    // A step of the sign-in, which a web part around the client shall not open in a dialog of its own.
    reach('NavigationMgr').redirect('/passkeys-after-signin');
    return;
  }
  const draw = (close: () => void) => (
    <PasskeyPrompt
      onClose={() => {
        // The dialog goes first, so that `goOn` does not start while the offer still covers the
        // client.
        close();
        goOn();
      }}
    />
  );
  // The label comes from `i18n` because this is a plain function, where the hook `useTexts` cannot
  // run.
  await openStepDialog(draw, {
    ariaLabel: i18n.get('passkeys.after-signin.title'),
    cssClass: 'wide',
    fullCoverWithLogo: true,
  });
}

/** `onClose` follows a new passkey or a refusal; either way the offer does not come back to this device. */
export function PasskeyPrompt({ onClose }: { onClose: () => void }) {
  const texts = useTexts();
  const logo = getThemeInfo().logoURL;
  const [isClosed, setClosed] = useState(false);
  const { identify } = usePageContext();
  // The single way out, shared by the skip button, a successful creation and the page's
  // `_onClose`. The effect below has no dependency list, so it hands over a new `close` after each
  // render; with an empty list the page would keep the first one, which still sees `isClosed` as
  // false.
  const close = () => {
    if (isClosed) return;
    // Stored before `onClose` runs, since that may reload the client; written afterwards, the
    // refusal could be lost and the offer would return.
    AppStorage.setItem(StorageKey.SkipPasskeyPrompt, true);
    setClosed(true);
    onClose();
  };
  // A phone's Back is a refusal, too: beneath the page the sign-in only waits for an answer.
  useEffect(() => identify({ properties: { _onClose: close } }));
  const create = async () => {
    try {
      await createPasskey();
    } catch {
      // Cancelling in the browser's own dialog lands here as well. Nothing is stored, so the
      // person can try again or skip.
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

/**
 * Has to stand above `StyledPrompt`, whose template reads these tokens as soon as the module
 * loads. The components further up may use `StyledPrompt` before its definition because they touch
 * it only when they render.
 */
const { color, space, type } = designTokens;

const StyledPrompt = styled.div`
  display: flex;
  flex-direction: column;
  align-items: center;
  gap: ${space[8]};
  max-width: 480px;
  margin: 0 auto;
  padding: ${space[8]} ${space[16]};
  /* On phones no header keeps the notch away. */
  padding-top: calc(${space[8]} + var(--custom-safe-area-inset-top, 0px));
  color: ${color.neutralTextStrong};
  font: ${type.content.desktop.p};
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
    font: ${type.content.desktop.h2};
  }

  p {
    margin: 0;
  }

  ul {
    display: grid;
    gap: ${space[4]};
    margin: ${space[4]} 0 ${space[12]};
    padding: 0;
    list-style: none;
    text-align: start;
  }

  li {
    display: flex;
    align-items: flex-start;
    gap: ${space[12]};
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
