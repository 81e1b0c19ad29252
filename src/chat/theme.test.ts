/*
 * Feeds brand colours into `chatColors` on top of the current app theme and checks that text stays
 * readable on what comes out.
 */
import { expect, test } from 'vitest';
import { contrastBetween } from '@/core/theme/colour-comparison';
import { type Colour, parseColour } from '@/core/theme/colour-space';
import { getCurrentAppTheme } from '@/design/shared/theme';
import { chatColors } from './theme';

const { colors } = getCurrentAppTheme();

// The dark brand differs enough from the ground to carry text in the ground's colour; the light
// one does not and takes the primary text colour. A brand too near to the secondary ground, or one
// that cannot be parsed, falls back to the plain colours.
test.each([
  ['a dark brand', '#0b5e55', '#0b5e55', colors.backgroundPrimary],
  ['a light one', '#ffe066', '#ffe066', colors.textPrimary],
  ['one like the ground', '#f2f2f2', colors.backgroundPrimary, colors.textPrimary],
  ['no colour at all', 'none', colors.backgroundPrimary, colors.textPrimary],
])('own messages in the colours of %s can be read', (_, bgColor, ground, text) => {
  const own = chatColors({ ...getCurrentAppTheme(), bgColor });
  expect([own.ownMessageBackgroundColor, own.ownMessageForegroundColor]).toEqual([ground, text]);
});

// Both yellows are too light for the border on its pale tint, so the second is darkened step by
// step until the contrast reaches 4.5.
test('the border of a reaction and small texts stand out, however light the brand is', () => {
  const { clientPrimary, clientPrimaryA11y } = { clientPrimary: '#ffe066', clientPrimaryA11y: '#ffd633' };
  const theme = getCurrentAppTheme();
  const own = chatColors({ ...theme, colors: { ...colors, clientPrimary, clientPrimaryA11y } });
  for (const pair of [
    [own.reactionHighlightBorder, own.reactionHighlightBackground],
    [own.accentText, own.backgroundPrimary],
  ]) {
    const [front, ground] = pair.map(parseColour);
    expect(contrastBetween(front as Colour, ground as Colour)).toBeGreaterThanOrEqual(4.5);
  }
});
