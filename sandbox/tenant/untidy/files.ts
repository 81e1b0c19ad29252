/*
 * Builds an ordinary file library from awkward names and then takes away what a client might rely
 * on: sizes, thumbnails, durations and the admins of collections.
 */
import { createFileLibrary, FILE_NAMES, type FileLibrary } from '../files';
import { NINETY_LETTERS, ONE_LETTER, RIGHT_TO_LEFT, WITH_SIGNS, WITHOUT_BLANKS } from './words';

/** Names as people give them, and pictures of which nothing is known but their address. */
export function createUntidyFiles(origin: string): FileLibrary {
  const names = [
    ONE_LETTER,
    `${NINETY_LETTERS}.docx`,
    `${WITHOUT_BLANKS}.jpg`,
    `${RIGHT_TO_LEFT}.png`,
    'report.final.FINAL (2).pdf',
    `${WITH_SIGNS}.pdf`,
    '.mp4',
    ...FILE_NAMES.slice(0, 12),
  ];
  const library = createFileLibrary(origin, names);
  for (const file of library.files) {
    file.original = { url: file.original.url, size: 0 };
    // Deleted and not set to undefined, so the key itself is missing.
    delete file.thumbnail;
    delete file.duration;
  }
  // The first four collections get a name each from the list, and those after them share the one
  // of ninety letters.
  library.collections = library.collections.map((collection, index) => ({
    ...collection,
    name: [WITH_SIGNS, ONE_LETTER, WITHOUT_BLANKS, RIGHT_TO_LEFT][index] ?? NINETY_LETTERS,
    adminIds: [],
  }));
  return library;
}
