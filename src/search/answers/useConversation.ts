import { nanoid } from 'nanoid';
import { useEffect } from 'react';
import { HTTPError } from '@/api/errors';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { type I18nAdapter, ObservableStore, useObservableStore, useTexts } from '@/core/adapters';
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

/** On phones a source opens above the conversation, which goes on from there in a view of its own. */
const current = new ObservableStore(QUIET);
let viewCount = 0;
let end = new AbortController();

type Happening = Parameters<typeof continueConversation>[1];

/** The conversation with the assistant. It ends with its last view, and so does every question that is still open. */
export function useConversation() {
  const texts = useTexts();
  const [conversation] = useObservableStore(current);

  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when somebody opens the conversation
  useEffect(() => {
    if (viewCount++ === 0) begin(texts);
    return () => {
      if (--viewCount === 0) end.abort();
    };
  }, []);

  /** Answers whether there was a reply: without one the question can be asked again. */
  const ask = async (question: string): Promise<boolean> => {
    const { signal } = end;
    const tell = (happening: Happening) => continueUntil(signal, happening);
    const message = createMessage({ type: QuillmateMessageType.Chat, prompt: question });
    tell({ type: 'asked', message });
    const timer = setTimeout(() => tell({ type: 'waited' }), PATIENCE);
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

function begin(texts: I18nAdapter): void {
  end = new AbortController();
  current.set(QUIET);
  const user = AuthMgr.getUser();
  if (!user?.id) return;
  const { signal } = end;
  const greeting = greet(texts, firstName(user));
  setTimeout(() => continueUntil(signal, { type: 'greeted', message: greeting }), GREETING_DELAY);
  const introduction = introduce(texts);
  setTimeout(() => continueUntil(signal, { type: 'introduced', message: introduction }), INTRODUCTION_DELAY);
}

/** What comes after the end of a conversation is no part of the next one. */
function continueUntil({ aborted }: AbortSignal, happening: Happening): void {
  if (!aborted) current.set(continueConversation(current.get(), happening));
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
