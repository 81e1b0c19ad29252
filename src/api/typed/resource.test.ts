/*
 * Checks how rows of a table turn into requests and how their replies are read. A small table is
 * bound to a mocked `request`, the operations are called, and `sent` shows the path and options of
 * the last call. The mock is shared and keeps its implementation, so a test that depends on a
 * reply sets its own first.
 */
import { expect, test, vi } from 'vitest';
import type { FetchRequestOptions } from './fetch-client';
import { encodeFilterExpression } from './filter-expression';
import { bindResource, json, locationHeader, nothing, optionalJson, statusCode } from './resource';

const request = vi.fn();
const resource = bindResource(
  { request },
  {
    list: json('GET /api/posts', 'query'),
    update: json('PUT /api/posts/{id}/comments/{commentId}', 'body, query'),
    invite: nothing('POST /api/users', 'body', { headers: { 'Content-Type': 'application/vnd.user+json' } }),
    import: nothing('POST /api/users/imports', 'body'),
    comments: {
      create: locationHeader('POST /api/comments', 'untyped body'),
      probe: statusCode('GET /api/comments/{id}'),
      latest: optionalJson('GET /api/comments/latest'),
    },
  },
);

const sent = () => {
  const [path, { headers, ...init }] = request.mock.lastCall as [
    string,
    FetchRequestOptions & { headers: Headers },
  ];
  // The type is taken out of the `Headers`, so that the rest can be compared as a plain object;
  // null means that none was set.
  return { path, type: headers.get('Content-Type'), ...init };
};

test('an operation takes the ids, what it sends, and a signal', async () => {
  request.mockImplementation(async () => Response.json({ id: 1 }));
  const { signal } = new AbortController();
  const query = { limit: 5 };
  // Ids are escaped whole, so slashes, `?` and `#` stay inside their one segment of the path.
  expect(await resource.update('a/../b?c#d', 'é', { text: 'Hi' }, query, signal)).toEqual({ id: 1 });
  expect(sent()).toEqual({
    path: '/api/posts/a%2F..%2Fb%3Fc%23d/comments/%C3%A9',
    method: 'PUT',
    type: 'application/json',
    body: '{"text":"Hi"}',
    query,
    signal,
  });
  // The query is copied, so changes made to it on the way do not reach the caller's record.
  expect(sent().query).not.toBe(query);

  await resource.list();
  expect(sent()).toMatchObject({ path: '/api/posts', type: null, query: undefined, body: undefined });
});

test('an id that would climb up the path is refused', async () => {
  // Escaping leaves `..` as it is, so it has to be refused. The error comes as a rejection, not as
  // a throw.
  await expect(resource.comments.probe('..')).rejects.toThrow(TypeError);
});

test('bodies travel with the type of their row', async () => {
  request.mockImplementation(async () => new Response(null, { headers: { Location: '/api/comments/7' } }));
  expect(await resource.invite({ name: 'Ada' })).toBeUndefined();
  expect(sent().type).toBe('application/vnd.user+json');
  expect(await resource.comments.create({ text: 'Hi' })).toBe('/api/comments/7');
  // Null although the body is JSON: the row is marked as untyped.
  expect(sent().type).toBeNull();
  const form = new FormData();
  await resource.import(form);
  expect(sent()).toMatchObject({ type: null, body: form });
});

test('a reply without content is null only where the row allows it', async () => {
  request.mockImplementation(async () => new Response(null, { status: 204 }));
  expect(await resource.comments.latest()).toBeNull();
  expect(await resource.comments.probe('7')).toEqual({ statusCode: 204 });
  // `list` parses the empty text as JSON and fails, whereas `latest` looks at the status first.
  await expect(resource.list()).rejects.toThrow(SyntaxError);
});

// A list keeps its parentheses even with one element. Null is a value to compare with; undefined
// and an empty list leave no trace, not even an `and`.
test.each([
  [{ channel: 'c1', type: ['news', 'event'] }, 'channel eq "c1" and (type eq "news" or type eq "event")'],
  [{ type: ['news'], deleted: null, count: 0 }, '(type eq "news") and deleted eq null and count eq 0'],
  [{ a: undefined, b: [] }, ''],
])('the filter %o reads %s', (filter, expected) => {
  expect(encodeFilterExpression(filter)).toBe(expected);
});
