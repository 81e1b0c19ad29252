import type { MouseEvent } from 'react';
import { i18n } from '@/core/i18n';
import { PostReferrerMgr } from '@/core/referrer';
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
    PostReferrerMgr.derivePostReferrerFromEvent(event);
    const link = post.getLink({ utm_medium: PostReferrerMgr.postReferrer });
    const target = appendPathSegment(link, 'comments/create');
    // The page that is open already may hold a comment that somebody has begun.
    if (isDetail) push(target);
    else NavigationMgr.goTo(target, { postOptions: { scrollToComments: true } });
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
