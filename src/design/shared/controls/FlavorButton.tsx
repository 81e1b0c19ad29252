import type { ButtonHTMLAttributes, Ref } from 'react';
import styled, { css, type DefaultTheme } from 'styled-components';
import { IconGlyph } from '../icons/IconGlyph';
import { colors } from '../theme/colors';

export const ButtonFlavor = {
  DEFAULT: 'default',
  NEUTRAL: 'neutral',
  POSITIVE: 'positive',
  NEGATIVE: 'negative',
} as const;
export type ButtonFlavor = (typeof ButtonFlavor)[keyof typeof ButtonFlavor];

interface FlavorButtonProps extends ButtonHTMLAttributes<HTMLButtonElement> {
  /** A glyph of the icon font. */
  char?: string;
  text?: string;
  /** The accessible name of a button without text. */
  label?: string;
  flavor?: ButtonFlavor;
  /** Coloured text on a light ground. */
  flavorLight?: boolean;
  ref?: Ref<HTMLButtonElement>;
}

/** The older button in the tenant's colours. */
export function FlavorButton({
  char,
  text,
  label,
  flavor = ButtonFlavor.DEFAULT,
  flavorLight = false,
  className = '',
  tabIndex = 0,
  ...attributes
}: FlavorButtonProps) {
  const classes = new Set(className.split(' ').filter(Boolean));
  if (flavorLight) classes.add('light');
  return (
    <ButtonStyled
      aria-label={text ? undefined : label}
      className={[...classes].join(' ')}
      tabIndex={tabIndex}
      $flavor={flavor}
      $isLight={flavorLight}
      $hasText={Boolean(text)}
      {...attributes}
    >
      {char && <IconGlyph char={char} />}
      {text && <span className="button-text">{text}</span>}
    </ButtonStyled>
  );
}

interface Look {
  theme: DefaultTheme;
  $flavor: ButtonFlavor;
}

const FLAVOR_COLORS: Record<Exclude<ButtonFlavor, 'default'>, [base: string, hover: string]> = {
  neutral: [colors.buttonNeutral, colors.buttonNeutralHover],
  positive: [colors.buttonSuccess, colors.buttonSuccessHover],
  negative: [colors.buttonCritical, colors.buttonCriticalHover],
};

function flavorColors({ theme, $flavor }: Look): [base: string, hover: string] {
  if ($flavor !== ButtonFlavor.DEFAULT) return FLAVOR_COLORS[$flavor];
  return theme.bgColor ? [theme.bgColor, theme.bgColor] : [colors.buttonPrimary, colors.buttonPrimaryHover];
}

const baseColor = (look: Look) => flavorColors(look)[0];
const hoverColor = (look: Look) => flavorColors(look)[1];

const filled = css<Look>`
  background: ${baseColor};
  color: ${({ theme }) => theme.textColor || colors.textLight};

  &:hover,
  &:focus,
  &:active,
  .mouse &:hover {
    background: ${hoverColor};
  }
`;

/** On the light ground a bright colour of the tenant could not be read. */
const light = css<Look>`
  background: ${colors.backgroundLevel1};
  color: ${(look) => (look.$flavor === ButtonFlavor.DEFAULT ? 'var(--app-primary-strong)' : baseColor(look))};

  &:hover,
  &:focus,
  &:active,
  .mouse &:hover {
    background: ${colors.backgroundLevel2};
  }
`;

export const ButtonStyled = styled.button<Look & { $isLight: boolean; $hasText: boolean }>`
  display: inline-flex;
  align-items: center;
  justify-content: center;
  width: ${({ $hasText }) => ($hasText ? 'auto' : '40px')};
  height: 40px;
  padding: 0 ${({ $hasText }) => ($hasText ? '8px' : '0')};
  border: 1px solid ${colors.borderTranslucent};
  border-radius: 3px;
  font: inherit;
  font-size: 14px;
  white-space: nowrap;
  cursor: pointer;
  transition: background-color 150ms;
  ${({ $isLight }) => ($isLight ? light : filled)}

  &:focus {
    outline: 3px solid ${({ theme }) => theme.bgColorDarkened2 || colors.blue};
    outline-offset: 1px;
  }

  body.using-mouse &:focus {
    outline: none;
  }

  &:disabled {
    opacity: 0.6;
    cursor: not-allowed;
  }

  .we-icon {
    font-size: 22px;
  }

  .button-text {
    padding: 0 6px;
  }
`;
