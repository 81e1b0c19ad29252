import { LinksStore } from '@/api/links';
import { appQueryClient } from '@/api/query/client';
import { clientStore, setCommentRepliable } from '@/api/store';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { showGrowl } from '@/design/legacy/Growl';
import { keepComment, reloadThread, removeFromThread } from '@/news/data/comments';
import { newsKey } from '@/news/data/keys';
import type { CommentRecord } from '@/news/model/records';
import { commentQueryKeys } from '../counts';
import type { CommentModel } from './CommentModel';

/** What is asked about before it is done. */
export type ConfirmedAction = keyof typeof OUTCOMES;

interface Outcome {
  /** The middle of the keys of its texts. */
  texts: string;
  tellsSuccess?: true;
  perform?: (comment: CommentModel) => Promise<void>;
}

const OUTCOMES = {
  hideformoderation: { texts: 'hide-for-moderation' },
  approve: { texts: 'approve' },
  remove: { texts: 'remove' },
  removebyauthor: { texts: 'delete', tellsSuccess: true },
  deleteremovedbyauthor: { texts: 'delete', tellsSuccess: true },
  delete: { texts: 'trash', tellsSuccess: true, perform: deleteComment },
  report: { texts: 'report', tellsSuccess: true, perform: reportComment },
} satisfies Record<string, Outcome>;

/** Does what has been confirmed and tells how it went; never fails. */
export async function carryOut(action: ConfirmedAction, comment: CommentModel): Promise<void> {
  const { texts, tellsSuccess, perform }: Outcome = OUTCOMES[action];
  try {
    if (perform) await perform(comment);
    else keepComment(await follow(comment, action));
  } catch {
    showGrowl(i18n.get(`rendering.comments.actions.${texts}.dialog.failure`), { type: 'error' });
    // Perhaps only the answer was lost.
    void reloadThread(comment.raw);
    return;
  }
  if (tellsSuccess) {
    showGrowl(i18n.get(`rendering.comments.actions.${texts}.dialog.success`), { type: 'success' });
  }
}

/** Acts at once. Fails after telling why. */
export async function setCommentPublication(
  action: 'publish' | 'unpublish',
  comment: CommentModel,
): Promise<void> {
  try {
    keepComment(await follow(comment, action));
  } catch (error) {
    defaultOnError(error);
    throw error;
  }
}

const follow = ({ raw }: CommentModel, action: string): Promise<CommentRecord> =>
  LinksStore.performActionPromise<CommentRecord>(raw, action);

/** The request decides; what cannot be loaded again afterwards has changed all the same. */
async function deleteComment(comment: CommentModel): Promise<void> {
  const { raw, isReply, parentId = '', postId = '' } = comment;
  await follow(comment, 'delete');
  // The form for the next answer stays, also below a comment that has lost its last one.
  if (isReply) clientStore.dispatch(setCommentRepliable(parentId, true));
  removeFromThread(raw);
  await Promise.all([
    reloadThread(raw),
    appQueryClient.invalidateQueries({ queryKey: newsKey('USER_COMMENTS_LIST') }),
    appQueryClient.invalidateQueries({ queryKey: commentQueryKeys.counts(postId, 'post') }),
  ]);
}

/** The reply tells only what the report has changed. */
async function reportComment(comment: CommentModel): Promise<void> {
  const { reportsCount, links } = await follow(comment, 'report');
  const cached = appQueryClient.getQueryData<CommentRecord>(newsKey('SINGLE_COMMENT', comment.id));
  keepComment({ ...(cached ?? comment.raw), reportsCount, links });
}
