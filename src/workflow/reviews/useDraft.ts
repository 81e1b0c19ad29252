import { hashKey } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';
import { endDraft, onDraftEnd } from '@/api/sent';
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

/** Each one knows what was written in it last, and whether its writer goes on in it at once. */
const toField = (version: number, initial: ReviewDocument, goesOn = false) => ({
  version,
  initial,
  goesOn,
  written: { key: keyOf(initial) },
});

/** Before a late answer its writer may have begun elsewhere. A form whose text is on its way loses the focus. */
const isFocusFree = () => Boolean(window.document.activeElement?.matches('body, [inert] *'));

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
  const restart = (initial: ReviewDocument, goesOn: boolean) => {
    setDocument(initial);
    setSent(false);
    setField(({ version }) => toField(version + 1, initial, goesOn));
  };
  const isSame = (other: ReviewDocument) => documentText(other) === documentText(document);
  const endWith = useEffectEvent((last = document) => {
    // What a correction says stands in the comment itself.
    if (stored === EMPTY_DOCUMENT && isSame(last)) restart(stored, false);
  });
  useEffect(() => onDraftEnd<ReviewDocument>(draftOf(place), endWith), [place]);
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
    send: (create: (text: ReviewDocument) => Promise<unknown>) => {
      if (!hasContent || isSent) return;
      setSent(true);
      create(document).then(
        () => {
          setArrived(true);
          endDraft(draftOf(place), isSame);
          restart(EMPTY_DOCUMENT, isFocusFree());
        },
        () => restart(document, isFocusFree()),
      );
    },
    /** Goes on with the same text. */
    resume: () => restart(document, true),
    /** Gives the text up. */
    clear: () => {
      keepDraft(place, null);
      restart(EMPTY_DOCUMENT, true);
    },
    hasContent,
  };
}
