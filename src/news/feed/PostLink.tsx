import { type KeyboardEvent, type MouseEvent, type ReactNode, type Ref, useContext } from 'react';
import { FocusMgr } from '@/core/focus';
import { PostReferrerMgr, PostReferrerSource, type ReferrerParams } from '@/core/referrer';
import { cx } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import type { NavigationData } from '@/navigation/types';
import { TrackingContext } from '../TrackingContext';

export type LinkEvent = MouseEvent | KeyboardEvent;

interface PostLinkProps {
  post: { getLink(referrer: ReferrerParams): string };
  /** A page below the post, such as "comments". */
  additionalPath?: string;
  queryParams?: Record<string, string>;
  classes?: string;
  /** Gets every click and key in place of the navigation, and cancels those that it acts on. */
  onAction?: (event: LinkEvent) => void;
  /** The accessible name. */
  title?: string;
  ref?: Ref<HTMLAnchorElement>;
  children?: ReactNode;
}

/** A link to a post. Its address tells where in the client it stood. */
export function PostLink(props: PostLinkProps) {
  const { post, additionalPath, queryParams, classes, onAction, title, ref, children } = props;
  const origin = useContext(TrackingContext);
  const url = new URL(post.getLink({ utm_medium: PostReferrerSource.DEFAULT }), location.origin);
  if (additionalPath) url.pathname = `${url.pathname.replace(/\/+$/, '')}/${additionalPath}`;
  for (const [name, value] of Object.entries(queryParams ?? {})) url.searchParams.set(name, value);
  const { pathname, search, hash } = PostReferrerMgr.setReferrer(url, origin);
  const address = pathname + search + hash;

  const act = (event: LinkEvent) => {
    if (FocusMgr.cancelEventIfPrevented(event)) return;
    if (onAction) onAction(event);
    else openAddress(event, address, toComments(event));
  };
  return (
    <a
      ref={ref}
      className={cx('internal-link news-feed-post-link clickable', classes)}
      href={address}
      aria-label={title}
      onClick={act}
      onKeyDown={act}
    >
      {children}
    </a>
  );
}

/** Opens an address of the client for a click, or a key that counts as one. */
export function openAddress(event: LinkEvent, address: string, data?: NavigationData): void {
  if (!FocusMgr.isTriggerEvent(event)) return;
  event.preventDefault();
  event.stopPropagation();
  NavigationMgr.goTo(address, data);
}

function toComments({ target }: LinkEvent): NavigationData | undefined {
  const isCommentCount = target instanceof Element && target.closest('.comments.scroll-to-comments');
  return isCommentCount ? { postOptions: { scrollToComments: true } } : undefined;
}
