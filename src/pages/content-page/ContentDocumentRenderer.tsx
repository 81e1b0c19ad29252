import { useLayoutEffect, useRef } from 'react';
import { AppApiClient } from '@/api/typed/client';
import { useLatest } from '@/design/shared/hooks';
import { ContentBlockRegistry } from '../blocks/registry';
import { parseDesignedContent } from './designedContent';
import { PageBody, type PageRendererProps } from './PageBody';
import { getShownText } from './records';
import { useOnPageSearch } from './search/useOnPageSearch';
import { useAddressAnchor } from './useAddressAnchor';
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
export function ContentDocumentRenderer(props: PageRendererProps) {
  const search = useOnPageSearch();
  const showAnchor = useAddressAnchor();
  const container = useRef<HTMLDivElement>(null);
  const html = getShownText(props.page.contents);
  const onShown = useLatest(() => {
    search.afterContentRender();
    showAnchor();
  });

  useLayoutEffect(() => {
    const element = container.current;
    if (!element) return;
    const elements = (window.corvantel_elements ??= {});
    elements.apiClient ??= AppApiClient;
    element.replaceChildren(parseDesignedContent(html));
    let isOver = false;
    void ContentBlockRegistry.showBlocks(element).then(() => {
      if (!isOver) onShown.current();
    });
    const removeMarks = markWrapper(element.querySelector('.kx-designer-content')?.firstElementChild);
    return () => {
      isOver = true;
      removeMarks();
    };
  }, [html, onShown]);

  return (
    <PageBody {...props} search={search}>
      <div ref={container} data-testid="content-document" />
    </PageBody>
  );
}
