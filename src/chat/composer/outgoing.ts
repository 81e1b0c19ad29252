import { describeUploadError } from '@/media/uploadErrors';
import type { FileHandle } from '@/native/files';
import type { ChatApi } from '../data/ChatApi';
import type { MessageBody, MessagePart, OutgoingMessage } from '../data/types';

/** The parts that a message on its way shows, as the platform will make them of it. */
export function toMessageParts(outgoing: OutgoingMessage): MessagePart[] {
  const { message, attachments = [], replyingToMessageId, recording } = outgoing;
  const parts: MessagePart[] = [];
  if (replyingToMessageId) parts.push({ id: replyingToMessageId, type: 'REPLYING_TO_MESSAGE_ID' });
  if (recording) {
    const voiceMessage = { mediumId: recording.id, url: recording.previewUri, size: 0 };
    parts.push({ type: 'VOICE_MESSAGE', voiceMessage });
  }
  if (message) parts.push({ mimeType: 'text/plain', body: message });
  for (const { file, previewUri } of attachments) {
    const mimeType = file.mimeType();
    const resourceInfo = { url: previewUri, bytes: file.fileSize(), mimeType };
    parts.push({ mimeType, attachment: { name: file.fileName() ?? '', resourceInfo } });
  }
  return parts;
}

/** Files that came through when a later one of their message did not: the next try goes on after them. */
const uploaded = new WeakMap<FileHandle, string>();

/** Uploads the files, one after the other, so that they keep their order. Answers what the message is sent with. */
export async function upload(
  chatApi: ChatApi,
  { message, attachments = [], replyingToMessageId, recording }: OutgoingMessage,
  onUnusable: (id: string) => void,
): Promise<MessageBody> {
  const ids: string[] = [];
  const files = recording ? [...attachments, recording] : attachments;
  for (const { id, file } of files) {
    try {
      const stored = uploaded.get(file) ?? (await chatApi.uploadAttachment(file)).id;
      uploaded.set(file, stored);
      ids.push(stored);
    } catch (error) {
      if (describeUploadError(error) !== 'other') onUnusable(id);
      throw error;
    }
  }
  for (const { file } of files) uploaded.delete(file);
  const voiceMessageId = recording && ids.pop();
  return {
    ...(message && { message }),
    ...(ids.length > 0 && { attachmentIds: ids }),
    ...(replyingToMessageId && { replyingToMessageId }),
    ...(voiceMessageId && { voiceMessageId }),
  };
}
