import { useState } from 'react';
import { EMPTY_DOCUMENT } from '@/editor/designer/document/types';
import { getDraft, keepDraft } from '../document/drafts';
import {
  documentText,
  hasDocumentContent,
  mentionsOf,
  type ReviewDocument,
} from '../document/reviewDocument';
import { useNoAccessMentionedUsers } from './queries';

export type Draft = ReturnType<typeof useDraft>;

/**
 * A text while it is being written, kept under the id of what it belongs to. The field takes a text only when it
 * begins.
 */
export function useDraft(postId: string, place: string, stored: ReviewDocument = EMPTY_DOCUMENT) {
  const [field, setField] = useState(() => ({ version: 0, initial: getDraft(place) ?? stored }));
  const [document, setDocument] = useState(field.initial);
  const [isSent, setSent] = useState(false);
  const [hasArrived, setArrived] = useState(false);
  const mentions = mentionsOf(document);
  const withoutAccess = useNoAccessMentionedUsers(postId, mentions);
  const restart = (initial: ReviewDocument) => {
    setDocument(initial);
    setSent(false);
    setField(({ version }) => ({ version: version + 1, initial }));
  };
  /** Goes on with the same text. */
  const resume = () => restart(document);
  const clear = () => {
    keepDraft(place, null);
    restart(EMPTY_DOCUMENT);
  };
  const hasContent = hasDocumentContent(document);
  return {
    ...field,
    postId,
    document,
    write: (next: ReviewDocument) => {
      setDocument(next);
      // An empty field tells of itself as well when it begins.
      if (hasDocumentContent(next)) setArrived(false);
      keepDraft(place, next);
    },
    mentions,
    withoutAccess,
    /** On its way. State of our own, which is drawn before a second press can send the text again. */
    isSent,
    /** Until somebody writes the next one. */
    hasArrived,
    /** The text stays until the platform has it, also when the page is left meanwhile. */
    send: (create: (text: ReviewDocument) => Promise<unknown>, afterwards = clear) => {
      if (!hasContent || isSent) return;
      setSent(true);
      create(document).then(() => {
        const now = getDraft(place);
        setArrived(true);
        afterwards();
        // Whoever has come back before the answer may have written on.
        if (now && documentText(now) !== documentText(document)) keepDraft(place, now);
      }, resume);
    },
    resume,
    clear,
    hasContent,
  };
}
