import { hashKey } from '@tanstack/react-query';
import { readDraft, storeDraft } from '@/api/legacy/interruption';
import { endDraft, onDraftEnd } from '@/api/sent';
import { Emitter } from '@/core/emitter';
import { stripTags } from '@/core/text/html-text';
import type { CommentContent } from '@/news/data/comments';
import { isMarkup } from './storedComment';

/** Where the browser keeps what is written in a form. */
export const draftOf = (form: string) => `comment_draft_${form}`;

/** What people read of it: the platform may tidy up the markup. */
export const wordsOf = ({ text }: CommentContent): string => stripTags(text ?? '', { cleanWhitespace: true });

/** Drafts outlive their form, the page and the app, until they are sent, given up or signed out. */
export const getCommentDraft = (form: string): CommentContent | null =>
  readDraft<CommentContent>(draftOf(form));

const draftEnds = new Emitter();

/** Tells when what a field shows was sent or given up: in another tab, or here, where phones may have a post open twice. */
export function onCommentDraftEnd(form: string, getShown: () => string, tell: () => void): () => void {
  const stopElsewhere = onDraftEnd<CommentContent>(
    draftOf(form),
    ({ text }) => text === getShown().trim() && tell(),
  );
  const stopHere = draftEnds.on(form, tell);
  return () => {
    stopElsewhere();
    stopHere();
  };
}

/** Nothing ends the draft: it was sent or given up. */
export function keepCommentDraft(form: string, changes: CommentContent | null): void {
  if (!changes) {
    endDraft(draftOf(form));
    draftEnds.emit(form);
    return;
  }
  const draft = { ...getCommentDraft(form), ...changes };
  storeDraft(draftOf(form), draft.text || draft.image ? draft : null);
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
