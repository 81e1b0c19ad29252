import styled, { css, keyframes } from 'styled-components';
import { colors } from '@/design/shared/theme';

/** The tenant's colour where it has to stand out from white; the panel of a form sets it. */
export const accent = 'var(--config-accent)';

export const focusRing = css`
  outline: 2px solid ${accent};
  outline-offset: 2px;
`;

export const accentSource = css`
  --config-accent: ${({ theme }) => theme.bgColorDarkened2 || colors.blue};
`;

/** The panel of a form. */
export const BaseConfigWrapper = styled.div`
  ${accentSource}

  box-sizing: border-box;
  width: 550px;
  max-width: 100%;
  padding: 28px 32px 32px;
  border-radius: 12px;
  background: ${colors.backgroundBase};
  color: ${colors.text};
  font-size: 15px;
  line-height: 20px;
  text-align: start;

  @media (max-width: 600px) {
    padding-inline: 16px;
  }
`;

export const BaseConfigTitle = styled.h2`
  margin: 0 0 24px;
  font-size: 19px;
  font-weight: 600;
  line-height: 24px;
  text-align: center;
`;

export const BaseConfigSection = styled.div.attrs({ className: 'ui-commons__base-config-section' })`
  & + & {
    margin-top: 8px;
    padding-top: 24px;
    border-top: 1px solid ${colors.hairline};
  }
`;

export const BaseSectionTitle = styled.h3.attrs({ className: 'widget-config-section-title' })`
  margin: 0 0 20px;
  font-size: 16px;
  font-weight: 600;
  line-height: 20px;
`;

/** One field with its message. */
export const FieldComponentWrapper = styled.div`
  display: flex;
  flex-direction: column;
  justify-content: center;
  width: 100%;
  min-height: 48px;
`;

export const BaseInput = styled.input`
  box-sizing: border-box;
  width: 100%;
  height: 48px;
  padding: 0 12px;
  border: 1px solid ${colors.borderSolid};
  border-radius: 3px;
  background: ${colors.backgroundField};
  color: inherit;
  font-size: 15px;

  /* Smaller letters would make phones zoom in. */
  .touch & {
    font-size: 16px;
  }

  &::placeholder {
    color: ${colors.textPlaceholder};
  }

  &:focus {
    border-color: ${accent};
    outline: 1px solid ${accent};
    outline-offset: 0;
  }

  &:disabled {
    background: transparent;
    color: ${colors.textTertiary};
  }
`;

export const BaseConfigFooter = styled.div`
  display: flex;
  gap: 20px;
  width: 100%;
  margin-top: 30px;
`;

export const BaseActionButton = styled.button<{ $primary?: boolean }>`
  flex: 1 1 0;
  min-height: 40px;
  border: 1px solid ${({ $primary }) => ($primary ? colors.borderTranslucent : 'transparent')};
  border-radius: 6px;
  background: ${({ theme, $primary }) => ($primary ? theme.bgColor || colors.blue : colors.backgroundLevel1)};
  color: ${({ theme, $primary }) => ($primary ? theme.textColor || colors.textLight : colors.textSecondary)};
  font-size: 14px;
  font-weight: 500;
  cursor: pointer;

  &:hover {
    filter: brightness(0.95);
  }

  &:focus-visible {
    ${focusRing}
  }

  &[aria-disabled='true'] {
    opacity: 0.6;
    cursor: default;
  }
`;

const takeRoom = keyframes`
  from {
    height: 0;
    margin: 0;
    overflow: hidden;
  }
`;

export const ErrorText = styled.span`
  display: block;
  margin-top: 5px;
  color: ${colors.redDark};
  font-size: 80%;
  line-height: 140%;
  animation: ${takeRoom} 1ms 1ms backwards;

  /* A press may leave a field that now complains, and must not have its button pushed away. */
  form:active & {
    animation-play-state: paused;
  }

  &::first-letter {
    text-transform: uppercase;
  }
`;
