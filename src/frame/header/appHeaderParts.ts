import styled, { css } from 'styled-components';
import { App } from '@/core/app';
import { IconButtonStyled, IconFontButton } from '@/design/shared/controls/IconFontButton';
import { getHeaderBackgroundColor, getHeaderTextColor, safeAreaInsets } from '@/design/shared/theme';

const MOBILE_HEIGHT = 44;
/** From this luminance on, white cannot be read. */
const LIGHT_GROUND = 160;

const mobileBar = css`
  position: relative;
  z-index: ${({ theme }) => theme.zIndex.header};
  flex: none;
  height: calc(${MOBILE_HEIGHT}px + ${safeAreaInsets.top});
  padding-top: ${safeAreaInsets.top};
`;

/* The app header, once it is there, is the bar for every page. */
const desktopBar = css`
  height: 100%;

  :not(#header) > .page-header-wrapper > & {
    position: fixed;
    inset: 0 0 auto;
    z-index: ${({ theme }) => theme.zIndex.header};
    height: var(--header-height);
    padding-inline: var(--header-gutter);
  }
`;

export const HeaderContainer = styled.header`
  box-sizing: border-box;
  background: var(--kx-background-header-appintranet, ${getHeaderBackgroundColor});
  color: var(--kx-text-header-appintranet, ${getHeaderTextColor});
  ${() => (App.isMobile ? mobileBar : desktopBar)}

  .we-icon {
    font-size: ${() => (App.isMobile ? 22 : 15)}px;
  }

  .header-button {
    box-sizing: border-box;
    max-width: 190px;
    height: ${() => (App.isMobile ? 40 : 38)}px;
    padding: 0 12px;
    overflow: hidden;
    border: ${() => (App.isMobile ? 0 : '1px solid rgb(255 255 255 / 25%)')};
    border-radius: 6px;
    background: ${() => (App.isMobile ? 'none' : 'rgb(255 255 255 / 10%)')};
    color: inherit;
    font-size: ${() => (App.isMobile ? 18 : 14)}px;
    line-height: normal;
    text-decoration: none;
    text-overflow: ellipsis;
    white-space: nowrap;
    cursor: pointer;

    &.ds-icon-button {
      --ground-hover: rgb(255 255 255 / 15%);
      --ground-pressed: rgb(255 255 255 / 25%);
      width: 44px;
      padding: 0;
    }
  }

  :focus-visible {
    outline-color: currentcolor;
    outline-offset: -2px;

    /* A page that opens leads the focus here, also for those who have only tapped. */
    .touch .using-mouse & {
      outline: none;
    }
  }
`;

export const HeaderBody = styled.div`
  display: flex;
  align-items: center;
  justify-content: space-between;
  height: 100%;
`;

export const LeftContainer = styled.div`
  display: flex;
  flex: ${() => (App.isIOS ? '1 0 0' : 'none')};
  align-items: center;
  height: 100%;

  > a {
    display: flex;
    align-items: center;
  }
`;

export const Title = styled.span`
  flex: 1 1 auto;
  min-width: 0;
  padding-inline: 8px;
  overflow: hidden;
  font-weight: ${() => (App.isMobile ? 500 : 600)};
  font-size: ${() => (App.isMobile ? 18 : 14)}px;
  text-align: match-parent;
  ${() => App.isIOS && 'font-family: -apple-system-headline, sans-serif; text-align: center;'}
  text-overflow: ellipsis;
  white-space: nowrap;
`;

export const RightContainer = styled.div`
  display: flex;
  flex: ${() => (App.isMobile && !App.isIOS ? 'none' : '1 0 0')};
  gap: 4px;
  align-items: center;
  justify-content: flex-end;
  height: 100%;
`;

export const HeaderButton = styled(IconFontButton)`
  width: 44px;
  height: 100%;
`;

export const MenuButton = styled(HeaderButton)`
  && .we-icon {
    font-size: 17px;
  }
`;

export const SidebarButton = styled(HeaderButton)<{ $hasUnreads: boolean }>`
  position: relative;

  &::after {
    position: absolute;
    top: 10px;
    inset-inline-start: 25px;
    display: ${({ $hasUnreads }) => ($hasUnreads ? 'block' : 'none')};
    width: 10px;
    height: 10px;
    border-radius: 50%;
    background: #d9380a;
    content: '';
  }
`;

export const BackButton = styled(IconButtonStyled)<{ $hasLabel: boolean }>`
  display: flex;
  gap: 4px;
  align-items: center;
  width: auto;
  height: 100%;
  padding-inline: ${({ $hasLabel }) => (App.isAndroid ? '15px 10px' : $hasLabel ? '10px 3px' : '8px 8px')};
  font-size: 16px;
  white-space: nowrap;

  && .we-icon {
    font-size: ${() => (App.isAndroid ? 15 : 18)}px;
  }

  &:dir(rtl) .we-icon {
    transform: scaleX(-1);
  }
`;

/** The client's own logo is white. */
export const ownLogoFilter = ({ bgColorLum = 0 }: { bgColorLum?: number }): string =>
  bgColorLum > LIGHT_GROUND ? 'brightness(0)' : 'none';

interface LogoImageProps {
  $box: { width: number; height: number };
  $isOwn: boolean;
}

export const LogoImage = styled.img<LogoImageProps>`
  filter: ${({ $isOwn, theme }) => ($isOwn ? ownLogoFilter(theme) : 'none')};
  max-width: ${({ $box }) => $box.width}px;
  max-height: ${({ $box }) => $box.height}px;
  margin-inline: ${() => (App.isMobile ? 4 : 5)}px;
`;
