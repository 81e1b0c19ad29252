import { useTexts } from '@/core/adapters';
import { Button } from '@/design/system';
import { openHit } from '../openHit';
import { SearchNoResults } from './SearchNoResults';

/** Stands in place of the results when the tenant has a search of its own. */
export function RedirectNotice({ address }: { address: string }) {
  const texts = useTexts();
  const host = URL.canParse(address, location.origin) ? new URL(address, location.origin).hostname : '';
  const body = (
    <>
      <h2>{texts.get('searchResult.redirect.title', host.replace(/^www\./, ''))}</h2>
      <Button type="button" onClick={() => openHit(address, undefined, true)}>
        {texts.get('searchResult.redirect.open')}
      </Button>
    </>
  );
  return <SearchNoResults body={body} />;
}
