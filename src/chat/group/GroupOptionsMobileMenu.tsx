/*
 * Offers the changes an admin can make to a group on a phone: a new title or a new picture. The
 * picture is left to the caller through onImageChange, while the title is edited here in an
 * overlay of its own. That overlay reuses the field and the state from GroupName, adding only the
 * header buttons and the rule that a successful save closes it.
 */
import { useState } from 'react';
import styled from 'styled-components';
import { useTexts } from '@/core/adapters';
import { AppHeader } from '@/frame/header/AppHeader';
import type { Conversation } from '../data/types';
import { MobileHeaderButton, MobileTitle } from '../parts/headers';
import { MenuCancelButton, MobileMenu, MobileMenuItem, Separator } from '../parts/MobileMenu';
import { OverlayPage } from '../parts/OverlayPage';
import { themeColor } from '../theme';
import { GroupTitleInput, useGroupTitle } from './GroupName';

interface GroupOptionsMobileMenuProps {
  conversation: Conversation;
  isVisible: boolean;
  onClose: () => void;
  /**
   * Called as soon as the entry is chosen; picking the file and uploading it are up to the owner
   * of this callback.
   */
  onImageChange: () => void;
}

/** What admins change about a group, on phones. */
export function GroupOptionsMobileMenu(props: GroupOptionsMobileMenuProps) {
  const { conversation, isVisible, onClose, onImageChange } = props;
  const texts = useTexts();
  // The overlay stands beside the menu and not inside it, so it does not depend on isVisible. It
  // is mounted only while this is true, and each opening therefore starts from the current title,
  // without text left over from a cancelled attempt.
  const [isNaming, setIsNaming] = useState(false);
  return (
    <>
      <MobileMenu visible={isVisible} title={texts.get('conversation.options-menu')} onClose={onClose}>
        <MobileMenuItem
          icon="edit2"
          text={texts.get('conversation.group.change.title')}
          data-testid="mobile-change-title"
          onClick={() => setIsNaming(true)}
        />
        <Separator />
        <MobileMenuItem
          icon={<CameraIcon />}
          text={texts.get('conversation.group.change.image')}
          data-testid="mobile-change-image"
          onClick={onImageChange}
        />
        <MenuCancelButton />
      </MobileMenu>
      {isNaming && <ChangeTitleOverlay conversation={conversation} onClose={() => setIsNaming(false)} />}
    </>
  );
}

function ChangeTitleOverlay({
  conversation,
  onClose,
}: Pick<GroupOptionsMobileMenuProps, 'conversation' | 'onClose'>) {
  const texts = useTexts();
  const title = useGroupTitle(conversation);
  // Used by both the header button and Enter. It is passed to the field after the spread of title,
  // and so replaces title.save; in the opposite order Enter would save but leave the overlay open.
  // When saving fails the overlay stays, with the typed text in it. The result is returned because
  // the field's save property promises a boolean.
  const save = async () => {
    const isSaved = await title.save();
    if (isSaved) onClose();
    return isSaved;
  };
  return (
    <TitleOverlay onClose={onClose}>
      {(close) => (
        <div data-testid="overlay-change-title">
          <AppHeader
            title={<MobileTitle>{texts.get('conversation.group.name.set')}</MobileTitle>}
            left={[
              <MobileHeaderButton key="cancel" onClick={close}>
                {texts.get('cancel')}
              </MobileHeaderButton>,
            ]}
            right={[
              <MobileHeaderButton key="save" disabled={!title.isValid} onClick={save}>
                {texts.get('save')}
              </MobileHeaderButton>,
            ]}
          />
          <Content>
            <GroupTitleInput {...title} save={save} />
          </Content>
        </div>
      )}
    </TitleOverlay>
  );
}

/**
 * Drawn with currentColor, so it takes on the text color of the menu entry around it.
 */
const CameraIcon = () => (
  <svg
    width="18"
    height="18"
    viewBox="0 0 24 24"
    fill="none"
    stroke="currentColor"
    strokeWidth="2"
    aria-hidden="true"
  >
    <path
      d="M3 8a2 2 0 0 1 2-2h2.5l1.5-2.5h6L16.5 6H19a2 2 0 0 1 2 2v10a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z"
      strokeLinejoin="round"
    />
    <circle cx="12" cy="13" r="3.5" />
  </svg>
);

const TitleOverlay = styled(OverlayPage)`
  z-index: 3;

  > section {
    background: ${themeColor('backgroundTertiary')};
  }
`;

const Content = styled.div`
  display: flex;
  padding: 16px 8px;
`;
