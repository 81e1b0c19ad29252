/*
 * Holds the wording of the dialogs that ask before an action is carried out, as keys of texts and
 * not as the texts themselves. The table is keyed by the actions that can be confirmed, and each
 * content function builds its paragraphs from whether the comment is a root or a reply. Approval
 * has a second question outside the table, which the caller has to choose for itself.
 */
import type { ConfirmedAction } from './commentOperations';

/** A comment and an answer to one have texts of their own. */
export type Kind = 'root' | 'reply';

export interface Question {
  title: string;
  /** Keys of paragraphs, and of the placeholder that will stand in the comment's place. */
  content: (kind: Kind) => string[];
  confirm: string;
  isNegative?: true;
}

const DIALOG = 'comment.action';
export const PLACEHOLDER = 'comment.placeholder';

/** For a comment that everybody can read; others are restored as well. */
export const APPROVE_REPORTED: Question = {
  title: `${DIALOG}.approve.dialog.title`,
  content: () => [`${DIALOG}.approve.dialog.description.part1`, `${DIALOG}.approve.dialog.description.part2`],
  confirm: `${DIALOG}.approve.dialog.button.approve`,
};

/**
 * The type ties this table to the outcomes in commentOperations: an action added there does not
 * compile until it has a question here. The import is of a type alone, so neither module loads the
 * other on this account.
 */
export const QUESTIONS: Record<ConfirmedAction, Question> = {
  report: {
    title: `${DIALOG}.report.dialog.title`,
    content: () => [`${DIALOG}.report.dialog.description.part1`, `${DIALOG}.report.dialog.description.part2`],
    confirm: `${DIALOG}.report.dialog.button.report`,
  },
  approve: {
    title: `${DIALOG}.approve-and-restore.dialog.title`,
    content: () => [`${DIALOG}.approve-and-restore.dialog.description`],
    confirm: `${DIALOG}.approve-and-restore.dialog.button.restore`,
  },
  hideformoderation: {
    title: `${DIALOG}.hide-for-moderation.dialog.title`,
    // A root comment gets three keys and a reply two, as the last paragraph is spread in from an
    // empty array.
    content: (kind) => [
      `${DIALOG}.hide-for-moderation.dialog.description`,
      `${PLACEHOLDER}.hidden-for-moderation`,
      ...(kind === 'root' ? [`${DIALOG}.hide-for-moderation.dialog.description.root`] : []),
    ],
    confirm: `${DIALOG}.hide-for-moderation.dialog.button.hide`,
  },
  remove: {
    title: `${DIALOG}.remove.dialog.title`,
    // The kind becomes part of the key, so a reply reads
    // "comment.action.remove.dialog.description.reply". Renaming a kind means renaming these keys
    // too.
    content: (kind) => [`${DIALOG}.remove.dialog.description.${kind}`, `${PLACEHOLDER}.removed`],
    confirm: `${DIALOG}.remove.dialog.button.confirm`,
  },
  delete: {
    title: `${DIALOG}.trash.dialog.title`,
    content: (kind) => [
      `${DIALOG}.trash.dialog.description.${kind}.part1`,
      `${DIALOG}.trash.dialog.description.${kind}.part2`,
    ],
    confirm: `${DIALOG}.trash`,
    isNegative: true,
  },
  removebyauthor: {
    title: `${DIALOG}.remove-by-author.dialog.title`,
    // Here the kind ends the key of the first part, while for delete it stands before the part:
    // "part1.reply" against "reply.part1".
    content: (kind) => [
      `${DIALOG}.remove-by-author.dialog.description.part1.${kind}`,
      `${DIALOG}.remove-by-author.dialog.description.part2`,
      `${PLACEHOLDER}.removed-by-author`,
    ],
    confirm: `${DIALOG}.delete`,
    isNegative: true,
  },
  deleteremovedbyauthor: {
    title: `${DIALOG}.delete-removed-by-author.dialog.title`,
    content: () => [
      `${DIALOG}.delete-removed-by-author.dialog.description.part1`,
      `${DIALOG}.delete-removed-by-author.dialog.description.part2`,
      `${PLACEHOLDER}.removed-by-author`,
    ],
    confirm: `${DIALOG}.delete`,
    isNegative: true,
  },
};
