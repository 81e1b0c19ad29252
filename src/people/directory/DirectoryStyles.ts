import styled from 'styled-components';
import { IconFontButton } from '@/design/shared/controls/IconFontButton';

/** The parts of the people directory. */

export const SearchBar = styled.div`
  display: flex;
  gap: 16px;
  align-items: center;

  .mobile & {
    padding-block: 15px;
  }
`;

export const SearchWrapper = styled.div`
  flex: 1;
  min-width: 0;
`;

export const FilterWrapper = styled.div`
  display: flex;
  align-items: center;
  height: 44px;
  padding-inline: 4px 12px;
  border-radius: 6px;
  cursor: pointer;

  .mouse &:hover {
    background: var(--app-ground-quiet);
  }

  .touch &:active {
    background: var(--app-ground-pressed);
  }

  /* The icon alone takes the focus, but all of it is the button. */
  &:has(:focus-visible) {
    outline: 2px solid var(--app-ring);
  }
`;

export const FilterIconWrapper = styled.span`
  position: relative;

  & > .badge {
    inset: auto 4px 4px auto;

    &:dir(rtl) {
      inset: auto auto 4px 4px;
    }
  }
`;

export const FilterIcon = styled(IconFontButton)`
  background: none;
  opacity: 1;

  &:hover {
    opacity: 1;
  }

  &:focus-visible {
    outline: none;
  }
`;

export const FilterText = styled.div`
  font-size: 15px;
  cursor: pointer;
`;

export const ShowingBar = styled.div`
  display: flex;
  gap: 16px;
  align-items: center;
  justify-content: flex-end;
  color: var(--app-text-quiet);
  font-size: 13px;
  line-height: 20px;

  /* "11 of 108" runs its own way. */
  & > output {
    unicode-bidi: plaintext;
  }

  .mobile & {
    justify-content: space-between;
  }

  .desktop & {
    margin-block-start: 20px;
  }
`;

export const Letter = styled.h2`
  min-height: 20px;
  margin: 0 0 20px;
  padding: 4px 12px;
  border-radius: 4px;
  background: var(--app-ground-quiet);
  font-weight: 600;
  font-size: 17px;
  line-height: 24px;
`;

export const UserItem = styled.div.attrs({ role: 'listitem' })`
  position: relative;
  height: 60px;
  margin-block-end: 30px;

  & > a {
    display: flex;
    gap: 16px;
    height: 100%;
    color: inherit;
    text-decoration: none;
  }

  & .user-pic {
    flex: none;
    border-radius: 50%;
  }

  .mouse & > a:hover :is(.name, .description) {
    text-decoration: underline;
  }
`;

export const UserInfo = styled.div<{ $withInfo: boolean }>`
  min-width: 0;
  padding-block-start: ${({ $withInfo }) => ($withInfo ? 10 : 20)}px;

  & > p {
    margin: 0;
    overflow: hidden;
    text-overflow: ellipsis;
    white-space: nowrap;
  }

  & > .name {
    font-weight: 600;
    font-size: 17px;
    line-height: 22px;
  }

  & > .description {
    color: var(--app-text-quiet);
    font-size: 15px;
    line-height: 20px;
  }
`;
