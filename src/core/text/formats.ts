/**
 * What people can do with words wherever they write, by the names of the editor's buttons. So the editor stores it, and
 * the rules for texts let it through; browsers draw it.
 */
export const wordFormats = {
  bold: { element: 'strong', foreign: 'b, strong' },
  italic: { element: 'em', foreign: 'i, em, cite, dfn' },
  underline: { element: 'span', line: 'underline', foreign: 'u, ins' },
  strikethrough: { element: 'span', line: 'line-through', foreign: 's, strike, del' },
} satisfies Record<string, WordFormat>;

export interface WordFormat {
  element: string;
  /** Drawn by the element's style. */
  line?: string;
  /** How other programs write it. */
  foreign: string;
}

export type WordFormatName = keyof typeof wordFormats;

export const lineStyle = (line: string): string => `text-decoration: ${line};`;

const LINES = Object.values<WordFormat>(wordFormats).flatMap(({ line }) => line ?? []);

/** What the style of an element says of these lines, and nothing else. */
export function keepLines({ style }: HTMLElement): string {
  const lines = LINES.filter((line) => style?.textDecorationLine.includes(line));
  return lines.length > 0 ? lineStyle(lines.join(' ')) : '';
}
