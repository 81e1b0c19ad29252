/*
 * Draws the button with the user's picture and the menu belonging to it. One visibility state,
 * held by the keyboard hook, drives the button's look, its expanded state, the menu and the
 * closing through the history. The container carries the hook's ref, and close searches that same
 * element for the button.
 */
import styled from 'styled-components';
import { AuthMgr } from '@/auth/session/AuthMgr';
import { useTexts } from '@/core/adapters';
import { StyledUserPicture } from '@/design/shared/avatars';
import { useHistoryBackClose } from '@/design/shared/hooks';
import { AppThemeScope } from '@/design/shared/theme';
import { CaretDownIcon, cx } from '@/design/system';
import { DesktopUserMenu, useUserMenuInfo } from './DesktopUserMenu';
import { HeaderDropdownId, useHeaderKeyboardNavigation } from './useHeaderKeyboardNavigation';

/** The user's picture in the desktop's header, with the menu of their own pages. */
export function UserSettingsDropdown() {
  const texts = useTexts();
  // The name also serves as the picture's key, so a changed name builds the picture anew instead
  // of updating it.
  const info = useUserMenuInfo();
  const { ref, isComponentVisible, setIsComponentVisible } = useHeaderKeyboardNavigation({
    eventName: 'mousedown',
  });
  // Going back in the history closes the open menu through the same state as the button.
  useHistoryBackClose(isComponentVisible, () => setIsComponentVisible(false));
  // Without a user the picture is left out, and the button shows the caret alone.
  const user = AuthMgr.getUser();
  const close = () => {
    // A dialog opened from the menu gives the focus back to what is then still there.
    ref.current?.querySelector<HTMLElement>('.user-menu-btn')?.focus();
    setIsComponentVisible(false);
  };
  return (
    <AppThemeScope>
      <UserSettingsContainer ref={ref} data-menu-item-id={HeaderDropdownId.UserSettings}>
        <button
          type="button"
          className={cx('user-menu-btn', isComponentVisible && 'active')}
          aria-label={texts.get('menu.dropdown')}
          aria-haspopup="menu"
          aria-expanded={isComponentVisible}
          onClick={() => setIsComponentVisible(!isComponentVisible)}
        >
          {user && <StyledUserPicture key={info.name} user={user} size={32} />}
          <CaretDownIcon />
        </button>
        <DesktopUserMenu info={info} menuOpen={isComponentVisible} close={close} />
      </UserSettingsContainer>
    </AppThemeScope>
  );
}

/**
 * The relative position makes this box the reference for absolutely positioned content inside it.
 */
const UserSettingsContainer = styled.div`
  position: relative;
  display: flex;
  align-items: center;
`;
