/*
 * Loads a post by the id in the route and shows it with its header, its text and, where allowed,
 * its comments. PostPage reads the post through two hooks, and the record they yield drives the
 * admin buttons, the page's identity, the read mark and the tracking. One refresh function serves
 * the page context, resuming the app, pulling down and the error page. All hooks run before the
 * early returns, so they must cope with a record that is not there yet.
 */
import { useCallback, useEffect, useImperativeHandle, useRef } from 'react';
import { appQueryClient } from '@/api/query/client';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { i18n } from '@/core/i18n';
import { getSelectedLanguage } from '@/core/i18n/locale';
import { useAppLifecycle } from '@/core/react/useAppLifecycle';
import { PostReferrerMgr } from '@/core/referrer';
import { AnalyticsMgr, TrackingEvent } from '@/core/tracking';
import { usePageAdminButtons } from '@/editor/entrances/adminButtons';
import { PageHeader } from '@/frame/header/PageHeader';
import { commentQueryKeys } from '@/interactions/counts';
import { ReactionParentType, reactionQueryKeys } from '@/interactions/reactions';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { ContentBlockRegistry } from '@/pages/blocks/registry';
import { newsKey } from '../data/keys';
import { useNewsPost, useShownPost } from '../data/posts';
import { RepostPreview } from '../feed/NewsFeedItem';
import { useMarkPostAsRead } from '../feed/readMarks';
import type { PostRecord } from '../model/records';
import { fetchEnricher } from '../richtext/RichText';
import { getPostTitle } from './getPostTitle';
import { PostDetail } from './PostDetail';
import { PostDetailComments } from './PostDetailComments';
// Draws what stands for widgets on their way.
import '@/pages/legacy-widgets/widgets.css';

/** One post in full. */
export function PostDetailPage() {
  const { id = '', from } = useRouteParameters<'id' | 'from'>();
  // The key mounts a new PostPage for another id, so no state is carried over. The tracking flag
  // depends on this: going from post A to post B counts both.
  return <PostPage key={id} id={id} fromShorts={from === 'shorts'} />;
}

function PostPage({ id, fromShorts }: { id: string; fromShorts: boolean }) {
  const { data: fetched, error, refetch } = useNewsPost(id);
  const record = useShownPost(id, fetched);
  const { identify, refreshRef } = usePageContext();
  const buttons = usePageAdminButtons({ pluginId: 'post', installationId: record?.channelID, postId: id });
  // Needs all three: the app is not public, and the post has commenting both enabled and allowed.
  // Without a record this is false, so comments wait for the post.
  const hasComments = Boolean(!App.isPublic && record?.commentingEnabled && record.commentingAllowed);

  // The post is fetched first. The counts are then marked stale without waiting, while the two
  // comment lists are awaited in turn, so the returned promise ends with them.
  const refresh = useCallback(async () => {
    await refetch();
    // The numbers above the comments have answers of their own.
    const counts = [
      commentQueryKeys.counts(id, 'post'),
      reactionQueryKeys.counts(id, ReactionParentType.POST),
    ];
    for (const queryKey of counts) void appQueryClient.invalidateQueries({ queryKey });
    if (!hasComments) return;
    await appQueryClient.invalidateQueries({ queryKey: newsKey('POST_COMMENTS_LIST', id) });
    await appQueryClient.invalidateQueries({ queryKey: newsKey('SUB_COMMENTS_LIST', id) });
  }, [refetch, hasComments, id]);
  useImperativeHandle(refreshRef, () => ({ refresh }), [refresh]);
  useAppLifecycle('resume', refresh);

  // While the text is on its way: galleries and blocks that come later move it.
  useEffect(() => {
    // Only gains time, so a failure is dropped here and the page goes on without it.
    Promise.all([fetchEnricher(), ContentBlockRegistry.loadAhead()]).catch(() => {});
  }, []);
  // Runs again whenever the record changes. Before the post has arrived, the page is identified by
  // the general class and the id "news" alone.
  useEffect(() => {
    identify({
      classes: ['feed-post-page', record && `post-${record.id}`],
      properties: { id: 'news', ...(record && { post: record }) },
    });
  }, [identify, record]);
  useMarkPostAsRead(record?.channelID, record?.id);
  useShowTracking(record);

  // A post that is there stays, also while it cannot be loaded again.
  if (record?.deleted) return <DeletedPost />;
  // The order matters: a deleted post still has a record and must be caught first. An error counts
  // only without a record, and what is left is still loading.
  if (!record && error) return <NotFoundPage refresh={refresh} error={error} />;
  if (!record) return <PageLoading />;
  // Gives the id only with the flag on; otherwise the value is falsy, no preview is built and the
  // badges are not told of one.
  const repostId = FlagMgr.has('NEWS_REPOSTING') && record.repostId;
  return (
    <>
      <PageHeader title={getPostTitle(record)} {...buttons} />
      <PageContent onPullToRefresh={refresh}>
        <PostDetail
          data={record}
          repostPreview={repostId && <RepostPreview postId={repostId} />}
          fromShorts={fromShorts}
        />
        {hasComments && <PostDetailComments postId={id} />}
      </PageContent>
    </>
  );
}

/** Whoever has just deleted a post still stands on its page. */
function DeletedPost() {
  const texts = useTexts();
  return (
    <>
      <PageHeader title={texts.get('app.title')} />
      <PageContent>
        <FeedErrorDetail errorMessage={texts.get('post.deleted')} />
      </PageContent>
    </>
  );
}

/** Counts the post as shown, once for each page. */
function useShowTracking(record?: PostRecord): void {
  const { locationSearch } = usePageContext();
  const isTracked = useRef(false);
  useEffect(() => {
    // A refresh can bring a new record object and run this effect again; the ref then stops a
    // second count. It is set only once a record exists, so rendering while loading does not use
    // it up.
    if (!record || isTracked.current) return;
    isTracked.current = true;
    // The values derived from the address are spread last, so they replace fields of the same name
    // above, such as source.
    AnalyticsMgr.trackActivity(TrackingEvent.ShowArticle, {
      localizationId: i18n.getContentLocaleKey(record.contents),
      interfaceLanguage: getSelectedLanguage() || navigator.language,
      contentLanguage: i18n.getUserContentLocale(),
      article: record.id,
      channel: record.channelID,
      source: PostReferrerMgr.postReferrer,
      ...PostReferrerMgr.derivePostReferrerFromURLSearchParams(new URLSearchParams(locationSearch)),
    });
  }, [record, locationSearch]);
}
