/*
 * Lists the comments of one person page by page. The section registers itself with useLazyInView,
 * whose inView value is handed to the comments query, so nearness to the viewport steers the
 * loading. The pages are flattened into one list, and each item gets only an id. Two contexts
 * around the list tell the items how to behave here and where a visit came from.
 */
import { loadNextPage } from '@/api/query/loadNextPage';
import type { User } from '@/auth/session/types';
import { useTexts } from '@/core/adapters';
import { useLazyInView } from '@/core/react/useLazyInView';
import { PostReferrerSource } from '@/core/referrer';
import { passFocusOn } from '@/core/ui/passFocusOn';
import { name } from '@/core/ui/people';
import { decodeHTML } from '@/core/util/html';
import { flattenPages } from '@/core/util/lists';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { CommentItem } from '@/interactions/comments/CommentItem';
import { CommentSectionContext } from '@/interactions/comments/CommentSectionContext';
import { useUserComments } from '@/news/data/comments';
import { LoadMoreButton } from '@/news/feed/LoadMoreButton';
import { TrackingContext } from '@/news/TrackingContext';

/**
 * Serves both as the prefix of the text keys and as the id of the heading that aria-labelledby
 * points to, so a second section on the same page would repeat that id.
 */
const TEXTS = 'profile.comments';
/**
 * Both context values stand outside the component and keep their identity, so a new render of the
 * section does not by itself make the consumers of the contexts render again.
 */
const SETTINGS = { linkProfiles: false, showPostLinks: true, withReplyAction: false };
const ORIGIN = { utm_medium: PostReferrerSource.PROFILE };

/** What somebody has written below posts, loaded when the reader comes near. */
export function UserComments({ user, isMyself }: { user: User; isMyself: boolean }) {
  const texts = useTexts();
  const { inView, setRef } = useLazyInView();
  const query = useUserComments(user.id, inView);
  const { data, isLoading, isFetchingNextPage, hasNextPage } = query;
  // The message for an empty list requires a length of exactly 0. Before any data has arrived
  // there is no length to compare, so the message does not flash up while loading.
  const comments = flattenPages(data?.pages);
  return (
    <section ref={setRef} className="comments-section" aria-labelledby={TEXTS}>
      <h2 id={TEXTS}>{texts.get(TEXTS)}</h2>
      {isLoading && <LoaderComponent asRelative />}
      {comments?.length === 0 && (
        <p className="blank-slate">
          {isMyself
            ? texts.get(`${TEXTS}.blank-slate.myself`)
            : texts.get(`${TEXTS}.blank-slate`, decodeHTML(name(user)))}
        </p>
      )}
      <TrackingContext value={ORIGIN}>
        <CommentSectionContext value={SETTINGS}>
          <div className="comments-list" data-testid="comments-list">
            {comments?.map(({ id }) => (
              <CommentItem key={id} commentId={id} hideChildComments />
            ))}
          </div>
        </CommentSectionContext>
      </TrackingContext>
      {hasNextPage && (
        <LoadMoreButton
          ref={passFocusOn}
          label={texts.get('rendering.comments.load-older')}
          onClick={() => loadNextPage(query)}
        />
      )}
      {isFetchingNextPage && <LoaderComponent asRelative />}
    </section>
  );
}
