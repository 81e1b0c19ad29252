import { answer } from '../search/answers';
import { documentsFor } from '../search/documents';
import { asMarkup } from '../search/words';
import { readRecord, refuse, router, signedIn } from '../state';

/** The company's assistant: it knows what stands in the posts, pages and files, and nothing else. */
export const answers = router();

const KINDS: Record<string, string> = { installation: 'page', files: 'medium', post: 'post' };
const LONGEST_QUESTION = 260;
/** The chat has its field and its button where the assistant would float. */
const NOT_SHOWN_ON = {
  fab_id_blacklist: ['signin'],
  fab_url_blacklist: ['/editor', '/quillmatesearch', '/content/chat'],
};

answers.post('/api/search/hybrid', async (c) => {
  // Visitors ask as well, and are answered from the public news.
  const person = signedIn(c);
  const query = (await readRecord(c))?.query;
  if (typeof query !== 'string') return refuse(c, 400, 'InvalidParameterException', 4003);
  const { text, sources } = answer(query, documentsFor(c.get('visit').tenant, person));
  return c.json({
    rag: text ? { summary: text } : {},
    entries: sources.map(({ id, searchType, title, text: description, link, date, more }) => ({
      id,
      type: KINDS[searchType],
      title,
      description,
      link,
      updatedAt: date,
      ...more,
    })),
  });
});

answers.get('/api/search/quillmate/accessor', (c) =>
  signedIn(c) ? c.body(null, 204) : refuse(c, 403, 'ForbiddenException'),
);

answers.get('/api/ai/searchQuillmate/GetBlacklists', (c) =>
  signedIn(c) ? c.json(NOT_SHOWN_ON) : refuse(c, 403, 'ForbiddenException'),
);

answers.post('/api/ai/searchQuillmate/BuildResponse', async (c) => {
  const person = signedIn(c);
  const message = (await readRecord(c))?.message;
  if (!person) return refuse(c, 403, 'ForbiddenException');
  if (typeof message !== 'string' || !message || message.length > LONGEST_QUESTION) {
    return refuse(c, 400, 'InvalidParameterException', 4003);
  }
  const { text, sources } = answer(message, documentsFor(c.get('visit').tenant, person));
  return c.json({
    answer: text,
    sources: sources.map(({ link, title }) => ({ link, title: asMarkup(title) })),
  });
});
