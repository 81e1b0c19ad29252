/*
 * Keeps the id of the comment being edited and of the one being answered. The creators build the
 * actions, `commentReducer` writes the id into the matching field, and the two predicates compare
 * a given id with it. Opening another comment replaces the former id, so the earlier one needs no
 * closing first.
 */
import type { StoreAction } from './actions';

/** At most one comment is being edited and one answered; the empty text stands for none. */
interface CommentState {
  editCommentId?: string;
  replyCommentId?: string;
}

export const CommentActionType = {
  SET_EDITABLE: 'COMMENT_SET_EDITABLE',
  SET_REPLIABLE: 'COMMENT_SET_REPLIABLE',
} as const;

export interface CommentAction {
  type: (typeof CommentActionType)[keyof typeof CommentActionType];
  commentId: string;
  editable: boolean;
}

const EMPTY: CommentState = {};

export function commentReducer(state = EMPTY, received: StoreAction): CommentState {
  const { type, commentId, editable } = received as CommentAction;
  // Closing does not look at whose id is stored: while 'b' is open, an action for 'a' with
  // `editable` false ends the editing of 'b'.
  const id = editable ? commentId : '';
  if (type === CommentActionType.SET_EDITABLE) return { ...state, editCommentId: id };
  if (type === CommentActionType.SET_REPLIABLE) return { ...state, replyCommentId: id };
  return state;
}

export const setCommentEditable = (commentId: string, editable: boolean): CommentAction => ({
  type: CommentActionType.SET_EDITABLE,
  commentId,
  editable,
});
export const setCommentRepliable = (commentId: string, editable: boolean): CommentAction => ({
  type: CommentActionType.SET_REPLIABLE,
  commentId,
  editable,
});

type State = { comment: CommentState };
/**
 * Without the check an undefined id would equal the field that was never set.
 */
export const isEditingComment = (state: State, commentId?: string | null): boolean =>
  Boolean(commentId) && state.comment.editCommentId === commentId;
export const isReplyingToComment = (state: State, commentId?: string | null): boolean =>
  Boolean(commentId) && state.comment.replyCommentId === commentId;
