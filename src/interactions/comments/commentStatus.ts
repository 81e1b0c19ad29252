/** How far a comment has come with the moderators. */
export const CommentStatus = {
  None: 'none',
  Published: 'PUBLISHED',
  Unpublished: 'UNPUBLISHED',
  HiddenForModeration: 'HIDDEN_FOR_MODERATION',
  Approved: 'APPROVED',
  Removed: 'REMOVED',
  RemovedByAuthor: 'REMOVED_BY_AUTHOR',
} as const;
export type CommentStatus = (typeof CommentStatus)[keyof typeof CommentStatus];

interface StatusTexts {
  /** What assistive technology is told. */
  label: string;
  /** Stands in the place of a comment that is not shown at once. */
  placeholder?: { testId: string; title: (reader: 'author' | 'non-author', hasContent: boolean) => string };
}

const LABEL = 'comments-overview.status';

/** The keys of what is said about a comment, by its status. */
export const STATUS_TEXTS: Record<string, StatusTexts | undefined> = {
  [CommentStatus.Published]: { label: `${LABEL}.published` },
  [CommentStatus.Unpublished]: { label: `${LABEL}.hidden` },
  [CommentStatus.Approved]: { label: `${LABEL}.approved` },
  [CommentStatus.HiddenForModeration]: {
    label: `${LABEL}.hidden-for-moderation`,
    placeholder: {
      testId: 'hidden-comment-label',
      title: (reader) => `comment.hidden.placeholder.title.for-${reader}`,
    },
  },
  [CommentStatus.Removed]: {
    label: `${LABEL}.removed`,
    placeholder: {
      testId: 'removed-comment-label',
      title: (reader, hasContent) =>
        `comment.removed.placeholder.title.for-${reader}.${hasContent ? 'with' : 'without'}-content`,
    },
  },
  [CommentStatus.RemovedByAuthor]: {
    label: `${LABEL}.removed-by-author`,
    placeholder: {
      testId: 'removed-comment-label',
      title: (reader) => `comment.removed-by-author.placeholder.title.for-${reader}`,
    },
  },
};
