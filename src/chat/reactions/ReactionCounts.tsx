import { type ReactNode, useRef, useState } from 'react';
import styled, { css } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { onDemand } from '@/core/react/onDemand';
import { type ChatReactionType, reactionEmoji } from '../data/reactions';
import type { Conversation, OwnReaction, ReactionCount } from '../data/types';
import { themeColor } from '../theme';
import { useLongPress } from '../useLongPress';
import { ReactionButton, type ReactionButtonProps, ReactionEmoji } from './ReactionButton';
import { ReactorsTooltip } from './ReactorsTooltip';
import { compareReactionCounts } from './useReactors';

const ReactorsOverview = onDemand(async () => (await import('./ReactorsOverview')).ReactorsOverview);

interface ReactionCountsProps {
  conversation: Pick<Conversation, 'id' | 'type'>;
  messageId: string;
  ownReaction?: OwnReaction | null;
  reactionCounts?: ReactionCount[] | null;
  ownMessage: boolean;
}

/** Below a message: how often each reaction was chosen. In groups they lead to those who chose it. */
export function ReactionCounts({ conversation, reactionCounts, ...props }: ReactionCountsProps) {
  const { messageId, ownReaction, ownMessage } = props;
  const texts = useTexts();
  const [shownType, setShownType] = useState<ChatReactionType>();
  const [wasShown, setWasShown] = useState(false);
  if (shownType && !wasShown) setWasShown(true);
  // The platform may know newer ones than this client.
  const known = reactionCounts?.filter(({ type }) => type in reactionEmoji) ?? [];
  if (!FlagMgr.has('chat_reactions') || known.length === 0) return null;
  const isGroup = conversation.type === 'group';
  const message = { conversationId: conversation.id, messageId };
  const counts = known.toSorted(compareReactionCounts);
  const wrap = (reaction: ChatReactionType, button: ReactNode) =>
    isGroup && !App.isMobile ? (
      <ReactorsTooltip
        {...{ ...message, reaction, ownMessage }}
        onShowReactors={() => setShownType(reaction)}
      >
        {button}
      </ReactorsTooltip>
    ) : (
      button
    );
  return (
    <>
      <ReactionCountsList aria-label={texts.get('reaction-counts')} $ownMessage={ownMessage}>
        {counts.map(({ type, count }) => (
          <li key={type}>
            {wrap(
              type,
              <CountButton
                {...message}
                reaction={type}
                ownReaction={ownReaction}
                onLongPress={isGroup && App.isMobile ? () => setShownType(type) : undefined}
              >
                <ReactionEmoji reaction={type} size={16} />
                {count}
              </CountButton>,
            )}
          </li>
        ))}
      </ReactionCountsList>
      {wasShown && (
        <ReactorsOverview
          {...message}
          reactionCounts={counts}
          initialSelection={shownType}
          onClose={() => setShownType(undefined)}
        />
      )}
    </>
  );
}

interface CountButtonProps extends ReactionButtonProps {
  onLongPress?: () => void;
}

function CountButton({ onLongPress, ...props }: CountButtonProps) {
  const ref = useRef<HTMLButtonElement>(null);
  useLongPress({ ref, enabled: Boolean(onLongPress), callback: () => onLongPress?.() });
  return <ReactionCountButton ref={ref} {...props} />;
}

const ReactionCountsList = styled.ul<{ $ownMessage: boolean }>`
  display: flex;
  flex-wrap: wrap;
  gap: 4px 8px;
  margin: 0;
  padding: 0;
  list-style: none;
  ${({ $ownMessage }) =>
    $ownMessage
      ? 'justify-content: flex-end;'
      : css`
          padding-inline-start: 32px;
        `}
`;

const ReactionCountButton = styled(ReactionButton)`
  gap: 4px;
  min-width: 42px;
  height: 26px;
  padding: 0 8px;
  border-color: ${themeColor('backgroundSecondary')};
  border-radius: 13px;
  background: ${themeColor('backgroundSecondary')};
  font-size: 12px;

  @media (hover: hover) {
    &:hover {
      border-color: ${themeColor('grey')};
      background: white;
    }
  }

  &&[aria-pressed='true'] {
    border-color: ${themeColor('reactionHighlightBorder')};
    background: ${themeColor('reactionHighlightBackground')};
  }
`;
