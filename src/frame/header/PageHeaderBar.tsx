import { Children, type ReactNode, useLayoutEffect } from 'react';
import styled from 'styled-components';
import { isKivDesktopMenu, isKivMobileMenu } from '@/auth/frameChecks';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { AppProviders } from '@/design/shared/AppProviders';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { AppHeader, type AppHeaderProps } from './AppHeader';
import { ButtonsContainerStyled, ToolbarContainerStyled } from './ContextualToolbar';

export interface PageHeaderBarProps extends Omit<AppHeaderProps, 'withButtons'> {
  asOverlay?: boolean;
  /** Shows neither the menu nor the sidebar button. */
  isOfflinePage?: boolean;
  /** What one can do here is not known yet: the room of the last page's buttons stays. */
  isLoading?: boolean;
}

/** The header bar as part of the app: with the ways back, into the menus and home. */
export function PageHeaderBar({
  asOverlay = false,
  isOfflinePage = false,
  isLoading = false,
  ...given
}: PageHeaderBarProps) {
  const texts = useTexts();
  const isReskinnedDesktop = !App.isMobile && isKivDesktopMenu();
  const hasInfoButton = !asOverlay && App.isAndroid && App.isPublic;
  const right = hasInfoButton ? [<PublicInfoButton key="info" />, ...(given.right ?? [])] : given.right;
  useContextualToolbar(isReskinnedDesktop && !isLoading && !AuthMgr.isAdminPanel(), [
    ...(given.left ?? []),
    ...(right ?? []),
  ]);

  const hasMenus = !isKivMobileMenu() && !asOverlay && !isOfflinePage;
  const isHome = App.isMobile || App.currentURL === App.homeLink;
  const props: AppHeaderProps = {
    withLogo: !asOverlay && !given.left,
    logoLinkProps: isHome ? undefined : { href: App.homeLink, label: texts.get('home') },
    onOpenMenu: hasMenus && !App.isPublic ? () => void NavigationMgr.openMenu() : undefined,
    onOpenSidebar: hasMenus ? ({ nativeEvent }) => void NavigationMgr.openSidebar(nativeEvent) : undefined,
    onBack: App.isMobile && asOverlay ? () => NavigationMgr.hideTopMostOverlay() : undefined,
    ...given,
    right,
    // Phones have no other way back or into the menu, in browsers either.
    withButtons: App.isMobile || !App.isWeb,
  };
  if (!isReskinnedDesktop) return <AppHeader {...props} />;
  const title = given.title && <TitleWrapper>{given.title}</TitleWrapper>;
  return <AppHeader {...props} title={title} left={undefined} right={undefined} />;
}

function PublicInfoButton() {
  const texts = useTexts();
  return (
    <IconFontButton
      className="public-info-button"
      char="i"
      label={texts.get('menu.about')}
      tabIndex={0}
      onClick={() => NavigationMgr.goTo('/about')}
    />
  );
}

/** The reskinned desktop shows the actions of a page in a bar of their own above it, which moves the page. */
function useContextualToolbar(isUsed: boolean, items: ReactNode[]): void {
  useLayoutEffect(() => {
    if (!isUsed) return;
    if (items.length === 0) {
      NavigationMgr.removeContextualToolbar();
      return;
    }
    NavigationMgr.insertContextualToolbar(
      <AppProviders>
        <ToolbarContainerStyled id="contextual-action-toolbar">
          <ButtonsContainerStyled>{Children.toArray(items)}</ButtonsContainerStyled>
        </ToolbarContainerStyled>
      </AppProviders>,
    );
  });
}

const TitleWrapper = styled.span`
  position: relative;
  display: block;
  padding-block: 18px;
  padding-inline-start: 32px;
  overflow: hidden;
  font-weight: 600;
  line-height: 20px;
  text-overflow: ellipsis;
  white-space: nowrap;

  &::before {
    position: absolute;
    inset-block: 16px;
    inset-inline-start: 8px;
    width: 1px;
    background: currentcolor;
    opacity: 0.3;
    content: '';
  }
`;
