/*
 * Draws the feed types as tabs and keeps the keyboard focus on the chosen one. The parent owns the
 * current type; a press reports the new type, waits for the parent to render and then looks for
 * the matching tab in the new content.
 */
import { flushSync } from 'react-dom';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { FEED_TYPES, type FeedType, type FeedTypeSwitchProps } from './feedType';

/** Switches a news page of phones between its two feeds. */
export function FeedTypeTabs({ currentType, onSwitch }: FeedTypeSwitchProps) {
  const texts = useTexts();
  const change = (type: FeedType, pressed: HTMLElement) => {
    // Looked up before the switch: NewsPage replaces the feed together with its tabs, and a button
    // taken out of the document no longer has the page above it.
    const page = pressed.closest('.page');
    // Without flushSync the new tabs would not be in the document yet, and the query below could
    // find the old one.
    flushSync(() => onSwitch(type));
    // The other feed comes with tabs of its own.
    page?.querySelector<HTMLElement>(`[role="tab"][aria-controls="${type}"]`)?.focus({ preventScroll: true });
  };
  // Each aria-controls names the id of a panel in FeedTabPanel, which also keeps a hidden element
  // for the feed that is not showing.
  return (
    <TabList role="tablist" aria-label={texts.get('menu.news')}>
      {FEED_TYPES.map((type) => (
        <Tab
          key={type}
          type="button"
          role="tab"
          aria-selected={type === currentType}
          aria-controls={type}
          onClick={({ currentTarget }) => change(type, currentTarget)}
        >
          {texts.get(`feed.type.${type}`)}
        </Tab>
      ))}
    </TabList>
  );
}

const TabList = styled.div`
  display: flex;
  width: 100%;
`;

const Tab = styled.button`
  flex: 1;
  min-height: 44px;
  border: 0;
  background: ${({ theme }) => theme.colors.backgroundBase};
  color: ${({ theme }) => theme.colors.textTertiary};
  font: inherit;
  cursor: pointer;

  &[aria-selected='true'] {
    background: ${({ theme }) => theme.colors.textTertiary};
    color: ${({ theme }) => theme.colors.backgroundBase};
  }

  /* The scroller cuts off what reaches beyond it. */
  &:focus-visible {
    outline-offset: -2px;
  }
`;
