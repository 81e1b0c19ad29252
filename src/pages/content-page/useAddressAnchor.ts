import { useRef } from 'react';
import { scrollToElementByHash } from '@/core/ui/scroll';
import { decode } from '@/core/util/url-parameters';
import { browserHistory } from '@/navigation/history';
import { usePageContext } from '@/navigation/pages/PageContext';
import { openAccordionPanelAt } from '@/pages/blocks/accordionPanels';

/** An accordion opens before its content has a place. */
const OPENING_TIME = 200;

/** Answers what leads to the place in the page that its address names. It does so once: readers move on. */
export function useAddressAnchor(): () => void {
  const { hash } = usePageContext();
  const isDone = useRef(false);
  return () => {
    if (!hash || isDone.current) return;
    isDone.current = true;
    // Who comes back stands where they left.
    if (browserHistory.location.state?.scrollY) return;
    const anchor = decode(hash);
    openAccordionPanelAt(anchor);
    const place = document.getElementById(anchor.slice(1));
    setTimeout(
      async () => {
        await hasArrived(place?.closest('.page'));
        void scrollToElementByHash(anchor);
      },
      place?.closest('accordion-block') ? OPENING_TIME : 0,
    );
  };
}

/** On phones pages slide in, and nothing on them has its place before they stand. */
async function hasArrived(page?: Element | null): Promise<void> {
  await Promise.allSettled((page?.getAnimations() ?? []).map(({ finished }) => finished));
}
