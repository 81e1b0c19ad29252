/*
 * Renders the HTML of a designed page outside of React's own tree. The page body hands down a
 * callback; the inner component parses the text into an empty container, lets the registry show
 * the blocks in it, and calls back once that is done. Meanwhile the page's wrapper is marked after
 * the first element of the design.
 */
import { useEffectEvent, useLayoutEffect, useRef } from 'react';
import { AppApiClient } from '@/api/typed/client';
import { ContentBlockRegistry } from '../blocks/registry';
import { parseDesignedContent } from './designedContent';
import { PageBody, type PageRendererProps } from './PageBody';
import { getShownText } from './records';
import { markWrapper } from './wrapperMarks';

declare global {
  interface Window {
    /** What the elements of the content designer need of the page that shows them. */
    corvantel_elements?: {
      apiClient?: typeof AppApiClient;
      /** The texts of the news blocks. */
      i18n?: { getTranslation: (key: string, options?: { count: number }) => string };
    };
  }
}

/** A page made with the content designer. */
export const ContentDocumentRenderer = (props: PageRendererProps) => (
  <PageBody {...props}>
    {(onShown) => <ContentDocument html={getShownText(props.page.contents)} onShown={onShown} />}
  </PageBody>
);

function ContentDocument({ html, onShown }: { html: string; onShown: () => void }) {
  const container = useRef<HTMLDivElement>(null);
  // Gives the effect the latest callback without making it a dependency; otherwise a new function
  // from the parent would draw the whole page again.
  const tellShown = useEffectEvent(onShown);

  useLayoutEffect(() => {
    const element = container.current;
    if (!element) return;
    // Whatever is there already is kept, both the object and the client. This comes before the
    // content, whose elements may look for the client as soon as they are attached.
    const elements = (window.corvantel_elements ??= {});
    elements.apiClient ??= AppApiClient;
    element.replaceChildren(parseDesignedContent(html));
    // Showing blocks takes time. If the text changes or the page goes meanwhile, this keeps the
    // outdated run from reporting.
    let isOver = false;
    void ContentBlockRegistry.showBlocks(element).then(() => {
      if (!isOver) tellShown();
    });
    // Has to follow the insertion above, as it looks for the design in the container. A text
    // without that wrapper passes undefined.
    const removeMarks = markWrapper(element.querySelector('.kx-designer-content')?.firstElementChild);
    return () => {
      isOver = true;
      removeMarks();
    };
  }, [html]);

  return <div ref={container} data-testid="content-document" />;
}
