/*
 * Floats a row of reaction buttons beside an anchor element and reports the outcome through a
 * single callback. A click passes the type on, while Escape, going back and navigating away end in
 * the same callback. It keeps no open state of its own, so whoever renders it has to take it away
 * once the callback has run.
 */
import { autoUpdate, FloatingPortal, flip, offset, shift, useFloating } from '@floating-ui/react';
import { type KeyboardEvent, type SyntheticEvent, useEffect, useRef } from 'react';
import styled from 'styled-components';
import { i18n, isInterfaceRtl } from '@/core/i18n';
import { useCloseOnNavigate } from '@/core/react/useOnNavigate';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { trapTabFocus } from '@/design/shared/keyboard';
import { Tooltip } from '@/design/system';
import { moveInMenu } from '../menuKeys';
import { reactionIcons } from '../reactionIcons';
import { REACTION_TITLES, REACTION_TYPES, type ReactionType } from '../reactions';

interface ReactionPickerProps {
  /** The button that it belongs to. */
  anchor: Element;
  /** Called without a type when nothing was chosen. */
  onSelectReaction: (type?: ReactionType) => void;
}

/**
 * The order counts: the 6 px gap comes first, so that flipping below the button and sliding
 * sideways reckon with it. Being a constant, the list stays the same object between renders.
 */
const ABOVE = [offset(6), flip({ padding: 8 }), shift({ padding: 8 })];

/** The reactions to choose from, above their button. */
export function ReactionPicker({ anchor, onSelectReaction }: ReactionPickerProps) {
  const first = useRef<HTMLButtonElement>(null);
  const { refs, floatingStyles } = useFloating({
    // "Start" follows the direction of the text.
    placement: 'top-start',
    elements: { reference: anchor },
    middleware: ABOVE,
    whileElementsMounted: autoUpdate,
  });
  useHistoryBackClose(true, onSelectReaction);
  // The wrapper drops whatever the hook passes, so that it cannot be taken for a chosen type.
  useCloseOnNavigate(() => onSelectReaction());
  useEffect(() => {
    // The focus waits for a task of its own, when the picker is in the page. Without
    // `preventScroll` the page could jump to it, and the cleanup spares a picker that went before
    // the timer fired.
    const timer = setTimeout(() => first.current?.focus({ preventScroll: true }));
    return () => clearTimeout(timer);
  }, []);

  // React events bubble through a portal to the React parents, so an unstopped click would also
  // reach the handlers around the anchor.
  const select = (event: SyntheticEvent, type?: ReactionType) => {
    event.preventDefault();
    event.stopPropagation();
    onSelectReaction(type);
  };
  const onKeyDown = (event: KeyboardEvent<HTMLElement>) => {
    if (event.key === 'Escape') select(event);
    // Behind the last one the page would begin anew.
    trapTabFocus(event.currentTarget, event);
    moveInMenu(event);
  };
  return (
    <FloatingPortal>
      <StyledPicker
        ref={refs.setFloating}
        style={floatingStyles}
        role="menu"
        className="reaction-picker"
        data-testid="reaction-picker"
        dir={isInterfaceRtl() ? 'rtl' : 'ltr'}
        onKeyDown={onKeyDown}
      >
        {REACTION_TYPES.map((type, index) => {
          // One title serves the tooltip and `aria-label`, since the button itself holds nothing
          // but an icon.
          const title = i18n.get(REACTION_TITLES[type]);
          const Icon = reactionIcons[type];
          return (
            <ItemTooltip key={type} content={title}>
              <StyledItem
                ref={index === 0 ? first : undefined}
                type="button"
                role="menuitem"
                className={`reaction-${type.toLowerCase()}`}
                aria-label={title}
                onClick={(event) => select(event, type)}
              >
                <Icon width={40} height={40} />
              </StyledItem>
            </ItemTooltip>
          );
        })}
      </StyledPicker>
    </FloatingPortal>
  );
}

const StyledPicker = styled.div`
  z-index: 250;
  display: flex;
  gap: 4px;
  padding: 8px;
  border-radius: 48px;
  background: #fff;
  box-shadow: 0 4px 16px rgb(0 0 0 / 18%);
`;

const StyledItem = styled.button`
  &,
  &:hover,
  &:active {
    display: block;
    padding: 0;
    border: 0;
    border-radius: 50%;
    background: none;
    line-height: 0;
    cursor: pointer;
  }

  svg {
    transition: transform 120ms;
  }

  &:is(:hover, :focus-visible) svg {
    transform: scale(1.12);
  }
`;

/**
 * The doubled `&&` outweighs the single class with which the tooltip styles itself.
 */
const ItemTooltip = styled(Tooltip)`
  && {
    /* Closer than other tooltips, and without their fading. */
    margin-top: 4px;
    border-radius: 12px;
    background: rgb(52 52 56 / 90%);
    color: #fff;
    font-weight: 600;
    font-size: 12px;
    transition: none !important;
  }
`;
