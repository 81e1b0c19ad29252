import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import styled, { css } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { isComposing } from '@/core/ui/composing';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';
import { getRuntimeAdapter } from '@/native/runtime';
import { AudioPlayer } from '../audio/AudioPlayer';
import { useChatNavigation } from '../ChatRouter';
import type { Conversation } from '../data/types';
import { rtlFlipped } from '../direction';
import { isConversationActive } from '../format/conversations';
import { RecordButton, VoiceRecordingStatus } from '../recorder/RecordButton';
import { conversationKey } from '../store';
import { themeColor } from '../theme';
import { GrowingTextarea } from './GrowingTextarea';
import { followFocusOnIos, hasBrokenInset, useKeyboardShown } from './keyboard';
import { EditMessagePreview, ReplyMessagePreview, SelectedAttachmentPreview } from './previews';
import { useComposer } from './useComposer';

interface MessageComposerProps {
  conversation: Conversation;
  /** A new message stands in the log. */
  onSend: () => void;
  /** Says it to those who cannot see. */
  announce: (text: string) => void;
}

/** Below the messages: where one writes. Nothing in it may outlive its conversation. */
export const MessageComposer = (props: MessageComposerProps) => (
  <Composer key={conversationKey(props.conversation)} {...props} />
);

const LONGEST_TEXT = 50_000;

function Composer({ conversation, onSend, announce }: MessageComposerProps) {
  const texts = useTexts();
  const field = useRef<HTMLTextAreaElement>(null);
  const addButton = useRef<HTMLButtonElement>(null);
  const composer = useComposer(conversation, field, onSend, announce);
  const { text, attachments, edited, replied, recorder, recording, nothingToSend } = composer;
  const [hasFocus, setHasFocus] = useState(false);
  const showKeyboard = useKeyboardShown();
  useFocusInBrowser(field);

  const [editedId, repliedId] = [edited?.id, replied?.id];
  useEffect(() => {
    if (editedId || repliedId) goOnIn(field.current);
  }, [editedId, repliedId]);
  useEffect(() => {
    if (!showKeyboard) return;
    const timer = setTimeout(() => field.current?.scrollIntoView({ behavior: 'smooth', block: 'nearest' }));
    return () => clearTimeout(timer);
  }, [showKeyboard]);

  const writable = isConversationActive(conversation);
  const send = () => {
    field.current?.focus();
    composer.send();
  };
  const sendWithEnter = (event: KeyboardEvent) => {
    if (!App.isWeb || event.key !== 'Enter' || event.shiftKey || isComposing(event.nativeEvent)) return;
    event.preventDefault();
    send();
  };
  const pickFiles = () => {
    const type = FlagMgr.has('chat_media_attachments_only') ? 'media' : undefined;
    getRuntimeAdapter().requestFiles({ type, forceSingleVideoPick: true }, async (files) => {
      if (files.length === 0) {
        addButton.current?.focus();
        return;
      }
      field.current?.focus();
      await composer.addFiles(files);
    });
  };
  const leaveMode = () => {
    field.current?.focus();
    composer.leaveMode();
  };

  const { isRecording } = recorder;
  const isResting = nothingToSend && !edited && !replied && !hasFocus;
  const placeholder = texts.get('message.placeholder');
  return (
    <ComposerStyled data-testid="view-container" className="conversation-footer">
      {edited && <EditMessagePreview message={edited} onClose={leaveMode} />}
      {replied && <ReplyMessagePreview message={replied} onClose={leaveMode} />}
      {attachments.length > 0 && (
        <AttachmentsStyled onTouchStart={(event) => event.stopPropagation()}>
          {attachments.map((attachment) => (
            <SelectedAttachmentPreview
              key={attachment.previewUri}
              attachment={attachment}
              onRemoveAttachment={() => {
                field.current?.focus();
                composer.removeAttachment(attachment);
              }}
            />
          ))}
        </AttachmentsStyled>
      )}
      <FooterStyled $showKeyboard={showKeyboard} $hasBrokenInset={showKeyboard && hasBrokenInset()}>
        {isRecording && <VoiceRecordingStatus currentTime={recorder.currentRecordingTime} />}
        {recording && (
          <>
            <FooterButton
              type="button"
              char="trash"
              label={texts.get('discard-voice-message')}
              onClick={composer.discardRecording}
            />
            <RecordedMessage
              audio={recording.previewUri}
              autoload
              variant="primary"
              playLabel={texts.get('play-voice-message')}
              pauseLabel={texts.get('pause-voice-message')}
            />
          </>
        )}
        {!isRecording && !recording && (
          <>
            {!edited && (
              <FooterButton
                type="button"
                ref={addButton}
                char="add"
                className="add-attachment-button"
                data-testid="add-attachment-button"
                label={texts.get(App.isNative ? 'message.add.media' : 'message.add.attachment')}
                disabled={!writable || replied !== null}
                onClick={pickFiles}
              />
            )}
            <GrowingTextarea
              ref={field}
              className="add-message-textarea"
              data-testid="footer-textarea"
              aria-label={placeholder}
              placeholder={writable ? placeholder : undefined}
              required
              maxLength={LONGEST_TEXT}
              disabled={!writable}
              value={text}
              onChange={({ target: { value } }) => composer.setText(value)}
              enterKeyHint={App.isWeb ? 'send' : 'enter'}
              onKeyDown={sendWithEnter}
              onFocus={() => {
                followFocusOnIos(true);
                setHasFocus(!App.isIOS);
              }}
              onBlur={() => {
                followFocusOnIos(false);
                setHasFocus(false);
              }}
            />
          </>
        )}
        {isRecording || (recorder.isRecordingEnabled && isResting) ? (
          <RecordButton isRecording={isRecording} disabled={!writable} onClick={recorder.press} />
        ) : (
          <SendButton
            type="button"
            data-testid="send-button"
            char={edited ? 'checkmark' : 'paperplane'}
            label={texts.get(edited ? 'message.edit.send' : 'message.send')}
            disabled={nothingToSend || !writable}
            onClick={send}
            $isFlipped={!edited}
          />
        )}
      </FooterStyled>
    </ComposerStyled>
  );
}

/** Whoever opens a conversation in a browser can write at once. */
function useFocusInBrowser(field: React.RefObject<HTMLTextAreaElement | null>): void {
  const { path, route } = useChatNavigation();
  const isCovered = route.view === 'settings';
  // biome-ignore lint/correctness/useExhaustiveDependencies: each path is another visit
  useEffect(() => {
    if (App.isWeb && !isCovered) goOnIn(field.current);
  }, [path, isCovered, field]);
}

/** One goes on where the text ends. */
function goOnIn(field: HTMLTextAreaElement | null): void {
  if (!field) return;
  field.focus();
  field.setSelectionRange(field.textLength, field.textLength);
  field.scrollTop = field.scrollHeight;
}

const ComposerStyled = styled.div`
  position: relative;
  z-index: 15;
  flex: none;
  background: white;
  touch-action: none;

  textarea {
    touch-action: pan-y;
  }
`;

const AttachmentsStyled = styled.div`
  display: flex;
  gap: 8px;
  padding: 8px;
  overflow: auto hidden;
  border-top: 1px solid ${themeColor('borderSolid')};
  background: ${themeColor('backgroundField')};
  touch-action: pan-x;
`;

interface FooterProps {
  $showKeyboard: boolean;
  $hasBrokenInset: boolean;
}

/** Stays above the keyboard and above the lower edge of the screen. */
const FooterStyled = styled.div<FooterProps>`
  display: flex;
  gap: 8px;
  align-items: center;
  box-sizing: border-box;
  min-height: 64px;
  margin-bottom: ${({ theme, $showKeyboard, $hasBrokenInset }) => {
    const { top, bottom } = theme.safeAreaInsets;
    if ($hasBrokenInset) return `calc(${bottom} + ${top})`;
    return $showKeyboard ? 0 : bottom;
  }};
  padding: 8px;
  border-top: 1px solid ${themeColor('borderSolid')};
  background: white;
`;

const footerButton = css`
  flex: none;
  align-self: flex-end;
  width: 40px;
  color: ${themeColor('clientPrimaryA11y')};
  font-size: 24px;

  &:disabled {
    opacity: 0.2;
    cursor: not-allowed;
  }
`;

const FooterButton = styled(IconFontButton)`
  ${footerButton}
`;

const SendButton = styled(IconFontButton)<{ $isFlipped: boolean }>`
  ${footerButton}
  ${({ $isFlipped }) => $isFlipped && rtlFlipped}
`;

const RecordedMessage = styled(AudioPlayer)`
  flex: 1;
  min-width: 0;
`;
