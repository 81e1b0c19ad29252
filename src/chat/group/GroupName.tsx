/*
 * Shows a group's name as plain text or, for admins on the web, as a field with a save button. The
 * hook useGroupTitle keeps what is typed, decides whether it may be saved and does the saving,
 * while the components only draw that state and call back into it. The field and the hook are
 * exported separately, so another screen can put its own header and save button around them. Text
 * that has been typed stays local until a save succeeds, after which the conversation's own title
 * is shown again.
 */
import { type ReactNode, useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { isComposing } from '@/core/ui/composing';
import { FlavorButton } from '@/design/shared/controls/FlavorButton';
import { PlainTextInput } from '@/design/shared/controls/PlainTextInput';
import { styleMixins } from '@/design/shared/styleMixins';
import { useGroupAdministration } from '../actions/groupAdministration';
import type { Conversation } from '../data/types';
import { getConversationTitle } from '../format/conversations';
import { shorten } from '../format/shorten';
import { themeColor } from '../theme';

/** What is typed as the new name of a group, and whether it can be saved. */
export function useGroupTitle(conversation: Conversation) {
  const { updateGroupTitle } = useGroupAdministration(conversation);
  // Serves both as the first text of the field and as what a new title is compared with. If it is
  // "Team", typing " Team " is trimmed to "Team" and counts as no change, and typing only spaces
  // leaves an empty title, which is refused too.
  const currentTitle = shorten(conversation.meta?.title ?? '');
  // Undefined means nothing has been typed, so the field follows the conversation's title even
  // when that changes. An empty string counts as typed, which is why ?? is used below: with || a
  // field that has just been emptied would fill itself again.
  const [typed, setTyped] = useState<string>();
  const [isSaving, setIsSaving] = useState(false);
  const text = typed ?? currentTitle;
  const title = text.trim();
  const isValid = title !== '' && title !== currentTitle && !isSaving;
  return {
    text,
    setText: setTyped,
    isValid,
    /** Answers whether it is saved; what was typed stays when it is not. */
    async save(): Promise<boolean> {
      // Enter calls this without looking at isValid first, so the check has to be here as well as
      // on the button. It also refuses a second save once isSaving has been rendered.
      if (!isValid) return false;
      setIsSaving(true);
      try {
        await updateGroupTitle(title);
        // Reached only when the update succeeded; after a failure the typed text is still there
        // for another try.
        setTyped(undefined);
        return true;
      } catch {
        return false;
      } finally {
        // Runs after success and failure alike; otherwise isValid would stay false and no further
        // save would be possible.
        setIsSaving(false);
      }
    },
  };
}

type GroupTitle = ReturnType<typeof useGroupTitle>;

/** The field for it; Enter saves one that is there already. */
export function GroupTitleInput({
  text,
  setText,
  save,
}: {
  text: string;
  setText: (text: string) => void;
  save?: GroupTitle['save'];
}) {
  const placeholder = useTexts().get('conversation.group.name.placeholder');
  return (
    <InputStyled
      aria-label={placeholder}
      placeholder={placeholder}
      dir="auto"
      value={text}
      onChange={(event) => setText(event.target.value)}
      onKeyDown={(event) => {
        // An Enter that belongs to composing a character, as with Japanese input, must not save a
        // half-written title. Without a save function Enter does nothing.
        if (event.key === 'Enter' && !isComposing(event.nativeEvent)) void save?.();
      }}
    />
  );
}

/** The group's name, which its admins change in place; in the native apps the phone's menu leads there. */
export function GroupName({ conversation }: { conversation: Conversation }): ReactNode {
  const texts = useTexts();
  const { isLoggedInUserAdmin } = useGroupAdministration(conversation);
  const title = useGroupTitle(conversation);
  if (!App.isWeb || !isLoggedInUserAdmin) {
    return <TitleStyled dir="auto">{getConversationTitle(conversation, texts)}</TitleStyled>;
  }
  return (
    <Container>
      <GroupTitleInput {...title} />
      <SaveButton text={texts.get('save')} disabled={!title.isValid} onClick={title.save} />
    </Container>
  );
}

const Container = styled.div`
  display: flex;
  gap: 16px;
  padding-inline: ${() => (App.isMobile ? 16 : 0)}px;
`;

const InputStyled = styled(PlainTextInput)`
  flex: 1;
  box-sizing: border-box;
  min-width: 0;
  height: 48px;
  padding: 0 12px;
  border: 1px solid ${themeColor('borderSolid')};
  border-radius: 4px;
  background: ${themeColor('backgroundPrimary')};
  font-size: 16px;
`;

const SaveButton = styled(FlavorButton)`
  flex: none;
  height: 48px;
  padding: 0 16px;
`;

const TitleStyled = styled.p`
  margin: 0;
  padding-inline: ${() => (App.isMobile ? 16 : 0)}px;
  color: ${themeColor('textPrimary')};
  font-weight: 700;
  font-size: 16px;
  text-align: center;
  ${styleMixins.ellipsis}
`;
