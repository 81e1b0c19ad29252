import { retryFocus } from '@/core/ui/retryFocus';
import { LoaderComponent } from '@/design/legacy/LoaderComponent';
import { Button, EmptyState, ErrorIcon } from '@/design/system';
import { t } from './texts';

interface FailureProps {
  title: string;
  body: string;
  retry: () => unknown;
}

/** Stands in the place of what could not be loaded. */
export const Failure = ({ title, body, retry }: FailureProps) => (
  <div role="alert" className="my-files-failure">
    <EmptyState icon={<ErrorIcon />} title={title} body={body} />
    <Button ref={retryFocus} type="button" variant="secondary" onClick={() => void retry()}>
      {t('file-view.upload.try-again')}
    </Button>
  </div>
);

/** Answers whoever has opened a library that cannot show itself yet. */
export const Opening = () => <LoaderComponent className="my-files-opening" />;
