/*
 * Shows the `ReactorsList` of the post named in the route below a page header. `PageContent` is
 * told not to scroll, and the styles hand the limited height down through its containers, so the
 * list can scroll while the header stays in place. The class name given to the scroller must match
 * the one in `Wrapper`, or that chain breaks.
 */
import styled from 'styled-components';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { safeAreaInsets } from '@/design/shared/theme';
import { PageHeader } from '@/frame/header/PageHeader';
import { PageContent } from '@/navigation/pages/PageContent';
import { useRouteParameters } from '@/navigation/pages/PageHostRouter';
import { ReactionParentType } from '../reactions';
import { ReactorsList } from './ReactorsList';

/** Who has reacted to a post, as a page of phones. */
export function ReactorsListPage() {
  const { id = '' } = useRouteParameters<'id'>();
  return (
    <Wrapper data-testid="reactors-list-page" dir={isInterfaceRtl() ? 'rtl' : 'ltr'}>
      <PageHeader title={i18n.get('reactions.list.title')} />
      <PageContent scrolling={false} scrollerClassName="reactors-list-scroller">
        <ReactorsList parentId={id} parentType={ReactionParentType.POST} />
      </PageContent>
    </Wrapper>
  );
}

/** The list fills what the header leaves, and scrolls by itself. */
const Wrapper = styled.div`
  display: flex;
  flex: 1;
  flex-direction: column;
  min-height: 0;
  max-height: 100vh;

  .desktop & {
    max-width: 720px;
    margin: 0 auto;
  }

  .page-content,
  .reactors-list-scroller {
    display: flex;
    flex-direction: column;
    min-height: 0;
  }

  .page-content {
    padding-bottom: ${safeAreaInsets.bottom};
  }
`;
