import { App } from '@/core/app';
import { type ChatReactionType, reactionEmoji } from '../data/reactions';
import type {
  AttachmentPart,
  ChatAttachment,
  ChatMessage,
  MessagePart,
  ReplyPart,
  TextPart,
  VoicePart,
} from '../data/types';
import { type ChatTexts, getDisplayName } from './people';
import { shorten } from './shorten';

const IMAGE_TYPES = ['image/gif', 'image/jpeg', 'image/png', 'image/bmp', 'image/svg+xml', 'image'];
const VIDEO_TYPES = ['video/mp4', 'video/quicktime', 'video/webm', 'video'];
const TEXT_TYPES = ['text/plain', 'text/html'];

type PartKind = 'voice' | 'reply' | 'text' | 'image' | 'video' | 'file';

/** Decides how a part of a message is shown, previewed and read out. */
export function kindOf(part: MessagePart): PartKind {
  if ('type' in part && part.type === 'VOICE_MESSAGE') return 'voice';
  if ('type' in part && part.type === 'REPLYING_TO_MESSAGE_ID') return 'reply';
  if (!isAttachmentPart(part)) return 'text';
  if (IMAGE_TYPES.includes(part.mimeType)) return 'image';
  return VIDEO_TYPES.includes(part.mimeType) ? 'video' : 'file';
}

export const isVoicePart = (part: MessagePart): part is VoicePart => kindOf(part) === 'voice';
export const isReplyPart = (part: MessagePart): part is ReplyPart => kindOf(part) === 'reply';
export const isTextPart = (part: MessagePart): part is TextPart =>
  'mimeType' in part && TEXT_TYPES.includes(part.mimeType) && !isAttachmentPart(part);
export const isAttachmentPart = (part: MessagePart): part is AttachmentPart =>
  'attachment' in part && Boolean(part.attachment);

/** Pictures that this device can show. */
export const isImageMimeType = (type: string | undefined): boolean =>
  IMAGE_TYPES.includes(type ?? '') || (App.isIOS && type === 'image/heic');
export const isVideoMimeType = (type?: string): boolean => type?.split('/')[0] === 'video';

export const isMessageDeleted = ({ parts }: Pick<ChatMessage, 'parts'>): boolean => !parts?.length;
export const isMessageEdited = (message: ChatMessage): boolean =>
  Boolean(message.edited) && !isMessageDeleted(message);

/** What a message says and holds. Beside a file the text may be empty or missing. */
const contentOf = ({ parts }: Pick<ChatMessage, 'parts'>): MessagePart[] =>
  parts?.filter((part) => !isTextPart(part) || part.body) ?? [];

export const getMessageText = (message: Pick<ChatMessage, 'parts'>): string =>
  contentOf(message)
    .filter(isTextPart)
    .map(({ body }) => body)
    .join('\n');

export const getFirstAttachment = ({ parts }: Pick<ChatMessage, 'parts'>): ChatAttachment | undefined =>
  parts?.find(isAttachmentPart)?.attachment;
export const hasNonTextParts = (message: Pick<ChatMessage, 'parts'>): boolean =>
  contentOf(message).some((part) => !isTextPart(part));

/** The address of its first picture. */
export const getImageUrl = (message: Pick<ChatMessage, 'parts'>): string | undefined =>
  contentOf(message)
    .filter(isAttachmentPart)
    .find((part) => kindOf(part) === 'image')?.attachment.resourceInfo.url;

const KIND_TEXTS: Partial<Record<PartKind, string>> = {
  voice: 'voice-message',
  image: 'message.attachment.photo',
  video: 'message.attachment.video',
  file: 'message.attachment.file',
};

/** What a part without text is: "Photo", "Video" … */
export const getKindText = (part: MessagePart, texts: ChatTexts): string =>
  texts.get(KIND_TEXTS[kindOf(part)] ?? 'message.attachment.file');

/** One line for a message that is quoted or answered. */
export function getMessagePreview(message: Pick<ChatMessage, 'parts'>, texts: ChatTexts): string {
  if (isMessageDeleted(message)) return texts.get('message.deleted');
  const parts = contentOf(message);
  const find = (kind: PartKind) => parts.find((part) => kindOf(part) === kind);
  const voice = find('voice');
  if (voice) return getKindText(voice, texts);
  if (parts.some(isTextPart)) return shorten(getMessageText(message));
  const film = find('image') ?? find('video');
  return film ? getKindText(film, texts) : (getFirstAttachment(message)?.name ?? '');
}

/** The line of the inbox. A newer reaction takes the place of the message. */
export function getLastMessagePreview(
  message: ChatMessage,
  texts: ChatTexts,
  newerReaction?: ChatReactionType,
): string {
  if (isMessageDeleted(message)) return texts.get('message.deleted');
  if (newerReaction) return texts.get('message.reaction.preview', reactionEmoji[newerReaction]);
  const parts = contentOf(message);
  const part = parts.find(isTextPart) ?? parts[0];
  if (!part) return '';
  return isTextPart(part) ? shorten(part.body) : getKindText(part, texts);
}

export const getWroteByLabel = (userId: string, message: ChatMessage | undefined, texts: ChatTexts): string =>
  byLabel(userId, message, texts, 'message.wrote.by.you', 'message.wrote.by.name');
export const getSentByLabel = (userId: string, message: ChatMessage | undefined, texts: ChatTexts): string =>
  byLabel(userId, message, texts, 'message.sent.by.you', 'message.sent.by.name');

function byLabel(
  userId: string,
  message: ChatMessage | undefined,
  texts: ChatTexts,
  ownKey: string,
  othersKey: string,
): string {
  if (!message) return '';
  if (message.senderID === userId) return texts.get(ownKey);
  const { sender } = message;
  return texts.get(othersKey, sender ? getDisplayName(sender, texts) : texts.get('user.deleted'));
}

/** A new list, the oldest first. Messages of one moment keep their order. */
export const sortMessagesByCreated = <Message extends ChatMessage>(messages: readonly Message[]): Message[] =>
  messages.toSorted((first, second) => Date.parse(first.created) - Date.parse(second.created));

/** Whether a message was written on a later day than the one before it. What was not sent may be older. */
export const isNewDay = (message: ChatMessage, previous?: ChatMessage): boolean =>
  previous !== undefined &&
  Date.parse(message.created) > Date.parse(previous.created) &&
  new Date(message.created).toDateString() !== new Date(previous.created).toDateString();

/** Ids begin with the time at which they were made. */
export const getIdTimestamp = (id: string): number => Number.parseInt(id.slice(0, 8), 16);
