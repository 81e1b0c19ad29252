import styled from 'styled-components';
import { App } from '@/core/app';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { PageContent } from './PageContent';
import { PageHeader } from './PageHeader';

export const PageLoadingContent = () => (
  <PageContent>{App.isMobile ? <GreyBoxes aria-hidden="true" /> : <LoaderComponent />}</PageContent>
);

/** The same for a page that cannot draw its own header yet: on phones the way back is there from the start. */
export const PageLoading = () => (
  <>
    {App.isMobile && <PageHeader />}
    <PageLoadingContent />
  </>
);

const BOX = 'linear-gradient(rgb(0 0 0 / 8%) 0 0)';

/** A heading, a picture and some lines. It breathes as the start does (`index.html`). */
const GreyBoxes = styled.div`
  height: 320px;
  margin: 24px 16px;
  background:
    ${BOX} 0 0 / 60% 24px,
    ${BOX} 0 48px / 100% 168px,
    ${BOX} 0 240px / 100% 16px,
    ${BOX} 0 272px / 90% 16px,
    ${BOX} 0 304px / 40% 16px;
  background-repeat: no-repeat;
  animation: waiting 1.6s ease-in-out infinite;
`;
