/*
 * Decides which actions a message offers and in what order. Each action in the table carries its
 * own condition, based on feature flags or on the facts that the caller passes in. Before any
 * condition is asked, a message that is pending, rejected or deleted is turned away as a whole.
 */
import { FlagMgr } from '@/core/flags';
import type { GlyphName } from '@/design/shared/icons/IconGlyph';
import type { ChatMessage, MessageStatus, PendingMessage } from '../data/types';
import { getImageUrl, getMessageText, isMessageDeleted } from '../format/messages';

/** What decides which actions a message offers. */
interface MessageFacts {
  message: ChatMessage | PendingMessage;
  ownMessage: boolean;
  /** The partner may have left. */
  canWrite: boolean;
  settings: { canEditMessages: boolean; canDeleteMessages: boolean; canShareMedia: boolean };
}

export type MessageActionId = 'react' | 'copy' | 'reply' | 'edit' | 'delete' | 'share';

export interface MessageAction {
  id: MessageActionId;
  glyph: GlyphName;
  /** A key. */
  text: string;
  /**
   * Asked anew at each call, so a changed flag or setting counts the next time. It need not look
   * at the status or at deletion, which `getMessageActions` has checked by then.
   */
  isShown(facts: MessageFacts): boolean;
}

/** In the order of the phone's sheet. */
const ACTIONS: MessageAction[] = [
  { id: 'react', glyph: 'happy', text: 'reactions', isShown: () => FlagMgr.has('chat_reactions') },
  {
    id: 'copy',
    glyph: 'file',
    text: 'message.copy',
    isShown: ({ message }) => FlagMgr.has('chat_copy_message') && getMessageText(message) !== '',
  },
  { id: 'reply', glyph: 'undo', text: 'message.reply', isShown: ({ canWrite }) => canWrite },
  {
    id: 'edit',
    glyph: 'edit',
    text: 'message.edit',
    isShown: ({ message, ownMessage, canWrite, settings }) =>
      settings.canEditMessages && ownMessage && canWrite && getMessageText(message) !== '',
  },
  {
    id: 'delete',
    glyph: 'trash',
    text: 'message.delete',
    // Unlike editing, this does not ask for `canWrite`: an own message can still be deleted after
    // the partner has left.
    isShown: ({ ownMessage, settings }) => settings.canDeleteMessages && ownMessage,
  },
  {
    id: 'share',
    glyph: 'shareAndroid',
    text: 'message.share',
    isShown: ({ message, settings }) => settings.canShareMedia && Boolean(getImageUrl(message)),
  },
];

/** Nothing can be done to a message that was deleted, or that the platform has not stored. */
export const getMessageActions = (facts: MessageFacts): MessageAction[] =>
  getMessageStatus(facts.message) === 'fulfilled' && !isMessageDeleted(facts.message)
    ? ACTIONS.filter(({ isShown }) => isShown(facts))
    : [];

/**
 * Looks for the key, not its value: a message without `status` counts as stored, but one whose
 * `status` is present and undefined would be offered no actions.
 */
export const getMessageStatus = (message: ChatMessage | PendingMessage): MessageStatus =>
  'status' in message ? message.status : 'fulfilled';
