import { ObservableStore, useObservableStore } from '@/core/adapters';

/** Texts that were typed and not sent, by the conversation or by the message that they correct. */
const drafts = new ObservableStore<Readonly<Record<string, string>>>({});

/** They wait, while one looks elsewhere, for as long as the app is open. */
export const useDraft = (key: string): string | undefined => useObservableStore(drafts)[0][key];

/** Nothing forgets it. */
export function keepDraft(key: string, text?: string): void {
  const { [key]: _known, ...others } = drafts.get();
  drafts.set(text === undefined ? others : { ...others, [key]: text });
}
