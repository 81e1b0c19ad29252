import { hashKey } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { onDraftEnd } from '@/api/sent';
import { EMPTY_DOCUMENT } from '@/editor/designer/document/types';
import { draftOf, getDraft, keepDraft } from '../document/drafts';
import {
  documentText,
  hasDocumentContent,
  mentionsOf,
  type ReviewDocument,
} from '../document/reviewDocument';
import { useNoAccessMentionedUsers } from './queries';

export type Draft = ReturnType<typeof useDraft>;

const keyOf = (document: ReviewDocument) => (hasDocumentContent(document) ? hashKey([document]) : '');

/** Each one knows what was written in it last. */
const toField = (version: number, initial: ReviewDocument) => ({
  version,
  initial,
  written: { key: keyOf(initial) },
});

/**
 * A text while it is being written, kept under the id of what it belongs to. The field takes a text only when it
 * begins.
 */
export function useDraft(postId: string, place: string, stored: ReviewDocument = EMPTY_DOCUMENT) {
  const [field, setField] = useState(() => toField(0, getDraft(place) ?? stored));
  const [document, setDocument] = useState(field.initial);
  const [isSent, setSent] = useState(false);
  const [hasArrived, setArrived] = useState(false);
  const mentions = mentionsOf(document);
  const withoutAccess = useNoAccessMentionedUsers(postId, mentions);
  const restart = (initial: ReviewDocument) => {
    setDocument(initial);
    setSent(false);
    setField(({ version }) => toField(version + 1, initial));
  };
  /** Goes on with the same text. */
  const resume = () => restart(document);
  const clear = () => {
    keepDraft(place, null);
    restart(EMPTY_DOCUMENT);
  };
  const endWith = useEffectEvent((last: ReviewDocument) => {
    // What a correction says stands in the comment itself.
    if (stored === EMPTY_DOCUMENT && documentText(last) === documentText(document)) restart(stored);
  });
  useEffect(() => onDraftEnd(draftOf(place), endWith), [place]);
  const hasContent = hasDocumentContent(document);
  return {
    ...field,
    postId,
    document,
    write: (next: ReviewDocument) => {
      // The field tells of each move of the cursor, too, and once more when it goes: by then its text may be sent.
      if (keyOf(next) === field.written.key) return;
      field.written.key = keyOf(next);
      setDocument(next);
      setArrived(false);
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
