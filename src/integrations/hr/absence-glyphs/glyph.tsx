import { picture } from '@/design/system/icons/icon';

/** A drawing of a kind of absence, in the colour of the text around it. */
export const glyph = (name: string, viewBox: string, lines: string) =>
  picture(
    name,
    <path
      d={lines}
      fill="none"
      stroke="currentColor"
      strokeWidth={1.2}
      strokeLinecap="round"
      strokeLinejoin="round"
    />,
    viewBox,
  );
