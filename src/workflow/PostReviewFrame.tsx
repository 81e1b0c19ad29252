/*
 * Shows a post to those who decide about it, with a sidebar that the caller renders. The query
 * picks between post, loading and not-found page, while one refresh function serves the page
 * context, the return to the app and the pull gesture. Once there is a record, it is cut down to a
 * single language, and that same model feeds the header, the detail view and the sidebar, so all
 * three follow the language tabs.
 */
import type { UseQueryResult } from '@tanstack/react-query';
import { type ReactNode, useEffect, useImperativeHandle, useState } from 'react';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { i18n } from '@/core/i18n';
import { useAppLifecycle } from '@/core/react/useAppLifecycle';
import { Tabs } from '@/design/system';
import { usePageAdminButtons } from '@/editor/entrances/adminButtons';
import { PageHeader } from '@/frame/header/PageHeader';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { showPost } from '@/news/data/posts';
import { getPostTitle } from '@/news/detail/getPostTitle';
import { PostDetailView } from '@/news/detail/PostDetail';
import { PostModel } from '@/news/model/PostModel';
import type { PostRecord } from '@/news/model/records';
import './review.css';
import { useReviewLayout } from './useReviewLayout';

interface PostReviewFrameProps {
  query: Pick<UseQueryResult<PostRecord | null>, 'data' | 'isPending' | 'error'>;
  /** A stable function. */
  refresh: () => Promise<unknown>;
  /** What stands beside the post, in the chosen language. */
  children: (post: PostModel) => ReactNode;
}

/** A post as those see it who decide about it. Once it is there it stays, whatever a refresh brings. */
export function PostReviewFrame({ query, refresh, children }: PostReviewFrameProps) {
  const { refreshRef } = usePageContext();
  useReviewLayout();
  // The handle is rebuilt whenever refresh changes, which is why callers should pass a stable
  // function.
  useImperativeHandle(refreshRef, () => ({ refresh }), [refresh]);
  useAppLifecycle('resume', refresh);
  // Data is asked for before the error: a failed refetch keeps the last data in the query, so the
  // post stays on screen.
  if (query.data) return <ReviewedPost record={query.data} refresh={refresh} renderSidebar={children} />;
  // A reply of null ends here too, as a not-found page without an error.
  return query.isPending ? <PageLoading /> : <NotFoundPage refresh={refresh} error={query.error} />;
}

interface ReviewedPostProps {
  record: PostRecord;
  refresh: () => Promise<unknown>;
  renderSidebar: (post: PostModel) => ReactNode;
}

function ReviewedPost({ record, refresh, renderSidebar }: ReviewedPostProps) {
  const { id, channelID, contents = {} } = record;
  const { identify } = usePageContext();
  const buttons = usePageAdminButtons({ pluginId: 'post', installationId: channelID, postId: id });
  const [chosen, setChosen] = useState<string>();
  // React takes a function returned from here as the cleanup, run before the next record and on
  // unmount.
  useEffect(() => showPost(record), [record]);
  useEffect(() => {
    identify({ classes: ['feed-post-page', `post-${id}`], properties: { id: 'news', post: record } });
  }, [identify, id, record]);

  const locales = localesOf(contents);
  // The choice is tested against the record at each render. If 'fr' was chosen and a refresh
  // brings only 'de' and 'en', the first of these is shown. Without any contents the locale is
  // undefined.
  const locale = chosen && locales.includes(chosen) ? chosen : locales[0];
  const content = locale === undefined ? undefined : contents[locale];
  // Only the shown language goes into the model, so nothing that reads it can pick another one.
  // The record itself stays as it was.
  const post = new PostModel({ ...record, contents: locale && content ? { [locale]: content } : {} });
  const { contentType, title } = post;
  return (
    <>
      <PageHeader title={contentType ? getPostTitle({ ...record, contentType }, title) : ''} {...buttons} />
      <PageContent onPullToRefresh={refresh}>
        <Tabs.Root value={locale ?? ''} onValueChange={setChosen}>
          <Tabs.List className="review-languages">
            {locales.map((name) => (
              <Tabs.Trigger key={name} value={name}>
                {i18n.getLanguage(name)?.localizedName ?? name}
              </Tabs.Trigger>
            ))}
          </Tabs.List>
          <Tabs.Content value={locale ?? ''}>
            <PostDetailView post={post} />
          </Tabs.Content>
        </Tabs.Root>
        {renderSidebar(post)}
      </PageContent>
    </>
  );
}

/** That of the company first. */
function localesOf(contents: Record<string, unknown>): string[] {
  // With 'de' as default, en, de, fr becomes de, en, fr. A default that the post lacks leaves the
  // order of the keys alone.
  const first = AuthMgr.getBranchConfig()?.defaultLocale;
  const locales = Object.keys(contents);
  return first && locales.includes(first) ? [first, ...locales.filter((name) => name !== first)] : locales;
}
