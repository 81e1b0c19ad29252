import { parseReply } from '../parse-reply';
import { fillPath } from '../path';
import type { FetchRequestOptions, QueryRecord, RequestInput } from './fetch-client';

/** What resources need of their client. */
export interface ResourceClient {
  request(input: RequestInput, options?: FetchRequestOptions): Promise<Response>;
}

/**
 * A table names operations: each row takes the client and answers the operation. Most rows are made by the
 * functions below, which say how the reply is read:
 *
 *   export const posts = {
 *     list: json('GET /api/posts', 'query'),
 *     update: json('POST /api/posts/{id}', 'body'),
 *     delete: nothing('DELETE /api/posts/{id}'),
 *     comments: { create: json('POST /api/posts/{id}/comments', 'body') },
 *   };
 *
 * An operation takes the ids of its path, then what it sends, then an abort signal.
 */
export type Row<Operation> = (client: ResourceClient) => Operation;

/** The operations of a table, bound to a client. */
export type Resource<Table> = {
  readonly [Name in keyof Table]: Table[Name] extends Row<infer Operation>
    ? Operation
    : Resource<Table[Name]>;
};

export function bindResource<Table extends object>(client: ResourceClient, table: Table): Resource<Table> {
  const bound = Object.entries(table).map(([name, entry]) => [
    name,
    typeof entry === 'function' ? entry(client) : bindResource(client, entry),
  ]);
  return Object.fromEntries(bound);
}

/** `untyped body` is JSON text without a Content-Type of its own. Form data and files travel as they are. */
type Sends = 'none' | 'query' | 'body' | 'untyped body' | 'body, query' | 'untyped body, query';

type Ids<Route extends string> = Route extends `${string}{${string}}${infer Rest}`
  ? [id: string | number, ...Ids<Rest>]
  : [];

type Content<Sent extends Sends> = {
  none: [];
  query: [query?: QueryRecord];
  body: [body: object];
  'untyped body': [body: object];
  'body, query': [body: object, query?: QueryRecord];
  'untyped body, query': [body: object, query?: QueryRecord];
}[Sent];

type Arguments<Route extends string, Sent extends Sends> = [
  ...ids: Ids<Route>,
  ...content: Content<Sent>,
  signal?: AbortSignal,
];

type Settings = Pick<FetchRequestOptions, 'headers' | 'usePublicAreaToken' | 'cache'>;

/** The caller names the record that it expects: `AppApiClient.users.get<User>(id)`. */
export const json = <Route extends string, Sent extends Sends = 'none'>(
  route: Route,
  sends?: Sent,
  settings?: Settings,
) =>
  operation(route, sends, settings, readJson) as Row<
    <Value = unknown>(...values: Arguments<Route, Sent>) => Promise<Value>
  >;

/** Null when the platform answers without content. */
export const optionalJson = <Route extends string, Sent extends Sends = 'none'>(
  route: Route,
  sends?: Sent,
  settings?: Settings,
) =>
  operation(route, sends, settings, readOptionalJson) as Row<
    <Value = unknown>(...values: Arguments<Route, Sent>) => Promise<Value | null>
  >;

const reading =
  <Value>(read: (reply: Response) => Value | Promise<Value>) =>
  <Route extends string, Sent extends Sends = 'none'>(route: Route, sends?: Sent, settings?: Settings) =>
    operation(route, sends, settings, read);

export const nothing = reading<void>(() => undefined);
export const reply = reading((response) => response);
export const text = reading((response) => response.text());
export const bytes = reading((response) => response.blob());
/** The address of what was created. */
export const locationHeader = reading((response) => response.headers.get('Location') ?? '');
export const statusCode = reading((response) => ({ statusCode: response.status }));

/**
 * An operation whose arguments differ from what is sent: `prepare` gets the row's own operation and answers one
 * that calls it.
 */
export const via =
  <Send, Operation>(row: Row<Send>, prepare: (send: Send) => Operation): Row<Operation> =>
  (client) =>
    prepare(row(client));

const readJson = async (response: Response) => parseReply(await response.text());

export async function readOptionalJson(response: Response): Promise<unknown> {
  const isEmpty = response.status === 204 || response.headers.get('Content-Length') === '0';
  return isEmpty ? null : readJson(response);
}

function operation<Route extends string, Sent extends Sends, Value>(
  route: Route,
  sends: Sent | undefined,
  settings: Settings | undefined,
  read: (reply: Response) => Value | Promise<Value>,
): Row<(...values: Arguments<Route, Sent>) => Promise<Value>> {
  const [method, template = ''] = route.split(' ');
  const marks = template.split('{').length - 1;
  const hasBody = sends?.includes('body');
  const hasQuery = sends?.includes('query');
  return (client) =>
    async (...values) => {
      const rest: unknown[] = [...values];
      const path = fillPath(template, rest.splice(0, marks) as string[]);
      const body = hasBody ? rest.shift() : undefined;
      const query = hasQuery ? (rest.shift() as QueryRecord | undefined) : undefined;
      const signal = rest.shift() as AbortSignal | undefined;
      const isRaw = body instanceof FormData || body instanceof Blob;
      const headers = new Headers(settings?.headers);
      if (hasBody && !isRaw && !sends?.startsWith('untyped') && !headers.has('Content-Type')) {
        headers.set('Content-Type', 'application/json');
      }
      const response = await client.request(path, {
        ...settings,
        method,
        headers,
        signal,
        query: query && { ...query },
        body: isRaw ? body : JSON.stringify(body),
      });
      return read(response);
    };
}
