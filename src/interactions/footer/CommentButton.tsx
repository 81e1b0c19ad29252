/*
 * Offers a button that leads to the comments/create path of a post, and nothing where comments are
 * not active. Outside the detail page it goes through NavigationMgr and asks to scroll to the
 * comments; on the detail page it pushes the path to the page's own router and then fetches the
 * code of the field.
 */
import type { MouseEvent } from 'react';
import { i18n } from '@/core/i18n';
import { fetchUntilThere } from '@/core/on-demand';
import { PostReferrerMgr } from '@/core/referrer';
import { whilePressed } from '@/core/ui/whilePressed';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { appendPathSegment } from '@/navigation/navigationUrlUtil';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';
import { ActionIcon } from './ActionIcon';
import type { PostSocialFooterProps } from './PostSocialFooter';
import { SocialButton } from './SocialButton';

/** Leads to the field for a new comment. */
export function CommentButton({ post, showLabel, isDetail }: PostSocialFooterProps) {
  const { push } = usePageRouter();
  if (!post.commentsActive) return null;

  const write = (event: MouseEvent) => {
    // Comes first: the link below carries the referrer that this call derives from the event.
    PostReferrerMgr.derivePostReferrerFromEvent(event);
    const link = post.getLink({ utm_medium: PostReferrerMgr.postReferrer });
    const target = appendPathSegment(link, 'comments/create');
    if (!isDetail) {
      NavigationMgr.goTo(target, { postOptions: { scrollToComments: true } });
      return;
    }
    // currentTarget is read before anything is awaited, since an event loses it once its handlers
    // have run.
    void whilePressed(event.currentTarget, async () => {
      // The page that is open already may hold a comment that somebody has begun.
      push(target);
      // The field comes with this code.
      await fetchUntilThere(() => import('../comments/CommentItem'));
    });
  };
  return (
    <SocialButton
      className="action-comment"
      icon={<ActionIcon name="comment" />}
      label={i18n.get('post.comments.action')}
      showLabel={showLabel}
      onClick={write}
    />
  );
}
