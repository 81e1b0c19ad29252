/*
 * Checks how file handles and runtime forms become request bodies. The helper `sent` passes the
 * converted options to the platform's own `Request`, so the tests read back the headers, form
 * fields and content that would travel. The last two tests look at the plain options and at the
 * form's own methods instead.
 */
import { expect, test } from 'vitest';
import { multipart, RuntimeFormData, type RuntimeRequest, WebFileHandle } from './files';

const content = (type = '') => new Blob(['content'], { type });

/** What the platform would send. */
async function sent(request: Omit<RuntimeRequest, 'url'>) {
  const options = WebFileHandle.addToRequest(request);
  // POST is only the default, since a request without a method would be a GET, which may not carry
  // a body.
  return new Request('https://api.example', { method: 'POST', ...options });
}

// A known type is kept and a missing one becomes the general binary type. The constructor
// recognises HEIC by its ending, in capitals too.
test.each([
  ['a.png', 'image/png', 'image/png'],
  ['a.png', '', 'application/octet-stream'],
  ['IMG_1.HEIC', '', 'image/heic'],
])('%s of the type "%s" alone is the body', async (name, type, expected) => {
  // The JSON type has to give way to the file's own, while the other header survives.
  const headers = { 'Content-Type': 'application/json', 'X-Id': '1' };
  const request = await sent({
    body: new WebFileHandle(content(type), name),
    headers,
    credentials: 'include',
  });
  expect(request.headers.get('Content-Type')).toBe(expected);
  expect(request.headers.get('X-Id')).toBe('1');
  expect(request.credentials).toBe('include');
  expect(await request.text()).toBe('content');
});

test('a file can also be the one field of a form', async () => {
  const file = new WebFileHandle(content('image/png'), 'a.png');
  // Without this call the handle stays `raw` and would be the whole body. No Content-Type is given
  // here, so the platform writes the multipart one with the boundary that `formData()` needs.
  file.setUploadMethod(multipart('avatar'));
  const form = await (await sent({ body: file })).formData();
  expect([...form.keys()]).toEqual(['avatar']);
});

test('a form carries texts and files under their keys', async () => {
  const form = new RuntimeFormData();
  const file = new WebFileHandle(content(), 'a.png');
  form.append('type', 'simple');
  form.append('image', file);
  // The same handle again adds nothing, because the values of a key form a set: one image arrives.
  form.append('image', file);
  form.append('nameless', new WebFileHandle(content('text/plain')));
  const received = await (await sent({ body: form })).formData();
  expect(received.get('type')).toBe('simple');
  const images = received.getAll('image') as File[];
  expect(images.map(({ name, type }) => [name, type])).toEqual([['a.png', 'application/octet-stream']]);
  expect((received.get('nameless') as File).type).toBe('text/plain');
});

test('other bodies pass unchanged', async () => {
  const { signal } = new AbortController();
  expect(WebFileHandle.addToRequest({ method: 'PUT', body: 'text', signal })).toMatchObject({
    method: 'PUT',
    body: 'text',
    signal,
  });
});

// `append` collects values under a key, whereas `set` drops the earlier ones, so `b` holds only 4.
// For an absent key `get` answers null and `getAll` an empty list.
test('a form answers what it holds', () => {
  const form = new RuntimeFormData();
  form.append('a', '1');
  form.append('a', '2');
  form.set('b', '3');
  form.set('b', '4');
  expect([form.get('a'), form.getAll('a'), form.get('b'), form.get('c'), form.getAll('c')]).toEqual([
    '1',
    ['1', '2'],
    '4',
    null,
    [],
  ]);
  form.delete('a');
  expect(form.has('a')).toBe(false);
});
