/*
 * Icons for kinds of files, followed by folders, storage and kinds of pages. The file icons start
 * from the shared outline `SHEET` and append a mark to the same path string, so a change to
 * `SHEET` reaches each of them. A mark begins with an absolute `M`, which keeps its place
 * independent of where the outline ends.
 */
import { icon, SHEET } from './icon';

export const FileIcon = icon('File', SHEET);
export const TextFileIcon = icon('TextFile', `${SHEET}M9 13h6M9 17h4`);
export const SpreadsheetFileIcon = icon(
  'SpreadsheetFile',
  `${SHEET}M8.5 12.5h7v5.5h-7ZM12 12.5V18M8.5 15.2h7`,
);
export const PresentationFileIcon = icon('PresentationFile', `${SHEET}M9 18v-2M12 18v-5M15 18v-3.5`);
export const PdfFileIcon = icon('PdfFile', `${SHEET}M10 18v-6h2.2a1.9 1.9 0 0 1 0 3.8H10`);
export const ImageFileIcon = icon('ImageFile', `${SHEET}M8 18l3-3.5 2 2 1.5-1.5L16.5 18M9.5 11.5v.01`);
export const VideoFileIcon = icon('VideoFile', `${SHEET}M10 12.5v5l4.5-2.5Z`);
export const AudioFileIcon = icon(
  'AudioFile',
  `${SHEET}M11 17V12l3.5 1M11 17a1.2 1.2 0 1 1-2.4 0 1.2 1.2 0 0 1 2.4 0Z`,
);
/**
 * Four tiny strokes alternate between x = 10 and 12 like the teeth of a zip, with the slider
 * below.
 */
export const ArchiveFileIcon = icon(
  'ArchiveFile',
  `${SHEET}M10 6v.01M12 8v.01M10 10v.01M12 12v.01M10 14.5h2v3h-2Z`,
);
export const CodeFileIcon = icon('CodeFile', `${SHEET}M10 12.5 8 15l2 2.5M14 12.5l2 2.5-2 2.5`);

export const FolderIcon = icon(
  'Folder',
  'M4.5 5H9l2.5 2.5h8A1.5 1.5 0 0 1 21 9v9a1.5 1.5 0 0 1-1.5 1.5h-15A1.5 1.5 0 0 1 3 18V6.5A1.5 1.5 0 0 1 4.5 5Z',
);
/**
 * Only the top layer is a closed diamond; the two below it show their front edges, each 4 further
 * down.
 */
export const CollectionIcon = icon(
  'Collection',
  'M12 3.5 21 8l-9 4.5L3 8ZM3 12l9 4.5 9-4.5M3 16l9 4.5 9-4.5',
);
/**
 * The curves lie 5.5 apart, at 6.5, 12 and 17.5, which the side of 11 spans.
 */
export const StorageIcon = icon(
  'Storage',
  'M19.5 6.5c0 1.7-3.4 3-7.5 3s-7.5-1.3-7.5-3 3.4-3 7.5-3 7.5 1.3 7.5 3ZM4.5 6.5v11c0 1.7 3.4 3 7.5 3s7.5-1.3 7.5-3v-11M4.5 12c0 1.7 3.4 3 7.5 3s7.5-1.3 7.5-3',
);

export const NewsIcon = icon(
  'News',
  'M17 19.5H5.5A1.5 1.5 0 0 1 4 18V6a1.5 1.5 0 0 1 1.5-1.5h10A1.5 1.5 0 0 1 17 6v11.5a2 2 0 0 0 4 0V9h-4M8 9h5M8 13h5',
);
/**
 * The outline is the same as in `PostIcon` below, written out in both.
 */
export const PageIcon = icon(
  'Page',
  'M5.5 4h13A1.5 1.5 0 0 1 20 5.5v13a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5v-13A1.5 1.5 0 0 1 5.5 4ZM4 9h16M8 13h8M8 16.5h5',
);
export const PostIcon = icon(
  'Post',
  'M5.5 4h13A1.5 1.5 0 0 1 20 5.5v13a1.5 1.5 0 0 1-1.5 1.5h-13A1.5 1.5 0 0 1 4 18.5v-13A1.5 1.5 0 0 1 5.5 4ZM8 8h8v4H8ZM8 16h8',
);
export const FormIcon = icon(
  'Form',
  'M9 4.5H6.5A1.5 1.5 0 0 0 5 6v13a1.5 1.5 0 0 0 1.5 1.5h11A1.5 1.5 0 0 0 19 19V6a1.5 1.5 0 0 0-1.5-1.5H15M9 3h6v3.5H9ZM9 13.5l2.2 2.2L15.5 11.5',
);
