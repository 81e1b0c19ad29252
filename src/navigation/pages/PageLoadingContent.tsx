import { App } from '@/core/app';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { PageContent } from './PageContent';
import { PageHeader } from './PageHeader';

export function PageLoadingContent() {
  return (
    <PageContent>
      <LoaderComponent />
    </PageContent>
  );
}

/** The same for a page that cannot draw its own header yet: on phones the way back is there from the start. */
export const PageLoading = () => (
  <>
    {App.isMobile && <PageHeader />}
    <PageLoadingContent />
  </>
);
