import glyphTable from '@/design/shared/icons/glyph-table.json';

interface GlyphLine {
  code: number;
  /** Words by which it is known. */
  search: string;
  selected?: boolean;
}

/** The signs that links can have, each with its name. */
export const glyphOptions = (glyphTable as GlyphLine[])
  .filter(({ selected = true, search }) => selected && !search.includes('trademarked'))
  .map(({ code, search }) => ({ value: String.fromCharCode(code), name: search }));
