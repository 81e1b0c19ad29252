/** Elements that get the keyboard focus from other screens. */
export const ChatElementIds = {
  archiveButton: 'archive-button',
  archiveBackButton: 'archiveBackButton',
  newConversationButton: 'new-conversation-button',
  addParticipantsButton: 'add-participants-button',
  groupInfoButton: 'group-info-button',
} as const;

export const focusElementById = (id: string, options?: FocusOptions): void =>
  document.getElementById(id)?.focus(options);

/** After a conversation has left the list, the keyboard goes on at the list's header. */
export function restoreInboxFocus(isShowingArchive: boolean, fallbackToNewButton = true): void {
  if (isShowingArchive) focusElementById(ChatElementIds.archiveBackButton);
  else if (fallbackToNewButton) focusElementById(ChatElementIds.newConversationButton);
}
