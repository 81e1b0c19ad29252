/*
 * Draws the line beneath a comment: translating, liking and replying, followed by the date, the
 * post it belongs to, reports and approval. `CommentFooter` decides from the comment, the section
 * context and the client store which parts appear, and the small components below draw them.
 * Translating and liking send a request and then bring the shared comment data up to date, from
 * which the footer is drawn anew. Replying changes just the client store, which opens the form
 * next to the comment. Parts that follow others bring their own separator, so a part that renders
 * nothing leaves no stray bullet.
 */
import { type MouseEvent, useContext, useState } from 'react';
import { flushSync } from 'react-dom';
import { LinksStore } from '@/api/links';
import { clientStore, isReplyingToComment, setCommentRepliable, useClientStore } from '@/api/store';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { useToday } from '@/core/react/useToday';
import { PostReferrerMgr, PostReferrerSource } from '@/core/referrer';
import { limitStringLength, stripTags } from '@/core/text/html-text';
import { defaultOnError } from '@/core/ui/forms';
import { decodeHTML } from '@/core/util/html';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx, FlagIcon, LoadingSpinner, ThumbsUpIcon } from '@/design/system';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { keepComment, keepCommentTranslation, useComment } from '@/news/data/comments';
import { newsApi } from '@/news/data/NewsApi';
import { useNewsPost } from '@/news/data/posts';
import { PostLink } from '@/news/feed/PostLink';
import { PostModel } from '@/news/model/PostModel';
import type { CommentRecord } from '@/news/model/records';
import { reactionSigns } from '../reactionIcons';
import { openLikers } from '../reactors/openLikers';
import { CommentAuthorLink } from './CommentAuthor';
import type { CommentModel } from './CommentModel';
import { CommentSectionContext } from './CommentSectionContext';
import { useCommentAuthor } from './commentAuthor';
import { CommentStatus } from './commentStatus';

interface CommentProps {
  comment: CommentModel;
}

/** What can be done with a comment in passing, and what there is to know about it. */
export function CommentFooter({ comment, canTranslate }: CommentProps & { canTranslate: boolean }) {
  const { showPostLinks, withReplyAction } = useContext(CommentSectionContext);
  useToday();
  // Read from the store so that the reply button disappears as soon as the form for this comment
  // is open.
  const isReplying = useClientStore((state) => isReplyingToComment(state, comment.id));
  const { allowsTranslation, allowsRetranslation, creationDate } = comment;
  // Any one of these three states takes the likes away, even if the comment still allows them.
  const isWithdrawn = comment.isHiddenForModeration || comment.isRemoved || comment.isRemovedByAuthor;
  // The caller can rule translation out altogether; otherwise one of the two permissions is
  // enough.
  const hasTranslation = canTranslate && (allowsTranslation || allowsRetranslation);
  const hasLikes = comment.allowsLikes && !isWithdrawn;
  // The button is left out once the comment has replies or its reply form is open, and in sections
  // that do not offer replying.
  const hasReply = comment.allowsReplies && !comment.hasReplies && !isReplying && withReplyAction;
  // The classes mirror the conditions of the parts rendered below. A changed condition has to be
  // changed in both places, or the styles no longer match the content.
  const classes = cx(
    'comment-footer',
    hasTranslation && allowsTranslation && 'with-translating',
    hasTranslation && allowsRetranslation && 'with-retranslating',
    hasLikes && 'with-liking',
    hasReply && 'with-replying',
    creationDate && 'with-date',
    showPostLinks && 'with-parent',
  );
  return (
    <div className={classes} data-testid="comment-footer">
      {hasTranslation && <CommentTranslationButton comment={comment} />}
      {hasLikes && (
        <div className="comment-liking">
          <CommentLikeButton comment={comment} />
          <CommentLikeCount comment={comment} />
        </div>
      )}
      {hasReply && (
        <>
          <Separator />
          <div className="comment-replying">
            <CommentReplyButton comment={comment} />
          </div>
        </>
      )}
      {creationDate && (
        <>
          <Separator />
          <span className="published" data-testid="comment-creation-date">
            {creationDate}
          </span>
        </>
      )}
      {showPostLinks && <CommentParentPost comment={comment} />}
      <CommentReportsLabel comment={comment} />
      {comment.isApproved && <CommentApprovedLabel />}
    </div>
  );
}

const Separator = () => (
  <span className="bullet-separator" aria-hidden="true">
    •
  </span>
);

function CommentTranslationButton({ comment }: CommentProps) {
  const texts = useTexts();
  const [isBusy, setIsBusy] = useState(false);
  // Retranslating wins when both are allowed, so the button stands for exactly one action. The
  // same word picks the class names, the text key and the action that is performed.
  const action = comment.allowsRetranslation ? 'retranslate' : 'translate';
  const translate = async () => {
    // The button is marked `aria-busy` but not disabled, which keeps the keyboard focus on it;
    // this check is what stops a second request.
    if (isBusy) return;
    setIsBusy(true);
    try {
      // The action is performed on the record that is on display: the translation if there is one,
      // otherwise the comment itself.
      const shown = comment.translation ?? comment.raw;
      const answer = await LinksStore.performActionPromise<CommentRecord>(shown, action);
      // The answer means something different for each action. After `retranslate` it replaces the
      // stored comment and the kept translation is cleared with `null`. After `translate` the
      // comment stays as it is and the answer is kept as its translation.
      if (action === 'retranslate') keepComment(answer);
      keepCommentTranslation(comment.raw, action === 'translate' ? answer : null);
    } catch (error) {
      defaultOnError(error);
    }
    // Reached after success and failure alike, since the error has been handled above; the button
    // can then be pressed again.
    setIsBusy(false);
  };
  // The class name comes from the action by swapping the final "e": `translate` becomes
  // `comment-translating`, `retranslate` becomes `comment-retranslating`.
  return (
    <div className={`comment-${action.replace(/e$/, 'ing')}`}>
      <button
        type="button"
        className={`action-${action} clickable`}
        aria-busy={isBusy}
        data-testid="comment-translation-link"
        onClick={translate}
      >
        {isBusy ? <LoadingSpinner sizing="12px" /> : <IconGlyph char="W" />}
        {texts.get(`rendering.comments.actions.${action}`)}
      </button>
    </div>
  );
}

function CommentLikeButton({ comment }: CommentProps) {
  const texts = useTexts();
  const { refetch } = useComment(comment.id);
  const [isBusy, setIsBusy] = useState(false);
  // Sends the opposite of the state on display and then loads the comment again. Nothing is
  // changed in advance, so a failed request leaves the old state and count standing. The button
  // stays busy until the reload is done; otherwise a quick second press would still see the old
  // `isLiked` and send the same value again.
  const like = async () => {
    if (isBusy) return;
    setIsBusy(true);
    try {
      await newsApi.setCommentLiked(comment.id, !comment.isLiked);
      await refetch();
    } catch (error) {
      defaultOnError(error);
    }
    setIsBusy(false);
  };
  return (
    <button
      type="button"
      className={cx(comment.isLiked ? 'action-unlike' : 'action-like', isBusy && 'disabled', 'clickable')}
      aria-pressed={comment.isLiked}
      data-testid="comment-like-button"
      onClick={like}
    >
      {texts.get('rendering.comments.actions.liking.like')}
    </button>
  );
}

/** Leads to those who like the comment. */
function CommentLikeCount({ comment }: CommentProps) {
  const texts = useTexts();
  const { id, isLiked, likeCount, likesLink } = comment;
  // Nobody to show: the separator goes too, as it is part of this component.
  if (likeCount === 0) return null;
  // The link keeps a real `href`, so the browser's own ways of opening a link still have a target.
  // A plain press is taken over here and does not reach handlers further up.
  const open = (event: MouseEvent) => {
    event.preventDefault();
    event.stopPropagation();
    // Set before either way is taken, so that the source is known by the time the list opens.
    PostReferrerMgr.setPostReferrer(PostReferrerSource.COMMENT);
    if (App.isMobile) NavigationMgr.goTo(likesLink, { preventRoutedNavigation: true });
    else void openLikers('commentLikes', id);
  };
  return (
    <>
      <Separator />
      <a
        className="comment-like-count internal-link clickable"
        href={likesLink}
        aria-label={`${texts.get('userList.commentLikes.dialog.title')}: ${likeCount}`}
        data-testid="comment-like-count"
        onClick={open}
      >
        <CommentLikeIcon isLiked={isLiked} />
        <span className="count">{likeCount}</span>
      </a>
    </>
  );
}

function CommentLikeIcon({ isLiked }: { isLiked: boolean }) {
  const texts = useTexts();
  // Without the flag the icon is a character from the texts, under `icon.like.active` or
  // `icon.like`. With it, the reaction sign marks a like of one's own and the plain thumb the
  // rest.
  if (!FlagMgr.has('REACTIONS'))
    return <IconGlyph char={texts.get(`icon.like${isLiked ? '.active' : ''}`)} />;
  const Icon = isLiked ? reactionSigns.LIKE : ThumbsUpIcon;
  return <Icon width="1em" height="1em" />;
}

function CommentReplyButton({ comment }: CommentProps) {
  const texts = useTexts();
  const open = ({ currentTarget }: MouseEvent<HTMLElement>) => {
    // Looked up before the dispatch: opening the form removes this very button from the page, and
    // a detached element no longer finds its `.comment`.
    const item = currentTarget.closest('.comment');
    // Renders the form synchronously, so the text area exists when the next statement looks for
    // it. The form is expected in the element right after the comment; if it is not there, nothing
    // is focused.
    flushSync(() => clientStore.dispatch(setCommentRepliable(comment.id, true)));
    // At once: phones open their keyboard only for what a press itself does.
    item?.nextElementSibling?.querySelector('textarea')?.focus();
  };
  return (
    <button
      type="button"
      className="action-reply clickable"
      data-testid="comment-reply-button"
      onClick={open}
    >
      {texts.get('rendering.comments.actions.replying')}
    </button>
  );
}

const TITLE_LENGTH = 60;

/** Where the comment stands, for lists that mix the comments of many posts. */
function CommentParentPost({ comment }: CommentProps) {
  // While the post is not loaded, the whole part is missing, including its separator.
  const { data: record } = useNewsPost(comment.postId);
  if (!record) return null;
  const post = new PostModel(record);
  // The order matters. Tags are stripped while entities are still encoded, so an escaped
  // `&lt;b&gt;` in a title survives as text instead of being taken for a tag. Decoding comes last,
  // and React then renders the result as plain text.
  const fullTitle = stripTags(post.title, { cleanWhitespace: true });
  const title = decodeHTML(limitStringLength(fullTitle, TITLE_LENGTH));
  return (
    <>
      <Separator />
      <span className="parent-post">
        {comment.isReply && <CommentReplyNote comment={comment} />}
        <IconGlyph char="N" />
        <PostLink post={post} title={title}>
          {title}
        </PostLink>
      </span>
    </>
  );
}

/** Whom the comment answers. */
function CommentReplyNote({ comment }: CommentProps) {
  const texts = useTexts();
  const { data: parent } = useComment(comment.parentId);
  // Hooks have to run in each render, so this one is called before the check below, with an empty
  // id if the comment has no parent. The second argument tells it whether the parent has been
  // loaded.
  const { id, fullName } = useCommentAuthor(comment.parentId ?? '', Boolean(parent));
  if (!parent) return null;
  return (
    <span>
      <IconGlyph char="D" />
      {`\u00a0${texts.get('rendering.comments.reply-note')}\u00a0`}
      <CommentAuthorLink authorId={id} isForced={parent.authorID !== comment.authorId}>
        {fullName}
      </CommentAuthorLink>
      {':\u00a0'}
    </span>
  );
}

/** How often a comment was reported, for those who moderate; grey once somebody has decided. */
function CommentReportsLabel({ comment: { reportsCount, status } }: CommentProps) {
  const texts = useTexts();
  // Covers a missing count as well as zero.
  if (!reportsCount) return null;
  // Reports count as open while the comment is published or hidden for moderation. With any other
  // status, the count stays visible but loses the `open` class.
  const isOpen = status === CommentStatus.Published || status === CommentStatus.HiddenForModeration;
  return (
    <>
      <Separator />
      <span className={cx('comment-label reports', isOpen && 'open')} data-testid="reports-label">
        <span className="sr-only">{texts.get('rendering.comments.reports', reportsCount)}</span>
        <span aria-hidden="true">{reportsCount}</span>
        <FlagIcon aria-hidden="true" width="1em" height="1em" />
      </span>
    </>
  );
}

function CommentApprovedLabel() {
  const texts = useTexts();
  const label = (
    <span className="comment-label">
      <IconGlyph name="checkmark" />
      {texts.get('rendering.comments.status.approved')}
    </span>
  );
  // On mobile the label forms a block of its own and therefore needs no separator.
  if (App.isMobile) return <div className="comment-approved">{label}</div>;
  return (
    <>
      <Separator />
      {label}
    </>
  );
}
