/*
 * Lists the top entries of the mobile menu and lets those with channels unfold. The list has a
 * query of its own that starts from the root menu already fetched and then polls, faster for a
 * while after a tap. Each row draws its channels with the same component, and a tap on a channel
 * runs the handler of its parent too. Marking something as read asks for the list again, which
 * brings the new counts.
 */
import { queryOptions, useQuery, useQueryClient } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import styled from 'styled-components';
import { appQueryClient } from '@/api/query/client';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { countOf, UnreadsMgr } from '@/auth/unreads';
import { useTexts } from '@/core/adapters';
import { i18n } from '@/core/i18n';
import { ImageUtils } from '@/core/images';
import { Logger } from '@/core/logger';
import { sanitizeURL } from '@/core/ui/links';
import { plainText } from '@/core/util/html';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { colors } from '@/design/shared/theme/colors';
import { CaretDownIcon, cx } from '@/design/system';
import { FeedErrorDetail } from '@/navigation/pages/FeedErrorDetail';
import { MenuApi } from '../menu/MenuApi';
import { type MenuNodeRecord, withoutDividers } from '../menu/MenuItem';
import { rootMenuQuery } from '../menu/menuQueries';
import { withUnreadText } from '../menu/unread';
import { hasChannelList } from './channels';
import { FontIcon } from './FontIcon';

/**
 * This key does not begin with "menu", so the query defaults set for the other menu queries, such
 * as the endless stale time, do not reach it.
 */
const MENU_ITEMS_KEY = ['menu-items'];
const REFETCH_INTERVAL = 30_000;
/** After a tap the counts are about to change. */
const FAST_INTERVAL = 6000;
const FAST_DURATION = 30_000;

const api = new MenuApi();

/**
 * Once rows are cached, the second argument is true and a failure stays silent; the initial data
 * count as cached rows. Their date of 0 marks them as long outdated, so that they bridge the first
 * request instead of replacing it. If the root menu is not cached, the query begins without data.
 */
const menuItemsQuery = queryOptions({
  queryKey: MENU_ITEMS_KEY,
  // While there are rows to show, a lost request is no news.
  queryFn: ({ signal, client }) =>
    api.getRootMenuItem(signal, client.getQueryData(MENU_ITEMS_KEY) !== undefined),
  // The frame has fetched it at the start.
  initialData: () => appQueryClient.getQueryData(rootMenuQuery.queryKey),
  initialDataUpdatedAt: 0,
});

/**
 * Used for the rows in the style sheet and for the height of an unfolded list, which must agree or
 * channels get cut off. The height is a number because the transition cannot run towards auto.
 */
const ITEM_HEIGHT = 44;

/** The entries of the menu, with the channels of its news pages. */
export function MobileMenuList() {
  const texts = useTexts();
  const [refetchInterval, setRefetchInterval] = useState(REFETCH_INTERVAL);
  const { data, error, isFetching, refetch } = useQuery({ ...menuItemsQuery, refetchInterval });
  useEffect(() => {
    if (error) Logger.error(error);
  }, [error]);
  // Ends the fast phase after 30 seconds, which at 6 seconds each leaves room for about five
  // requests. Another tap in that time sets the same value, so the effect does not run again and
  // the phase is not prolonged.
  useEffect(() => {
    if (refetchInterval === REFETCH_INTERVAL) return;
    const timer = setTimeout(() => setRefetchInterval(REFETCH_INTERVAL), FAST_DURATION);
    return () => clearTimeout(timer);
  }, [refetchInterval]);

  // An error counts only while there is nothing to show; with data, a failed poll is logged and
  // the rows stay.
  if (!data) return isFetching ? <LoaderComponent /> : <FeedErrorDetail onReloadClick={() => refetch()} />;
  const records = withoutDividers(data.children?.data ?? []);
  // This comes before the about entry is added, so an empty menu draws nothing, not even that
  // entry.
  if (records.length === 0) return null;
  // Has the shape of a fetched record so that the same row component can draw it. It has no unread
  // marker, so a tap on it only speeds up the polling.
  const about: MenuNodeRecord = {
    id: 'about',
    config: { icon: 'i', localization: { en_US: { title: texts.get('menu.about') } } },
    target: { url: '/about' },
  };
  return (
    <StyledList aria-label={texts.get('menu.title')}>
      <ul>
        {(AuthMgr.hasUser() ? records : [...records, about]).map((record) => (
          <MobileMenuListItem
            key={record.id}
            menuItem={record}
            onItemClick={() => setRefetchInterval(FAST_INTERVAL)}
          />
        ))}
      </ul>
    </StyledList>
  );
}

interface MobileMenuListItemProps {
  menuItem: MenuNodeRecord;
  isChildItem?: boolean;
  /**
   * For a top entry this starts the fast polling; for a channel it is the read function of the
   * parent entry.
   */
  onItemClick: () => void;
}

function MobileMenuListItem({ menuItem, isChildItem = false, onItemClick }: MobileMenuListItemProps) {
  const { id, config, target, pluginID, unreadMarker } = menuItem;
  const [isExpanded, setIsExpanded] = useState(false);
  const client = useQueryClient();
  const texts = useTexts();
  const title = getMobileMenuItemTitle(config);
  const channels = hasChannelList(menuItem) ? (menuItem.children?.data ?? []) : [];
  // Governs only what is displayed. A marker with the number 0 shows no count, yet a tap still
  // marks it as read if it has a ref.
  const unread = (unreadMarker?.number ?? 0) > 0 ? unreadMarker : null;
  const opensOutside = pluginID === 'link' && target?.mobile?.enforceNewWindow;

  // The click goes on to the page's container, which follows the link.
  const read = () => {
    // Comes before the check, so that entries without a marker speed up the polling too. From a
    // channel this call first marks the parent, then the lines below mark the channel itself.
    onItemClick();
    if (!unreadMarker?.ref) return;
    UnreadsMgr.markAsRead(unreadMarker);
    void client.refetchQueries({ queryKey: MENU_ITEMS_KEY });
  };
  return (
    <li className={cx(!isChildItem && 'menu-list-item')} data-menu-item-id={id}>
      <div className="row">
        {!isChildItem && <MobileMenuItemIcon itemConfig={config} />}
        <a
          href={target?.url ? sanitizeURL(target.url) : undefined}
          className={cx(isChildItem && 'menu-list-child-item__link', opensOutside && 'default-link-handling')}
          aria-label={unread ? withUnreadText(title, unread) : title}
          onClick={read}
        >
          <span className="title" dir="auto">
            {title}
          </span>
          {unread && <span className="count"> {countOf(unread)}</span>}
        </a>
        {channels.length > 0 && (
          <button
            type="button"
            data-testid="caretdown-button"
            aria-expanded={isExpanded}
            aria-label={texts.get('show.menu.button.aria-label', title)}
            onClick={(event) => {
              // The button stands beside the link, so unfolding never marks as read; this also
              // keeps the click from the page's container.
              event.stopPropagation();
              setIsExpanded(!isExpanded);
            }}
          >
            <CaretDownIcon />
          </button>
        )}
      </div>
      {channels.length > 0 && (
        <ul
          className="menu-list-child-item"
          style={{ height: isExpanded ? channels.length * ITEM_HEIGHT : 0 }}
          inert={!isExpanded}
        >
          {channels.map((channel) => (
            <MobileMenuListItem key={channel.id} menuItem={channel} isChildItem onItemClick={read} />
          ))}
        </ul>
      )}
    </li>
  );
}

export function getMobileMenuItemTitle(config: MenuNodeRecord['config']): string {
  return plainText(i18n.getContent(config?.localization)?.title);
}

const ICON_SIZE = 18;

/**
 * The logo wins over the font icon. With neither, FontIcon returns null and the link becomes the
 * first child of its row, which the style sheet relies on for its indent. Width and height on the
 * image hold it at 18px even if a larger file is delivered for dense screens.
 */
function MobileMenuItemIcon({ itemConfig }: { itemConfig: MenuNodeRecord['config'] }) {
  const logo = itemConfig?.logoDark?.original?.url;
  if (!logo) return <FontIcon char={itemConfig?.icon} />;
  const box = { width: ICON_SIZE, height: ICON_SIZE, cMode: 'limit', adjustToRetina: true } as const;
  return <img src={ImageUtils.resizeImage(logo, box)} width={ICON_SIZE} height={ICON_SIZE} alt="" />;
}

/**
 * A row without an icon is indented by 18 + 16 = 34px, the width of an icon plus the link's own
 * padding, but only in a list where some row has one. Lists of channels have no icons and keep
 * their own indent. A folded list is hidden by its height of 0 together with the hidden overflow.
 * In the count 1lh is 20px, so a single digit gets a round badge.
 */
const StyledList = styled.nav`
  padding: 8px 16px 24px;

  ul {
    margin: 0;
    padding: 0;
    list-style: none;
  }

  .menu-list-item {
    margin-top: 8px;
    overflow: hidden;
    border-radius: 8px;
    background: ${colors.backgroundPrimary};

    > .row {
      padding-inline-start: 16px;
    }
  }

  .row {
    display: flex;
    align-items: center;
    height: ${ITEM_HEIGHT}px;

    > :is(.we-icon, img) {
      flex: none;
      min-width: ${ICON_SIZE}px;
      color: ${colors.textSecondary};
      font-size: ${ICON_SIZE}px;
    }
  }

  /* Titles stand below each other, also where some entries have no icon. */
  ul:has(> li > .row > :is(.we-icon, img)) > li > .row > a:first-child {
    padding-inline-start: ${ICON_SIZE + 16}px;
  }

  a {
    display: flex;
    flex: 1;
    gap: 8px;
    align-items: center;
    justify-content: space-between;
    min-width: 0;
    height: 100%;
    padding: 0 16px;
    color: ${colors.textPrimary};
    font-size: 16px;
    text-decoration: none;
  }

  .title {
    overflow: hidden;
    text-align: var(--app-side);
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  .count {
    flex: none;
    box-sizing: border-box;
    min-width: 1lh;
    padding: 0 6px;
    border-radius: 1lh;
    background: ${colors.red};
    color: ${colors.textLight};
    font-weight: 600;
    font-size: 12px;
    line-height: calc(20 / 12);
    text-align: center;
    direction: ltr;
  }

  button {
    flex: none;
    width: 48px;
    height: 100%;
    border: 0;
    background: none;
    color: ${colors.textSecondary};
    font-size: 24px;
    line-height: 0;

    svg {
      transition: rotate 0.2s;
    }

    &[aria-expanded='true'] svg {
      rotate: 180deg;
    }
  }

  .menu-list-child-item {
    overflow: hidden;
    padding-inline-start: 40px;
    transition: height 0.2s;
  }

  .menu-list-child-item__link::before {
    flex: none;
    width: 4px;
    height: 4px;
    border-radius: 50%;
    background: ${colors.grey};
    content: '';
  }

  .menu-list-child-item__link .title {
    flex: 1;
  }

  @media (prefers-reduced-motion: reduce) {
    .menu-list-child-item,
    button svg {
      transition: none;
    }
  }
`;
