/*
 * Supplies the pieces from which chat headers are put together: a back button, a desktop bar,
 * titles and a text button. Sizes and alignment are chosen from the platform flags in App, colours
 * from the chat theme. The pieces hold no state and do not navigate: the caller passes what a
 * press does.
 */
import type { ButtonHTMLAttributes, Ref } from 'react';
import styled, { css } from 'styled-components';
import { useTexts } from '@/core/adapters';
import { App } from '@/core/app';
import { IconButtonStyled } from '@/design/shared/controls/IconFontButton';
import { IconGlyph } from '@/design/shared/icons/IconGlyph';
import { styleMixins } from '@/design/shared/styleMixins';
import { rtlFlipped } from '../direction';
import { themeColor } from '../theme';

interface ChatBackButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  /**
   * Travels with the other attributes to the button element, so a caller can move the focus there.
   */
  ref?: Ref<HTMLButtonElement>;
}

/** The way back in the header of a chat screen. */
export function ChatBackButton(attributes: ChatBackButtonProps) {
  const texts = useTexts();
  const text = texts.get('back');
  // On Android only the icon is drawn, so the label is what names the button; elsewhere the same
  // word is also visible. The caller's attributes come last and can replace the label or the
  // class.
  return (
    <BackButtonStyled type="button" className="header-button-back" aria-label={text} {...attributes}>
      <BackIcon name={App.isAndroid ? 'backAndroid' : 'backIOS'} data-testid="back-button-icon" />
      {!App.isAndroid && text}
    </BackButtonStyled>
  );
}

/**
 * On the web, outside Android, the margin of -10px and the padding of 13px put the icon 3px from
 * the edge, the same as the 3px of padding in the iOS app, but with a wider area to press.
 */
const BackButtonStyled = styled(IconButtonStyled)`
  display: flex;
  flex: none;
  gap: 4px;
  align-items: center;
  width: auto;
  height: 100%;
  margin-inline-start: ${() => (App.isWeb ? -10 : 0)}px;
  padding-inline: ${() => (App.isAndroid ? '15px 10px' : App.isWeb ? '13px' : '3px')};
  font: inherit;
  font-size: ${() => (App.isMobile ? 16 : 14)}px;
  white-space: nowrap;
`;

/**
 * The doubled selector gives this size more weight than a rule with a single class, so it holds
 * against the glyph's own style whatever the order of the style sheets.
 */
const BackIcon = styled(IconGlyph)`
  && {
    font-size: ${() => (App.isMobile && !App.isAndroid ? 18 : 15)}px;
  }
  ${rtlFlipped}
`;

/** The bar above a pane on the desktop. */
export const DesktopHeader = styled.div`
  position: relative;
  z-index: 1;
  display: flex;
  flex: none;
  align-items: center;
  justify-content: space-between;
  box-sizing: border-box;
  width: 100%;
  height: 64px;
  padding: 0 16px;
  border-bottom: 1px solid ${themeColor('borderSolid')};
  background: ${themeColor('backgroundPrimary')};
  color: ${themeColor('textPrimary')};
  font-size: 14px;

  button {
    border: 0;
    background: none;
    color: ${themeColor('clientPrimaryA11y')};
  }
`;

/**
 * A flex item does not shrink below its text by default. The zero minimum width allows it, so a
 * long title is cut with an ellipsis and does not push the buttons aside.
 */
const titleStyle = css`
  flex: 1;
  min-width: 0;
  margin: 0;
  padding: 0 10px;
  color: ${themeColor('textPrimary')};
  font-weight: 600;
  font-size: 16px;
  line-height: 1.5;
  text-align: start;
  ${styleMixins.ellipsis}
`;

/**
 * CenteredTitle extends this one, so a change to the shared style reaches both.
 */
export const Title = styled.h1`
  ${titleStyle}
`;

/** Centred over the whole header. The back button beside it stays clickable. */
export const CenteredTitle = styled(Title)`
  position: absolute;
  inset-inline: 84px;
  padding: 0;
  text-align: center;
  pointer-events: none;
`;

/** A word as a button of the phone's header. */
export const MobileHeaderButton = styled.button.attrs({ type: 'button' })`
  ${styleMixins.bareButton}
  height: 44px;
  padding: 0 12px;
  color: inherit;
  font-size: 15px;
  white-space: nowrap;

  &:active,
  &:disabled {
    opacity: 0.3;
  }

  &:disabled {
    cursor: default;
  }
`;

/** A title of the phone's header: in the middle on iOS, at the start elsewhere. */
export const MobileTitle = styled.span.attrs({ dir: 'auto' })`
  display: block;
  text-align: ${() => (App.isIOS ? 'center' : 'var(--app-side)')};
  ${styleMixins.ellipsis}
`;
