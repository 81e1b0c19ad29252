/*
 * Holds the reactions that can be chosen and works out the counts of a message after its reader's
 * choice. `withOwnReaction` first takes the old reaction off the counts and then adds the new one.
 * Its helpers build new lists and entries, so the message passed in stays as it was.
 */
import type { ChatMessage, OwnReaction, ReactionCount } from './types';

/** In their fixed order; the first six are offered at once. */
export const reactionEmoji = {
  HEART: '❤️',
  LIKE: '👍',
  DISLIKE: '👎',
  BLUSH: '😊',
  LAUGH: '😂',
  SAD: '🙁',
  FIRE: '🔥',
  SWEAT_SMILE: '😅',
  ROFL: '🤣',
  WINK: '😉',
  STAR_EYES: '😍',
  SMILING_FACE_WITH_HEARTS: '🥰',
  PLEADING_FACE: '🥺',
  LOUDLY_CRYING: '😭',
  EXPLODING_HEAD: '🤯',
  HUGGING: '🤗',
  THINKING: '🤔',
  GRIMACING: '😬',
  EYE_ROLL: '🙄',
  SKULL: '💀',
  RAISING_HANDS: '🙌',
  CLAPPING: '👏',
  HANDSHAKE: '🤝',
  WAVING: '👋',
  FLEXED_BICEPS: '💪',
  FOLDED_HANDS: '🙏',
  EYES: '👀',
  FACEPALM: '🤦',
  SHRUG: '🤷',
  SPARKLES: '✨',
  DART: '🎯',
  ROCKET: '🚀',
  PARTY: '🎉',
  HUNDRED: '💯',
  CHECK_MARK: '✔️',
} as const;

export type ChatReactionType = keyof typeof reactionEmoji;

/**
 * `Object.keys` keeps the order in which the names are written above, so moving an entry there
 * also changes which six come first.
 */
export const allReactionTypes = Object.keys(reactionEmoji) as ChatReactionType[];
export const quickReactionTypes = allReactionTypes.slice(0, 6);
export const moreReactionTypes = allReactionTypes.slice(6);

type Reactions = Pick<ChatMessage, 'ownReaction' | 'reactionCounts'>;

/** The reactions of a message after its reader has chosen one, another one, or (without one) taken it back. */
export function withOwnReaction({ ownReaction, reactionCounts }: Reactions, next?: OwnReaction): Reactions {
  const counts = reactionCounts ?? [];
  // The old one goes first, so choosing the same type again leaves its count alone: 2, 1, 2. A
  // type that stood at 1 drops out and comes back at the end.
  const rest = ownReaction ? countDown(counts, ownReaction.type) : counts;
  return { ownReaction: next, reactionCounts: next ? countUp(rest, next.type) : rest };
}

function countUp(counts: ReactionCount[], type: ChatReactionType): ReactionCount[] {
  // A type that nobody had chosen yet goes to the end, so the others keep their places.
  if (!counts.some((entry) => entry.type === type)) return [...counts, { type, count: 1 }];
  return counts.map((entry) => (entry.type === type ? { type, count: entry.count + 1 } : entry));
}

function countDown(counts: ReactionCount[], type: ChatReactionType): ReactionCount[] {
  // An entry that reaches 0 is dropped, and a type without an entry changes nothing.
  return counts
    .map((entry) => (entry.type === type ? { type, count: entry.count - 1 } : entry))
    .filter(({ count }) => count > 0);
}
