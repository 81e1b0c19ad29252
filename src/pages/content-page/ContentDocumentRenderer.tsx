import { useLayoutEffect, useRef } from 'react';
import { AppApiClient } from '@/api/typed/client';
import { isFloatingNavigation } from '@/auth/frameChecks';
import { contrastWithWhite } from '@/core/theme/colour-space';
import { uiState } from '@/core/ui/state';
import { useLatest } from '@/design/shared/hooks';
import { ContentBlockRegistry } from '../blocks/registry';
import { parseDesignedContent } from './designedContent';
import { PageBody, type PageRendererProps } from './PageBody';
import { getShownText } from './records';
import { useOnPageSearch } from './search/useOnPageSearch';
import { useAddressAnchor } from './useAddressAnchor';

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

/** On lighter grounds than this, black is easier to read than white. */
const MIDDLE_CONTRAST = 1.05 / (0.179 + 0.05);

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
    const { classList } = uiState.wrapperEl;
    classList.add('is-content-document-page');
    return () => classList.remove('is-content-document-page');
  }, []);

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
    const resetBreadcrumbs = matchBreadcrumbs(
      element.querySelector('.kx-designer-content')?.firstElementChild,
    );
    return () => {
      isOver = true;
      resetBreadcrumbs?.();
    };
  }, [html, onShown]);

  return (
    <PageBody {...props} search={search}>
      <div ref={container} data-testid="content-document" />
    </PageBody>
  );
}

/** Lays the breadcrumbs over the top of the page, in its colour. Answers what takes that back. */
function matchBreadcrumbs(top?: Element | null): (() => void) | undefined {
  if (!top) return undefined;
  const { style, classList } = uiState.wrapperEl;
  const colour = getComputedStyle(top).backgroundColor;
  const tone = `has-${toneOf(colour)}-breadcrumbs`;
  style.setProperty('--breadcrumbs-background', colour);
  style.setProperty('--background-top-offset', isFloatingNavigation() ? '0' : '56px');
  classList.add(tone);
  return () => {
    style.removeProperty('--breadcrumbs-background');
    style.removeProperty('--background-top-offset');
    classList.remove(tone);
  };
}

/** Of the text on a ground; a transparent one lets the light page through. */
export function toneOf(colour: string): 'dark' | 'light' {
  const channels = colour.match(/\d+/g) ?? [];
  if (channels.length === 4 && channels[3] === '0') return 'dark';
  const [red = 0, green = 0, blue = 0] = channels.map(Number);
  return contrastWithWhite([red, green, blue, 1]) < MIDDLE_CONTRAST ? 'dark' : 'light';
}
