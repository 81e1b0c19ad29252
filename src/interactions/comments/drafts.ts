import { hashKey } from '@tanstack/react-query';
import { readDraft, storeDraft } from '@/api/legacy/interruption';
import { endDraft } from '@/api/sent';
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

/** Nothing ends the draft: it was sent or given up. */
export function keepCommentDraft(form: string, changes: CommentContent | null): void {
  if (!changes) {
    endDraft(draftOf(form));
    return;
  }
  const draft = { ...getCommentDraft(form), ...changes };
  storeDraft(draftOf(form), draft.text || draft.image ? draft : null);
}

/** Ends what has arrived, unless somebody has written on. */
export const endCommentDraft = (form: string, sent: CommentContent): boolean =>
  endDraft<CommentContent>(
    draftOf(form),
    (last) => wordsOf(last) === wordsOf(sent) && hashKey([last.image]) === hashKey([sent.image]),
  );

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
