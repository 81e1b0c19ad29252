/*
 * Opens a small panel over a reaction count that names some of the people who reacted and leads on
 * to the full list. ReactorsTooltip owns the open state and one timer, through which pointer and
 * focus events pass; ReactorsPanel exists only while open, so reactors and profiles are not
 * requested here before that. A press on the panel closes it and hands over to onShowReactors.
 */
import {
  autoUpdate,
  FloatingFocusManager,
  FloatingPortal,
  flip,
  offset,
  shift,
  useDismiss,
  useFloating,
  useInteractions,
} from '@floating-ui/react';
import { useQueries } from '@tanstack/react-query';
import { type ReactNode, useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { publicProfileQuery } from '@/api/query/profiles';
import { useTexts } from '@/core/adapters';
import { Spinner } from '@/design/shared/controls/Spinner';
import { styleMixins } from '@/design/shared/styleMixins';
import type { ChatReactionType } from '../data/reactions';
import { useInterfaceRtl } from '../direction';
import { getFullName } from '../format/people';
import { themeColor } from '../theme';
import { ReactionEmoji, reactionLabel } from './ReactionButton';
import { NAMED_REACTORS, summarizeReactors } from './reactorsText';
import { useReactors } from './useReactors';

interface ReactorsTooltipProps {
  conversationId: string;
  messageId: string;
  reaction: ChatReactionType;
  ownMessage: boolean;
  onShowReactors: () => void;
  /** The count that it belongs to. */
  children: ReactNode;
}

/**
 * Milliseconds of rest before the panel opens, and of grace before it closes, enough to cross the
 * gap to it.
 */
const REST = 350;
const WAY = 100;

/** Tells who reacted while the pointer or the keyboard focus rests on a count. */
export function ReactorsTooltip({ children, onShowReactors, ...reaction }: ReactorsTooltipProps) {
  // State instead of a ref, so the panel receives the element as a prop.
  const [anchor, setAnchor] = useState<Element | null>(null);
  const [isOpen, setIsOpen] = useState(false);
  const timer = useRef<number>(undefined);
  // A timer still pending at unmount must not fire afterwards.
  useEffect(() => () => clearTimeout(timer.current), []);
  // Every call drops the pending change, and a new one is set only if it would alter something.
  // Enter and leave after 200ms: the opening is cancelled and nothing shows. With the panel open,
  // leave the count and reach the panel after 60ms: the closing is cancelled and it stays.
  const turn = (open: boolean) => {
    clearTimeout(timer.current);
    if (open !== isOpen) timer.current = window.setTimeout(() => setIsOpen(open), open ? REST : WAY);
  };
  // The panel lies inside for React: on the way to it nothing is left.
  return (
    <TooltipAnchor
      ref={setAnchor}
      onPointerEnter={() => turn(true)}
      onPointerLeave={() => turn(false)}
      onFocus={({ target }) => target.matches(':focus-visible') && turn(true)}
      onBlur={() => turn(false)}
    >
      {children}
      {isOpen && (
        <ReactorsPanel
          {...reaction}
          anchor={anchor}
          onClose={() => setIsOpen(false)}
          onShowReactors={() => {
            // Closes at once, without the delay, so the panel is not left over the full list.
            setIsOpen(false);
            onShowReactors();
          }}
        />
      )}
    </TooltipAnchor>
  );
}

interface ReactorsPanelProps extends Omit<ReactorsTooltipProps, 'children'> {
  anchor: Element | null;
  onClose: () => void;
}

function ReactorsPanel({ anchor, ownMessage, onClose, onShowReactors, ...props }: ReactorsPanelProps) {
  const { conversationId, messageId, reaction } = props;
  const texts = useTexts();
  const isRtl = useInterfaceRtl();
  // Open is constant because mounting decides it; the sole change that can be reported is a
  // dismissal, hence onClose. The panel lines up with the side on which the message stands, and
  // flips or shifts to keep 8px from the edges.
  const { refs, context, floatingStyles } = useFloating({
    open: true,
    onOpenChange: onClose,
    elements: { reference: anchor },
    placement: ownMessage ? 'top-end' : 'top-start',
    middleware: [offset(4), flip({ padding: 8 }), shift({ padding: 8 })],
    whileElementsMounted: autoUpdate,
  });
  const { getFloatingProps } = useInteractions([useDismiss(context)]);
  const { reactorIds, isLoading } = useReactors(conversationId, messageId, reaction);
  // Profiles are requested for the named reactors alone, however many ids there are.
  const profiles = useQueries({ queries: reactorIds.slice(0, NAMED_REACTORS).map(publicProfileQuery) });
  // A failed profile is no longer loading, so it does not hold the text back; its name becomes the
  // one for unnamed users.
  const isWaiting = isLoading || profiles.some((profile) => profile.isLoading);
  const names = profiles.map(({ data = {} }) => getFullName(data, texts.get('user.unnamed')));
  const label = reactionLabel(reaction, texts);
  // The focus manager neither takes the focus on opening nor returns it on closing, since merely
  // hovering must not move it.
  return (
    <FloatingPortal>
      <FloatingFocusManager context={context} modal={false} initialFocus={-1} returnFocus={false}>
        <ReactorsTooltipBox
          ref={refs.setFloating}
          style={floatingStyles}
          dir={isRtl ? 'rtl' : undefined}
          {...getFloatingProps({ onClick: (event) => event.stopPropagation() })}
        >
          <ReactorsTooltipTrigger onClick={onShowReactors}>
            <ReactionEmoji reaction={reaction} size={44} />
            <ReactorsInfo>
              {isWaiting ? (
                <Spinner />
              ) : (
                <span>{summarizeReactors(names, reactorIds.length, label, texts, texts.locale)}</span>
              )}
              {(isWaiting || reactorIds.length > NAMED_REACTORS) && (
                <ReactorLink>{texts.get('show-all')}</ReactorLink>
              )}
            </ReactorsInfo>
          </ReactorsTooltipTrigger>
        </ReactorsTooltipBox>
      </FloatingFocusManager>
    </FloatingPortal>
  );
}

const TooltipAnchor = styled.span`
  display: block;
`;

/**
 * The 16px match the 8px kept free on either side: a 320px window allows 304px.
 */
const ReactorsTooltipBox = styled.div`
  z-index: ${({ theme }) => theme.zIndex.dialog};
  box-sizing: border-box;
  width: max-content;
  min-width: 150px;
  max-width: min(400px, calc(100vw - 16px));
  padding: 12px 16px;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: 8px;
  background: ${themeColor('backgroundPrimary')};
  box-shadow: 0 4px 16px rgb(23 23 25 / 16%);
`;

const ReactorsTooltipTrigger = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  display: flex;
  gap: 12px;
  align-items: center;
  color: ${themeColor('textPrimary')};
  font-size: 14px;
  line-height: 1.4;
`;

/**
 * Lets a long name without spaces break instead of widening the panel.
 */
const ReactorsInfo = styled.span`
  display: flex;
  flex-direction: column;
  gap: 4px;
  align-items: flex-start;
  min-width: 0;
  text-align: start;
  overflow-wrap: anywhere;
`;

/** The whole panel is the button. */
const ReactorLink = styled.span`
  color: ${themeColor('clientPrimaryA11y')};
  font-weight: 500;
`;
