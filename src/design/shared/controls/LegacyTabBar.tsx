import type { KeyboardEvent, ReactNode } from 'react';
import styled from 'styled-components';
import { readingKey } from '@/core/ui/arrowKeys';
import { colors } from '../theme/colors';

interface LegacyTabBarProps {
  tabs: Array<{ renderTabContent: () => ReactNode }>;
  selectedIndex: number;
  onTabSelect: (index: number) => void;
}

/** A strip of tabs; the caller shows the content of the selected one. */
export function LegacyTabBar({ tabs, selectedIndex, onTabSelect }: LegacyTabBarProps) {
  const moveWithArrows = (event: KeyboardEvent<HTMLElement>) => {
    const step = { ArrowRight: 1, ArrowLeft: -1 }[readingKey(event)];
    if (!step) return;
    event.preventDefault();
    const index = (selectedIndex + step + tabs.length) % tabs.length;
    onTabSelect(index);
    (event.currentTarget.children[index] as HTMLElement).focus();
  };
  return (
    <TabStrip role="tablist" onKeyDown={moveWithArrows}>
      {tabs.map(({ renderTabContent }, index) => {
        const isSelected = index === selectedIndex;
        return (
          <TabItem
            // biome-ignore lint/suspicious/noArrayIndexKey: a tab is known by its place
            key={index}
            type="button"
            role="tab"
            aria-selected={isSelected}
            tabIndex={isSelected ? 0 : -1}
            className={isSelected ? 'active' : undefined}
            onClick={() => onTabSelect(index)}
          >
            {renderTabContent()}
          </TabItem>
        );
      })}
    </TabStrip>
  );
}

const TabStrip = styled.div`
  display: flex;
  gap: 24px;
  overflow-x: auto;
  border-bottom: 1px solid ${colors.borderSolid};
  scrollbar-width: none;
`;

const TabItem = styled.button`
  flex: none;
  margin: 0;
  padding: 12px 0;
  border: 0;
  border-bottom: 2px solid transparent;
  background: none;
  color: ${colors.textSecondary};
  font: inherit;
  font-size: 14px;
  cursor: pointer;

  &:hover {
    color: ${colors.textPrimary};
  }

  /* Not by the class: a finger that leaves takes it away. */
  &[aria-selected='true'] {
    border-color: ${({ theme }) => theme.bgColorDarkened2 || colors.blue};
    color: ${colors.textPrimary};
    font-weight: 600;
  }

  &:focus-visible {
    outline: 2px solid ${({ theme }) => theme.bgColorDarkened2 || colors.blue};
    outline-offset: -2px;
  }
`;
