/*
 * Shows one folder of the menu, whose id comes from the route. The record passes through
 * useMenuItem, which also seeds the queries of the children that are no folders, so opening one of
 * those can start from data already here. Until there is a record the page shows loading, then
 * either the not-found page or the list. Clicks on entries are kept from the page's container and
 * handed to routeMenuClick.
 */
import { useEffect } from 'react';
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { App } from '@/core/app';
import { cssUrl } from '@/core/ui/picture-elements';
import { colors } from '@/design/shared/theme/colors';
import { NotFoundPage } from '@/navigation/pages/NotFoundPage';
import { NothingHere } from '@/navigation/pages/NothingHere';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { PageHeader } from '@/navigation/pages/PageHeader';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { PageLoading } from '@/navigation/pages/PageLoadingContent';
import { NavigationItem } from '../desktop/NavigationItem';
import { routeMenuClick } from '../menu/clicks';
import { MenuItem, withoutDividers } from '../menu/MenuItem';
import { useMenuItem } from '../menu/menuQueries';

const PAGE_ID = 'menuPage';

/** A folder of the menu with what it holds. */
export function FolderPage() {
  const { identify } = usePageContext();
  const { id = '' } = useRouteParameters<'id'>();
  const { data, error, isPending, refetch } = useMenuItem(id);
  // False while the request is pending, so the page identifies itself before its content is there.
  const isMissing = !isPending && !data;
  useEffect(() => {
    // The page that stands for it has a class of its own.
    if (!isMissing) identify({ classes: [PAGE_ID], properties: { id: PAGE_ID } });
  }, [isMissing, identify]);
  // Menu queries do not go stale with time, so the event has to trigger the request. The effect
  // returns what AuthMgr.on returns, which ends the subscription on unmount or when refetch
  // changes.
  useEffect(() => AuthMgr.on('menuChanged', () => void refetch()), [refetch]);

  if (isPending) return <PageLoading />;
  // Decided by the data and not by the error: when a later refetch fails, the query keeps its old
  // record and the folder stays on screen.
  if (!data) return <NotFoundPage refresh={() => refetch()} error={error} />;
  const { title, image, description } = MenuItem.fromResponseItem(data);
  // The empty notice goes by what is left after this step, not by the raw children.
  const entries = withoutDividers(data.children?.data ?? []);
  return (
    <>
      <PageHeader title={title} />
      <PageContent data-testid={PAGE_ID}>
        <Column>
          {image && <Picture style={{ backgroundImage: cssUrl(image) }} />}
          {description && (
            <Description className="ma-list-descr">
              <bdi>{description}</bdi>
            </Description>
          )}
          {entries.length === 0 ? (
            <NothingHere />
          ) : (
            <Entries className="ma-list" role="menu" aria-label={title}>
              {entries.map((record) => (
                <FolderPageEntry key={record.id} item={MenuItem.fromResponseItem(record)} />
              ))}
            </Entries>
          )}
        </Column>
      </PageContent>
    </>
  );
}

function FolderPageEntry({ item }: { item: MenuItem }) {
  return (
    <li role="none">
      <NavigationItem
        item={item}
        leftIconSize={15}
        fullWidth
        marksAsRead
        bubbleAfterLabel
        onClick={(event) => {
          // The page's container would follow the link by its own rules.
          event.stopPropagation();
          routeMenuClick(event, { forceOverlay: App.isMobile });
        }}
      />
    </li>
  );
}

const Column = styled.div`
  max-width: 720px;
  margin-inline: auto;
`;

/**
 * The figure has no content, so the fixed height is what gives the background image its room.
 */
const Picture = styled.figure`
  height: 180px;
  margin: 0;
  background: center / cover;
`;

const Description = styled.p`
  margin: 0;
  padding: 16px 20px;
  color: ${colors.textSecondary};
  font-size: 16px;
  line-height: 24px;
`;

/**
 * The first child is as high as one line of text, 24px, so an icon stays level with the first line
 * when a title wraps. A title of one line makes a row of 14 + 24 + 14 = 52px. The text wrapper
 * needs its min-width of 0 to shrink below the width of its content.
 */
const Entries = styled.ul`
  li {
    padding-inline-start: 8px;
    border-bottom: 1px solid ${colors.hairline};
  }

  li:last-child {
    border-bottom: 0;
  }

  /* Long titles take several lines: there is no other place to read them. */
  .item {
    display: flex;
    padding-block: 14px;
    font-size: 16px;
    line-height: 24px;
    white-space: normal;
    overflow-wrap: anywhere;
  }

  .item > :first-child {
    display: inline-flex;
    flex: none;
    align-items: center;
    justify-content: center;
    height: 24px;
  }

  .text-wrapper {
    flex: 1;
    min-width: 0;
  }

  /* Titles stand below each other, also where some entries have no icon. */
  &:has(img, .we-icon:not(:empty)) .item > :first-child {
    width: 20px;
  }

  .unread-count {
    flex: none;
    align-self: center;
    height: 18px;
    line-height: 18px;
  }
`;
