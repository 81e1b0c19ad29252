/*
 * Shows the posts of one channel, starting at the offset in the route. The channel is loaded
 * first; once it is there, its posts are asked for ten at a time, and FeedTabPanel draws them and
 * handles refreshing. Without a channel the page shows a loading state, or NotFoundPage once the
 * request has ended.
 */
import { useEffect } from 'react';
import { i18n } from '@/core/i18n';
import { useCreatePostHeaderButtons } from '@/editor/entrances/createPostButtons';
import { PageHeader } from '@/frame/header/PageHeader';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoadingContent } from '@/navigation/pages/PageLoadingContent';
import { useInstallation } from '../data/installations';
import { useChannelPosts } from '../data/posts';
import type { ChannelRecord } from '../model/records';
import { FeedTabPanel } from './FeedTabPanel';

const POSTS_PER_PAGE = 10;

/** The posts of one channel, from an offset on: all of them, or those older than a dashboard shows. */
export function ChannelArchivePage() {
  const { id = '', type = 'posts', offset: start = '0' } = useRouteParameters<'id' | 'type' | 'offset'>();
  // The route gives text: "007" becomes 7, while text that is no number gives NaN and so 0, the
  // start of the channel.
  const offset = Number.parseInt(start, 10) || 0;
  const { data: channel, error, isPending, refetch } = useInstallation(id);
  const buttons = useCreatePostHeaderButtons({ id, type: 'channel' });
  usePageIdentity(id, channel);
  if (!channel && !isPending) return <NotFoundPage refresh={() => refetch()} error={error} />;

  const name = i18n.getContent(channel?.config?.localization)?.title ?? '';
  // Until the channel has come, the type in the route stands in for its content type.
  const title = offset === 0 ? name : `${i18n.get(`archive.title.${channel?.contentType || type}`)}: ${name}`;
  return (
    <>
      <PageHeader title={title} {...buttons} />
      {channel ? (
        <ChannelPostsFeed channel={channel} offset={offset} refreshChannel={refetch} />
      ) : (
        <PageLoadingContent />
      )}
    </>
  );
}

interface ChannelPostsFeedProps {
  channel: ChannelRecord;
  offset: number;
  refreshChannel: () => unknown;
}

/**
 * The posts query lives in a component of its own, so it does not run before there is a channel.
 * refreshOwner returns nothing, so a pull starts the channel's request and goes on to the posts
 * without waiting for it. Past offset 0 the marker is withheld, and reading older posts marks
 * nothing as read.
 */
function ChannelPostsFeed({ channel, offset, refreshChannel }: ChannelPostsFeedProps) {
  const query = useChannelPosts(channel.id, POSTS_PER_PAGE, offset);
  return (
    <FeedTabPanel
      query={query}
      refreshOwner={() => void refreshChannel()}
      type="posts"
      unreadMarker={offset === 0 ? channel.unreadMarker : null}
    />
  );
}

/**
 * Called above the page's early return, because hooks must run in the same order on each render.
 */
function usePageIdentity(id: string, channel?: ChannelRecord): void {
  const { identify } = usePageContext();
  useEffect(() => {
    identify({
      classes: ['new-feed', 'archive', channel && `archive-${channel.id}`],
      attributes: { 'data-installation-id': channel?.id, 'data-space-id': channel?.spaceID },
      properties: { id: 'archive', channelID: id, installationData: channel, channelData: channel },
    });
  }, [identify, id, channel]);
}
