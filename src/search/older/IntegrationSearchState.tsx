/*
 * Chooses the texts for a connected system's tab from two facts, whether the person is signed in
 * and whether there is a query, and offers the sign-in where it is missing. Signing in changes
 * nothing here by itself: the tab looks different only when `isSignedIn` comes in anew.
 */
import { openIntegrationLogin } from '@/auth/openIntegrationLogin';
import { useTexts } from '@/core/adapters';
import { showGrowl } from '@/design/legacy/Growl';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';

interface IntegrationSearchStateProps {
  target: 'ms365' | 'googleWorkspace' | 'serviceNow';
  query: string;
  isSignedIn: boolean;
  imageUrl?: string;
}

/** Fills the tab of a connected system without results: invites to sign in there, or says that nothing was found. */
export function IntegrationSearchState({ target, query, isSignedIn, imageUrl }: IntegrationSearchStateProps) {
  const texts = useTexts();
  // The target is the beginning of each text key, so a new system needs the same set of texts, as
  // in `ms365.search.title`.
  const key = `${target}.search`;
  const signIn = () => {
    openIntegrationLogin(target, texts.get(`${target}.title`)).catch(() =>
      showGrowl(texts.get('settings.integrations.auth.failure'), { type: 'error' }),
    );
  };
  // The sentence is kept in two halves, because the query stands in bold between them.
  const about = (text: string) => (
    <p>
      {texts.get(`${text}.first`)} <b>“{query}”</b> {texts.get(`${text}.last`)}
    </p>
  );
  // Only a signed-in search can have found nothing. Without a query, or before signing in, the
  // general title stays.
  const hasNothing = isSignedIn && query !== '';
  return (
    <div className="older-search-system">
      {imageUrl && <img src={imageUrl} alt="" width={40} height={40} />}
      <h2>{texts.get(hasNothing ? `${key}.signed-in.not-found.title` : `${key}.title`)}</h2>
      {hasNothing && about(`${key}.signed-in.not-found.text`)}
      {isSignedIn && !query && <p>{texts.get(`${key}.signed-in.text`)}</p>}
      {!isSignedIn && (query ? about(`${key}.text`) : <p>{texts.get(`${key}.text`)}</p>)}
      {!isSignedIn && (
        <FlavorButton type="button" text={texts.get(`${key}.sign-in.button`)} onClick={signIn} />
      )}
    </div>
  );
}
