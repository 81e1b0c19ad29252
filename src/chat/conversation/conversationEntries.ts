/*
 * Works out what can be done to a conversation and returns it as entries ready to show. A fixed
 * table ties each one to its glyph, text keys, condition and the name of an action; the hook
 * filters it, looks up the texts and binds the actions.
 */
import { useTexts } from '@/core/adapters';
import type { GlyphName } from '@/design/shared/icons/IconGlyph';
import { type ConversationActions, useConversationActions } from '../actions/conversations';
import type { Conversation } from '../data/types';
import { isNewConversation } from '../format/conversations';

interface ConversationEntry {
  /**
   * Both directions of a switch share an id, so callers test for "mute" or "archive" alone. The
   * conditions of such a pair exclude each other, which keeps ids unique in the result and fit for
   * React keys.
   */
  id: 'mute' | 'archive' | 'leave' | 'delete';
  glyph: GlyphName;
  text: string;
  /** For places without much room. */
  shortText: string;
  isDestructive: boolean;
  /** Does it at once, whether it asks first is up to the place that offers it. Failures are reported. */
  run: () => void;
}

type Row = Pick<ConversationEntry, 'id' | 'glyph'> & {
  key: string;
  shortKey?: string;
  action: keyof ConversationActions;
  isShown: (conversation: Conversation) => boolean;
};

/**
 * Muting and archiving need a stored conversation; leaving and deleting go by the rights instead.
 */
const isStored = (conversation: Conversation) => !isNewConversation(conversation);

const ROWS: Row[] = [
  {
    id: 'mute',
    glyph: 'mute',
    key: 'conversation.mute',
    shortKey: 'conversation.mute.short',
    action: 'mute',
    // A missing status counts as not muted, so "mute" is offered and "unmute" is not.
    isShown: (conversation) => isStored(conversation) && !conversation.status?.muted,
  },
  {
    id: 'mute',
    glyph: 'ring',
    key: 'conversation.unmute',
    shortKey: 'conversation.unmute.short',
    action: 'unmute',
    isShown: (conversation) => isStored(conversation) && Boolean(conversation.status?.muted),
  },
  {
    id: 'archive',
    glyph: 'box',
    key: 'conversation.archive',
    action: 'archive',
    isShown: (conversation) => isStored(conversation) && !conversation.status?.archived,
  },
  {
    id: 'archive',
    glyph: 'reload',
    key: 'conversation.unarchive',
    action: 'restore',
    isShown: (conversation) => isStored(conversation) && Boolean(conversation.status?.archived),
  },
  {
    id: 'leave',
    glyph: 'cancel',
    key: 'conversation.leave',
    action: 'leave',
    // Without a list of rights the entry stays hidden.
    isShown: ({ rights }) => rights?.includes('LEAVE') ?? false,
  },
  {
    id: 'delete',
    glyph: 'trash',
    key: 'conversation.delete',
    action: 'deleteConversation',
    isShown: ({ rights }) => rights?.includes('DELETE') ?? false,
  },
];

/** What one can do to a conversation, in the order in which menus, sheets, settings and swipes offer it. */
export function useConversationEntries(conversation: Conversation): ConversationEntry[] {
  const texts = useTexts();
  const actions = useConversationActions();
  return ROWS.filter(({ isShown }) => isShown(conversation)).map(({ id, glyph, key, shortKey, action }) => ({
    id,
    glyph,
    text: texts.get(key),
    shortText: texts.get(shortKey ?? key),
    isDestructive: id === 'leave' || id === 'delete',
    // Callers get no promise to wait for. The empty catch keeps a failed action from becoming an
    // unhandled rejection.
    run: () => void actions[action](conversation).catch(() => {}),
  }));
}
