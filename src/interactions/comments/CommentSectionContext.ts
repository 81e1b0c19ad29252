import { createContext } from 'react';

interface CommentSectionSettings {
  /** Names and pictures lead to the profiles. */
  linkProfiles: boolean;
  /** Each comment names its post. */
  showPostLinks: boolean;
  withReplyAction: boolean;
  /** "stream" for the section, "create" for its form, or the id of a comment. */
  focusTarget?: string;
  /** Ends when the reader moves: from then on the page leaves them where they are. */
  approach?: AbortSignal;
}

export const commentSectionDefaults: CommentSectionSettings = {
  linkProfiles: true,
  showPostLinks: true,
  withReplyAction: true,
};

/** How a thread of comments is shown. */
export const CommentSectionContext = createContext(commentSectionDefaults);
