import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { safeAreaInsets } from '@/design/shared/theme';
import { useChatNavigation } from '../ChatRouter';
import { useChatApi } from '../data/ChatApi';
import { refreshConversationLists } from '../data/cache';
import { keepConversation } from '../data/queries';
import type { Conversation } from '../data/types';
import { MobileHeaderButton } from '../parts/headers';
import { ButtonItem } from '../parts/listItems';
import { conversationPath } from '../routes';
import { resetState, useNewConversationState } from '../store';
import { themeColor } from '../theme';
import { useBeginGroup } from './useBeginGroup';

interface CreateGroupButtonProps {
  onClose: (created: boolean) => void;
  /** In the native apps it stands in the header; screen readers find a second one after the list. */
  variant: 'header' | 'footer-sr-only';
}

/** Begins the group with everybody who is ticked. */
export function CreateGroupButton({ onClose, variant }: CreateGroupButtonProps) {
  const texts = useTexts();
  const chatApi = useChatApi();
  const beginGroup = useBeginGroup();
  const { goOn } = useChatNavigation();
  const { title, chosen } = useNewConversationState();
  const { users, groups } = chosen;
  const [isCreating, setIsCreating] = useState(false);
  const isAwaited = useRef(false);
  useEffect(
    () => () => {
      isAwaited.current = false;
    },
    [],
  );

  const nameGroup = ({ id }: Conversation, name: string) =>
    chatApi.updateConversationTitle(id, name).catch(() => undefined);
  const create = async () => {
    setIsCreating(true);
    isAwaited.current = true;
    try {
      const conversation = await beginGroup(chosen);
      // A group that does not get its name is there all the same. Its admins were told, and can give it one.
      const meta = title.trim() && (await nameGroup(conversation, title.trim()));
      if (meta) conversation.meta = meta;
      keepConversation(conversation);
      void refreshConversationLists();
      // For those who have gone on it just stands in the inbox.
      if (!isAwaited.current) return;
      goOn(conversationPath(conversation));
      if (!App.isMobile) onClose(true);
      resetState();
    } catch {
      // It has been reported; the choice is still there.
      setIsCreating(false);
    }
  };
  const button = {
    'aria-label': texts.get('conversation.create.group'),
    disabled: isCreating || users.size + groups.size === 0,
    onClick: create,
  };

  if (App.isWeb) {
    if (variant === 'header') return null;
    return (
      <FooterButton data-testid="create-button-desktop" {...button}>
        {texts.get(isCreating ? 'conversation.create.group.creating' : 'conversation.create.group')}
      </FooterButton>
    );
  }
  const text = texts.get(
    isCreating ? 'conversation.create.group.mobile.creating' : 'conversation.create.group.mobile',
  );
  if (variant === 'header') {
    return (
      <MobileHeaderButton data-testid="create-button-mobile" {...button}>
        {text}
      </MobileHeaderButton>
    );
  }
  return (
    <button type="button" className="sr-only" data-testid="create-button-mobile-sr" {...button}>
      {text}
    </button>
  );
}

const FooterButton = styled(ButtonItem)`
  justify-content: center;
  margin-bottom: ${safeAreaInsets.bottom};
  border-top: 1px solid #eee;
  color: ${themeColor('clientPrimaryA11y')};
  font-weight: 600;
  font-size: 16px;

  &:disabled {
    background: none;
    color: #767676;
    cursor: default;
  }
`;
