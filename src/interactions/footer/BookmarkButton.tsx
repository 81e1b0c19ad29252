/*
 * Shows whether a target is bookmarked and switches that on a press. The cached answer of the
 * lookup is the state: a record means bookmarked, null means not. The mutation creates or deletes,
 * then writes its result into that same entry, so the star changes once the request has succeeded,
 * and finally marks the list of bookmarks as outdated.
 */
import { useMutation } from '@tanstack/react-query';
import { appQueryClient } from '@/api/query/client';
import { i18n } from '@/core/i18n';
import {
  type BookmarkRecord,
  BookmarksApi,
  bookmarkQueryKeys,
  bookmarksListQueryKey,
  useIsBookmarked,
} from '../bookmarks';
import { tellFailure } from '../tellFailure';
import { ActionIcon } from './ActionIcon';
import { SocialButton } from './SocialButton';

interface BookmarkButtonProps {
  targetId: string;
  targetType: string;
  showLabel?: boolean;
  inView: boolean;
}

const bookmarksApi = new BookmarksApi();

export function BookmarkButton({ targetId, targetType, showLabel, inView }: BookmarkButtonProps) {
  const { data: bookmark, isLoading } = useIsBookmarked(targetId, targetType, inView);
  const queryKey = bookmarkQueryKeys.isBookmarked(targetId, targetType);
  const { mutate, isPending } = useMutation({
    networkMode: 'always',
    // An answer that is on its way would bring the former state back.
    onMutate: () => appQueryClient.cancelQueries({ queryKey }),
    mutationFn: async (): Promise<BookmarkRecord | null> => {
      if (!bookmark) return bookmarksApi.createBookmark(targetId, targetType);
      await bookmarksApi.deleteBookmark(bookmark.id);
      // It has to be null: setQueryData ignores undefined, and the star would stay filled.
      return null;
    },
    onSuccess: (changed) => appQueryClient.setQueryData(queryKey, changed),
    onError: tellFailure,
    // The promise is not returned, as the mutation would otherwise stay pending, and the button
    // disabled, until the list is loaded again.
    onSettled: () => void appQueryClient.invalidateQueries({ queryKey: bookmarksListQueryKey }),
  });
  const isWaiting = isPending || isLoading;

  return (
    <SocialButton
      className="action-bookmark"
      icon={<ActionIcon name={bookmark ? 'bookmarked' : 'bookmark'} />}
      label={i18n.get('post.bookmark.action')}
      showLabel={showLabel}
      aria-pressed={Boolean(bookmark)}
      loading={isWaiting}
      // It has its place from the start, or the other buttons would move. Unseen it waits, too, but nothing turns.
      disabled={isWaiting || !inView}
      onClick={() => mutate()}
    />
  );
}
