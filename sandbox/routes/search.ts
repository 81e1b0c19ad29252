/*
 * Searches the documents that the tenant has for a person: each is scored word by word, then
 * filtered, sorted and cut into pages. A search tries the words as typed, then the texts of the
 * other language, then related words, and stays with the first way that finds something. Hits,
 * excerpts and filter suggestions all use that same way, so they agree with each other. The
 * history routes keep the past queries of all people in one list on the tenant, newest first.
 */
import { randomUUID } from 'node:crypto';
import { type Document, documentsFor } from '../search/documents';
import { asMarkup, excerpt, kinship, likeness, topicOf, wordsOf } from '../search/words';
import { readRecord, refuse, router, type SandboxContext, signedIn } from '../state';
import { HASHTAGS } from '../tenant/hashtags';
import { SEARCH_DISCOVERY, searchSettings } from '../tenant/search';

/** The company's search: what it is set up to find, what it finds, and what people have looked for. */
export const search = router();

const PAGE_LENGTH = 10;
const HISTORY_LENGTH = 5;

/**
 * The body is only cast to this shape; apart from types being an array, the search handler checks
 * nothing of it. A filter is a list of ids, a range of dates, or null for no restriction.
 */
interface Request {
  q?: string;
  types?: string[];
  filters?: Record<string, string[] | { from?: string; to?: string } | null>;
  limit?: number;
  sort?: Array<{ type: string; asc: boolean }>;
  include?: { filterSuggestions?: boolean; filterDescriptions?: boolean };
  cursor?: string;
}

interface Hit extends Document {
  score: number;
}

search.get('/api/search/settings', (c) => {
  const settings = searchSettings(c.get('visit').tenant.origin);
  if (signedIn(c)) return c.json(settings);
  // Visitors who are not signed in are offered the news section alone and no integrations.
  const internalSections = settings.internalSections.filter(({ id }) => id === 'news');
  return c.json({ ...settings, internalSections, integrationSections: [] });
});
search.get('/api/search/discover', (c) => c.json(SEARCH_DISCOVERY));

search.post('/api/search', async (c) => {
  const request = (await readRecord(c)) as Request | undefined;
  if (!Array.isArray(request?.types)) return refuse(c, 400, 'InvalidParameterException', 4003);
  const wanted = wordsOf(request.q ?? '');
  // Signs alone are no words, and find nothing. Without any text everything is listed.
  const isAnswerable = wanted.length > 0 || !request.q?.trim();
  const asTyped: Way = { words: wanted, compare: likeness };
  // Some use the words of the company's other language, and some ask in plain words.
  const topic = wanted.length > 1 ? topicOf(request.q ?? '') : [];
  // The order is the order of trying. For a single word the topic stays empty, so that way drops
  // out.
  const others: Way[] = [
    { ...asTyped, isForeign: true },
    { words: topic, compare: kinship },
  ];
  // The trial leaves out the filters, so a filter that empties the list does not switch to another
  // way. Ways without words have to go, because an empty word list matches every document. If none
  // finds anything, the typed words are kept.
  const way =
    [asTyped, ...others.filter(({ words }) => words.length > 0)].find(
      (each) => find(c, { types: request.types }, each).length > 0,
    ) ?? asTyped;
  const hits = isAnswerable ? find(c, request, way) : [];
  const start = Number(request.cursor) || 0;
  // With 23 hits and cursor "20", start is 20 and end 30: three entries are returned and no
  // cursor, since JSON leaves out undefined.
  const end = start + (request.limit ?? PAGE_LENGTH);
  const { filterSuggestions, filterDescriptions } = request.include ?? {};
  return c.json({
    entries: hits.slice(start, end).map((hit) => toEntry(hit, way.words)),
    total: hits.length,
    cursor: end < hits.length ? String(end) : undefined,
    request,
    ...(filterSuggestions && { filterSuggestions: suggestionsOf(c, request, way, hits) }),
    ...(filterDescriptions && { filterDescriptions: {} }),
  });
});

/** How a text is looked for. */
interface Way {
  words: string[];
  compare: typeof likeness;
  /** In the texts of the language that the person does not read. */
  isForeign?: boolean;
}

function find(c: SandboxContext, request: Request, { words, compare, isForeign }: Way): Hit[] {
  const types = request.types?.flatMap((type) => (type === 'content' ? ['post', 'installation'] : type));
  const { tenant } = c.get('visit');
  const person = signedIn(c);
  const documents = documentsFor(tenant, person);
  // Both lists are matched by index, so documentsFor has to give the same documents in the same
  // order for either language. Only the score comes from the other language; the hit itself keeps
  // the texts the person reads.
  const texts = isForeign ? documentsFor(tenant, person, true) : documents;
  const hits = documents
    .map((document, index) => ({ ...document, score: score(texts[index] ?? document, words, compare) }))
    .filter((hit) => hit.score > 0)
    .filter((hit) => types?.includes(hit.searchType) && passes(hit, request.filters ?? {}));
  return hits.sort(orderOf(request.sort?.[0]));
}

/** Every word has to be found; in the title it counts most. */
function score({ title, text }: Document, wanted: string[], compare: typeof likeness): number {
  // Each word counts with its best match alone. If one word matches a title word with 1 and
  // another a text word with 1, the score is 1 + 3 + 1 = 5. One word without a match makes it 0.
  // The sum starts at 1 so that an empty query still gets every document past the filter for
  // scores above 0.
  const titleWords = wordsOf(title);
  const textWords = wordsOf(text);
  const scores = wanted.map((word) =>
    Math.max(
      0,
      ...titleWords.map((each) => compare(word, each) * 3),
      ...textWords.map((each) => compare(word, each)),
    ),
  );
  return scores.includes(0) ? 0 : scores.reduce((sum, each) => sum + each, 1);
}

function passes({ filters, date }: Document, wanted: NonNullable<Request['filters']>): boolean {
  return Object.entries(wanted).every(([key, value]) => {
    if (!value) return true;
    if (!Array.isArray(value)) {
      // The start of a range is included and its end is not. Dates are compared as text.
      return (!value.from || date >= value.from) && (!value.to || date < value.to);
    }
    const isExcluding = key === 'excludePlugins';
    const own = filters[isExcluding ? 'plugins' : key] ?? [];
    // Ids within one filter are alternatives, while separate filters must all hold. For
    // excludePlugins the result is turned round: a document of plugin a fails with a excluded and
    // passes with b excluded. A document without values fails an ordinary filter but passes this
    // one.
    return value.length === 0 || own.some(({ id }) => value.includes(id)) !== isExcluding;
  });
}

function orderOf(sort?: { type: string; asc: boolean }) {
  const direction = sort?.asc ? 1 : -1;
  if (sort?.type === 'alphabetical') {
    const wordOf = ({ sortedAs, title }: Hit) => sortedAs ?? title;
    return (a: Hit, b: Hit) => wordOf(a).localeCompare(wordOf(b)) * direction;
  }
  if (sort?.type === 'recent' || sort?.type === 'creation') {
    return (a: Hit, b: Hit) => a.date.localeCompare(b.date) * direction;
  }
  // The best score comes first, then the newer date, then the title. The direction asked for plays
  // no part here.
  return (a: Hit, b: Hit) =>
    b.score - a.score || b.date.localeCompare(a.date) || a.title.localeCompare(b.title);
}

/** People are described in plain words; whatever else is found shows where. */
function toEntry({ id, type, title, text, link, date, score: points, more }: Hit, wanted: string[]) {
  const content = type === 'user' ? asMarkup(text) : excerpt(text, wanted);
  // The extra fields come last, so they win over fields of the same name.
  return { id, type, title: asMarkup(title), content, link, updatedAt: date, score: points, ...more };
}

/** What is chosen of a filter leaves its other values to choose from. */
function suggestionsOf(c: SandboxContext, request: Request, way: Way, hits: Hit[]) {
  const suggestions = valuesOf(hits);
  for (const [key, chosen] of Object.entries(request.filters ?? {})) {
    if (!Array.isArray(chosen)) continue;
    const filters = { ...request.filters, [key]: null };
    // The hits already obey the chosen values, so this filter is set to null and the search
    // repeated with the others in force. Otherwise, choosing one value would hide the alternatives
    // to it.
    const values = valuesOf(find(c, { ...request, filters }, way))[key];
    if (values) suggestions[key] = values;
  }
  return suggestions;
}

function valuesOf(hits: Hit[]) {
  const suggestions: Record<string, Array<{ id: string; title: string }>> = {};
  for (const { filters } of hits) {
    for (const [key, values] of Object.entries(filters)) {
      const known = (suggestions[key] ??= []);
      // An id that an earlier document brought in is not added again.
      known.push(...values.filter(({ id }) => !known.some((value) => value.id === id)));
    }
  }
  for (const values of Object.values(suggestions)) values.sort((a, b) => a.title.localeCompare(b.title));
  return suggestions;
}

search.post('/api/search/filters/hashtag/suggest/:word', (c) => {
  const word = c.req.param('word').toLowerCase();
  const tagsOf = (kind: 'posts' | 'pages') =>
    Object.entries(HASHTAGS)
      .filter(([tag, tagged]) => tag.toLowerCase().startsWith(word) && tagged[kind].length > 0)
      .map(([title]) => ({ title }));
  return c.json({ suggestions: { installation: tagsOf('pages'), post: tagsOf('posts') } });
});

search.get('/api/search/history', (c) => {
  const limit = Number(c.req.query('limit')) || HISTORY_LENGTH;
  const own = c.get('visit').tenant.search.history.filter(({ personId }) => personId === signedIn(c)?.id);
  return c.json({ data: own.slice(0, limit).map(({ id, query }) => ({ id, query })) });
});

search.post('/api/search/history', async (c) => {
  const person = signedIn(c);
  const query = (await readRecord(c))?.query;
  if (!person) return refuse(c, 403, 'ForbiddenException');
  if (typeof query !== 'string' || !query) return refuse(c, 400, 'InvalidParameterException', 4003);
  const memory = c.get('visit').tenant.search;
  // A repeated query moves to the front and is not listed twice. The same query by somebody else
  // stays where it is.
  const others = memory.history.filter((entry) => entry.query !== query || entry.personId !== person.id);
  memory.history = [{ id: randomUUID(), personId: person.id, query }, ...others];
  return c.body(null, 204);
});

search.delete('/api/search/history/:id?', (c) => {
  const memory = c.get('visit').tenant.search;
  const id = c.req.param('id');
  const isMeant = (entry: { id: string; personId: string }) =>
    entry.personId === signedIn(c)?.id && (!id || entry.id === id);
  // An id that belongs to another person gets the same 404 as one that does not exist. Without an
  // id the person's whole history goes, and an empty one is no error.
  if (id && !memory.history.some(isMeant)) return refuse(c, 404, 'NotFoundException');
  memory.history = memory.history.filter((entry) => !isMeant(entry));
  return c.body(null, 204);
});
