import { memo, type RefObject, useContext, useEffect, useMemo, useRef } from 'react';
import { loadNextPage } from '@/api/query/loadNextPage';
import { isReplyingToComment, useClientStore } from '@/api/store';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { READER_MOVES } from '@/core/ui/holdInView';
import { isInOtherDialog } from '@/core/ui/keepPlace';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { flattenPages } from '@/core/util/lists';
import { LongList } from '@/design/shared/LongList';
import { cx } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { usePageRouter } from '@/navigation/pages/PageHostRouter';
import {
  reloadThread,
  useComment,
  useCommentReplies,
  useCommentTranslation,
  type usePostComments,
} from '@/news/data/comments';
import { LoadMoreButton } from '@/news/feed/LoadMoreButton';
import type { CommentRecord } from '@/news/model/records';
import { CommentModel } from './CommentModel';
import { CommentSectionContext, commentSectionDefaults } from './CommentSectionContext';
import type { CommentParentType } from './CommentsApi';
import { CommentsLoader } from './CommentsLoader';
import { PostCommentComposer, ReplyComposer } from './composers';
import { SingleComment } from './SingleComment';
import { useLostDrafts } from './useLostDrafts';
import './comments.css';

// A comment holds a section, that of its answers, and a section holds comments: both stand here.

interface CommentItemProps {
  commentId: string;
  /** Shows the comment without its answers. */
  hideChildComments?: boolean;
}

/** One comment, and its answers below it. Its list is drawn anew with each page, and need not draw all others again. */
export const CommentItem = memo(({ commentId, hideChildComments }: CommentItemProps) => {
  const { data: record } = useComment(commentId);
  const isReplying = useClientStore((state) => isReplyingToComment(state, commentId));
  const translation = useCommentTranslation(record ?? { id: commentId });
  if (!record) return null;
  const comment = new CommentModel(record, translation);
  const hasReplies = !hideChildComments && !App.isPublic && (comment.hasReplies || isReplying);
  return (
    <>
      <SingleComment comment={comment} />
      {hasReplies && (
        <div className="comment-replies" data-parent-comment-id={commentId} data-testid="comment-replies">
          <CommentReplies comment={comment} allowEmpty={isReplying} />
        </div>
      )}
    </>
  );
});
CommentItem.displayName = 'CommentItem';

interface CommentRepliesProps {
  comment: CommentModel;
  allowEmpty: boolean;
}

function CommentReplies({ comment, allowEmpty }: CommentRepliesProps) {
  const { id, postId = '', replyCount } = comment;
  const replies = useCommentReplies(id, postId);
  const { data, refetch } = replies;
  const { focusTarget } = useContext(CommentSectionContext);
  const isTargetHere = useNamedComment(focusTarget)?.parentID === id;
  const knownCount = data?.pages.at(-1)?.total;
  const hasNewReplies = replyCount > 0 && knownCount !== undefined && knownCount !== replyCount;
  useEffect(() => {
    if (hasNewReplies) void refetch();
  }, [hasNewReplies, refetch]);
  return (
    <CommentSection
      data={replies}
      parentId={id}
      parentType="comment"
      sort="asc"
      showPostLinks={false}
      allowEmpty={allowEmpty}
      focusTarget={isTargetHere ? focusTarget : undefined}
    />
  );
}

type Thread = ReturnType<typeof usePostComments>;

const ENTRANCE = 450;
const REFRESHED_PAGES = 10;

interface CommentSectionProps {
  /** The platform sends the newest comments first. */
  data: Thread;
  parentId: string;
  parentType: CommentParentType;
  /** "asc" begins with the oldest comment. */
  sort?: 'asc' | 'desc';
  /** Offers the form also where nobody has written yet. */
  allowEmpty?: boolean;
  linkProfiles?: boolean;
  showPostLinks?: boolean;
  focusTarget?: string;
}

/** The comments of a post, or the answers to one of them, with the form for the next. */
export function CommentSection(props: CommentSectionProps) {
  const { data: query, parentId, parentType, sort = 'desc', allowEmpty, focusTarget } = props;
  const { linkProfiles = true, showPostLinks = false } = props;
  const approach = useApproach(focusTarget);
  const settings = useMemo(
    () => ({ ...commentSectionDefaults, linkProfiles, showPostLinks, focusTarget, approach }),
    [linkProfiles, showPostLinks, focusTarget, approach],
  );
  const section = useRef<HTMLDivElement>(null);
  useFocusTarget(section, query, focusTarget);

  const pages = query.data?.pages;
  const comments = useMemo(() => flattenPages(pages) ?? [], [pages]);
  useTargetLoaded(query, comments, focusTarget);
  const isReplies = parentType === 'comment';
  const form = `${isReplies ? 'reply' : 'creation'}_${parentId}`;
  const moved = useLostDrafts(comments, !query.hasNextPage, form);
  const isLoading = !pages && !isReplies;
  // What has been loaded stays when it cannot be loaded again, and with it what somebody is writing.
  if (isLoading && query.isError) return <FeedErrorDetail onReloadClick={() => query.refetch()} />;
  if (!isLoading && !allowEmpty && comments.length === 0) return null;

  const isAscending = sort === 'asc';
  const Composer = isReplies ? ReplyComposer : PostCommentComposer;
  const more = <LoadMoreComments key="more" query={query} isReplies={isReplies} isAscending={isAscending} />;
  const list = <CommentList key="list" comments={comments} isAscending={isAscending} />;
  // What was written stands there already. All pages of a long thread would be asked for, one after the other.
  const refresh = (comment: CommentRecord) =>
    pages && pages.length > REFRESHED_PAGES ? undefined : reloadThread(comment);
  const composer = (
    <Composer key={`${parentId} ${moved.count}`} {...{ parentId, refresh }} autoFocus={moved.isWriting} />
  );
  return (
    <CommentSectionContext value={settings}>
      <div
        ref={section}
        className={cx('comments-section', `sort-${sort}`)}
        tabIndex={-1}
        data-testid="comments-section"
      >
        {isLoading && <CommentsLoader focusTarget={focusTarget} />}
        {!isLoading && isAscending && [more, list, composer]}
        {!isLoading && !isAscending && [composer, list, more]}
      </div>
    </CommentSectionContext>
  );
}

/** Begins with each request to see what the address names. The answers to a comment are on the same way. */
function useApproach(focusTarget?: string): AbortSignal {
  const { key } = usePageRouter();
  const outer = useContext(CommentSectionContext).approach;
  // biome-ignore lint/correctness/useExhaustiveDependencies: each request has its own
  const approach = useMemo(() => new AbortController(), [focusTarget, key]);
  useEffect(() => {
    const end = new AbortController();
    for (const move of READER_MOVES) addEventListener(move, () => approach.abort(), { signal: end.signal });
    return () => end.abort();
  }, [approach]);
  return outer ?? approach.signal;
}

/** Brings what the address names to the reader, each time it is asked for. */
function useFocusTarget(
  section: RefObject<HTMLElement | null>,
  { refetch, data, isFetchedAfterMount }: Thread,
  focusTarget?: string,
): void {
  const { key } = usePageRouter();
  const isEmpty = useRef(true);
  const isNewlyShown = useRef(true);
  useEffect(() => {
    isEmpty.current = !data;
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: every entry of the page's history asks anew
  useEffect(() => {
    const isUpToDate = isNewlyShown.current && isFetchedAfterMount;
    isNewlyShown.current = false;
    if (!focusTarget) return;
    // Until the comments are there, their place is all there is to see.
    if (isEmpty.current) section.current?.scrollIntoView({ block: 'center' });
    // It may be newer than the list. A first load that is on its way is new enough.
    if (!isUpToDate) void refetch({ cancelRefetch: false });
    if (focusTarget === 'create') return;
    const timer = setTimeout(() => {
      if (section.current?.contains(document.activeElement) || isInOtherDialog(section.current)) return;
      const name = CSS.escape(focusTarget);
      const named = section.current?.querySelector<HTMLElement>(`[data-comment-id="${name}"]`);
      // A comment comes into view by itself. The way to an old one, which may never come, begins at the section.
      if (!named) section.current?.scrollIntoView();
      (named ?? section.current)?.focus({ preventScroll: true });
    }, ENTRANCE);
    return () => clearTimeout(timer);
  }, [focusTarget, key, refetch, section]);
}

/** The comment that the address names, unless it names the section or its form. */
const useNamedComment = (focusTarget = '') =>
  useComment(/^(stream|create)$/.test(focusTarget) ? '' : focusTarget).data;

/** So far back the comment of an old notification is looked for. */
const SEARCHED_PAGES = 20;

/** Loads older comments until the named one, or the one that it answers, is there. */
function useTargetLoaded(query: Thread, comments: CommentRecord[], focusTarget?: string): void {
  const named = useNamedComment(focusTarget);
  const { data, hasNextPage, isFetching, isFetchNextPageError, fetchNextPage } = query;
  const isLoaded = !named || comments.some(({ id }) => id === named.id || id === named.parentID);
  const canSearch = hasNextPage && !isFetching && !isFetchNextPageError;
  const isSearching = !isLoaded && canSearch && (data?.pages.length ?? 0) < SEARCHED_PAGES;
  useEffect(() => {
    if (isSearching) void fetchNextPage({ cancelRefetch: false });
  }, [isSearching, fetchNextPage]);
}

interface LoadMoreCommentsProps {
  query: Thread;
  isReplies: boolean;
  isAscending: boolean;
}

const TEXTS = 'rendering.comments';

function LoadMoreComments({ query, isReplies, isAscending }: LoadMoreCommentsProps) {
  const texts = useTexts();
  if (!query.hasNextPage) return null;
  const label = isAscending ? 'load-older' : 'load-more';
  return (
    <LoadMoreButton
      ref={passFocusOn}
      label={texts.get(isReplies ? `${TEXTS}.replies.${label}` : `${TEXTS}.${label}`)}
      testId="comment-load-more"
      onClick={() => loadNextPage(query)}
    />
  );
}

interface CommentListProps {
  /** The newest first. */
  comments: CommentRecord[];
  isAscending: boolean;
}

const COMMENT_HEIGHT = 130;

function CommentList({ comments, isAscending }: CommentListProps) {
  const { focusTarget } = useContext(CommentSectionContext);
  const named = useNamedComment(focusTarget);
  if (comments.length === 0) return null;
  const ordered = isAscending ? comments.toReversed() : comments;
  const keptId = named?.parentType === 'comment' ? named.parentID : named?.id;
  return (
    <div className="comments-list" data-testid="comments-list">
      <LongList entries={ordered} rowHeight={COMMENT_HEIGHT} keptId={keptId}>
        {({ id }) => <CommentItem commentId={id} />}
      </LongList>
    </div>
  );
}
