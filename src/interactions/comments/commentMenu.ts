/*
 * Decides which entries the menu of a comment has, and in what order. One list serves the reader's
 * own comments and another those of others; getMenuEntries picks the list and keeps an entry if
 * its condition holds or, where it has none, if the comment offers a link of the same name as its
 * id. The conditions shut each other out where entries are alike, so approving, which is listed
 * twice, shows at most once.
 */
import type { CommentModel } from './CommentModel';

/** The entries of a comment's menu. Most are named after the link that carries them out. */
export const CommentAction = {
  Edit: 'edit',
  HideForModeration: 'hideformoderation',
  Approve: 'approve',
  Publish: 'publish',
  Unpublish: 'unpublish',
  Remove: 'remove',
  RemoveAndDelete: 'removeanddelete',
  RemoveByAuthor: 'removebyauthor',
  DeleteRemovedByAuthor: 'deleteremovedbyauthor',
  Delete: 'delete',
  Report: 'report',
  Cancel: 'cancel',
} as const;
export type CommentAction = (typeof CommentAction)[keyof typeof CommentAction];

export interface CommentMenuEntry {
  id: CommentAction;
  /** The key of its text. */
  text: string;
  isNegative?: true;
  /** Absent: wherever its link comes along. */
  isShown?: (comment: CommentModel) => boolean;
}

const TEXTS = 'rendering.comments.actions';
const {
  Edit,
  HideForModeration,
  Approve,
  Publish,
  Unpublish,
  Remove,
  RemoveAndDelete,
  RemoveByAuthor,
  DeleteRemovedByAuthor,
  Delete,
  Report,
} = CommentAction;

const DELETE_REMOVED: CommentMenuEntry = {
  id: DeleteRemovedByAuthor,
  text: `${TEXTS}.delete-removed-by-author`,
  isNegative: true,
};

const OWN: CommentMenuEntry[] = [
  { id: Edit, text: `${TEXTS}.edit`, isShown: (comment) => comment.allowsEditing },
  {
    id: Delete,
    text: `${TEXTS}.trash`,
    isNegative: true,
    // A comment that offers both delete and removebyauthor shows just the second, so that the
    // author does not face two ways to take it away.
    isShown: (comment) => comment.offers(Delete) && !comment.offers(RemoveByAuthor),
  },
  { id: RemoveByAuthor, text: `${TEXTS}.remove-by-author`, isNegative: true },
  DELETE_REMOVED,
];

const OF_OTHERS: CommentMenuEntry[] = [
  {
    id: Approve,
    text: `${TEXTS}.approve`,
    isShown: (comment) => comment.offers(Approve) && isReportedAndVisible(comment),
  },
  {
    id: Approve,
    text: `${TEXTS}.approve-and-restore`,
    // The exact opposite of the condition above: the same action under another text, for a comment
    // that is removed, hidden or without reports.
    isShown: (comment) => comment.offers(Approve) && !isReportedAndVisible(comment),
  },
  { id: HideForModeration, text: `${TEXTS}.hide-for-moderation` },
  { id: Unpublish, text: `${TEXTS}.unpublish` },
  { id: Publish, text: `${TEXTS}.publish` },
  {
    id: RemoveAndDelete,
    text: `${TEXTS}.remove`,
    // Stands for two links together and does not ask for one named after its own id. Remove and
    // delete give this entry, remove alone the next, delete alone the one after; the first two
    // read the same.
    isShown: (comment) => comment.offers(Remove) && comment.offers(Delete),
  },
  {
    id: Remove,
    text: `${TEXTS}.remove`,
    isShown: (comment) => comment.offers(Remove) && !comment.offers(Delete),
  },
  {
    id: Delete,
    text: `${TEXTS}.trash`,
    isNegative: true,
    isShown: (comment) => comment.offers(Delete) && !comment.offers(Remove),
  },
  DELETE_REMOVED,
  { id: Report, text: `${TEXTS}.report` },
];

/** What the reader may do with a comment; the platform decides by the links that it sends along. */
export const getMenuEntries = (comment: CommentModel): CommentMenuEntry[] =>
  (comment.isOwnComment ? OWN : OF_OTHERS).filter(({ id, isShown }) =>
    isShown ? isShown(comment) : comment.offers(id),
  );

/**
 * A missing count is taken as zero, so such a comment counts as not reported and its approval is
 * worded as a restoration.
 */
export const isReportedAndVisible = (comment: CommentModel): boolean =>
  !comment.isRemoved && !comment.isHiddenForModeration && (comment.reportsCount ?? 0) > 0;
