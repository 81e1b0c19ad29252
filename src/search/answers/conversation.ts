import type { QuillmateReply, QuillmateSource } from './quillmateClient';

export const QuillmateMessageType = {
  Chat: 'chat',
  Welcome: 'welcome',
  Intro: 'intro',
  Error: 'error',
} as const;
type QuillmateMessageType = (typeof QuillmateMessageType)[keyof typeof QuillmateMessageType];

/** A question with its answer, or one of the two messages that open the conversation. */
export interface QuillmateMessage {
  key: string;
  type: QuillmateMessageType;
  /** The question. */
  prompt?: string;
  answer?: string;
  /** The answer is markup of the client's own. */
  answerFormatting?: 'html';
  additionalContent?: string;
  sources?: QuillmateSource[];
}

export interface Conversation {
  messages: QuillmateMessage[];
  /** Something is under way, and after a while an indicator says so. One for the whole conversation. */
  isPending: boolean;
  isTyping: boolean;
  error: string;
}

type Happening =
  | { type: 'greeted'; message: QuillmateMessage }
  | { type: 'introduced'; message: QuillmateMessage }
  | { type: 'asked'; message: QuillmateMessage }
  | { type: 'waited' }
  | { type: 'answered'; key: string; reply: QuillmateReply }
  | { type: 'failed'; error: string };

export const QUIET: Conversation = { messages: [], isPending: false, isTyping: false, error: '' };

/** Answers may overtake each other: each finds its question by the key. */
export function continueConversation(before: Conversation, happening: Happening): Conversation {
  const { messages } = before;
  switch (happening.type) {
    case 'greeted':
      return { ...before, messages: [...messages, happening.message], isPending: true, isTyping: true };
    case 'introduced':
      return { ...before, messages: [...messages, happening.message], isPending: false, isTyping: false };
    case 'asked':
      return { ...before, messages: [...messages, happening.message], isPending: true, error: '' };
    case 'waited':
      return { ...before, isTyping: before.isPending };
    case 'answered': {
      const { key, reply } = happening;
      const { answer, sources } = reply;
      return {
        ...before,
        messages: messages.map((message) =>
          message.key === key ? { ...message, answer, sources } : message,
        ),
        isPending: false,
        isTyping: false,
      };
    }
    case 'failed':
      return { ...before, isPending: false, isTyping: false, error: happening.error };
  }
}
