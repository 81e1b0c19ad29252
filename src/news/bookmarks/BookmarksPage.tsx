/*
 * Shows the reader's bookmarked posts below a page header, with a spinner while they load and an
 * error with a retry button when loading fails. The query result is the one source of the rows:
 * its pages go to `BookmarkRows`, which hands them to a `ContentListRenderer` that writes to the
 * DOM outside React. Pulling, the retry button and the page's own `refresh` all end in the same
 * `refetch`, and changed pages then come back down the same way.
 */
import { useEffect, useImperativeHandle, useLayoutEffect, useRef } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { isInterfaceRtl } from '@/core/i18n';
import { EndOfList } from '@/design/shared/EndOfList';
import { LoadingSpinner } from '@/design/system';
import { PageHeader } from '@/frame/header/PageHeader';
import { useBookmarksList } from '@/interactions/bookmarks';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { ContentListRenderer } from './ContentListRenderer';

/** The posts that the reader has bookmarked. */
export function BookmarksPage() {
  const texts = useTexts();
  const title = texts.get('bookmarks.title');
  const query = useBookmarksList();
  const { data, isLoading, isLoadingError, refetch } = query;
  const { identify, refreshRef } = usePageContext();
  useEffect(() => {
    identify({
      classes: ['bookmarks', isInterfaceRtl() && 'content-direction-rtl'],
      properties: { id: 'bookmarks' },
    });
  }, [identify]);
  useImperativeHandle(refreshRef, () => ({ refresh: () => refetch() }), [refetch]);

  return (
    <>
      <PageHeader title={title} />
      <PageContent data-testid="bookmarks" onPullToRefresh={refetch}>
        {isLoading && (
          <Loading>
            <LoadingSpinner sizing="24px" a11yDescription={title} />
          </Loading>
        )}
        {isLoadingError && <FeedErrorDetail onReloadClick={() => refetch()} />}
        <div className="ma-list content-list type-posts">
          <BookmarkRows pages={data?.pages} blankslate={texts.get('bookmarks.blankslate')} />
        </div>
        <EndOfList query={query} testId="end-of-page-observer" />
      </PageContent>
    </>
  );
}

interface BookmarkRowsProps {
  pages?: NonNullable<ReturnType<typeof useBookmarksList>['data']>['pages'];
  blankslate: string;
}

/** The rows are built by hand: those of a further page below the others, all of them anew when others have changed. */
function BookmarkRows({ pages, blankslate }: BookmarkRowsProps) {
  const container = useRef<HTMLDivElement>(null);
  const renderer = useRef<ContentListRenderer>(null);
  const drawn = useRef<BookmarkRowsProps['pages']>([]);

  useLayoutEffect(() => {
    // Before the first reply there are no pages and nothing is drawn, so the text of an empty list
    // does not show during loading.
    if (!container.current || !pages) return;
    renderer.current ??= new ContentListRenderer({
      type: 'posts',
      parent: container.current,
      autoInsertIntoDOM: false,
      showCategoryHeadline: false,
      useSynchronousRendering: true,
      blankslate,
    });
    const { wrapper } = renderer.current;
    // With `autoInsertIntoDOM` off, the renderer leaves its `ul` to its owner. It is moved into
    // the div that React keeps, and the renderer's outer `list` element stays out of the document.
    if (wrapper && wrapper.parentElement !== container.current) container.current.append(wrapper);
    const known = drawn.current ?? [];
    // Pages are compared by identity. With [A, B] drawn, [A, B, C] adds the rows of C alone, while
    // a new A or a shorter list draws everything again.
    const isFurther = known.length > 0 && known.every((page, index) => page === pages[index]);
    drawn.current = pages;
    const total = pages[0]?.total ?? 0;
    const render = (added: typeof pages) =>
      renderer.current?.render({ data: added.flatMap(({ data = [] }) => data), total });
    if (isFurther) {
      render(pages.slice(known.length));
      return;
    }
    // Whoever stands on a post with the keyboard goes on there.
    const focused = document.activeElement?.closest<HTMLElement>('[data-post-id]')?.dataset.postId;
    // The focused post is read before this, because removing its row would drop the focus. Without
    // emptying, the renderer would skip ids that it already holds and keep their old rows.
    renderer.current.empty();
    render(pages);
    // Works only because the rows are drawn synchronously and already stand here. If the post is
    // gone or has no link, the focus is left alone.
    if (focused) wrapper?.querySelector<HTMLElement>(`[data-post-id="${CSS.escape(focused)}"] a`)?.focus();
  }, [pages, blankslate]);

  useEffect(
    () => () => {
      // `drawn` is cleared together with the renderer, or the next one would take the old pages
      // for drawn and leave their rows out.
      renderer.current?.dispose();
      renderer.current = null;
      drawn.current = [];
    },
    [],
  );
  // React gets no children for this div, so its updates do not touch the rows added by hand.
  return <div ref={container} />;
}

const Loading = styled.div`
  display: flex;
  align-items: center;
  justify-content: center;
  min-height: 80px;
`;
