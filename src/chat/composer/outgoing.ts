import type { OutgoingMessage } from '../actions/sendMessage';
import type { MessagePart } from '../data/types';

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
