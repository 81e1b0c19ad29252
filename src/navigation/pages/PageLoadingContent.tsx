import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { PageContent } from './PageContent';

export function PageLoadingContent() {
  return (
    <PageContent>
      <LoaderComponent />
    </PageContent>
  );
}
