/** What shows on one line. Fifty thousand accents on one letter would stop the whole page for seconds. */
const LONGEST_LINE = 1000;

export const shorten = (text: string): string =>
  text.length > LONGEST_LINE ? `${text.slice(0, LONGEST_LINE)}…` : text;
