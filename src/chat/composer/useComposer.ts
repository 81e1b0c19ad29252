import { type RefObject, useEffect } from 'react';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { FlagMgr } from '@/core/flags';
import { useLatest } from '@/design/shared/hooks';
import type { FileHandle } from '@/native/files';
import { useMessageActions } from '../actions/messages';
import { useSendMessage } from '../actions/sendMessage';
import { useChatApi } from '../data/ChatApi';
import type { AttachmentHandle, ChatMessage, Conversation, OutgoingMessage } from '../data/types';
import { getMessageText } from '../format/messages';
import { voiceRecordingToFile } from '../recorder/recorder';
import { useVoiceRecorder } from '../recorder/useVoiceRecorder';
import {
  chatStore,
  conversationKey,
  setActiveEditMessage,
  setActiveReplyMessage,
  useConversationState,
} from '../store';
import { addPendingMessage, changeChosenFiles, useChosenFiles } from '../unsent';
import { keepMessageDraft, useMessageDraft } from './drafts';
import { attach, free } from './keptFiles';

/** What is being written in a conversation, and the ways to send it. */
export function useComposer(
  conversation: Conversation,
  field: RefObject<HTMLTextAreaElement | null>,
  /** A new message stands in the log. */
  onSend: () => void,
  announce: (text: string) => void,
) {
  const chatApi = useChatApi();
  const texts = useTexts();
  const sendMessage = useSendMessage();
  const { editMessage } = useMessageActions();
  const state = useConversationState();
  const ofThisConversation = (message: ChatMessage | null) =>
    message?.conversationID === conversation.id ? message : null;
  const edited = ofThisConversation(state.activeEditMessage);
  const replied = ofThisConversation(state.activeReplyMessage);

  const key = conversationKey(conversation);
  const [said] = useChosenFiles(key, 'recordings');
  // It waits until the correction or the reply is written.
  const recording = edited || replied ? undefined : said;
  const keepRecording = (next?: AttachmentHandle) =>
    changeChosenFiles(key, () => (next ? [next] : []), 'recordings');
  const recorder = useVoiceRecorder(FlagMgr.has('chat_voice_messages') && App.isNative, async (data) => {
    const file = voiceRecordingToFile(data);
    if (file) keepRecording(await attach(file));
  });
  useStopAtEnd(recorder);
  const draftKey = edited?.id ?? key;
  const text = useMessageDraft(draftKey) ?? (edited ? getMessageText(edited) : '');
  const trimmedText = text.trim();
  const { attachments, add, remove, handOver } = useAttachments(key, !edited && !replied);
  const nothingToSend = !trimmedText && attachments.length === 0 && !recording;

  /** What cannot be sent stays in the log, from where it can be sent again. */
  const post = (outgoing: OutgoingMessage) => {
    const message = addPendingMessage(chatApi.userId, conversation, crypto.randomUUID(), outgoing);
    onSend();
    void sendMessage(conversation, message);
  };

  const saveEdit = async (message: ChatMessage) => {
    setActiveEditMessage(null);
    if (trimmedText === getMessageText(message)) {
      keepMessageDraft(message.id);
      return;
    }
    try {
      await editMessage(message, trimmedText);
      keepMessageDraft(message.id);
      announce(texts.get('message.send.success.screenreader'));
    } catch {
      // The correction waits at its message. Whoever has begun something else goes on with that.
      const isFree = field.current?.value === '' && !chatStore.conversation.get().activeReplyMessage;
      if (isFree) setActiveEditMessage(message);
    }
  };

  return {
    text,
    setText: (next: string) => keepMessageDraft(draftKey, next || edited ? next : undefined),
    attachments,
    addFiles: add,
    removeAttachment: remove,
    edited,
    replied,
    /** Gives up the correction or the reply; a text that was typed for the reply stays. */
    leaveMode() {
      if (edited) keepMessageDraft(edited.id);
      setActiveReplyMessage(null);
    },
    recorder,
    recording,
    discardRecording() {
      free(recording && [recording]);
      keepRecording();
    },
    nothingToSend,
    send() {
      if (nothingToSend) return;
      // The message is stored first: phones end pages at any moment.
      if (recording) {
        post({ recording });
        keepRecording();
        return;
      }
      if (edited) {
        void saveEdit(edited);
        return;
      }
      if (replied) {
        post({ message: trimmedText, replyingToMessageId: replied.id });
        setActiveReplyMessage(null);
      } else {
        post({ message: trimmedText, attachments: [...attachments] });
        handOver();
      }
      keepMessageDraft(key);
    },
  };
}

/** Whoever leaves has stopped speaking. */
function useStopAtEnd(recorder: ReturnType<typeof useVoiceRecorder>): void {
  const latest = useLatest(recorder);
  useEffect(
    () => () => {
      const { isRecording, press } = latest.current;
      if (isRecording) void press();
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
      const added = await Promise.all(files.map(attach));
      // The picker may have stayed open for minutes.
      if (latest.current.isAllowed) changeChosenFiles(key, (known) => [...known, ...added]);
      else free(added);
    },
    remove(attachment: (typeof attachments)[number]) {
      free([attachment]);
      changeChosenFiles(key, (known) => known.filter((other) => other !== attachment));
    },
    /** They belong to a message by now. */
    handOver: () => changeChosenFiles(key, () => []),
  };
}
