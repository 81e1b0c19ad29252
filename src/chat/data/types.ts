import type { Sent } from '@/api/sent';
import type { FileHandle } from '@/native/files';
import type { ChatReactionType } from './reactions';

/** The records of the chat as they travel, and the words that they are made of. */

export type ConversationType = 'direct' | 'group';
type ConversationRight = 'LEAVE' | 'DELETE' | 'UPDATE';
/** What the person signed in may do to a participant. */
export type ParticipantRight = 'PROMOTE' | 'DEMOTE' | 'REMOVE';
type ChatUserStatus = 'activated' | 'pending' | 'deactivated';
/** A message without one has been stored. */
export type MessageStatus = 'pending' | 'rejected' | 'fulfilled';

/** The id of a direct conversation that was opened and does not exist on the platform yet. */
export const NEW_CONVERSATION_ID = 'new';

interface ChatImageRendition {
  url: string;
  width?: number;
  height?: number;
}

/** A picture in the sizes that the platform keeps. */
export interface ChatImage {
  thumb?: ChatImageRendition;
  compact?: ChatImageRendition;
  original?: ChatImageRendition;
}

/** A colleague, or a "token": another system that writes messages. */
export interface ChatUser {
  id: string;
  entityType: 'user' | 'token';
  firstName?: string | null;
  lastName?: string | null;
  /** Of a token. */
  name?: string;
  status?: ChatUserStatus;
  chatOptOut?: boolean;
  avatar?: ChatImage | null;
  location?: string | null;
  position?: string | null;
}

export interface ChatUserGroup {
  id: string;
  entityType: 'group';
  name?: string;
  config?: { localization?: Record<string, { title?: string } | undefined> };
  users?: { total: number };
}

export type ChatRecipient = ChatUser | ChatUserGroup;

export type UserParticipantRecord = ChatUser & { rights?: ParticipantRight[] };
export type GroupParticipantRecord = ChatUserGroup & { rights?: ParticipantRight[] };
export type ChatParticipant = UserParticipantRecord | GroupParticipantRecord;

export interface ConversationMeta {
  title?: string;
  image?: ChatImage | null;
}

export interface ConversationStatus {
  muted?: boolean;
  archived?: boolean;
  unreadMessagesCount?: number;
  oldestUnreadMessageId?: string | null;
  lastReceivedReaction?: { type: ChatReactionType; createdAt: string } | null;
}

export interface Conversation {
  id: string;
  type: ConversationType;
  participantIDs: string[];
  adminIDs?: string[];
  /** Direct conversations only; absent when that person was deleted. */
  partner?: ChatUser;
  meta?: ConversationMeta;
  status?: ConversationStatus;
  lastMessage?: ChatMessage | null;
  lastChangeAt: string | number;
  rights?: ConversationRight[];
}

export interface TextPart {
  mimeType: 'text/plain' | 'text/html';
  body: string;
}

export interface ChatAttachment {
  name?: string;
  resourceInfo: {
    url: string;
    bytes?: number;
    format?: string;
    width?: number;
    height?: number;
    mimeType?: string;
  };
  preview?: { url: string } | null;
}

export interface AttachmentPart {
  mimeType: string;
  attachment: ChatAttachment;
}

export interface VoicePart {
  type: 'VOICE_MESSAGE';
  voiceMessage: { mediumId: string; url: string; size: number };
}

export interface ReplyPart {
  type: 'REPLYING_TO_MESSAGE_ID';
  /** The message that is answered. */
  id: string;
}

export type MessagePart = TextPart | AttachmentPart | VoicePart | ReplyPart;

export interface ReactionCount {
  type: ChatReactionType;
  count: number;
}

export interface OwnReaction {
  id: string;
  type: ChatReactionType;
}

export interface ChatMessage {
  id: string;
  conversationID: string;
  senderID?: string;
  sender?: ChatUser;
  /** Missing or empty: the message was deleted. */
  parts?: MessagePart[] | null;
  created: string;
  updated?: string;
  edited?: boolean;
  ownReaction?: OwnReaction | null;
  reactionCounts?: ReactionCount[] | null;
  entityType?: 'message';
}

/** A file that was chosen or recorded, and is not sent yet. */
export interface AttachmentHandle {
  /** Under which `keptFiles` has it. */
  id: string;
  file: FileHandle;
  /** Empty when the file has none. */
  previewUri: string;
}

/** What somebody has written or said, before it is uploaded. */
export interface OutgoingMessage {
  message?: string;
  attachments?: AttachmentHandle[];
  replyingToMessageId?: string;
  recording?: AttachmentHandle;
}

/** A message on its way. The key stays the same when the platform has stored it: see `messageKey`. */
export interface PendingMessage extends ChatMessage {
  key: string;
  status: MessageStatus;
  /** What it is sent with, and sent again. */
  outgoing: OutgoingMessage;
  /** The platform was asked to store it, and has not refused: it may have arrived. */
  sent?: Omit<Sent<never>, 'content'> & {
    /** Ids of equal messages that were sent by themselves. */
    others?: string[];
  };
  /** The id of a file that cannot be sent, as the fault lies in the file. */
  unusableFile?: string;
}

export interface ReadReceipt {
  conversationId: string;
  participantId: string;
  /** The last message that the participant has read. */
  messageId: string;
}

export interface ChatInstallation {
  id: string;
  rights?: string[];
  canEditMessages?: boolean;
  canDeleteMessages?: boolean;
  config?: { localization?: Record<string, { title?: string }> };
}

export interface ChatListReply<Entry> {
  data?: Entry[];
  total: number;
  limit?: number;
  offset?: number;
}

/** What a message is sent with; each field only when it is set. */
export interface MessageBody {
  message?: string;
  attachmentIds?: string[];
  replyingToMessageId?: string;
  voiceMessageId?: string;
}

/** Its text, files and reactions are named, so that they go from a cached copy, too. */
export const toDeletedMessage = <Message extends ChatMessage>(message: Message): Message => ({
  ...message,
  parts: undefined,
  ownReaction: undefined,
  reactionCounts: undefined,
});
