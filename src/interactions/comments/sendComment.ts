import { isUnanswered } from '@/api/sent';
import {
  type CommentContent,
  type CommentPlace,
  reloadAround,
  settleComment,
  shownComments,
} from '@/news/data/comments';
import { newsApi } from '@/news/data/NewsApi';
import type { CommentRecord } from '@/news/model/records';
import { getCommentDraft, keepCommentDraft } from './drafts';

/** Stores a comment once, however often its form has to send it. */
export async function sendComment(
  form: string,
  place: CommentPlace,
  content: CommentContent,
): Promise<CommentRecord> {
  const sent = getCommentDraft(form)?.sent ?? [];
  const fate = await settleComment(place, sent, content);
  if (fate.state === 'stored') return fate.record;
  // Not every company lets people correct what they have said.
  const former = fate.state === 'outdated' && fate.record.rights?.includes('MODIFY') ? fate : undefined;
  const shown = shownComments(place);
  const start = former?.sent ?? { at: Date.now(), after: shown && (shown[0]?.id ?? '') };
  try {
    if (former) return await newsApi.updateComment(content, former.record.id);
    return await (place.type === 'comment'
      ? newsApi.createCommentReply(content, place.id)
      : newsApi.createComment(content, place.id));
  } catch (error) {
    if (isUnanswered(error)) keepCommentDraft(form, { sent: [...sent, { ...start, content }] });
    // What it answers may be gone.
    else if (place.type === 'comment') void reloadAround(place.id);
    throw error;
  }
}
