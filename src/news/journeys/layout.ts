import styled, { css } from 'styled-components';
import { designTokens } from '@/design/system';

const { color, radius } = designTokens;

/** A quiet ground, also in the room that phones leave at the end of a page. */
export const mobileGround = css`
  background: ${color.neutralBackgroundBase};
  box-shadow: 0 80px ${color.neutralBackgroundBase};
`;

/** The list of journeys, and beside it on the desktop what is chosen there. */
export const StyledJourneysNavigator = styled.div`
  display: flex;
  gap: 32px;
  align-items: flex-start;
  min-height: 100%;

  .mobile & {
    display: block;
    ${mobileGround}
  }

  @media (max-width: 639px) {
    display: block;
  }
`;

const introduction = css`
  display: flex;
  flex-direction: column;
  box-sizing: border-box;
  min-height: calc(100vh - 170px);
  font-size: 16px;
`;

/** What introduces the journeys, on a page of its own. */
export const StyledJourneyNavigatorContentPage = styled.div`
  ${introduction}

  align-items: center;
  padding: 128px 24px 24px;

  .mobile & {
    padding-top: 24px;
  }
`;

export const StyledJourneyNavigatorContentPageMobile = styled.div`
  ${introduction}

  min-height: 100%;
  padding: 16px;
  background: ${color.neutralBackgroundSurface};
`;

interface PanelProps {
  $noBorder?: boolean;
}

/** The same beside the list of journeys. */
export const StyledJourneyNavigatorContentWithSidebar = styled.div<PanelProps>`
  flex: 1;
  min-width: 0;
  padding: 32px;
  font-size: 16px;
  border: ${({ $noBorder }) => ($noBorder ? '0' : `1px solid ${color.neutralBorderWeak}`)};
  border-radius: ${radius[8]};
  background: ${color.neutralBackgroundSurface};
`;
