/*
 * Shows a header above a content area holding the menu list. The page context is told the page's
 * class name in an effect, so after the first render and again only if `identify` becomes another
 * function.
 */
import { useEffect } from 'react';
import styled from 'styled-components';
import { colors } from '@/design/shared/theme/colors';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { MobileMenuHeader } from './MobileMenuHeader';
import { MobileMenuList } from './MobileMenuList';

/** The whole menu on a phone. */
export function MobileMenuPage() {
  const { identify } = usePageContext();
  useEffect(() => identify({ classes: ['mobile-menu-list-page'] }), [identify]);
  return (
    <>
      <MobileMenuHeader />
      <Content className="mobile-menu-list-page__content">
        <MobileMenuList />
      </Content>
    </>
  );
}

const Content = styled(PageContent)`
  background: ${colors.backgroundSecondary};
`;
