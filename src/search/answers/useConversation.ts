import { nanoid } from 'nanoid';
import { useEffect, useReducer, useRef, useState } from 'react';
import { HTTPError } from '@/api/errors';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type I18nAdapter, useTexts } from '@/core/adapters';
import { decodeHTML } from '@/core/util/html';
import { continueConversation, QUIET, type QuillmateMessage, QuillmateMessageType } from './conversation';
import { type QuillmateReply, quillmateSearch } from './quillmateClient';

const GREETING_DELAY = 300;
const INTRODUCTION_DELAY = 900;
/** Who has to wait for longer is shown that an answer is being written. */
const PATIENCE = 3000;
const LIMIT_REACHED = 429;
const KEY_LENGTH = 8;

const TEXTS = 'quillmateSearch';

const createMessage = (message: Omit<QuillmateMessage, 'key'>): QuillmateMessage => ({
  key: nanoid(KEY_LENGTH),
  ...message,
});

/** One conversation with the assistant. It ends with the view, and so does every question that is still open. */
export function useConversation() {
  const texts = useTexts();
  const [conversation, tell] = useReducer(continueConversation, QUIET);
  const [user] = useState(() => AuthMgr.getUser());
  const view = useRef<AbortController>(null);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when somebody opens the conversation
  useEffect(() => {
    const end = new AbortController();
    view.current = end;
    const timers = user?.id
      ? [
          setTimeout(() => tell({ type: 'greeted', message: greet(texts, firstName(user)) }), GREETING_DELAY),
          setTimeout(() => tell({ type: 'introduced', message: introduce(texts) }), INTRODUCTION_DELAY),
        ]
      : [];
    return () => {
      end.abort();
      timers.forEach(clearTimeout);
    };
  }, []);

  /** Answers whether there was a reply: without one the question can be asked again. */
  const ask = async (question: string): Promise<boolean> => {
    const signal = view.current?.signal;
    const message = createMessage({ type: QuillmateMessageType.Chat, prompt: question });
    tell({ type: 'asked', message });
    const timer = setTimeout(() => tell({ type: 'waited' }), PATIENCE);
    signal?.addEventListener('abort', () => clearTimeout(timer));
    try {
      const reply = await quillmateSearch().callBuildResponse<QuillmateReply | null>(question, signal);
      const answer = reply?.answer?.trim() || texts.get(`${TEXTS}.error.responseHasNoAnswer`);
      const sources = reply?.sources ?? [];
      tell({ type: 'answered', key: message.key, reply: { answer, sources } });
      return true;
    } catch (failure) {
      tell({ type: 'failed', error: describe(texts, failure) });
      return false;
    } finally {
      clearTimeout(timer);
    }
  };
  return { conversation, ask };
}

type Person = NonNullable<ReturnType<typeof AuthMgr.getUser>>;

const firstName = ({ profile, firstName }: Person): string => decodeHTML(profile?.firstName ?? firstName);

const greet = (texts: I18nAdapter, name: string): QuillmateMessage =>
  createMessage({
    type: QuillmateMessageType.Welcome,
    answer: name
      ? texts.get(`${TEXTS}.messageLog.welcomeMessage`, name)
      : texts.get(`${TEXTS}.messageLog.welcomeMessageNoName`),
    additionalContent: texts.get(`${TEXTS}.messageLog.welcomeMessageLine2`),
  });

const introduce = (texts: I18nAdapter): QuillmateMessage =>
  createMessage({
    type: QuillmateMessageType.Intro,
    answer: texts.get(`${TEXTS}.messageLog.introMessage`),
    answerFormatting: 'html',
  });

function describe(texts: I18nAdapter, failure: unknown): string {
  const isLimit = failure instanceof HTTPError && failure.response.status === LIMIT_REACHED;
  return texts.get(isLimit ? `${TEXTS}.error.tokenLimitUser` : `${TEXTS}.error.unknown`);
}
