/*
 * Shows the reactions, comments and shares of a post, each with an icon and a count.
 * PostEngagement reads from the post which actions are active, loads counts just for those, and
 * brings them into one list of items. EngagementItem then settles on one of four looks: loading,
 * disabled, failed or the figure. Nothing is shown until the post is loaded, because no action
 * counts as active before.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import type { ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { FlagMgr } from '@/core/flags';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { cx, ThumbsUpIcon } from '@/design/system';
import { useCommentCounts } from '@/interactions/counts';
import { useReactionCounts } from '@/interactions/reactions';
import type { PostRecord } from '@/news/model/records';
import { formatFigure, isActive } from './figures';
import { usePostStats } from './queries';
import { StatisticsSection } from './StatisticsSection';

type EngagementType = 'likes' | 'comments' | 'shares' | 'reactions';

/**
 * The Record type makes the compiler ask for an icon whenever a type is added.
 */
const ICONS: Record<EngagementType, ReactNode> = {
  reactions: <ThumbsUpIcon strokeWidth={1.5} data-testid="thumbs-up-icon" />,
  likes: <IconGlyph name="happiness" />,
  comments: <IconGlyph name="commentBubble" />,
  shares: <IconGlyph name="shareAndroid" />,
};

interface Item {
  type: EngagementType;
  isOn: boolean;
  /**
   * Narrowed to the two fields that are read, so queries with different kinds of data fit into one
   * list.
   */
  query: Pick<UseQueryResult, 'isFetching' | 'data'>;
  amount: number;
}

/** What readers have done with the post. */
export function PostEngagement({ post, postId }: { post: UseQueryResult<PostRecord>; postId: string }) {
  const liking = isActive(post.data, 'liking');
  const commenting = isActive(post.data, 'commenting');
  const sharing = isActive(post.data, 'sharing');
  const reactions = useReactionCounts(postId, 'post', { enabled: liking });
  const comments = useCommentCounts(postId, 'post', { enabled: commenting });
  // Uses the same key as the reach ring, so the two share one reply. Switching it off here does
  // not stop the ring from loading it.
  const stats = usePostStats(postId, sharing);
  // If at least one action is active, the inactive ones can still appear dimmed.
  if (!liking && !commenting && !sharing) return null;

  // The flag changes only the name and icon of the first entry; the amount is the sum over all
  // kinds of reaction either way, so counts of 3 and 2 give 5.
  const items: Item[] = [
    {
      type: FlagMgr.has('REACTIONS') ? 'reactions' : 'likes',
      isOn: liking,
      query: reactions,
      amount: reactions.data?.data.reduce((sum, { count }) => sum + count, 0) ?? 0,
    },
    { type: 'comments', isOn: commenting, query: comments, amount: comments.data?.total ?? 0 },
    { type: 'shares', isOn: sharing, query: stats, amount: stats.data?.shares ?? 0 },
  ];
  // True only with all three active. Inactive sharing is filtered out below, whereas inactive
  // likes and comments stay in the list as disabled.
  const isFull = liking && commenting && sharing;
  return (
    <StatisticsSection
      queries={[post]}
      isQuiet
      className="post-statistics-engagement-block"
      data-testid="post-statistics-engagement-block"
    >
      <ul className={cx('post-statistics-engagement-content', isFull && 'wrap')}>
        {items
          .filter(({ type, isOn }) => isOn || type !== 'shares')
          .map((item) => (
            <EngagementItem key={item.type} {...item} />
          ))}
      </ul>
    </StatisticsSection>
  );
}

function EngagementItem({ type, isOn, query, amount }: Item) {
  const texts = useTexts();
  // True during a refresh as well, so the loader replaces an older figure until the reply is
  // there.
  if (isOn && query.isFetching) {
    return (
      <li className="post-statistics-late">
        <LoaderComponent asRelative className="post-statistics-loader" />
      </li>
    );
  }
  // Becomes 'disabled', 'failed' or false. Having no data after fetching means failure; a failed
  // refresh keeps the earlier data, so the older figure is shown again.
  const state = isOn ? query.data === undefined && 'failed' : 'disabled';
  if (state) {
    return (
      <li className="post-statistics-dimmed" data-testid={`${type}-${state}`}>
        <EngagementIcon type={type} />
        <p>{texts.get(`editor.toolbar.post-statistics.${state}.${type}`)}</p>
      </li>
    );
  }
  // The singular text is for exactly 1; an amount of 0 takes the plural.
  return (
    <li className={`post-statistics-engagement-${type}`} data-testid="post-statistics-engagement-item">
      <EngagementIcon type={type} />
      <p {...{ [`data-engagement-${type}-value`]: amount }}>
        <b>{formatFigure(amount)}</b>{' '}
        {texts.get(`editor.toolbar.post-statistics.${type}${amount === 1 ? '.single' : ''}`)}
      </p>
    </li>
  );
}

const EngagementIcon = ({ type }: { type: EngagementType }) => (
  <span
    aria-hidden="true"
    className="post-statistics-engagement-icon"
    data-testid={`post-statistics-engagement-${type}-icon`}
  >
    {ICONS[type]}
  </span>
);
