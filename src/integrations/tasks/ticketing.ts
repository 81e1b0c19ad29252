/*
 * Describes how the tickets of a linked account are read and how their status is changed. Each
 * query builds its key with `ticketingKey`, and the cache work relies on that: all ticket lists of
 * an account share one prefix, whatever their collection. Lists run through `fetchList`, which
 * gathers the pages, while details and metadata are single requests. A status change stops the
 * running details request, writes the answered status into the cached copies, and then marks them
 * stale.
 */
import { type QueryClient, queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import { type CursorPage, fetchAllPages } from '@/api/query/fetchAllPages';
import { AppApiClient } from '@/api/typed/client';
import type { QueryRecord } from '@/api/typed/fetch-client';
import { mergeDevQueryKeys } from '../hr/keys';
import type { TicketStatus } from './statuses';

export interface Ticket {
  id: string;
  status: TicketStatus;
  name?: string | null;
  /** HTML. */
  description?: string | null;
  /** Who has reported it. */
  creator?: { name?: string | null } | null;
  dueDate?: string | null;
}

export interface TicketAttachment {
  id: string;
  fileName?: string | null;
  contentType?: string | null;
}

/** What holds tickets, such as a project. */
export interface TicketCollection {
  id: string;
  name: string;
}

/**
 * The size of one request, not a bound on the list: further pages follow as long as a cursor is
 * named.
 */
const PAGE_LENGTH = 100;

/**
 * The client matches keys by prefix, so the order of the parts matters. A key ending in 'tickets',
 * 'list' finds the lists of all collections, because the collection comes after it.
 */
export const ticketingKey = (accountId: string, ...rest: unknown[]) => [
  ...mergeDevQueryKeys.resource(accountId, 'ticketing'),
  ...rest,
];

const calls = () => AppApiClient.mergeDev.ticketing;

/** The projects of an account, for example. Nothing is asked before an account is chosen. */
export const ticketingCollectionsQuery = (accountId: string | null, collectionType: 'PROJECT') =>
  queryOptions({
    queryKey: ticketingKey(accountId ?? '', 'collections', 'list', collectionType),
    // The fallback for a missing account only satisfies the types; `enabled` keeps the query from
    // starting by itself until there is one.
    queryFn: ({ signal }) =>
      fetchList<TicketCollection>((query) => calls().collections.list(accountId ?? '', query, signal), {
        collectionType,
      }),
    enabled: accountId !== null,
  });

export const recentTicketsQuery = (accountId: string, collectionId: string) =>
  queryOptions({
    queryKey: ticketingKey(accountId, 'tickets', 'list', { collectionId }),
    queryFn: ({ signal }) =>
      fetchList<Ticket>((query) => calls().list(accountId, query, signal), { collectionIds: collectionId }),
  });

/**
 * The closing 'get' keeps this key from being a prefix of those for attachments and metadata, so
 * invalidating the details leaves these alone.
 */
export const ticketDetailsQuery = (accountId: string, ticketId: string) =>
  queryOptions({
    queryKey: ticketingKey(accountId, 'tickets', ticketId, 'get'),
    queryFn: ({ signal }) => calls().get<Ticket>(accountId, ticketId, signal),
  });

export const ticketAttachmentsQuery = (accountId: string, ticketId: string) =>
  queryOptions({
    queryKey: ticketingKey(accountId, 'tickets', ticketId, 'attachments', 'list'),
    queryFn: ({ signal }) =>
      fetchList<TicketAttachment>((query) => calls().attachments(accountId, ticketId, query, signal)),
  });

/** Among others the statuses that a ticket may take. */
export const ticketMetadataQuery = (accountId: string, ticketId: string) =>
  queryOptions({
    queryKey: ticketingKey(accountId, 'tickets', ticketId, 'metadata', 'get'),
    queryFn: ({ signal }) => calls().metadata(accountId, ticketId, signal),
  });

interface StatusChange {
  ticketId: string;
  newStatus: TicketStatus;
}

/** Gives a ticket another status, and keeps every list that shows the ticket in step. */
export function useSetTicketStatus(accountId: string) {
  const client = useQueryClient();
  return useMutation({
    mutationKey: ticketingKey(accountId, 'tickets', 'update-status'),
    mutationFn: ({ ticketId, newStatus }: StatusChange) =>
      calls().update<Ticket>(accountId, ticketId, { model: { status: newStatus } }),
    // An answer that is still on its way would bring the former status back.
    onMutate: ({ ticketId }) =>
      client.cancelQueries({ queryKey: ticketDetailsQuery(accountId, ticketId).queryKey }),
    // Id and status are taken from the answer, not from what was asked for. Without a ticket in
    // the answer the lists stay as they are, and only the details are fetched anew.
    onSuccess: (ticket) => {
      if (ticket) showStatus(client, accountId, ticket);
    },
    // That answer is still needed, also after a refusal.
    onSettled: (_ticket, _error, { ticketId }) =>
      void client.invalidateQueries({ queryKey: ticketDetailsQuery(accountId, ticketId).queryKey }),
  });
}

/** The ticket as a list shows it, until more is known. */
export const findListedTicket = (client: QueryClient, accountId: string, ticketId: string) =>
  listedTickets(client, accountId)
    .flatMap(([, tickets]) => tickets ?? [])
    .find(({ id }) => id === ticketId);

/**
 * Pairs of key and data. The data is undefined for a list that has not loaded yet, which callers
 * have to allow for.
 */
const listedTickets = (client: QueryClient, accountId: string) =>
  client.getQueriesData<Ticket[]>({ queryKey: ticketingKey(accountId, 'tickets', 'list') });

function showStatus(client: QueryClient, accountId: string, { id, status }: Ticket): void {
  const detailsKey = ticketDetailsQuery(accountId, id).queryKey;
  // Details that were never loaded stay absent: the updater then returns undefined, and the client
  // writes nothing.
  client.setQueryData<Ticket | null>(detailsKey, (details) => details && { ...details, status });
  for (const [queryKey, tickets] of listedTickets(client, accountId)) {
    if (!tickets?.some((ticket) => ticket.id === id)) continue;
    // Copies the list and the ticket, since cached data must not be changed in place. Only the
    // status is replaced, so the other fields remain as the list had them.
    const changed = tickets.map((ticket) => (ticket.id === id ? { ...ticket, status } : ticket));
    client.setQueryData(queryKey, changed);
    // Has to follow `setQueryData`, which marks the query as fresh again.
    void client.invalidateQueries({ queryKey, exact: true });
  }
}

/**
 * Cursor and limit come after the filter and so win over fields of the same name. With
 * `collectionIds` "p" the first page is asked without a cursor, the next with the one just
 * received.
 */
const fetchList = <Entry>(
  fetchPage: (query: QueryRecord) => Promise<CursorPage<Entry> | null>,
  filter?: QueryRecord,
) => fetchAllPages<Entry>((cursor) => fetchPage({ ...filter, cursor, limit: PAGE_LENGTH }));
