import { useRef, useState } from 'react';
import styled from 'styled-components';
import { App } from '@/core/app';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { actionProperties } from '@/design/shared/keyboard';
import { useChatNavigation } from '../ChatRouter';
import { useConversationEntries } from '../conversation/conversationEntries';
import { type ConversationQuestion, ConversationQuestions } from '../conversation/questions';
import type { Conversation } from '../data/types';
import { restoreInboxFocus } from '../parts/focus';
import { useArchiveVisibility } from '../store';
import { themeColor } from '../theme';

/** Mute, archive, leave, delete. */
export function GroupOptions({ conversation }: { conversation: Conversation }) {
  const entries = useConversationEntries(conversation);
  const { close: leaveFor } = useChatNavigation();
  const [isShowingArchive] = useArchiveVisibility();
  const [question, setQuestion] = useState<ConversationQuestion>();
  const options = useRef<HTMLUListElement>(null);

  const act = (id: (typeof entries)[number]['id'], run: () => void) => {
    if (id === 'leave' || id === 'delete') {
      setQuestion(id);
      return;
    }
    run();
    if (id === 'mute') return;
    leaveFor(conversation);
    restoreInboxFocus(isShowingArchive);
  };
  const close = (isDone: boolean) => {
    setQuestion(undefined);
    if (isDone) restoreInboxFocus(isShowingArchive);
    else options.current?.querySelector<HTMLElement>(`[data-option="${question}"]`)?.focus();
  };
  return (
    <SectionList ref={options}>
      {entries.map(({ id, glyph, text, isDestructive, run }) => (
        <li key={id}>
          <OptionContainer
            aria-label={text}
            data-option={id}
            $isDestructive={isDestructive}
            {...actionProperties(() => act(id, run))}
          >
            <IconContainer name={glyph} />
            <output className="sr-only" aria-live="polite">
              {text}
            </output>
            <span aria-hidden="true">{text}</span>
          </OptionContainer>
        </li>
      ))}
      <ConversationQuestions {...{ conversation, question }} onClose={close} />
    </SectionList>
  );
}

const SectionList = styled.ul`
  display: flex;
  flex-direction: column;
  gap: 8px;
  margin: 0;
  padding: 0 0 8px;
  list-style: none;
`;

const OptionContainer = styled.div<{ $isDestructive: boolean }>`
  display: flex;
  gap: 16px;
  align-items: center;
  height: 48px;
  padding: 0 16px;
  border-radius: ${() => (App.isMobile ? 0 : 4)}px;
  background: ${themeColor('backgroundPrimary')};
  color: ${({ theme, $isDestructive }) => ($isDestructive ? theme.colors.redDark : theme.colors.textPrimary)};
  font-size: 14px;
  cursor: pointer;

  &:hover {
    background: ${({ theme }) => (App.isWeb ? theme.colors.backgroundField : undefined)};
  }

  &:active {
    background: ${themeColor('backgroundSecondary')};
  }
`;

const IconContainer = styled(IconGlyph)`
  flex: none;
  width: 20px;
  font-size: 16px;
  text-align: center;
`;
