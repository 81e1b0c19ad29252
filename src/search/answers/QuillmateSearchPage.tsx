/*
 * Shows the conversation as a page with its own header and keeps the floating button's open state
 * in step with it. Closing leaves the page first and then calls `window.closeQuillmateSearch`,
 * which the button sets while it is mounted, hence the optional call.
 */
import { useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { Pill } from '@/design/system';
import { PageHeader } from '@/frame/header/PageHeader';
import { NavigationMgr } from '@/navigation/NavigationMgr';
import { PageContent } from '@/navigation/pages/PageContent';
import { usePageContext } from '@/navigation/pages/PageContext';
import { QuillmateFlyout } from './QuillmateFlyout';

/** The conversation as a page of phones. */
export function QuillmateSearchPage() {
  const texts = useTexts();
  // Decides how to leave: an overlay is taken off what lies beneath it, a page of its own has
  // nothing to uncover and goes to the home link.
  const { isOverlay } = usePageContext();
  // However the page ends, the button comes back.
  useEffect(() => () => window.closeQuillmateSearch?.(), []);
  const close = () => {
    if (isOverlay) NavigationMgr.hideTopMostOverlay();
    else NavigationMgr.goTo(App.homeLink);
    // The cleanup above may call this a second time. That does no harm, as it sets the same closed
    // state again.
    window.closeQuillmateSearch?.();
  };
  return (
    <>
      <PageHeader
        className="quillmate-search-mobile-dialog__header"
        title={texts.get('quillmateSearch.header.title')}
        withLogo={false}
        onBack={null}
        isOfflinePage
        left={[
          <button
            key="close"
            type="button"
            className="quillmate-search-mobile-dialog__close-btn close-button"
            data-testid="page-header-back-button"
            aria-label={texts.get('quillmateSearch.minimizeButton.label')}
            onClick={close}
          >
            {texts.get('quillmateSearch.mobileFlyout.closeButton.label')}
          </button>,
        ]}
        right={[
          <Pill key="pill" variant="blue" className="quillmate-search-mobile-dialog__pill" aria-hidden="true">
            {texts.get('quillmateSearch.header.pill.label')}
          </Pill>,
        ]}
      />
      <PageContent scrolling={false} className="quillmate-search-mobile-dialog__content">
        <QuillmateFlyout />
      </PageContent>
    </>
  );
}
