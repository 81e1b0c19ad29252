/*
 * Turns a person or a user group into a list row that works as a checkbox. The two exported rows
 * only work out id, label and content, then pass the rest of their props to one common frame,
 * which decides between a selectable and a disabled row. No row remembers whether it is checked;
 * that comes from the caller at each rendering.
 */
import { useTexts } from '@/core/adapters';
import { actionProperties } from '@/design/shared/keyboard';
import { useChatApi } from '../data/ChatApi';
import type { ChatUser, ChatUserGroup } from '../data/types';
import { getDisplayName, getGroupTitle } from '../format/people';
import {
  AlreadyAddedLabel,
  ChatListItem,
  DisabledButtonItem,
  RecipientCheckbox,
  SelectableItem,
  UserListItem,
} from '../parts/listItems';

interface SelectableRowProps {
  isChecked: boolean;
  /** Takes part already and cannot be chosen. */
  isAlreadyAdded?: boolean;
  /**
   * Called for checking and unchecking alike; the caller works out which of the two it is.
   */
  onClick: () => void;
}

export function SelectableUserRow({ user, ...props }: SelectableRowProps & { user: ChatUser }) {
  const texts = useTexts();
  return (
    <SelectableRow
      id={user.id}
      testId={`user-${user.id}`}
      label={texts.get('conversation.new.user', getDisplayName(user, texts))}
      {...props}
    >
      <UserListItem user={user} />
    </SelectableRow>
  );
}

export function SelectableUserGroupRow({
  userGroup,
  ...props
}: SelectableRowProps & { userGroup: ChatUserGroup }) {
  const texts = useTexts();
  // The title goes into the spoken label here, and the visible row works it out again in the same
  // way, so both name the group alike.
  const title = getGroupTitle(userGroup, useChatApi().preferredLocale);
  return (
    <SelectableRow
      id={userGroup.id}
      testId={`userGroup-${userGroup.id}`}
      label={texts.get('conversation.new.userGroup', title)}
      {...props}
    >
      <UserGroupRow group={userGroup} />
    </SelectableRow>
  );
}

/**
 * The second line with the number of people is left out when the group comes without `users`.
 */
function UserGroupRow({ group }: { group: ChatUserGroup }) {
  const texts = useTexts();
  const { preferredLocale } = useChatApi();
  return (
    <ChatListItem
      avatar={group}
      title={getGroupTitle(group, preferredLocale)}
      secondaryTitle={group.users && texts.get('conversation.group.group-user-count', group.users.total)}
    />
  );
}

interface RowFrameProps extends SelectableRowProps {
  id: string;
  testId: string;
  label: string;
  children: React.ReactNode;
}

/**
 * Somebody who takes part already gets neither a click handler nor the checkbox role, and
 * `isChecked` is ignored for them.
 */
function SelectableRow({ id, testId, label, isChecked, isAlreadyAdded, onClick, children }: RowFrameProps) {
  if (isAlreadyAdded) {
    return (
      <DisabledButtonItem>
        {children}
        <AlreadyAddedLabel />
      </DisabledButtonItem>
    );
  }
  // The role is written after the spread, so it wins over a role that actionProperties might
  // bring. The label names the whole row for screen readers, in place of the text inside it.
  return (
    <SelectableItem
      {...actionProperties(onClick)}
      role="checkbox"
      aria-checked={isChecked}
      aria-label={label}
      data-testid={testId}
    >
      {children}
      <RecipientCheckbox id={id} isChecked={isChecked} />
    </SelectableItem>
  );
}
