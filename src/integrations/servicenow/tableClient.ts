/*
 * Sends requests to the table interface of an instance and gives back the parsed answers. The
 * tables hang under `now.table`, and each of their methods ends in `request`, which builds the
 * address, calls the given `fetch` and throws on a failed status. List queries are written with
 * EncodedQueryBuilder and paging comes from `pageOf`. Inbox records are also checked one by one
 * before they are returned.
 */
import { segment } from '@/api/path';
import { EncodedQueryBuilder, type FilterChoice } from './encodedQuery';
import { type InboxEntry, readInboxEntries } from './inboxEntry';

/** A field as the instance stores it, and as it shows it. */
export interface TableField {
  value?: string;
  display_value?: string;
}

/** A row of a table that was asked for with both forms of its fields. */
export type TableRecord = Record<string, TableField | undefined>;

export type TicketTable = 'incident' | 'incident_task';

export interface Sorting {
  column: string;
  order: 'asc' | 'desc';
}

export interface TicketListQuery {
  keyword?: string;
  selectedFilters?: FilterChoice[];
  sortingOption?: Sorting;
  /**
   * Counts from 0, since it is multiplied by the limit to get the offset.
   */
  page: number;
  limit: number;
}

interface InboxQuery {
  targetTables: string[];
  statuses: string[];
  page: number;
  limit: number;
}

/** What can be chosen in a field of a table. */
export interface SysChoice {
  name: string;
  element: string;
  value: string;
  label: string;
}

interface TableRequest {
  method: 'GET' | 'PATCH' | 'DELETE';
  path: string;
  /**
   * Gets the live parameters of the address and changes them in place.
   */
  paramsBuilder?: (params: URLSearchParams) => void;
  data?: object;
}

interface TableAnswer<Data> {
  data?: Data;
  headers: Headers;
}

const INBOX = 'ui_notification_inbox';

/**
 * Without an id this is the path of the whole table, with one that of a single row.
 */
const tablePath = (table: string, id?: string): string =>
  `/api/now/table/${table}${id === undefined ? '' : `/${segment(id)}`}`;

/** Asks the tables of an instance. Who asks, is the matter of the `fetch` that it is given. */
export class ServiceNowTableClient {
  /**
   * The methods are arrow functions or bound to the client, so callers can take them off and call
   * them alone. They read `fetch` and `instanceUrl` when called, not while this field is being set
   * up.
   */
  readonly now = Object.freeze({
    table: {
      incident: { index: (query: TicketListQuery) => this.#listTickets('incident', query) },
      incident_task: { index: (query: TicketListQuery) => this.#listTickets('incident_task', query) },
      sys_user: {
        get: ({ id, fields }: { id: string; fields?: string[] }) =>
          this.request<{ result?: { name?: string } }>({
            method: 'GET',
            path: tablePath('sys_user', id),
            paramsBuilder: (params) =>
              setAll(params, { sysparm_display_value: 'false', sysparm_fields: fields }),
          }),
      },
      sys_choice: { index: this.#listChoices.bind(this) },
      ui_notification_inbox: {
        index: this.#listInbox.bind(this),
        patch: (id: string, data: { status: 'read' }) =>
          this.request({ method: 'PATCH', path: tablePath(INBOX, id), data }),
        delete: (id: string) => this.request({ method: 'DELETE', path: tablePath(INBOX, id) }),
      },
    },
  });

  /**
   * The instance address has to be absolute, as `request` uses it as the base of a URL. `fetch` is
   * called as a method of the client, so it must not rely on its own `this`.
   */
  constructor(
    readonly instanceUrl: string,
    readonly fetch: typeof window.fetch,
  ) {}

  async request<Data>({ method, path, paramsBuilder, data }: TableRequest): Promise<TableAnswer<Data>> {
    // The paths begin with a slash, so a path within the instance address is dropped and just its
    // origin counts.
    const address = new URL(path, `${this.instanceUrl}/`);
    paramsBuilder?.(address.searchParams);
    const answer = await this.fetch(address, {
      method,
      headers: { 'Content-Type': 'application/json', Accept: 'application/json' },
      ...(method !== 'GET' && data && { body: JSON.stringify(data) }),
    });
    // `fetch` does not reject on a status such as 503, so it is turned into an error here for the
    // queries to notice.
    if (!answer.ok) throw new Error(`Error: ${answer.status} ${answer.statusText}`);
    const isJson = answer.headers.get('Content-Type')?.includes('application/json');
    // An answer without JSON, such as the empty one that a deletion may get, leaves `data`
    // undefined and is no error here. Callers that need a list must check for it.
    return { data: isJson ? ((await answer.json()) as Data) : undefined, headers: answer.headers };
  }

  #listTickets(table: TicketTable, query: TicketListQuery) {
    return this.request<{ result: TableRecord[] }>({
      method: 'GET',
      path: tablePath(table),
      // A ticket query without any condition is an empty string, which becomes `undefined` so that
      // the parameter is left out.
      paramsBuilder: (params) =>
        setAll(params, { ...pageOf(query), sysparm_query: writeTicketQuery(query) || undefined }),
    });
  }

  /** All in one request: a field has few. */
  #listChoices({ elements, name, fields }: { elements: string[]; name: string; fields: string[] }) {
    const query = new EncodedQueryBuilder().addBinary('name', '=', name).and();
    return this.request<{ result: SysChoice[] }>({
      method: 'GET',
      path: tablePath('sys_choice'),
      // This adds to the builder made above, which works because `request` calls it once. For the
      // table `incident` with `state` and `priority` the query reads
      // `name=incident^elementINstate,priority`.
      paramsBuilder: (params) =>
        setAll(params, {
          sysparm_fields: fields,
          sysparm_display_value: 'false',
          sysparm_limit: '1000',
          sysparm_query: query.addBinary('element', 'IN', elements.join(',')).build(),
        }),
    });
  }

  /** `isLast` counts what came, also entries that cannot be read. */
  async #listInbox(query: InboxQuery): Promise<{ result: InboxEntry[]; isLast: boolean }> {
    const { targetTables, statuses } = query;
    const written = new EncodedQueryBuilder();
    if (targetTables.length > 0) written.addBinary('target_table', 'IN', targetTables.join(','));
    // The `and` may come first when there are no target tables; the builder writes no joiner at
    // the start, so it needs no check.
    if (statuses.length > 0) written.and().addBinary('status', 'IN', statuses.join(','));
    written.and().addUnary('sys_created_on', 'ORDERBYDESC');
    const { data } = await this.request<{ result?: unknown }>({
      method: 'GET',
      path: tablePath(INBOX),
      paramsBuilder: (params) => setAll(params, { ...pageOf(query), sysparm_query: written.build() }),
    });
    const result = data?.result;
    // Also reached when the answer was no JSON and `data` is undefined. Without the error, such an
    // answer could pass for an empty inbox and end the list.
    if (!Array.isArray(result)) throw new TypeError('The inbox holds no list of notifications.');
    return { result: readInboxEntries(result), isLast: result.length === 0 };
  }
}

/** The search narrows the list, and each column of the filters narrows it further. */
export function writeTicketQuery({
  keyword,
  selectedFilters,
  sortingOption,
}: Partial<TicketListQuery>): string {
  const query = new EncodedQueryBuilder();
  if (keyword) {
    // No joiner is asked for between these conditions, and the builder then writes `^OR`: a match
    // in one of the three fields is enough.
    for (const field of ['short_description', 'description', 'number']) {
      query.addBinary(field, 'CONTAINS', keyword);
    }
  }
  query.and().applyFilters(selectedFilters ?? []);
  if (sortingOption) {
    const { column, order } = sortingOption;
    // The order is written like a condition without a value, for example `ORDERBYnumber`, and
    // comes after the filters.
    query.and().addUnary(column, order === 'asc' ? 'ORDERBY' : 'ORDERBYDESC');
  }
  return query.build();
}

/**
 * Asking for `all` brings both the stored and the shown form of each field, which the schema of
 * the inbox entries requires.
 */
const pageOf = ({ page, limit }: { page: number; limit: number }) => ({
  sysparm_display_value: 'all',
  sysparm_limit: String(limit),
  sysparm_offset: String(limit * page),
});

function setAll(params: URLSearchParams, values: Record<string, string | string[] | undefined>): void {
  for (const [name, value] of Object.entries(values)) {
    // `String` joins a list with commas, so `['name', 'label']` is sent as `name,label`. Without
    // the check, a missing value would be sent as the word "undefined".
    if (value !== undefined) params.set(name, String(value));
  }
}
