/** Kinds of files, by the names under which the platform filters them. */
export const FILE_TYPE_CATEGORIES = [
  'pdf',
  'text',
  'image',
  'video',
  'presentation',
  'audio',
  'other',
] as const;

/** What a library can be opened for. */
export interface LibraryRestrictions {
  /** None are allowed when absent; without any restrictions all are. */
  types?: readonly string[];
  /** The most files that can be selected; absent: any number. */
  number?: number;
}

export const ALL_FILES: LibraryRestrictions = { types: FILE_TYPE_CATEGORIES };

/** Texts and slides come in formats of many makers. */
const MIME_PATTERNS: [category: string, pattern: RegExp][] = [
  ['text', /text|word|application\/xml|apple\.pages/],
  ['presentation', /presentation|ms-powerpoint|apple\.keynote/],
];
const NAMED_IN_MIME_TYPE = ['image', 'video', 'pdf', 'audio'];

export function matchesFileTypeCategories(categories: readonly string[], mimeType?: string): boolean {
  if (!mimeType) return false;
  const [only] = MIME_PATTERNS.find(([, pattern]) => pattern.test(mimeType)) ?? [];
  if (only) return categories.includes(only);
  const named = NAMED_IN_MIME_TYPE.filter((name) => mimeType.includes(name));
  return (named.length > 0 ? named : ['other']).some((name) => categories.includes(name));
}
