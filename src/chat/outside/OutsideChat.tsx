import { useMemo } from 'react';
import { App } from '@/core/app';
import { PostReferrerMgr } from '@/core/referrer';
import { AppHeader } from '@/frame/header/AppHeader';
import type { ChatContract } from '../contract';
import { MicroFrontend } from './MicroFrontend';

/** The chat of another maker, with the same inputs as the client's own. */
export function OutsideChat(contract: ChatContract) {
  const { onOpenSidebar, onOpenMenu, openLinkFromEvent: follow } = contract;
  const openLinkFromEvent = useMemo<ChatContract['openLinkFromEvent']>(
    () => (event) => {
      PostReferrerMgr.derivePostReferrerFromEvent(event);
      return follow(event);
    },
    [follow],
  );
  return (
    <>
      {App.isMobile && <AppHeader hidden aria-hidden="true" {...{ onOpenSidebar, onOpenMenu }} />}
      <MicroFrontend
        name="chat"
        className={App.isMobile ? undefined : 'scroller'}
        properties={{ ...contract, openLinkFromEvent }}
      />
    </>
  );
}
