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
import { type KeyboardEvent, useEffect, useLayoutEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { isActivationKey } from '@/design/shared/keyboard';
import { Tooltip } from '@/design/system';
import type { ChatReactionType } from '../data/reactions';
import type { OwnReaction } from '../data/types';
import { useInterfaceRtl } from '../direction';
import { themeColor } from '../theme';
import { MoreEmojisHint, MoreReactionsButton, PickerButton, pickerCells, unfolding } from './pickerCells';
import { reactionLabel } from './ReactionButton';

interface ReactionsPopoverProps {
  messageId: string;
  conversationId: string;
  ownReaction?: OwnReaction | null;
  /** The one that opens it, and closes it again. */
  button: Element;
  /** The balloon. */
  anchor: Element | null;
  onClose: () => void;
}

/** Only one picker shows on the page: the next one closes it. */
let closeOpenOne: (() => void) | undefined;

/** Offers the reactions beside a balloon, on the desktop. */
export function ReactionsPopover({ button, anchor, onClose, ...message }: ReactionsPopoverProps) {
  const texts = useTexts();
  const isRtl = useInterfaceRtl();
  const [isExpanded, setIsExpanded] = useState(false);
  const wasExpandedByKey = useRef(false);
  // A long message may begin above the log and end below it.
  const room = { boundary: button.closest('.messages-log') ?? undefined, padding: 8 };
  const { refs, context, floatingStyles } = useFloating({
    open: true,
    onOpenChange: onClose,
    elements: { reference: button },
    placement: 'top',
    middleware: [offset(8), flip(room), shift({ ...room, crossAxis: true })],
    whileElementsMounted: autoUpdate,
  });
  useHistoryBackClose(true, onClose);
  const { getFloatingProps } = useInteractions([useDismiss(context, { ancestorScroll: true })]);

  useLayoutEffect(() => refs.setPositionReference(anchor), [refs, anchor]);

  const latestClose = useRef(onClose);
  latestClose.current = onClose;
  useEffect(() => {
    const close = () => latestClose.current();
    closeOpenOne?.();
    closeOpenOne = close;
    return () => {
      if (closeOpenOne === close) closeOpenOne = undefined;
    };
  }, []);
  useEffect(() => {
    if (isExpanded && wasExpandedByKey.current) refs.floating.current?.querySelector('button')?.focus();
  }, [isExpanded, refs]);

  const { row, rest } = pickerCells(isExpanded);
  const drawButton = (reaction: ChatReactionType) => (
    <Tooltip key={reaction} content={reactionLabel(reaction, texts)}>
      <PickerButton {...message} reaction={reaction} onClick={onClose} />
    </Tooltip>
  );
  return (
    <FloatingPortal>
      <FloatingFocusManager context={context} modal={false}>
        <ReactionsPopoverBox
          ref={refs.setFloating}
          style={floatingStyles}
          role="toolbar"
          aria-label={texts.get('reactions')}
          dir={isRtl ? 'rtl' : undefined}
          // For React it still lies inside the message.
          {...getFloatingProps({ onClick: (event) => event.stopPropagation() })}
          $isExpanded={isExpanded}
        >
          <ReactionsRow>
            {row.map(drawButton)}
            {!isExpanded && (
              <MoreReactionsButton
                onClick={() => setIsExpanded(true)}
                onKeyDown={(event: KeyboardEvent) => {
                  wasExpandedByKey.current = isActivationKey(event);
                }}
              />
            )}
          </ReactionsRow>
          {isExpanded && (
            <>
              <MoreEmojisHint />
              <ExpandedRow>{rest.map(drawButton)}</ExpandedRow>
            </>
          )}
        </ReactionsPopoverBox>
      </FloatingFocusManager>
    </FloatingPortal>
  );
}

const ReactionsPopoverBox = styled.div<{ $isExpanded: boolean }>`
  z-index: ${({ theme }) => theme.zIndex.dialog};
  box-sizing: border-box;
  width: 318px;
  padding: 4px;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: ${({ $isExpanded }) => ($isExpanded ? 20 : 27)}px;
  outline: none;
  background: ${themeColor('backgroundPrimary')};
  box-shadow: 0 4px 16px rgb(23 23 25 / 16%);
`;

const ReactionsRow = styled.div`
  display: flex;
`;

const ExpandedRow = styled.div`
  display: flex;
  flex-wrap: wrap;
  ${unfolding}
`;
