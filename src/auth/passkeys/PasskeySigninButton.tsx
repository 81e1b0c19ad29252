/*
 * Starts the sign-in with a passkey from a button. Success ends in a reload of the client, so the
 * view is only set to waiting until then; a failure or a cancelled choice shows one common
 * message.
 */
import { i18n } from '@/core/i18n';
import { showGrowl } from '@/design/legacy/Growl';
import { designTokens } from '@/design/system';
import { setWaiting } from '../signin/views';
import { PasskeyFaceIcon } from './drawings';
import { signInWithPasskey } from './queries';

export function PasskeySigninButton() {
  const onClick = () =>
    signInWithPasskey().then(
      () => setWaiting(true),
      () => showGrowl(i18n.get('new-signin.passkeys.error.invalid')),
    );
  return (
    <button type="button" className="clickable" onClick={onClick}>
      <PasskeyFaceIcon width={27} height={27} color={designTokens.color.neutralIconInverse} />
      {i18n.get('new-signin.passkeys.button.submit')}
    </button>
  );
}
