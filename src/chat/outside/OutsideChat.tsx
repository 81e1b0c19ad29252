import { useMemo } from 'react';
import { App } from '@/core/app';
import { PostReferrerMgr } from '@/core/referrer';
import { AppHeader } from '@/frame/header/AppHeader';
import type { ChatContract } from '../contract';
import { openImage } from '../openImage';
import { MicroFrontend } from './MicroFrontend';

/** The chat of another maker, with nearly the same inputs as the client's own. */
export function OutsideChat(contract: ChatContract) {
  const { onOpenSidebar, onOpenMenu, openLinkFromEvent: follow, onError: report } = contract;
  const callbacks = useMemo(
    () => ({
      openLinkFromEvent(event: Parameters<typeof follow>[0]): boolean {
        PostReferrerMgr.derivePostReferrerFromEvent(event);
        return follow(event);
      },
      /** It may go on with the gallery, which it gets at once. */
      onOpenImage: openImage,
      /** It tells the message alone. */
      onError: (error: unknown, message: string) => report(error, { type: 'error', message }),
    }),
    [follow, report],
  );
  return (
    <>
      {App.isMobile && <AppHeader hidden aria-hidden="true" {...{ onOpenSidebar, onOpenMenu }} />}
      <MicroFrontend
        name="chat"
        className={App.isMobile ? undefined : 'scroller'}
        properties={{ ...contract, ...callbacks }}
      />
    </>
  );
}
