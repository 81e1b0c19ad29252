import { useEffect, useRef, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { defaultOnError } from '@/core/ui/forms';
import { Spinner } from '@/design/shared/controls/Spinner';
import { RuntimeFormData } from '@/native/files';
import { getRuntimeAdapter } from '@/native/runtime';
import { useGroupAdministration } from '../actions/groupAdministration';
import type { Conversation } from '../data/types';
import { ChatAvatar } from '../parts/ChatAvatar';
import { themeColor } from '../theme';

/** Asks for a new picture and uploads it, unless the screen is left meanwhile. */
export function useGroupImage(conversation: Conversation) {
  const { updateGroupImage } = useGroupAdministration(conversation);
  const [isUploading, setIsUploading] = useState(false);
  const upload = useRef<AbortController>(undefined);
  useEffect(() => () => upload.current?.abort(), []);

  const change = () =>
    getRuntimeAdapter().requestFile({ type: 'image' }, async (file) => {
      if (!file.mimeType().includes('image')) {
        defaultOnError({ type: 'FileUpload.wrong-type' });
        return;
      }
      const body = new RuntimeFormData();
      body.append('type', 'simple');
      body.append('image', file, 'image');
      upload.current = new AbortController();
      setIsUploading(true);
      // A failure has been reported, and the old picture stays.
      await updateGroupImage(body, upload.current.signal).catch(() => {});
      setIsUploading(false);
    });
  return { isUploading, change };
}

interface GroupImageProps {
  conversation: Conversation;
  /** A new picture is on its way from the phone's menu. */
  isImageLoading?: boolean;
}

export function GroupImage({ conversation, isImageLoading = false }: GroupImageProps) {
  const texts = useTexts();
  const { isLoggedInUserAdmin } = useGroupAdministration(conversation);
  const { isUploading, change } = useGroupImage(conversation);
  const { compact, original } = conversation.meta?.image ?? {};
  const picture = compact ?? original;
  return (
    <Container>
      <ChatAvatar
        avatar={picture ? { original: picture } : 'group'}
        size={SIZE}
        data-testid={picture ? 'group-conversation-image' : 'group-conversation-icon'}
      />
      {App.isWeb && isLoggedInUserAdmin && !isUploading && (
        <ChangeButton type="button" onClick={change}>
          {texts.get('conversation.group.image.change')}
        </ChangeButton>
      )}
      {(isUploading || isImageLoading) && (
        <SpinnerContainer $isWhole={isImageLoading}>
          <Spinner color="white" />
        </SpinnerContainer>
      )}
    </Container>
  );
}

const SIZE = 96;

const Container = styled.div`
  position: relative;
  width: ${SIZE}px;
  height: ${SIZE}px;
  margin: 24px auto;
  overflow: hidden;
  border-radius: 50%;
  background: white;
`;

const ChangeButton = styled.button`
  position: absolute;
  inset: auto 0 0;
  height: ${SIZE / 2}px;
  padding: 0 0 8px;
  border: 0;
  background: rgb(0 0 0 / 60%);
  color: ${themeColor('backgroundPrimary')};
  font-size: 14px;
  cursor: pointer;

  /* Out of sight, but within reach of the keyboard. */
  @media (hover: hover) {
    ${Container}:not(:hover) &:not(:focus) {
      opacity: 0;
    }
  }
`;

const SpinnerContainer = styled.div<{ $isWhole: boolean }>`
  position: absolute;
  inset: ${({ $isWhole }) => ($isWhole ? 0 : '50%')} 0 0;
  display: flex;
  align-items: center;
  justify-content: center;
  background: rgb(0 0 0 / 60%);
`;
