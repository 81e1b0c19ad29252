import type { ReactElement, ReactNode } from 'react';
import { useTexts } from '@/core/adapters';
import { retryFocus } from '@/core/ui/retryFocus';
import { Button, EmptyState, type IconProps } from '@/design/system';
import './warningEmptyState.css';

interface WarningEmptyStateProps {
  title?: string;
  body?: string;
  /** After a failure that may pass. */
  retry?: () => unknown;
}

/** Stands in the place of a widget that cannot show anything, with a sign of warning. */
export const WarningEmptyState = (props: WarningEmptyStateProps) => (
  <WarningEmptyStateFrame {...props} icon={<WarningPicture />} />
);

interface FrameProps {
  title?: ReactNode;
  body?: ReactNode;
  icon: ReactElement<IconProps>;
  retry?: () => unknown;
}

/** The parts of the picture that are drawn in the greys of the set take the colours of the brand. */
export function WarningEmptyStateFrame({ title, body, icon, retry }: FrameProps) {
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

const WarningPicture = (props: IconProps) => (
  <svg aria-hidden="true" viewBox="0 0 126 126" {...props}>
    <circle cx="63" cy="63" r="60" fill="#F3F3F4" />
    <path d="M63 28 101 94H25Z" fill="#fff" stroke="#fff" strokeWidth="6" strokeLinejoin="round" />
    <path d="M60 50h6l-1 22h-4z" fill="#86868C" />
    <circle cx="63" cy="81" r="3.5" fill="#86868C" />
  </svg>
);
