import { type ReactNode, useMemo } from 'react';
import type { DefaultTheme } from 'styled-components';
import { contrastBetween, distanceBetween } from '@/core/theme/colour-comparison';
import { type Colour, darken, parseColour, toHex } from '@/core/theme/colour-space';
import { convertColorOpacity, mixColors } from '@/core/util/colours';
import { type AppTheme, AppThemeScope, useCurrentAppTheme } from '@/design/shared/theme';

interface OwnMessageColors {
  ownMessageForegroundColor: string;
  ownMessageBackgroundColor: string;
  ownMessageBorderColor: string;
}

interface HighlightColors {
  /** A light tint of the tenant's colour. */
  clientPrimary10: string;
  /** Marks the reader's own reaction. */
  reactionHighlightBackground: string;
  reactionHighlightBorder: string;
  /** The tenant's colour for small texts, on the ground and beneath white. */
  accentText: string;
  overlayTranslucent75: string;
  textOnPrimary: string;
}

type ChatColors = AppTheme['colors'] & OwnMessageColors & HighlightColors;

/** Reads a colour of the chat's theme inside a style: `color: ${themeColor('textSecondary')};`. */
export const themeColor =
  (name: Exclude<keyof ChatColors, 'fileTypes'>) =>
  ({ theme }: { theme: DefaultTheme }): string =>
    (theme.colors as ChatColors)[name];

/** Below it, styled components know the chat's colours; in portals, too. */
export function ChatThemeProvider({ children }: { children: ReactNode }) {
  const appTheme = useCurrentAppTheme();
  const theme = useMemo(() => ({ ...appTheme, colors: chatColors(appTheme) }), [appTheme]);
  return <AppThemeScope theme={theme}>{children}</AppThemeScope>;
}

/** Contrast that text needs (AA). */
const READABLE = 4.5;
const VISIBLE = 2;
/** Nearer colours look the same side by side. */
const DIFFERENT = 10;

export function chatColors({ colors, bgColor, bgColorDarkened2 }: AppTheme): ChatColors {
  const clientPrimary = bgColor ?? colors.clientPrimary;
  const clientPrimaryA11y = bgColorDarkened2 ?? colors.clientPrimaryA11y;
  const tint = mixColors('#ffffff', colors.clientPrimary, 0.1);
  const own = ownMessageColors(colors, clientPrimary);
  return {
    ...colors,
    clientPrimary,
    clientPrimaryA11y,
    clientPrimary10: tint,
    reactionHighlightBackground: tint,
    reactionHighlightBorder: readableOn(tint, colors.clientPrimary, colors.clientPrimaryA11y),
    accentText: readableOn(colors.backgroundPrimary, clientPrimaryA11y),
    overlayTranslucent75: convertColorOpacity(colors.overlay, 0.75) ?? colors.overlay,
    textOnPrimary: own.ownMessageForegroundColor,
    ...own,
  };
}

/** Own messages stand on the tenant's colour, unless it looks like the ground or nothing can be read on it. */
function ownMessageColors(colors: AppTheme['colors'], brandColor: string): OwnMessageColors {
  const { textPrimary, backgroundPrimary, backgroundSecondary, borderSolid, borderTranslucent } = colors;
  const plain = {
    ownMessageForegroundColor: textPrimary,
    ownMessageBackgroundColor: backgroundPrimary,
    ownMessageBorderColor: borderSolid,
  };
  const [brand, text, ground, others] = [brandColor, textPrimary, backgroundPrimary, backgroundSecondary].map(
    parseColour,
  ) as (Colour | null)[];
  if (!brand || !text || !ground || !others || distanceBetween(brand, others) < DIFFERENT) return plain;
  const vivid = { ownMessageBackgroundColor: brandColor, ownMessageBorderColor: borderTranslucent };
  if (contrastBetween(brand, ground) >= VISIBLE)
    return { ...vivid, ownMessageForegroundColor: backgroundPrimary };
  if (contrastBetween(brand, text) >= READABLE) return { ...vivid, ownMessageForegroundColor: textPrimary };
  return plain;
}

const DARKENING = 0.1;
const MOST_STEPS = 60;

/** The first colour that can be told from the ground; without one, the second is darkened until it can. */
function readableOn(ground: string, first: string, second = first): string {
  const surface = parseColour(ground);
  if (!surface) return second;
  const isReadable = (colour: Colour | null) => colour && contrastBetween(colour, surface) >= READABLE;
  const found = [first, second].find((candidate) => isReadable(parseColour(candidate)));
  if (found) return found;
  const last = parseColour(second);
  for (let step = 1; last && step <= MOST_STEPS; step++) {
    const darker = darken(last, step * DARKENING);
    if (isReadable(darker)) return toHex(darker);
  }
  return '#000000';
}
