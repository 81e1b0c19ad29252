import { type ReactNode, useEffect, useState } from 'react';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { isMissingCode, isRenewing } from '@/core/on-demand';
import { defaultOnError } from '@/core/ui/forms';
import { Boundary } from '@/design/shared/Boundary';
import { FeedErrorDetail, HealingErrorDetail } from './FeedErrorDetail';
import { PageContent } from './PageContent';
import { PageHeader } from './PageHeader';
import { PageLoading } from './PageLoadingContent';

interface Props {
  fetchCode: () => Promise<unknown>;
  children: ReactNode;
}

/** A page whose code fails, or cannot be loaded, says so; the rest of the client stays usable. */
export class PageErrorBoundary extends Boundary<Props> {
  protected override renderFailure(error: unknown): ReactNode {
    const isOffline = isMissingCode(error);
    const tryAgain = () => (isOffline ? this.#fetchAgain() : App.reload());
    const Detail = isOffline ? HealingErrorDetail : FeedErrorDetail;
    const page = (
      <>
        <PageHeader
          title={i18n.get(isOffline ? 'error.page.headline.req-abort-bad-connection' : 'app.title')}
        />
        <PageContent>
          <Detail
            errorMessage={i18n.get(isOffline ? 'error.req-abort-bad-connection' : 'page.error')}
            onReloadClick={tryAgain}
          />
        </PageContent>
      </>
    );
    return isOffline ? <UnlessRenewing error={error}>{page}</UnlessRenewing> : page;
  }

  /** In place: on phones a reload would lead back to the home page. */
  async #fetchAgain(): Promise<void> {
    try {
      await this.props.fetchCode();
      this.setState({ failure: undefined });
    } catch (error) {
      if (!(await isRenewing(error))) defaultOnError(error);
    }
  }
}

/** Code that is missing may come with a new version of the client. */
function UnlessRenewing({ error, children }: { error: unknown; children: ReactNode }) {
  const [isWaiting, setWaiting] = useState(true);
  useEffect(() => void isRenewing(error).then(setWaiting), [error]);
  return isWaiting ? <PageLoading /> : children;
}
