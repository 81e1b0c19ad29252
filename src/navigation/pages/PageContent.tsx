import { type ReactNode, useCallback, useState } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { reach } from '@/core/registry';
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
  /** Above everything else in the page. */
  tabs?: ReactNode;
  'data-testid'?: string;
  children?: ReactNode;
}

/** The body of a page, below its header. */
export function PageContent(props: Props) {
  const { className, dir, scrollerClassName, scrolling, tabletHasStaticPadding, setScrollerRef } = props;
  const { onPullToRefresh, tabs, 'data-testid': testId = 'page-content', children } = props;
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
        {tabs}
        <PublicLoginHint />
        {children}
      </div>
    </div>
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
