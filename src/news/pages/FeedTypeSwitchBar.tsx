/*
 * Draws one button for each feed type and marks the current one. It holds no state: a press goes
 * to onSwitch, and the mark moves when the parent passes a new currentType.
 */
import styled from 'styled-components';
import { i18n } from '@/core/i18n';
import { cx } from '@/design/system';
import { FEED_TYPES, type FeedType, type FeedTypeSwitchProps } from './feedType';

/** Stands in the desktop's page header; phones have tabs above the feed. */
export function FeedTypeSwitchBar({ currentType, onSwitch }: FeedTypeSwitchProps) {
  return (
    <Bar className={`header-feed-type-switch feed-type-${currentType}`}>
      {FEED_TYPES.map((type) => (
        <FeedTypeSwitchButton key={type} type={type} currentType={currentType} onSwitch={onSwitch} />
      ))}
    </Bar>
  );
}

/**
 * A press on the current type is passed on too, so onSwitch must cope with a type that is already
 * showing.
 */
function FeedTypeSwitchButton({ type, currentType, onSwitch }: FeedTypeSwitchProps & { type: FeedType }) {
  const isCurrent = type === currentType;
  return (
    <StyledButton
      type="button"
      role="switch"
      tabIndex={0}
      aria-checked={isCurrent}
      className={cx(`header-feed-type-switch-${type}`, isCurrent && 'active')}
      onClick={() => onSwitch(type)}
    >
      {i18n.get(`feed.type.${type}`)}
    </StyledButton>
  );
}

const Bar = styled.div`
  display: inline-block;
  white-space: nowrap;
`;

/**
 * The transparent border already takes up its 6px, so marking a button as active colours it
 * without moving the text. A label that is too long ends in an ellipsis, which needs the hidden
 * overflow and the ban on wrapping together.
 */
const StyledButton = styled.button`
  max-width: 14.1ch;
  height: 50px;
  padding: 6px 12px 0;
  overflow: hidden;
  border: 0;
  border-bottom: 6px solid transparent;
  background: none;
  color: inherit;
  font: inherit;
  text-overflow: ellipsis;
  white-space: nowrap;
  cursor: pointer;
  /* Whatever the tenant's colour is, a paler text could not be read on it. */
  &.active {
    border-bottom-color: currentcolor;
  }
`;
