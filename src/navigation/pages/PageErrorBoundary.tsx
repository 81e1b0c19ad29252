import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { App } from '@/core/app';
import { i18n } from '@/core/i18n';
import { fetchUntilThere, isMissingCode, isRenewing } from '@/core/on-demand';
import { defaultOnError } from '@/core/ui/forms';
import { Boundary } from '@/design/shared/Boundary';
import { FeedErrorDetail } from './FeedErrorDetail';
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
    const page = (
      <>
        <PageHeader
          title={i18n.get(isOffline ? 'error.page.headline.req-abort-bad-connection' : 'app.title')}
        />
        <PageContent>
          <FeedErrorDetail
            errorMessage={i18n.get(isOffline ? 'error.req-abort-bad-connection' : 'page.error')}
            onReloadClick={tryAgain}
          />
        </PageContent>
      </>
    );
    if (!isOffline) return page;
    return (
      <UntilThere error={error} fetchCode={this.props.fetchCode} onCode={this.#goOn}>
        {page}
      </UntilThere>
    );
  }

  #goOn = (): void => this.setState({ failure: undefined });

  /** In place: on phones a reload would lead back to the home page. */
  async #fetchAgain(): Promise<void> {
    try {
      await this.props.fetchCode();
      this.#goOn();
    } catch (error) {
      if (!(await isRenewing(error))) defaultOnError(error);
    }
  }
}

interface UntilThereProps extends Props {
  error: unknown;
  onCode: () => void;
}

/** Code that is missing comes as soon as the line allows, with a new version of the client, or when all is loaded anew. */
function UntilThere({ error, fetchCode, onCode, children }: UntilThereProps) {
  const [isRenewed, setRenewed] = useState(true);
  const follow = async (failure: unknown) => setRenewed(await isRenewing(failure));
  const fetchAgain = useEffectEvent(async (signal: AbortSignal) => {
    void follow(error);
    await fetchUntilThere(async () => {
      try {
        await fetchCode();
      } catch (failure) {
        await follow(failure);
        throw failure;
      }
    }, signal);
    if (!signal.aborted) onCode();
  });
  useEffect(() => {
    const end = new AbortController();
    void fetchAgain(end.signal);
    return () => end.abort();
  }, []);
  return isRenewed ? <PageLoading /> : children;
}
