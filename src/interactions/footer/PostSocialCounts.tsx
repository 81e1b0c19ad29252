/*
 * Shows the row of numbers that belongs to a post. Reactions and comments each have a query that
 * waits for inView, and a number that is zero or not yet known leaves its place empty while the
 * row remains. A press on the reactions passes through takes, which stops the link's own
 * navigation, and then opens the people behind the number: over the page on desktop, at a path of
 * their own on phones. The comments do so just on the detail page, where the path is pushed to the
 * page's router.
 */
import { type ReactNode, useRef, useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { FocusMgr } from '@/core/focus';
import { i18n } from '@/core/i18n';
import { PostReferrerSource } from '@/core/referrer';
import { colors } from '@/design/shared/theme';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { appendPathSegment } from '@/navigation/navigationUrlUtil';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';
import { type LinkEvent, PostLink } from '@/news/feed/PostLink';
import type { PostModel } from '@/news/model/PostModel';
import { TrackingContext } from '@/news/TrackingContext';
import { CommentParentType } from '../comments/CommentsApi';
import { useCommentCounts } from '../counts';
import { onPress } from '../onPress';
import { reactionIcons } from '../reactionIcons';
import { type ReactionCount, ReactionParentType, useReactionCounts } from '../reactions';
import { openLikers } from '../reactors/openLikers';

/**
 * The second function closes at once, which resets isOpen in ReactorsLink and returns the focus to
 * the link.
 */
const ReactorsModal = onPress(
  async () => (await import('../reactors/ReactorsModal')).ReactorsModal,
  ({ onClose }) => onClose(),
);

interface CountsProps {
  post: PostModel;
  /** Close enough to the visible part of the page to ask for the numbers. */
  inView: boolean;
  isDetail?: boolean;
}

/** How many reactions and comments a post has; each number leads to what it counts. */
export function PostSocialCounts(props: CountsProps) {
  const { likesActive, commentsActive } = props.post;
  if (!likesActive && !commentsActive) return null;
  return (
    <CountsRow className="news-feed-post-social-counts">
      {likesActive && <ReactionsCount {...props} />}
      {likesActive && commentsActive && <Separator />}
      {commentsActive && <CommentsCount {...props} />}
    </CountsRow>
  );
}

/** On phones the two numbers stand at the ends of the row. */
function Separator() {
  if (App.isMobile) return <Space className="separator" />;
  return (
    <Bullet aria-hidden="true" data-testid="bullet-separator">
      •
    </Bullet>
  );
}

const REACTIONS = 'post.like.count.reactions';
const LIKES = 'post.like.count-only';
const COMMENTS = 'post.comments.count-only';
/**
 * Kept outside the component, so that the context gets the same object at each render and does not
 * make its consumers render again.
 */
const ORIGIN = { utm_medium: PostReferrerSource.POST };

function ReactionsCount({ post, inView }: CountsProps) {
  const { data } = useReactionCounts(post.id, ReactionParentType.POST, { enabled: inView });
  const counts = data?.data ?? [];
  // The answer holds one count for each kind: 3 of one and 2 of another give 5. Before there is an
  // answer the list is empty and the sum 0.
  const total = counts.reduce((sum, { count }) => sum + count, 0);
  // Out of view nothing is shown, even if the cache has a number already.
  if (!inView || total === 0) return null;
  // A total of 1 asks for the text 'post.like.count.reactions.single', or with likes for
  // 'post.like.count-only.single'; 2 and more use the key without the suffix.
  const suffix = total === 1 ? '.single' : '';
  return (
    <TrackingContext value={ORIGIN}>
      {FlagMgr.has('REACTIONS') ? (
        <ReactorsLink post={post} title={`${total} ${i18n.get(`${REACTIONS}${suffix}`)}`}>
          <ReactionsPreview counts={counts} />
          {total}
        </ReactorsLink>
      ) : (
        <LikersLink post={post}>
          {total} {i18n.get(`${LIKES}${suffix}`)}
        </LikersLink>
      )}
    </TrackingContext>
  );
}

interface LinkProps {
  post: PostModel;
  title?: string;
  children: ReactNode;
}

function ReactorsLink({ post, title, children }: LinkProps) {
  const link = useRef<HTMLAnchorElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const open = (event: LinkEvent) => {
    // Other events pass untouched, so the link behaves as usual for them.
    if (!takes(event)) return;
    if (App.isMobile) NavigationMgr.goTo(appendPathSegment(post.getLink(), 'reactions'));
    else setIsOpen(true);
  };
  // The modal takes the focus away from the row; without this, people at a keyboard would have to
  // find their place again.
  const close = () => {
    setIsOpen(false);
    link.current?.focus();
  };
  return (
    <>
      <PostLink
        ref={link}
        post={post}
        additionalPath="reactions"
        classes="likes reactions"
        title={title}
        onAction={open}
      >
        {children}
      </PostLink>
      {isOpen && <ReactorsModal postId={post.id} onClose={close} />}
    </>
  );
}

function LikersLink({ post, children }: LinkProps) {
  const open = (event: LinkEvent) => {
    if (!takes(event)) return;
    // Here the list is opened by a call and not rendered, so unlike ReactorsLink this component
    // needs no state.
    if (!App.isMobile) void openLikers('likes', post.id);
    else NavigationMgr.goTo(appendPathSegment(post.getLink(), 'likes'), { preventRoutedNavigation: true });
  };
  return (
    <PostLink post={post} additionalPath="likes" classes="likes" onAction={open}>
      <span className="likes">{children}</span>
    </PostLink>
  );
}

/** Whether the link is pressed; the browser and the card then leave it to us. */
function takes(event: LinkEvent): boolean {
  if (!FocusMgr.isTriggerEvent(event)) return false;
  event.preventDefault();
  event.stopPropagation();
  return true;
}

/** The kinds of reactions that there are, one over the edge of the next. */
function ReactionsPreview({ counts }: { counts: ReactionCount[] }) {
  return (
    <Preview>
      {counts.map(({ type }, index) => {
        const Icon = reactionIcons[type];
        // A kind without an icon is left out of the preview but still counts in the total beside
        // it.
        if (!Icon) return null;
        // The first icon lies on top: three kinds get the zIndex 3, 2 and 1. They bounce one after
        // the other, 3, 3.15 and 3.3 seconds after they appear. The key relies on each type being
        // there once.
        return (
          <Icon
            key={type}
            className={`reaction-${type.toLowerCase()}`}
            style={{ zIndex: counts.length - index, animationDelay: `${3 + 0.15 * index}s` }}
          />
        );
      })}
    </Preview>
  );
}

function CommentsCount({ post, inView, isDetail }: CountsProps) {
  const { push } = usePageRouter();
  // These options replace FRESH_COUNTS as a whole. Without its refetchOnMount, the setting of the
  // query client decides whether a count in the cache is fetched again.
  const { data } = useCommentCounts(post.id, CommentParentType.Post, { enabled: inView });
  const total = data?.total ?? 0;
  if (!inView || total === 0) return null;
  // Passed on only for the detail page. Elsewhere PostLink gets no handler and follows its own way
  // to the comments.
  const scrollDown = (event: LinkEvent) => {
    // Opened anew, the page would lose a comment that somebody has begun.
    if (takes(event)) push(appendPathSegment(post.getLink(), 'comments'));
  };
  return (
    <PostLink
      post={post}
      additionalPath="comments"
      classes="comments scroll-to-comments"
      onAction={isDetail ? scrollDown : undefined}
    >
      {total} {i18n.get(total === 1 ? `${COMMENTS}.single` : COMMENTS)}
    </PostLink>
  );
}

/**
 * The fixed height keeps the row's place while the numbers are still missing, so nothing below it
 * moves when they arrive.
 */
const CountsRow = styled.div`
  display: flex;
  align-items: center;
  height: 24px;
  color: ${colors.textGreyBase};
  font-size: 13px;
  line-height: 24px;
  white-space: nowrap;

  a {
    color: inherit;
    text-decoration: none;
  }

  a.reactions {
    display: inline-flex;
    align-items: center;
  }

  /* The signs of the reactions jump out of their row. */
  a:not(.reactions) {
    overflow: hidden;
    text-overflow: ellipsis;
    unicode-bidi: plaintext;
  }

  .mouse & a:hover {
    text-decoration: underline;
  }
`;

/**
 * Takes all the room that is left. If there are no reactions, it still pushes the comments to the
 * far end.
 */
const Space = styled.span`
  flex: 1;
`;

/**
 * A bullet needs a number on both sides. With no reactions it is the first child, with no comments
 * the last, and hides itself. This works only while the numbers and the bullet are direct children
 * of the row.
 */
const Bullet = styled.span`
  margin: 0 8px;

  &:first-child,
  &:last-child {
    display: none;
  }
`;

const Preview = styled.span`
  display: inline-flex;
  margin-inline-end: 4px;
  animation: reactions-in 200ms;

  svg {
    position: relative;
    animation: reaction-bounce 333ms ease-in-out;
  }

  svg + svg {
    margin-inline-start: -5px;
  }

  @keyframes reactions-in {
    from {
      opacity: 0;
    }
  }

  @keyframes reaction-bounce {
    50% {
      transform: translateY(-5px);
    }
  }

  @media (prefers-reduced-motion: reduce) {
    &,
    svg {
      animation: none;
    }
  }
`;
