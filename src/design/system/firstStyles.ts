import actions from './styles/actions.css?inline';
import base from './styles/base.css?inline';
import indicators from './styles/indicators.css?inline';
import { designTokens } from './tokens';

const { color, colorTones, shadow } = designTokens;

/** What `var(--name)` stands for in the sheets: the tokens, and a few values that only the sheets have. */
const values: Record<string, unknown> = {
  ...colorTones,
  ...color,
  ...color.components,
  neutralBackgroundBase: '#F8F8F9',
  neutralBackgroundBaseHover: colorTones.grey50,
  neutralBackgroundBasePressed: colorTones.grey100,
  primaryBackgroundGhostButtonHover:
    'var(--kx-background-ghost-button-primary-vivid-hover, var(--kx-brand-100))',
  primaryBackgroundGhostButtonPressed:
    'var(--kx-background-ghost-button-primary-vivid-pressed, var(--kx-brand-200))',
  shadowFocus: shadow.focus,
  shadowLarge: '0 10px 15px -3px rgba(0, 0, 0, 0.1), 0 4px 6px -4px rgba(0, 0, 0, 0.1)',
};

const tokenName = (variable: string) =>
  variable.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase());

/** Writes the colours of the tokens into a sheet. */
export function withTokens(sheet: string): string {
  return sheet.replace(/var\(--([\w-]+)\)/g, (reference, variable: string) => {
    const value = values[tokenName(variable)];
    return typeof value === 'string' ? value : reference;
  });
}

/** What every page has from its start: the grounds, buttons, marks and loaders. */
export const firstStyles = withTokens([base, actions, indicators].join('\n'));

/** The id of the sheet with the first styles: those of the other components come behind it. */
export const FIRST_SHEET = 'design-system';
