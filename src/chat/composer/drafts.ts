import { passingTexts as drafts } from '@/api/legacy/interruption';
import { useObservableStore } from '@/core/adapters';

/** A text that was typed and not sent, by the conversation or by the message that it corrects. */
export const useMessageDraft = (key: string): string | undefined => useObservableStore(drafts)[0][key];

/** Nothing forgets it. */
export function keepMessageDraft(key: string, text?: string): void {
  const { [key]: _known, ...others } = drafts.get();
  drafts.set(text === undefined ? others : { ...others, [key]: text });
}
