import { passingTexts as drafts } from '@/api/legacy/interruption';
import { ObservableStore, useObservableStore } from '@/core/adapters';
import type { AttachmentHandle } from '../actions/sendMessage';

/** A text that was typed and not sent, by the conversation or by the message that it corrects. */
export const useDraft = (key: string): string | undefined => useObservableStore(drafts)[0][key];

export const getDraft = (key: string): string | undefined => drafts.get()[key];

/** Nothing has been begun there: neither a text nor files. */
export const isFree = (key: string): boolean => !getDraft(key)?.trim() && !chosenFiles.get()[key]?.length;

/** Nothing forgets it. */
export function keepDraft(key: string, text?: string): void {
  const { [key]: _known, ...others } = drafts.get();
  drafts.set(text === undefined ? others : { ...others, [key]: text });
}

/** Refused messages that stand in their field again, by conversation: the next one replaces them in the log. */
export const takenBack = new Map<string, string>();

/** Files that were chosen and not sent, by conversation. They wait as the texts do. */
const chosenFiles = new ObservableStore<Readonly<Record<string, readonly AttachmentHandle[]>>>({});

const NONE: readonly AttachmentHandle[] = [];

export const useChosenFiles = (key: string): readonly AttachmentHandle[] =>
  useObservableStore(chosenFiles)[0][key] ?? NONE;

export function changeChosenFiles(
  key: string,
  change: (known: readonly AttachmentHandle[]) => readonly AttachmentHandle[],
): void {
  const all = chosenFiles.get();
  chosenFiles.set({ ...all, [key]: change(all[key] ?? NONE) });
}
