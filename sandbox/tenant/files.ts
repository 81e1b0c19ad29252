/*
 * Turns a list of file names into a media library: the extension settles what kind of file each
 * entry is, and its position in the list settles id, size, age, creator and reference count.
 * `createFileLibrary` sends each name through `createFile`, then fills the collections with slices
 * of the resulting ids, so a collection refers to entries and does not contain them. Dates are
 * counted back from the moment of the call, while everything else depends only on the origin, the
 * names and their order.
 */
import { objectId } from '../ids';
import { BRANCH_ID } from './branch';

type Category = 'pdf' | 'text' | 'image' | 'video' | 'presentation' | 'audio' | 'other';

/** An entry of the media library, with what only the platform knows of it. */
export interface LibraryFile {
  id: string;
  category: Category;
  fileName: string;
  fileExtension: string;
  mimeType: string;
  type: 'image' | 'video' | 'pdf' | 'raw';
  original: { url: string; size: number; width?: number; height?: number };
  thumbnail?: { url: string; width?: number; height?: number };
  playbackUrl?: string;
  duration?: number;
  created: string;
  updated?: string;
  createdBy: string;
  referenceCount: number;
}

interface FileCollection {
  id: string;
  name: string;
  adminIds: string[];
  createdAt: string;
  fileIds: string[];
}

export interface FileLibrary {
  files: LibraryFile[];
  collections: FileCollection[];
}

interface Kind {
  category: Category;
  mimeType: string;
  type: LibraryFile['type'];
}

/**
 * Keys must be lower case, because `kindOf` lowers the extension before it looks here. Their order
 * counts too: `FILE_NAMES` walks them once per subject, so a key added in the middle shifts the
 * ids and the content of the collections.
 */
const KINDS: Record<string, Kind> = {
  jpg: { category: 'image', mimeType: 'image/jpeg', type: 'image' },
  png: { category: 'image', mimeType: 'image/png', type: 'image' },
  svg: { category: 'image', mimeType: 'image/svg+xml', type: 'image' },
  mp4: { category: 'video', mimeType: 'video/mp4', type: 'video' },
  pdf: { category: 'pdf', mimeType: 'application/pdf', type: 'pdf' },
  docx: { category: 'text', mimeType: 'application/msword', type: 'raw' },
  txt: { category: 'text', mimeType: 'text/plain', type: 'raw' },
  pptx: { category: 'presentation', mimeType: 'application/vnd.ms-powerpoint', type: 'raw' },
  mp3: { category: 'audio', mimeType: 'audio/mpeg', type: 'raw' },
  zip: { category: 'other', mimeType: 'application/zip', type: 'raw' },
};
const OTHER: Kind = { category: 'other', mimeType: 'application/octet-stream', type: 'raw' };

/**
 * Takes what follows the last dot: "a.tar.gz" gives "gz". Without the check for a dot, a name like
 * "README" would be returned whole as its own extension.
 */
const extensionOf = (fileName: string) => (fileName.includes('.') ? (fileName.split('.').at(-1) ?? '') : '');
export const kindOf = (fileName: string): Kind => KINDS[extensionOf(fileName).toLowerCase()] ?? OTHER;

const SUBJECTS = [
  'wind park Kassel',
  'hills at Malmö',
  'city bikes',
  'plant tour',
  'team day',
  'home heating',
  'table of the canteen',
  'shift plan',
  'safety walk',
];
const DAY = 24 * 60 * 60 * 1000;

/** File names in the order of their age, the newest first. */
export const FILE_NAMES = SUBJECTS.flatMap((subject, round) =>
  Object.keys(KINDS).map((extension) => `${subject} ${2026 - (round % 3)}.${extension}`),
);

export function createFile(origin: string, fileName: string, index: number): LibraryFile {
  const { category, mimeType, type } = kindOf(fileName);
  const folder = `${origin}/api/media/halvern/${type === 'raw' || type === 'pdf' ? 'raw' : type}/upload/v1700000000`;
  // Spaces become hyphens before the encoding, which would otherwise make them %20: "hills at
  // Malmö 2025.jpg" gives "hills-at-Malm%C3%B6-2025".
  const stem = encodeURIComponent(fileName.replace(/\.\w+$/, '').replaceAll(' ', '-'));
  const extension = extensionOf(fileName);
  const isPicture = type === 'image';
  const isFilm = type === 'video';
  // A condition that is false spreads nothing, so thumbnail, playback address and duration are
  // absent, not undefined, where they don't apply. Sizes stay below 90,040,000: index 12 gives
  // 95,029,356, less 90,000,000, plus 40,000, which is 5,069,356.
  return {
    id: objectId('file', index + 1),
    category,
    fileName,
    fileExtension: extension,
    mimeType,
    type,
    original: {
      url: `${folder}/${stem}.${extension || 'bin'}`,
      size: 40_000 + ((index * 7_919_113) % 90_000_000),
      ...((isPicture || isFilm) && { width: 1600, height: 900 }),
    },
    ...((isFilm || type === 'pdf') && {
      thumbnail: { url: `${folder}/${stem}.jpg`, width: 1600, height: 900 },
    }),
    ...(isFilm && { playbackUrl: `${folder}/${stem}.mp4`, duration: 14 + index }),
    created: new Date(Date.now() - index * DAY).toISOString(),
    createdBy: objectId('user', (index % 9) + 1),
    referenceCount: index % 4,
  };
}

export function createFileLibrary(origin: string, names = FILE_NAMES): FileLibrary {
  const files = names.map((name, index) => createFile(origin, name, index));
  const ids = files.map(({ id }) => id);
  const collection = (
    number: number,
    name: string,
    adminIds: string[],
    fileIds: string[],
  ): FileCollection => ({
    id: objectId('set', number),
    name,
    adminIds,
    createdAt: new Date(Date.now() - number * 9 * DAY).toISOString(),
    fileIds,
  });
  // The first two slices overlap at positions 5 to 11, so a file can be in two collections. A
  // shorter list of names just gives shorter slices.
  return {
    files,
    collections: [
      collection(1, 'Press kit', [BRANCH_ID], ids.slice(0, 12)),
      // Those who work in the sandbox's editor role look after it.
      collection(
        2,
        'Autumn campaign: pictures, films and slides for all channels',
        [objectId('user', 2), objectId('user', 9), objectId('user', 14)],
        ids.slice(5, 60),
      ),
      collection(3, 'Archive 2019', [objectId('user', 16)], []),
    ],
  };
}
