import { hashKey } from '@tanstack/react-query';
import { readDraft, storeDraft } from '@/api/legacy/interruption';
import type { Sent } from '@/api/sent';
import { Emitter } from '@/core/emitter';
import { AppStorage } from '@/core/storage';
import { stripTags } from '@/core/text/html-text';
import type { CommentContent } from '@/news/data/comments';
import { isMarkup } from './storedComment';

/** What somebody has written, and what the platform has not confirmed. */
export interface CommentDraft extends CommentContent {
  /** The tries to send it of which nobody knows whether they have arrived. */
  sent?: ReadonlyArray<Sent<CommentContent>>;
}

const keyOf = (form: string) => `comment_draft_${form}`;

/** What people read of it: the platform may tidy up the markup. */
export const wordsOf = ({ text }: CommentContent): string => stripTags(text ?? '', { cleanWhitespace: true });

/** Drafts outlive their form, the page and the app, until they are sent, given up or signed out. */
export const getCommentDraft = (form: string): CommentDraft | null => readDraft<CommentDraft>(keyOf(form));

/** Tells, by the name of the form, that what it held was sent or given up. Phones may have a post open twice. */
export const draftEnds = new Emitter();

/** Whether another tab has just sent, or given up, what a field of this one shows. */
export function isEndedElsewhere({ key, oldValue }: StorageEvent, form: string, shown = ''): boolean {
  if (key !== AppStorage.getPrefixedKey(keyOf(form)) || getCommentDraft(form)) return false;
  return (JSON.parse(oldValue ?? '{}') as CommentDraft).text === shown.trim();
}

export function keepCommentDraft(form: string, changes: CommentDraft | null): void {
  const draft = changes && { ...getCommentDraft(form), ...changes };
  storeDraft(keyOf(form), draft?.text || draft?.image || draft?.sent ? draft : null);
  if (!changes) draftEnds.emit(form);
}

/** Ends what has arrived. Whoever has come back before its answer may have written on: that stays. */
export function endCommentDraft(form: string, sent: CommentContent): boolean {
  const draft = getCommentDraft(form);
  const goesOn =
    draft && (wordsOf(draft) !== wordsOf(sent) || hashKey([draft.image]) !== hashKey([sent.image]));
  if (!goesOn) keepCommentDraft(form, null);
  return !goesOn;
}

/** What was written in one form goes on in another. Answers whether there was anything. */
export function moveCommentDraft(from: string, to: string): boolean {
  const { text, image } = getCommentDraft(from) ?? {};
  if (!text && !image) return false;
  const known = getCommentDraft(to);
  const texts = [known?.text, text].filter(Boolean);
  keepCommentDraft(to, {
    text: texts.join(isMarkup(texts.join()) ? '' : '\n'),
    image: known?.image ?? image,
  });
  keepCommentDraft(from, null);
  return true;
}
