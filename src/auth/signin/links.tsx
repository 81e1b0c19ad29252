import type { ReactNode } from 'react';
import { i18n } from '@/core/i18n';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { viewLabel } from './texts';
import { drawViews, goBackTo, type SigninView } from './views';

/** Opens a view alone. */
export function ViewLink({ view, className }: { view: SigninView; className: string }) {
  const open = () => drawViews([view]);
  const classes = `${className} clickable`;
  if (view.display === 'button') {
    return (
      <button type="button" className={classes} data-view-link={view.id} onClick={open}>
        {viewLabel(view)}
      </button>
    );
  }
  return (
    <ActionLink className={classes} viewId={view.id} onClick={open}>
      {viewLabel(view)}
    </ActionLink>
  );
}

/** The device's Back does the same. */
export function BackLink({ views = [] }: { views?: SigninView[] }) {
  const [view] = views;
  const goBack = () => goBackTo(views);
  useHistoryBackClose(view !== undefined, goBack, 'screen');
  if (!view) return null;
  return (
    <ActionLink className="clickable back-link" onClick={goBack}>
      {views.length > 1 ? i18n.get('new-signin.other-signin-options') : `${viewLabel(view)}?`}
    </ActionLink>
  );
}

interface ActionLinkProps {
  className: string;
  viewId?: string;
  onClick: () => void;
  children: ReactNode;
}

/** Reads as a link and works as a button; the client's focus handling brings the keys. */
function ActionLink({ viewId, children, ...attributes }: ActionLinkProps) {
  return (
    // biome-ignore lint/a11y: tenants' style sheets select these links by their element
    <a {...attributes} data-view-link={viewId} role="button" tabIndex={0}>
      {children}
    </a>
  );
}
