import type { ComponentPropsWithRef, MouseEvent } from 'react';
import { NavigationMgr } from './NavigationMgr';

interface InAppLinkProps extends ComponentPropsWithRef<'a'> {
  href: string;
}

/**
 * Leads to a place in the client without leaving it. A press handler of the caller's own replaces that. Plain links
 * are opened in lower case: those with an id of another system need this one.
 */
export function InAppLink({ href, ...attributes }: InAppLinkProps) {
  const open = (event: MouseEvent) => {
    event.preventDefault();
    NavigationMgr.goTo(href);
  };
  return <a href={href} onClick={open} {...attributes} />;
}
