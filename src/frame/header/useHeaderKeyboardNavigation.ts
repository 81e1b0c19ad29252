import { useEffect, useEffectEvent } from 'react';
import { useComponentVisible } from '@/design/shared/hooks';

/** The "data-menu-item-id" of each dropdown's container. */
export const HeaderDropdownId = {
  Search: 'search',
  UserSettings: 'user-settings',
  Launchpad: 'launchpad-container',
} as const;

/** What opens each dropdown, and the entries that the arrow keys walk through. */
const DROPDOWNS: Record<string, { trigger: string; entries: string } | undefined> = {
  [HeaderDropdownId.Search]: { trigger: 'input', entries: '.search-result-item' },
  [HeaderDropdownId.UserSettings]: { trigger: '.user-menu-btn', entries: 'a.item' },
  [HeaderDropdownId.Launchpad]: {
    trigger: 'a[data-menu-item-id="launchpad"]',
    entries: 'li.launchpad-app a',
  },
};

/** The open state of a header dropdown, with its keyboard. The container takes `ref` and names itself by its id. */
export function useHeaderKeyboardNavigation(options: Parameters<typeof useComponentVisible>[0]) {
  const visibility = useComponentVisible(options);
  const { ref, isComponentVisible } = visibility;
  const react = useEffectEvent((event: KeyboardEvent, container: HTMLElement) =>
    navigate(event, container, isComponentVisible),
  );

  useEffect(() => {
    const container = ref.current;
    const onKeyDown = (event: KeyboardEvent) => react(event, container as HTMLElement);
    container?.addEventListener('keydown', onKeyDown, true);
    return () => container?.removeEventListener('keydown', onKeyDown, true);
  }, [ref]);

  return visibility;
}

/** Keys stay in the container; only the search field hears them itself. Their default actions still happen. */
function navigate(event: KeyboardEvent, container: HTMLElement, isOpen: boolean): void {
  const id = container.dataset.menuItemId;
  if (id !== HeaderDropdownId.Search) event.stopPropagation();

  const dropdown = DROPDOWNS[id ?? ''];
  const trigger = dropdown && container.querySelector<HTMLElement>(dropdown.trigger);
  const entries = dropdown ? [...container.querySelectorAll<HTMLElement>(dropdown.entries)] : [];
  const move = (step: 1 | -1) => {
    event.preventDefault();
    // 0 is the trigger, 1 the first entry.
    const next = entries.findIndex((entry) => entry.contains(event.target as Node)) + 1 + step;
    if (next === 0) trigger?.focus();
    else entries[next - 1]?.focus();
  };

  if (event.key === 'ArrowDown') move(1);
  else if (event.key === 'ArrowUp') move(-1);
  else if (event.key === 'Escape') {
    // A click on the closed menu would open it.
    if (isOpen || id === HeaderDropdownId.Search) trigger?.click();
    trigger?.focus();
  }
}
