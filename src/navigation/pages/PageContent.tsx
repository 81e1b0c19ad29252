import { type ReactNode, useCallback, useContext, useState } from 'react';
import { flushSync } from 'react-dom';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { reach } from '@/core/registry';
import { type FeedType, FeedTypeContext } from '@/design/shared/hooks';
import { LoginHintButton } from '@/design/shared/LoginHintButton';
import { PullToRefresh } from '@/design/shared/PullToRefresh';
import { cx } from '@/design/system';
import { handlePageContentClick } from './contentLinks';
import { Markup } from './Markup';

interface Props {
  className?: string;
  dir?: 'ltr' | 'rtl';
  scrollerClassName?: string;
  /** Off for pages that scroll by themselves. */
  scrolling?: boolean;
  tabletHasStaticPadding?: boolean;
  setScrollerRef?: (container: HTMLElement | null) => void;
  onPullToRefresh?: () => Promise<unknown>;
  showFeedTypeSwitch?: boolean;
  'data-testid'?: string;
  children?: ReactNode;
}

/** The body of a page, below its header. */
export function PageContent(props: Props) {
  const { className, dir, scrollerClassName, scrolling, tabletHasStaticPadding, setScrollerRef } = props;
  const { onPullToRefresh, showFeedTypeSwitch, 'data-testid': testId = 'page-content', children } = props;
  const [container, setContainer] = useState<HTMLElement | null>(null);
  const attach = useCallback(
    (element: HTMLElement | null) => {
      setContainer(element);
      setScrollerRef?.(element);
    },
    [setScrollerRef],
  );
  const classes = cx(
    'page-content',
    className,
    scrolling !== false && 'scrolling',
    tabletHasStaticPadding && 'withStaticPadding',
  );
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the links inside are what is clicked
    // biome-ignore lint/a11y/useKeyWithClickEvents: links turn their keys into clicks
    <div ref={attach} className={classes} dir={dir} data-testid={testId} onClick={handlePageContentClick}>
      <div className={cx('scroller', scrollerClassName)} data-testid="scroller">
        {onPullToRefresh && <PullToRefresh onLoad={onPullToRefresh} parent={container ?? undefined} />}
        {showFeedTypeSwitch && <FeedTypeTabs />}
        <PublicLoginHint />
        {children}
      </div>
    </div>
  );
}

const FEED_TYPES = ['dashboard', 'posts'] as const;

/** Switches a news page between its two feeds. */
export function FeedTypeTabs() {
  const { feedType, setFeedType } = useContext(FeedTypeContext);
  const texts = useTexts();
  if (!feedType) return null;
  const change = (type: FeedType, pressed: HTMLElement) => {
    const page = pressed.closest('.page');
    flushSync(() => setFeedType(type));
    // The other feed comes with tabs of its own.
    page?.querySelector<HTMLElement>(`[role="tab"][aria-controls="${type}"]`)?.focus({ preventScroll: true });
  };
  return (
    <TabList role="tablist" aria-label={texts.get('menu.news')}>
      {FEED_TYPES.map((type) => (
        <Tab
          key={type}
          type="button"
          role="tab"
          aria-selected={type === feedType}
          aria-controls={type}
          onClick={({ currentTarget }) => change(type, currentTarget)}
        >
          {texts.get(`feed.type.${type}`)}
        </Tab>
      ))}
    </TabList>
  );
}

/**
 * Invites readers of the public area on phones, where no header offers the sign-in. Whoever reads the terms that they
 * are asked about as the app starts is signed in already, and after a failed start nobody can sign in.
 */
export function PublicLoginHint() {
  const texts = useTexts();
  const isKnown = reach('we.authMgr').hasUser();
  if (!App.isMobile || !App.isPublic || isKnown || App.isHalted) return null;
  return (
    <div className="public-login-hint">
      <Markup className="description" text={texts.get('feed.public.login', texts.get('app.title'))} />
      <LoginHintButton text={texts.get('feed.public.login.button')} />
    </div>
  );
}

const TabList = styled.div`
  display: flex;
  width: 100%;
`;

const Tab = styled.button`
  flex: 1;
  min-height: 44px;
  border: 0;
  background: ${({ theme }) => theme.colors.backgroundBase};
  color: ${({ theme }) => theme.colors.textTertiary};
  font: inherit;
  cursor: pointer;

  &[aria-selected='true'] {
    background: ${({ theme }) => theme.colors.textTertiary};
    color: ${({ theme }) => theme.colors.backgroundBase};
  }

  /* The scroller cuts off what reaches beyond it. */
  &:focus-visible {
    outline-offset: -2px;
  }
`;
