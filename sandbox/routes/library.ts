/*
 * Lists, sorts and searches the tenant's media files, enters uploads and keeps collections. A
 * collection holds only file ids, so its content is found by filtering the one list of files, and
 * the same function then answers for the whole library and for a collection. The sign-in check is
 * registered ahead of the routes it covers, because Hono runs handlers in the order of
 * registration.
 */
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { kindOf, type LibraryFile } from '../tenant/files';
import { uploadedFile } from './uploads';

/** The files of the company, and the collections in which they are kept. */
export const library = router();

const libraryOf = (c: SandboxContext) => c.get('visit').tenant.library;

type Order = (a: LibraryFile, b: LibraryFile) => number;
/**
 * The keys are what remains of `sortBy` without "Asc" or "Desc"; a new key here is at once a new
 * order for clients.
 */
const ORDERS: Record<string, Order> = {
  name: (a, b) => a.fileName.localeCompare(b.fileName),
  // A file that was never changed sorts by its creation.
  dateModified: (a, b) => (a.updated ?? a.created).localeCompare(b.updated ?? b.created),
  size: (a, b) => a.original.size - b.original.size,
  referenceCount: (a, b) => a.referenceCount - b.referenceCount,
};

/** Reads "nameDesc" and the like. */
function inOrder<Entry>(
  entries: Entry[],
  orders: Record<string, (a: Entry, b: Entry) => number>,
  sortBy = '',
): Entry[] | undefined {
  // "dateModifiedDesc" splits into "dateModified" and "Desc". Text that does not fit leaves the
  // name empty, no order is found, and the undefined result tells callers to refuse the request.
  const [, name = '', direction] = /^(\w+)(Asc|Desc)$/.exec(sortBy) ?? [];
  const order = orders[name];
  // Descending swaps the arguments instead of reversing the list, so entries that compare equal
  // keep their order both ways. `toSorted` leaves the tenant's list as it is.
  return order && entries.toSorted((a, b) => (direction === 'Asc' ? order(a, b) : order(b, a)));
}

function pageOf(c: SandboxContext, entries: object[]) {
  const start = Number(c.req.query('cursor') ?? 0);
  const end = start + Number(c.req.query('limit') ?? 40);
  // With 95 entries and the usual 40 a page, the cursors are "40" and "80"; the third page ends at
  // 120 and gets null, which stays visible in the JSON.
  const cursor = end < entries.length ? String(end) : null;
  return c.json({ entries: entries.slice(start, end), cursor, total: entries.length });
}

async function listFiles(c: SandboxContext, files: LibraryFile[]) {
  const body = await readRecord(c);
  // Only the first filter is read, and it must be the one for categories. A missing body leaves it
  // undefined and is refused below.
  const [filter] = (body?.filters ?? []) as { id: string; values: string[] }[];
  // A missing `sortBy` becomes the text "undefined", which names no order and is refused too.
  const sorted = inOrder(files, ORDERS, String(body?.sortBy));
  if (!sorted || filter?.id !== 'fileTypeCategory') {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  const words = c.req.query('q')?.toLowerCase() ?? '';
  const found = sorted.filter(
    ({ category, fileName }) => filter.values.includes(category) && fileName.toLowerCase().includes(words),
  );
  // `category` and `createdBy` serve only inside the sandbox and are taken off each entry.
  return pageOf(
    c,
    found.map(({ category, createdBy, ...entry }) => entry),
  );
}

library.use('/api/medialibrary/*', async (c, next) =>
  signedIn(c) ? next() : refuse(c, 403, 'ForbiddenException'),
);

library.post('/api/medialibrary/entries', (c) => listFiles(c, libraryOf(c).files));

/** Enters what was uploaded. */
library.put('/api/medialibrary/entries/:id', (c) => {
  const stored = uploadedFile(c.req.param('id'));
  if (!stored) return refuse(c, 404, 'NotFoundException');
  const { id, fileName, created, resourceInfo, transformations } = stored;
  const { url, width, height, bytes: size, mimeType } = resourceInfo;
  const kind = kindOf(fileName);
  const preview = transformations.t_preview?.resourceInfo;
  // New files go to the front, so they also come first among equals when sorted. Raw files get no
  // width or height, and a thumbnail or playback address appears only if the upload has that
  // transformation. "plan.v2.pdf" has the extension "pdf"; a name without a dot is taken whole.
  libraryOf(c).files.unshift({
    id,
    fileName,
    created,
    ...kind,
    mimeType,
    fileExtension: fileName.split('.').at(-1) ?? '',
    original: { url, size, ...(kind.type !== 'raw' && { width, height }) },
    ...(preview && { thumbnail: { url: preview.url, width: 1280, height: 720 } }),
    ...(transformations.t_mp4 && { playbackUrl: transformations.t_mp4.resourceInfo.url, duration: 14 }),
    createdBy: signedIn(c)?.id ?? '',
    referenceCount: 0,
  });
  return c.body(null, 204);
});

library.get('/api/medialibrary/collections', (c) => {
  // The ids stay behind and only their number goes out, which `fileCount` then sorts by.
  const listed = libraryOf(c).collections.map(({ fileIds, ...collection }) => ({
    ...collection,
    mediumCount: fileIds.length,
  }));
  type Collection = (typeof listed)[number];
  const orders = {
    name: (a: Collection, b: Collection) => a.name.localeCompare(b.name),
    dateModified: (a: Collection, b: Collection) => a.createdAt.localeCompare(b.createdAt),
    fileCount: (a: Collection, b: Collection) => a.mediumCount - b.mediumCount,
  };
  const sorted = inOrder(listed, orders, c.req.query('sortBy'));
  return sorted ? pageOf(c, sorted) : refuse(c, 400, 'InvalidParameterException', 4003);
});

const collectionOf = (c: SandboxContext) =>
  libraryOf(c).collections.find(({ id }) => id === c.req.param('id'));

library.post('/api/medialibrary/collections/:id/entries/search', (c) => {
  // An unknown collection gives an empty set and so an empty list, provided the order and filter
  // are valid.
  const ids = new Set(collectionOf(c)?.fileIds);
  return listFiles(
    c,
    libraryOf(c).files.filter(({ id }) => ids.has(id)),
  );
});

library.post('/api/medialibrary/collections/:id/entries', async (c) => {
  const collection = collectionOf(c);
  const entries = (await readRecord(c))?.entries;
  if (!collection) return refuse(c, 404, 'NotFoundException');
  if (!Array.isArray(entries)) return refuse(c, 400, 'InvalidParameterException', 4003);
  collection.fileIds.push(...entries);
  return c.json({ added: entries.length });
});

const fileOf = (c: SandboxContext) => libraryOf(c).files.find(({ id }) => id === c.req.param('id'));

/** Places in the company's own news and pages, as many as the file counts. */
library.get('/api/medialibrary/:id/usage', (c) => {
  const file = fileOf(c);
  if (!file) return refuse(c, 404, 'NotFoundException');
  const { posts, people, origin } = c.get('visit').tenant;
  // The position decides which variant an entry shows: the first has a thumbnail, the second is a
  // page, the third names an author. A file counted three times shows them all and is also the one
  // case reported as partial.
  const data = posts.slice(0, file.referenceCount).map((post, index) => ({
    title: post.contents.en_US?.title ?? 'Untitled',
    description: 'Shown in the middle of the text.',
    type: index === 1 ? 'page' : 'post',
    link: `${origin}/content/post/${post.id}`,
    thumbnailName: file.fileName,
    thumbnailUrl: index === 0 ? (file.thumbnail ?? file.original).url : undefined,
    updatedAt: file.created,
    authorId: index === 2 ? people[1]?.id : undefined,
  }));
  return c.json({ data, partialResult: file.referenceCount === 3 });
});

library.get('/api/media/medium/:id/metadata', (c) => {
  const file = fileOf(c);
  if (!file) return refuse(c, 404, 'NotFoundException');
  const owner = c.get('visit').tenant.people.find(({ id }) => id === file.createdBy);
  const { type, fileName, original, referenceCount, created, duration, thumbnail } = file;
  // An image without a thumbnail stands for itself; other kinds go without one. If nobody has the
  // id in `createdBy`, the owner is left out.
  return c.json({
    ...{ type, fileName, size: original.size, referenceCount, created, duration },
    createdBy: owner && { firstName: owner.firstName, lastName: owner.lastName },
    thumbnail: thumbnail ?? (type === 'image' ? { url: original.url } : undefined),
  });
});
