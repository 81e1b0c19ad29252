/*
 * Follows links from the record that describes them to the arguments of the request. The function
 * that sends requests is replaced by a mock, so the tests read path, params and options from its
 * calls. The store is shared by the tests, and the mock keeps its calls until a test clears it.
 */
import { expect, test, vi } from 'vitest';
import { LinksStore, parseUrl } from './links';
import { ScriptLinksStore } from './script-links';

/**
 * vi.mock is moved above the imports, so the mock it uses has to be created just as early.
 */
const call = vi.hoisted(() => vi.fn());
// The other exports stay real: links.ts also takes the default content type and the rejected
// result from this module.
vi.mock('./legacy/call', async (original) => ({ ...(await original<object>()), call }));

/**
 * The doubled slash is deliberate: all leading slashes are cut off, which leaves "api/posts/1?a=1"
 * as the path of the call.
 */
const href = 'https://api.example//api/posts/1?a=1';
/**
 * Parameters come in both accepted shapes, by name and as a list with ids. The address of "broken"
 * has no origin.
 */
const record = {
  ref: 'r1',
  sessionID: 's1',
  links: {
    update: { href, method: 'PUT', parameters: { title: { value: 'T' }, text: {} } },
    delete: { href, method: 'DELETE' },
    export: {
      href,
      parameters: [
        { id: 'format', enum: ['a', 'b'] },
        { id: 'size', value: 1 },
      ],
    },
    filter: { href, parameters: { kind: { enum: ['a', 'b'] }, state: { enum: ['x', 'y'] } } },
    broken: { href: '/api/posts/1' },
  },
};

test('links are remembered under the reference of their record', () => {
  const actions = LinksStore.addLinksFromEntity(record).map(({ action }) => action);
  expect(actions).toEqual(['broken', 'delete', 'export', 'filter', 'update']);
  expect(LinksStore.getLink('r1', 'delete')?.entity).toBe(record);
  expect(LinksStore.addLinksFromEntity({ id: 'x', links: { start: { href } } }, 'id')).toHaveLength(1);
  expect(LinksStore.getLink('x', 'start')).toBeDefined();
  // Without a reference there is no key to store the links under, so none are created.
  expect(LinksStore.addLinksFromEntity({ links: record.links })).toEqual([]);
});

test('a link goes to its own origin with its defaults and the record it came from', () => {
  LinksStore.addLinksFromEntity(record);
  LinksStore.getLink('r1', 'update')?.perform({ text: 'new' });
  expect(call).toHaveBeenLastCalledWith(
    'api/posts/1?a=1',
    { title: 'T', text: 'new', sessionID: 's1' },
    {
      apiPath: '',
      baseURL: 'https://api.example',
      type: 'PUT',
      contentType: 'application/json; charset=UTF-8',
    },
  );
  // performAction builds a link without its record, hence no sessionID among the params. A
  // parameter without a default is still set, as undefined, and a missing method means GET.
  LinksStore.performAction(record, 'export', {});
  expect(call).toHaveBeenLastCalledWith(
    'api/posts/1?a=1',
    { format: undefined, size: 1 },
    expect.objectContaining({ type: 'GET' }),
  );
});

test('an action that is not offered, or not addressed, is not performed', async () => {
  call.mockClear();
  // Every object inherits toString; only the record's own links count.
  expect(LinksStore.hasAction(record, 'toString')).toBe(false);
  expect(LinksStore.performAction(record, 'none')).toBeNull();
  await expect(LinksStore.performActionPromise(record, 'none')).rejects.toBe('Link not found');
  // This link exists, but its address cannot be parsed, so it is rejected before any request.
  await expect(LinksStore.performActionPromise(record, 'broken')).rejects.toBeNull();
  expect(call).not.toHaveBeenCalled();
});

test('each combination of allowed values gives a call; the first value varies fastest', () => {
  call.mockClear();
  for (const perform of ScriptLinksStore.getEnumCalls(record, 'filter')) perform({ limit: 1 });
  expect(call.mock.calls.map(([, { kind, state, limit }]) => kind + state + limit)).toEqual([
    'ax1',
    'bx1',
    'ay1',
    'by1',
  ]);
  // Parameters without allowed values give an empty result, an action without parameters gives
  // null.
  expect(ScriptLinksStore.getEnumCalls(record, 'update')).toEqual([]);
  expect(ScriptLinksStore.getEnumParams(record, 'update')).toEqual({});
  expect(ScriptLinksStore.getEnumParams(record, 'delete')).toBeNull();
});

test.each([
  ['https://a.example:1/b/c?d=e?f#g', ['https', 'a.example:1', '/b/c', 'd=e?f', 'g']],
  ['https://a.example', ['https', 'a.example', '', '', '']],
  ['/b/c', null],
  ['mailto:a@b.example', null],
])('%s has the parts %o', (url, parts) => {
  const parsed = parseUrl(url);
  expect(parsed && [parsed.scheme, parsed.host, parsed.path, parsed.query, parsed.fragment]).toEqual(parts);
});
