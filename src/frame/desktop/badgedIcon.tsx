import styled from 'styled-components';

/** Holds an icon and places the bubble at its corner, so many pixels from its top. */
export const StyledBadgedIcon = styled.span<{ $top?: number }>`
  position: relative;
  display: inline-block;

  .unread-count {
    position: absolute;
    top: ${({ $top }) => $top || -9}px;
    inset-inline-start: 8px;
    z-index: 1;
    box-sizing: border-box;
    min-width: 16px;
    height: 16px;
    padding-inline: 2px;
    font-size: 9px;
    line-height: 16px;
  }

  /* In line with the title. */
  &.hidden-icon {
    height: 18px;
    vertical-align: top;
  }

  &.hidden-icon .unread-count {
    top: 1px;
    inset-inline: 0 auto;
  }

  .app-header & .unread-count {
    color: #fff;
    font-weight: 600;
    font-size: 11px;
  }

  .kiv-app-header & .unread-count {
    top: -10px;
    font-weight: 500;
  }
`;

export function IconLogo({ logo }: { logo: string }) {
  return (
    <StyledIconLogo>
      <img src={logo} alt="" />
    </StyledIconLogo>
  );
}

/** Stands for an entry that has neither an icon nor a label beside it. */
export function TitleInitial({ title }: { title: string }) {
  return <StyledInitial aria-hidden="true">{[...title][0]}</StyledInitial>;
}

const StyledInitial = styled.span`
  font-weight: 600;
  font-size: 16px;
`;

const StyledIconLogo = styled.span`
  display: inline-flex;
  align-items: center;
  justify-content: center;
  min-width: 16px;

  img {
    max-width: 20px;
    max-height: 18px;
  }
`;
