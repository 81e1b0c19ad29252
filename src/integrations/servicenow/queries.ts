import { infiniteQueryOptions, queryOptions, useMutation, useQueryClient } from '@tanstack/react-query';
import { i18n } from '@/core/i18n';
import { defaultOnError } from '@/core/ui/forms';
import { withoutRepeatsOf } from '@/core/util/lists';
import { serviceNowClient } from './connection';
import type { InboxEntry } from './inboxEntry';
import type { TicketListQuery, TicketTable } from './tableClient';

const BASE = 'service-now';
export const SERVICE_NOW_KEY = [BASE];
const INBOX_KEY = [BASE, 'ui-notification-inbox'];
const TICKETS_AT_ONCE = 100;
const HALF_A_MINUTE = 30_000;

type TicketListInputs = Pick<TicketListQuery, 'selectedFilters' | 'sortingOption'> & { searchQuery: string };

const LIST_KEYS: Record<TicketTable, string> = { incident: 'incident', incident_task: 'incident-task' };

/** A list ends with the first page that brings nothing. */
export const ticketListQuery = (table: TicketTable, inputs: TicketListInputs) =>
  infiniteQueryOptions({
    queryKey: [BASE, LIST_KEYS[table], { ...inputs, limit: TICKETS_AT_ONCE }],
    queryFn: async ({ pageParam: page }) => {
      const { searchQuery: keyword, ...narrowing } = inputs;
      const { data } = await serviceNowClient().now.table[table].index({
        ...narrowing,
        keyword,
        page,
        limit: TICKETS_AT_ONCE,
      });
      return listOf(data);
    },
    initialPageParam: 0,
    getNextPageParam: (last, _pages, page) => (last.length > 0 ? page + 1 : undefined),
  });

/** Who opened a ticket. The name may be missing. */
export const openerQuery = (id: string) =>
  queryOptions({
    queryKey: [BASE, 'user', { id }],
    queryFn: async () =>
      (await serviceNowClient().now.table.sys_user.get({ id, fields: ['name'] })).data?.result ?? {},
    enabled: id !== '',
  });

const CHOICE_FIELDS = ['name', 'element', 'value', 'label'];

export const sysChoicesQuery = (table: string, elements: string[]) =>
  queryOptions({
    queryKey: [BASE, 'sys-choice', { elements, table, queryFields: CHOICE_FIELDS }],
    queryFn: async () => {
      const { data } = await serviceNowClient().now.table.sys_choice.index({
        elements,
        name: table,
        fields: CHOICE_FIELDS,
      });
      return listOf(data);
    },
  });

/** What the instance has to tell about incidents, asked for again and again while it shows. */
export const inboxQuery = (statuses: string[], limit: number) => {
  const inputs = { limit, targetTables: ['incident'], statuses };
  return infiniteQueryOptions({
    queryKey: [...INBOX_KEY, inputs],
    queryFn: ({ pageParam: page }) =>
      serviceNowClient().now.table.ui_notification_inbox.index({ ...inputs, page }),
    initialPageParam: 0,
    getNextPageParam: ({ isLast }, _pages, page) => (isLast ? undefined : page + 1),
    refetchInterval: HALF_A_MINUTE,
  });
};

/** The record opens in any case: a failure is not worth a word. */
export function useMarkInboxRead() {
  return useInboxChange('mark-as-read', ({ sys_id }) =>
    serviceNowClient().now.table.ui_notification_inbox.patch(sys_id.value, { status: 'read' }),
  );
}

export function useDeleteInboxEntry() {
  return useInboxChange(
    'delete',
    ({ sys_id }) => serviceNowClient().now.table.ui_notification_inbox.delete(sys_id.value),
    () => defaultOnError(i18n.get('widgets.service-now.notifications.delete-error')),
  );
}

/** The change shows once the inbox has been read again. */
function useInboxChange(
  name: string,
  mutationFn: (entry: InboxEntry) => Promise<unknown>,
  onError?: () => void,
) {
  const client = useQueryClient();
  return useMutation({
    mutationKey: [BASE, 'notifications', name],
    mutationFn,
    onSuccess: () => client.refetchQueries({ queryKey: INBOX_KEY }),
    onError,
  });
}

/** The instance counts what it skips: a record that others have moved on comes with the next page again. */
export const joinPages = <Entry extends { sys_id?: { value?: string } }>(pages: Entry[][] = []): Entry[] =>
  withoutRepeatsOf(pages.flat(), (entry) => entry.sys_id?.value);

/** An instance that sleeps, or asks for a sign-in, answers with a page. */
function listOf<Entry>(data?: { result?: Entry[] }): Entry[] {
  if (!Array.isArray(data?.result)) throw new TypeError('The instance has sent no list.');
  return data.result;
}
