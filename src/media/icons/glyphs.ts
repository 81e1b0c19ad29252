/*
 * Holds the lookup tables that lead from a file extension to a glyph, a colour or both. Each table
 * is written as rows of extensions that share a value and is flattened once, when the module
 * loads, into a map with one entry per extension. Lookups are case-sensitive: the table with glyph
 * and colour uses small letters, the other two use capitals, so callers must convert first. A
 * missing extension gives undefined, and the icon components supply the fallback.
 */
import {
  ArchiveFileIcon,
  AudioFileIcon,
  CodeFileIcon,
  designTokens,
  FileIcon,
  type Icon,
  ImageFileIcon,
  PdfFileIcon,
  PresentationFileIcon,
  SpreadsheetFileIcon,
  TextFileIcon,
  VideoFileIcon,
} from '@/design/system';

const { color, colorTones } = designTokens;
const NEUTRAL = color.neutralIconMedium;
const { blue500, green500, red500, red600, yellow300, yellow400 } = colorTones;

/** Rows of extensions, separated by blanks, with what belongs to them. */
function byExtension<Value>(rows: Array<[extensions: string, value: Value]>): Map<string, Value> {
  // The row 'zip rar' becomes two entries that point to the same value. Extensions must be parted
  // by exactly one blank, or an empty key arises; if one occurs twice, the later row wins.
  return new Map(
    rows.flatMap(([extensions, value]) =>
      extensions.split(' ').map((extension): [string, Value] => [extension, value]),
    ),
  );
}

interface Glyph {
  Glyph: Icon;
  color: string;
}

/**
 * Used for extensions that the table below does not list, and for an empty one.
 */
export const OTHER_GLYPH: Glyph = { Glyph: FileIcon, color: NEUTRAL };

export const GLYPHS = byExtension<Glyph>([
  ['jpg jpeg png gif bmp svg heic', { Glyph: ImageFileIcon, color: blue500 }],
  ['mp4 avi mpeg mov', { Glyph: VideoFileIcon, color: red600 }],
  ['doc docx txt pages xps rtf xml odt', { Glyph: TextFileIcon, color: blue500 }],
  ['xls xlsx csv numbers xltm', { Glyph: SpreadsheetFileIcon, color: green500 }],
  ['pdf', { Glyph: PdfFileIcon, color: red500 }],
  ['ppt pptx keynote odp pps', { Glyph: PresentationFileIcon, color: yellow300 }],
  ['mp3 wav midi flac', { Glyph: AudioFileIcon, color: yellow400 }],
  ['zip rar', { Glyph: ArchiveFileIcon, color: NEUTRAL }],
  ['html css js', { Glyph: CodeFileIcon, color: NEUTRAL }],
]);

/**
 * Fills the label's band for extensions without a colour of their own, such as MP4.
 */
export const OTHER_LABEL_COLOR = '#333';

/** The older icon tells programs apart by the colour of its label. */
export const LABEL_COLORS = byExtension([
  ['PPT PPTX ODP PPS', '#b7472a'],
  ['XLSX CSV XLTM XLS', '#217346'],
  ['DOCX DOC XPS TXT RTF XML ODT', '#2b579a'],
  ['PDF', '#ff2116'],
  ['PSD', '#01c8fc'],
  ['AI', '#ff7c00'],
  ['AE', '#d291ff'],
  ['ZIP RAR', '#f2bd2b'],
]);

/** The media library and the insights of a film know fewer kinds. */
export const MIME_TYPE_GLYPHS = byExtension<Icon>([
  ['JPG JPEG PNG', ImageFileIcon],
  ['MP4 AVI MPEG', VideoFileIcon],
  ['DOC DOCX TXT PAGES', TextFileIcon],
  ['XLS XLSX CSV NUMBERS', SpreadsheetFileIcon],
  ['PDF', PdfFileIcon],
  ['PPT PPTX KEY', PresentationFileIcon],
  ['MP3 WAV MIDI', AudioFileIcon],
  ['ZIP RAR', ArchiveFileIcon],
]);
