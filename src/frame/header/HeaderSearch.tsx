import { lazy, Suspense } from 'react';
import { useTexts } from '@/core/adapters';
import { load } from '@/core/on-demand';

/** Until the search is built. */
const Nothing = (_properties: object) => null;
const HeaderSearchSlot = lazy(async () => ({
  default: (await load('headerSearch')).HeaderSearchSlot ?? Nothing,
}));
const AppSearchField = lazy(async () => ({
  default: (await load('headerSearch')).AppSearchField ?? Nothing,
}));

/** The search of the desktop's header; visitors have the older field. */
export function HeaderSearch({ loggedIn }: { loggedIn: boolean }) {
  const texts = useTexts();
  return (
    <Suspense fallback={null}>
      {loggedIn ? (
        <HeaderSearchSlot />
      ) : (
        <AppSearchField placeholder={texts.get('search.placeholder', texts.get('app.title'))} height={32} />
      )}
    </Suspense>
  );
}
