import type { ReactElement, ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { retryFocus } from '@/core/ui/retryFocus';
import { Button, EmptyState, type IconProps } from '@/design/system';
import './warningEmptyState.css';

interface WarningEmptyStateProps {
  title?: ReactNode;
  body?: ReactNode;
  /** What it draws in the greys of the set takes the colours of the brand. */
  icon?: ReactElement<IconProps>;
  /** After a failure that may pass. */
  retry?: () => unknown;
}

/** Stands in the place of a widget that cannot show anything, by default with a sign of warning. */
export function WarningEmptyState({ title, body, icon = <WarningPicture />, retry }: WarningEmptyStateProps) {
  const texts = useTexts();
  return (
    <div className="ext-warning-empty-state">
      <EmptyState title={title} body={body} icon={icon} iconSize="96px" />
      {retry && (
        <Button ref={retryFocus} type="button" variant="secondary" onClick={() => void retry()}>
          {texts.get('error.page.button')}
        </Button>
      )}
    </div>
  );
}

export function GeneralErrorState({ retry }: { retry: () => unknown }) {
  const texts = useTexts();
  return (
    <WarningEmptyState
      title={texts.get('merge-dev.general-error-state.title')}
      body={texts.get('merge-dev.general-error-state.body')}
      retry={retry}
    />
  );
}

/** No account of this person offers what a widget or page shows. */
export function NotConfiguredState() {
  const texts = useTexts();
  return (
    <WarningEmptyState
      title={texts.get('merge-dev.not-configured-state.title')}
      body={texts.get('merge-dev.not-configured-state.body')}
    />
  );
}

const WarningPicture = (props: IconProps) => (
  <svg aria-hidden="true" viewBox="0 0 126 126" {...props}>
    <circle cx="63" cy="63" r="60" fill="#F3F3F4" />
    <path d="M63 28 101 94H25Z" fill="#fff" stroke="#fff" strokeWidth="6" strokeLinejoin="round" />
    <path d="M60 50h6l-1 22h-4z" fill="#86868C" />
    <circle cx="63" cy="81" r="3.5" fill="#86868C" />
  </svg>
);
