/*
 * Sends a prompt to the completions endpoint and keeps loading state, answer and error for a
 * component. The hook's generateAiResponse aborts the run before it, then lets complete count
 * tokens, send the request and turn any failure into a translated message. A run that was aborted
 * changes no state, so only the latest one is ever shown.
 */
import { useEffect, useRef, useState } from 'react';
import { RestApiBase } from '@/api/service/rest-api-base';
import { i18n } from '@/core/i18n';

export const AiErrorCode = {
  BadRequest: 400,
  HarmfulPrompt: 40001,
  Unauthorized: 401,
  TooManyRequests: 429,
  TooManyRequestsUser: 42901,
  TooManyRequestsBranch: 42902,
  FilteredResponse: 500400,
  BadGateway: 502,
} as const;

const TEXTS = 'editor.field.rich-text.plugin.ai-assistant.error';

/** What to say to a failure; of all others nobody can tell the reason. */
const ERROR_TEXTS: Record<number, string> = {
  [AiErrorCode.HarmfulPrompt]: `${TEXTS}.harmful-prompt`,
  [AiErrorCode.TooManyRequests]: `${TEXTS}.rate-limit`,
  [AiErrorCode.TooManyRequestsUser]: `${TEXTS}.rate-limit-user`,
  [AiErrorCode.TooManyRequestsBranch]: `${TEXTS}.rate-limit-branch`,
  [AiErrorCode.FilteredResponse]: `${TEXTS}.filtered-response`,
};

const MODEL = 'gpt-35-turbo';
/** Tokens that prompt and answer have together, and the most of them for the answer. */
const CONTEXT_SIZE = 4097;
/**
 * A prompt of 1000 tokens leaves 3097, so this limit of 2048 applies; one of 3000 leaves 1097,
 * which then is the limit.
 */
const LONGEST_ANSWER = 2048;

interface CompletionRequest {
  prompt: [string];
  max_tokens: number;
  temperature: number;
}

class AiCompletionsApi extends RestApiBase {
  constructor() {
    super({ pathPrefix: '/api' });
  }

  sendPromptToBrain(
    body: CompletionRequest,
    model: string,
    signal: AbortSignal,
  ): Promise<{ text?: unknown }> {
    return this.post({ endpoint: `/ai/v2/${model}/completions`, body, signal });
  }
}

const completionsApi = new AiCompletionsApi();

interface Completion {
  isLoading: boolean;
  /** The last answer; it stays until there is another one. */
  aiResponse?: string;
  errorMessage?: string;
}

/** Sends prompts, one at a time. */
export function useAiCompletion() {
  const [completion, setCompletion] = useState<Completion>({ isLoading: false });
  // A ref, because replacing the controller must not cause a render.
  const running = useRef<AbortController>(undefined);
  // Reads the ref on unmounting, and so aborts the latest run, not one from the first render.
  useEffect(() => () => running.current?.abort(), []);

  /** Answers whether there was an answer. */
  const generateAiResponse = async (prompt: string): Promise<boolean> => {
    running.current?.abort();
    const controller = new AbortController();
    running.current = controller;
    // Clears the error but keeps the last answer, which can stay visible while the next one loads.
    setCompletion((last) => ({ ...last, isLoading: true, errorMessage: '' }));
    const result = await complete(prompt, controller.signal);
    // Aborting makes complete return an error or nothing; neither may overwrite the state of a
    // newer run.
    if (controller.signal.aborted) return false;
    // A failed result has no aiResponse key, so the spread leaves the earlier answer in place.
    setCompletion((last) => ({ ...last, ...result, isLoading: false }));
    return result.aiResponse !== undefined;
  };
  return { ...completion, generateAiResponse };
}

async function complete(prompt: string, signal: AbortSignal): Promise<Partial<Completion>> {
  try {
    const budget = Math.min(LONGEST_ANSWER, CONTEXT_SIZE - (await countTokens(prompt)));
    if (budget <= 0) return { errorMessage: i18n.get(`${TEXTS}.prompt-too-long`) };
    // Counting is awaited and may first have to load the vocabulary; a newer prompt can have
    // aborted this run meanwhile.
    if (signal.aborted) return {};
    const body: CompletionRequest = { prompt: [prompt], max_tokens: budget, temperature: 0.7 };
    const { text } = await completionsApi.sendPromptToBrain(body, MODEL, signal);
    // Thrown into the catch below, which finds its text by code just as for a failed request.
    if (text === '') throw { code: AiErrorCode.FilteredResponse };
    if (typeof text !== 'string') throw new Error('The answer has no text.');
    // Removes at most one quote at each end: "Warm "halls"" becomes Warm "halls".
    return { aiResponse: text.replace(/^"|"$/g, '') };
  } catch (error) {
    // An error without a code gets 0, which has no entry and so leads to the default text.
    const { code = 0 } = (error ?? {}) as { code?: number };
    return { errorMessage: i18n.get(ERROR_TEXTS[code] ?? `${TEXTS}.default`) };
  }
}

/** The vocabulary is large, and comes with the first prompt. */
async function countTokens(text: string): Promise<number> {
  const { countTokens: count } = await import('gpt-tokenizer/encoding/r50k_base');
  return count(text);
}
