/*
 * Wraps the React header bar in a plain element, for callers that work with the DOM. The prepared
 * options become the bar's properties, with the buttons first split by side. The wrapper is kept
 * until dispose unmounts it, after which the next request renders a new one.
 */
import type { ReactElement } from 'react';
import { renderInto, safeUnmount } from '@/core/react/render';
import { DomUtil } from '@/core/util/dom';
import { cx } from '@/design/system';
import { type HeaderEntry, isElement, type PreparedHeader } from './headerOptions';
import { PageHeaderBar } from './PageHeaderBar';

/** The desktop's header bar for pages that are built by hand. */
export class HeaderBarWidget {
  #widget?: HTMLElement;

  constructor(readonly options: PreparedHeader) {}

  getWidget(): HTMLElement {
    this.#widget ??= this.#render();
    return this.#widget;
  }

  dispose(): void {
    safeUnmount(this.#widget);
    this.#widget = undefined;
  }

  #render(): HTMLElement {
    const { title, asOverlay, buttons, children, isMainPage } = this.options;
    const widget = DomUtil.createEl('div', cx('page-header-wrapper', isMainPage && 'on-main-page'));
    const [left, right] = extractButtons(buttons);
    // The rendering is not awaited, so the wrapper may still be empty when it is returned. An
    // empty left list is left out because PageHeaderBar drops its logo for any left value, even an
    // empty array.
    void renderInto(
      widget,
      <PageHeaderBar
        title={title?.text}
        asOverlay={asOverlay}
        {...(left.length > 0 && { left })}
        right={right}
        hasUnreads={false}
      >
        {children}
      </PageHeaderBar>,
    );
    return widget;
  }
}

/** The items for the left and the right side; entries without a bar element are for phones. */
function extractButtons(buttons: HeaderEntry[]): [left: ReactElement[], right: ReactElement[]] {
  const sides: [ReactElement[], ReactElement[]] = [[], []];
  for (const entry of buttons) {
    if (isElement(entry) || !entry.barElement) continue;
    // Any position but 'right' means left.
    sides[entry.position === 'right' ? 1 : 0].push(entry.barElement);
  }
  return sides;
}
