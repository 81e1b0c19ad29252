import { type RefObject, useEffect } from 'react';
import { sentTexts } from '@/api/legacy/interruption';
import { useFeatureFlags, useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { useLatest } from '@/design/shared/hooks';
import type { FileHandle } from '@/native/files';
import { useMessageActions } from '../actions/messages';
import { type AttachmentHandle, type OutgoingMessage, useSendMessage } from '../actions/sendMessage';
import { useChatApi } from '../data/ChatApi';
import type { ChatMessage, Conversation } from '../data/types';
import { getMessageText } from '../format/messages';
import { useVoiceRecorder } from '../recorder/useVoiceRecorder';
import {
  addPendingMessage,
  chatStore,
  conversationKey,
  movePendingMessageToPersisted,
  setActiveEditMessage,
  setActiveReplyMessage,
  useConversationState,
} from '../store';
import { changeChosenFiles, isFree, keepDraft, takenBack, useChosenFiles, useDraft } from './drafts';
import { toMessageParts } from './outgoing';
import { useAnnouncement } from './useAnnouncement';

/** What is being written in a conversation, and the ways to send it. */
export function useComposer(
  conversation: Conversation,
  field: RefObject<HTMLTextAreaElement | null>,
  /** A new message stands in the log. */
  onSend: () => void,
) {
  const chatApi = useChatApi();
  const texts = useTexts();
  const flags = useFeatureFlags();
  const sendMessage = useSendMessage();
  const { editMessage } = useMessageActions();
  const recorder = useVoiceRecorder(flags.has('chat_voice_messages') && App.isNative);
  useStopAtEnd(recorder);
  const [announcement, announce] = useAnnouncement();

  const state = useConversationState();
  const ofThisConversation = (message: ChatMessage | null) =>
    message?.conversationID === conversation.id ? message : null;
  const edited = ofThisConversation(state.activeEditMessage);
  const replied = ofThisConversation(state.activeReplyMessage);

  const key = conversationKey(conversation);
  const draftKey = edited?.id ?? key;
  const text = useDraft(draftKey) ?? (edited ? getMessageText(edited) : '');
  const trimmedText = text.trim();
  const { attachments, add, remove, take } = useAttachments(key, !edited && !replied);
  const recording = recorder.recordingState === 'preview' ? recorder.recordingData : undefined;
  const nothingToSend = !trimmedText && attachments.length === 0 && !recording;

  /** What was refused can be sent again from where it came from, unless something else was begun there. */
  const takeBack = ({ message, attachments = [], voiceRecordingData }: OutgoingMessage): boolean => {
    if (!isFree(key)) return false;
    const { activeEditMessage, activeReplyMessage } = chatStore.conversation.get();
    const isInMode = Boolean(activeEditMessage || activeReplyMessage);
    if (voiceRecordingData) {
      // Without the field somebody is speaking again, or has left.
      if (isInMode || !field.current) return false;
      recorder.returnRecording(voiceRecordingData);
      return true;
    }
    keepDraft(key, message);
    changeChosenFiles(key, () => attachments);
    if (replied && !isInMode) setActiveReplyMessage(replied);
    return true;
  };

  const post = async (outgoing: OutgoingMessage) => {
    const messageKey = crypto.randomUUID();
    const earlier = takenBack.get(key);
    if (earlier) movePendingMessageToPersisted(conversation, earlier);
    takenBack.delete(key);
    addPendingMessage(chatApi.userId, conversation, messageKey, toMessageParts(outgoing));
    onSend();
    const sent = { name: key, text: outgoing.message ?? '' };
    if (sent.text) sentTexts.add(sent);
    const isStored = Boolean(await sendMessage(conversation, messageKey, outgoing));
    sentTexts.delete(sent);
    // Until then the message on its way shows the same files.
    if (isStored) free(outgoing.attachments);
    else if (takeBack(outgoing)) takenBack.set(key, messageKey);
    announce(texts.get(isStored ? 'message.send.success.screenreader' : 'message.send.not-sent'));
  };

  const saveEdit = async (message: ChatMessage) => {
    setActiveEditMessage(null);
    if (trimmedText === getMessageText(message)) {
      keepDraft(message.id);
      return;
    }
    try {
      await editMessage(message, trimmedText);
      keepDraft(message.id);
      announce(texts.get('message.send.success.screenreader'));
    } catch {
      // The correction waits at its message. Whoever has begun something else goes on with that.
      const isFree = field.current?.value === '' && !chatStore.conversation.get().activeReplyMessage;
      if (isFree) setActiveEditMessage(message);
    }
  };

  return {
    text,
    setText: (next: string) => keepDraft(draftKey, next),
    attachments,
    addFiles: add,
    removeAttachment: remove,
    edited,
    replied,
    /** Gives up the correction or the reply; a text that was typed for the reply stays. */
    leaveMode() {
      if (edited) keepDraft(edited.id);
      setActiveReplyMessage(null);
    },
    recorder,
    recording,
    nothingToSend,
    announcement,
    send() {
      if (nothingToSend) return;
      if (recording) {
        recorder.resetRecording();
        void post({ voiceRecordingData: recording });
        return;
      }
      if (edited) {
        void saveEdit(edited);
        return;
      }
      keepDraft(key);
      if (replied) {
        setActiveReplyMessage(null);
        void post({ message: trimmedText, replyingToMessageId: replied.id });
        return;
      }
      void post({ message: trimmedText, attachments: take() });
    },
  };
}

/** Whoever leaves has stopped speaking. */
function useStopAtEnd(recorder: ReturnType<typeof useVoiceRecorder>): void {
  const latest = useLatest(recorder);
  useEffect(
    () => () => {
      const { recordingState, press } = latest.current;
      if (recordingState === 'record') void press();
    },
    [latest],
  );
}

/** The chosen files. Neither replies nor corrections take any. */
function useAttachments(key: string, isAllowed: boolean) {
  const attachments = useChosenFiles(key);
  const latest = useLatest({ attachments, isAllowed });
  useEffect(() => {
    if (isAllowed || latest.current.attachments.length === 0) return;
    free(latest.current.attachments);
    changeChosenFiles(key, () => []);
  }, [key, isAllowed, latest]);

  return {
    attachments,
    async add(files: FileHandle[]) {
      const added: AttachmentHandle[] = [];
      for (const file of files) added.push({ file, previewUri: await file.previewUri() });
      // The picker may have stayed open for minutes.
      if (latest.current.isAllowed) changeChosenFiles(key, (known) => [...known, ...added]);
      else free(added);
    },
    remove(attachment: AttachmentHandle) {
      free([attachment]);
      changeChosenFiles(key, (known) => known.filter((other) => other !== attachment));
    },
    /** Hands them over to a message. */
    take() {
      changeChosenFiles(key, () => []);
      return [...attachments];
    },
  };
}

const free = (attachments: readonly AttachmentHandle[] = []): void => {
  for (const { previewUri } of attachments) URL.revokeObjectURL(previewUri);
};
