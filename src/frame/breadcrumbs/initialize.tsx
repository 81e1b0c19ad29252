import { renderInto } from '@/core/react/render';
import { uiState } from '@/core/ui/state';
import { AppProviders } from '@/design/shared/AppProviders';
import type { NavigablePage } from '@/navigation/types';
import { NavBreadcrumbs } from './NavBreadcrumbs';

/** Puts the breadcrumbs above the pages, once for each page load. */
export async function initializeBreadcrumbs(page: NavigablePage | null): Promise<void> {
  document.documentElement.classList.add('with-breadcrumbs');
  const container = document.createElement('div');
  uiState.wrapperEl.prepend(container);
  await renderInto(
    container,
    <AppProviders>
      <NavBreadcrumbs initialPage={page} />
    </AppProviders>,
  );
}
