import type { ReactNode } from 'react';
import { useContext } from 'react';
import { UserAvatar } from '@/design/shared/avatars';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx } from '@/design/system';
import { openAddress } from '@/news/feed/PostLink';
import { ProfileHoverCard } from '@/people/profile/ProfileHoverCard';
import type { CommentModel } from './CommentModel';
import { CommentSectionContext } from './CommentSectionContext';
import { useCommentAuthor } from './commentAuthor';

const AVATAR_SIZE = 54;

/** Who wrote a comment. Of one that is not shown at once, nobody is told. Comments stand right below a page's title. */
export function CommentAuthor({ comment, isHidden }: { comment: CommentModel; isHidden: boolean }) {
  const { id, fullName } = useCommentAuthor(comment.id);
  if (isHidden) return <PlaceholderAvatar />;
  return (
    <>
      {comment.authorId ? <CommentAvatar comment={comment} /> : <PlaceholderAvatar />}
      <h4 aria-level={comment.isReply ? 3 : 2}>
        <CommentAuthorLink authorId={id} className="author bold">
          {fullName}
        </CommentAuthorLink>
      </h4>
    </>
  );
}

/** The picture leads where the name beside it does, which is enough for the keyboard. */
function CommentAvatar({ comment }: { comment: CommentModel }) {
  const { linkProfiles } = useContext(CommentSectionContext);
  const { id, firstName, lastName, avatarUrl } = useCommentAuthor(comment.id, true, { size: AVATAR_SIZE });
  if (!id) return <PlaceholderAvatar />;
  const avatar = <UserAvatar {...{ id, firstName, lastName }} avatarURL={avatarUrl} size={AVATAR_SIZE} />;
  if (!linkProfiles) return avatar;
  return (
    <CommentAuthorLink authorId={id} isDecoration>
      {avatar}
    </CommentAuthorLink>
  );
}

const PlaceholderAvatar = () => (
  <span className="comment-placeholder-avatar">
    <IconGlyph name="person" />
  </span>
);

interface CommentAuthorLinkProps {
  authorId?: string;
  className?: string;
  /** Leads to the profile also where names by themselves do not. */
  isForced?: boolean;
  /** Another link beside this one leads to the same place. */
  isDecoration?: boolean;
  children: ReactNode;
}

export function CommentAuthorLink(props: CommentAuthorLinkProps) {
  const { authorId, className, isForced, isDecoration, children } = props;
  const { linkProfiles } = useContext(CommentSectionContext);
  const shared = {
    'data-author-id': authorId,
    'data-testid': 'comment-author-link',
    'aria-hidden': isDecoration,
  };
  if (!authorId || !(linkProfiles || isForced)) {
    return (
      <span className={className} {...shared}>
        {children}
      </span>
    );
  }
  const address = `/profile/${authorId}`;
  return (
    <ProfileHoverCard userId={authorId}>
      <a
        className={cx('internal-link author-link', className)}
        href={address}
        tabIndex={isDecoration ? -1 : 0}
        onClick={(event) => openAddress(event, address)}
        {...shared}
      >
        {children}
      </a>
    </ProfileHoverCard>
  );
}
