/** Texts that no layout was drawn for. Titles, names and descriptions of the untidy company are made of them. */

export const ONE_LETTER = 'Ü';
export const NINETY_LETTERS =
  'Everything you have always wanted to know about parking, permits and the barrier at gate 3';
export const WITHOUT_BLANKS =
  'Donaudampfschifffahrtselektrizitätenhauptbetriebswerkbauunterbeamtengesellschaft';
export const RIGHT_TO_LEFT = 'أخبار الشركة وإعلانات السلامة في جميع المواقع';
export const WITH_ENTITIES = 'R&amp;D &lt;b&gt; 100 % “done”';
/** For what the platform keeps as plain text: this is to be read as it stands. */
export const WITH_SIGNS = `R&D <early> O'Neil & "Co" &amp; 100 % {0} $&`;
export const TWELVE_HUNDRED_LETTERS = 'Nobody has ever shortened this text, and nobody will. '
  .repeat(23)
  .slice(0, 1200);

const SHAPES = [ONE_LETTER, NINETY_LETTERS, WITHOUT_BLANKS, RIGHT_TO_LEFT];
/** Titles that travel as markup, and those that do not. */
export const TITLES = [...SHAPES, WITH_ENTITIES];
export const PLAIN_TITLES = [...SHAPES, WITH_SIGNS];

/** The same text for readers of either language. */
export const both = (text: string): [english: string, german: string] => [text, text];
