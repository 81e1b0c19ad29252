/*
 * Checks how typed text becomes a search query, how a folder is named from an address, and how
 * search replies are retried and reduced, with fetch and sleep replaced.
 */
import { expect, test, vi } from 'vitest';
import { Ms365VideoService } from './Ms365VideoService';
import { generateDescription, prepareSearchQuery, prepareSearchRequest } from './search';

const SITE = 'https://acme.sharepoint.com';

// In turn: a plain name, a shared file that loses its /:v:/r prefix, a folder (no extension, hence
// path), a player page that names the file in its id, and an address that cannot be decoded and so
// is treated as a name.
test.each([
  ['all hands', 'filename:"all hands" OR title:"all hands"'],
  [
    `${SITE}/:v:/r/sites/team/Talks/May%20day.mp4?csf=1`,
    `documentlink:"${SITE}/sites/team/Talks/May day.mp4"`,
  ],
  [`${SITE}/:f:/s/sites/team/Talks`, `path:"${SITE}/sites/team/Talks"`],
  [`${SITE}/_layouts/15/stream.aspx?id=%2Fsites%2Fa.mov`, `documentlink:"${SITE}/sites/a.mov"`],
  ['https://%', 'filename:"https://%" OR title:"https://%"'],
])('%s is searched for as %s', (text, query) => expect(prepareSearchQuery(text)).toBe(query));

test('a quotation mark does not end the quoted text, and a folder is named without its library', () => {
  // The backslashes come from JSON.stringify, which escapes the quotes of the query itself.
  expect(prepareSearchRequest('a "b"')).toContain(String.raw`OR \"a b\") FileType:mp4*`);
  expect(generateDescription(`${SITE}/personal/Shared%20Documents/Forms/a.mp4`)).toBe(
    '/personal/Shared Documents',
  );
  // The pattern looks for .com followed by a path, so this address yields no folder.
  expect(generateDescription('https://acme.example/a')).toBeUndefined();
});

test('films come once each, and a busy service is asked again when it says so', async () => {
  const resource = {
    '@odata.type': '#microsoft.graph.driveItem',
    id: 'i1',
    name: 'a.mp4',
    webUrl: `${SITE}/b/a.mp4`,
    size: 5,
    parentReference: { driveId: 'd1' },
  };
  // The second hit repeats an id and the third is no drive item, which leaves one film.
  const hits = [
    { hitId: '1', resource },
    { hitId: '1', resource },
    { hitId: '2', resource: { ...resource, '@odata.type': '#microsoft.graph.listItem' } },
  ];
  const wait = vi.spyOn(Ms365VideoService, 'sleep').mockResolvedValue();
  // Three seconds in the header become 3000 for sleep, which is mocked and returns at once.
  const busy = new Response(null, { status: 429, headers: { 'retry-after': '3' } });
  vi.spyOn(window, 'fetch')
    .mockResolvedValueOnce(busy)
    .mockResolvedValueOnce(Response.json({ value: [{ hitsContainers: [{ hits }] }] }));
  expect(await Ms365VideoService.listVideos('token', 'a')).toMatchObject([
    { id: 'i1', description: '/b', url: 'https://graph.microsoft.com/v1.0/drives/d1/items/i1' },
  ]);
  expect(wait).toHaveBeenCalledExactlyOnceWith(3000);
  vi.restoreAllMocks();
});
