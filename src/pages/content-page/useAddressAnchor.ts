import { useRef } from 'react';
import { scrollToElementByHash } from '@/core/ui/scroll';
import { browserHistory } from '@/navigation/history';
import { usePageContext } from '@/navigation/pages/PageContext';

/** Answers what leads to the place in the page that its address names. It does so once: readers move on. */
export function useAddressAnchor(): () => void {
  const { hash } = usePageContext();
  const isDone = useRef(false);
  return () => {
    if (!hash || isDone.current) return;
    isDone.current = true;
    // Who comes back stands where they left.
    if (browserHistory.location.state?.scrollY) return;
    // A page that was kept is drawn before it stands in the document.
    setTimeout(() => scrollToElementByHash(hash));
  };
}
