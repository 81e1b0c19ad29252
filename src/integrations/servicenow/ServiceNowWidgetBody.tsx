/*
 * Shows the tickets of one kind, with the header above them. ServiceNowWidgetBody holds the chosen
 * kind; TicketsView holds search, filters and sorting, builds the query from them and picks what
 * stands below the header: skeleton, failure, list or a reason for its emptiness. The header stays
 * in all of these, so the user can change what led there.
 */
import { useInfiniteQuery, useQueryClient } from '@tanstack/react-query';
import { useRef, useState } from 'react';
import { flushSync } from 'react-dom';
import { retryFailed } from '@/api/query/retryFailed';
import { useTexts } from '@/core/adapters';
import { defaultOnError } from '@/core/ui/forms';
import { useTableFiltering, useTableSorting } from './filters/useTicketFilters';
import { ListHeader } from './ListHeader';
import { ServiceNowEmptyState, ServiceNowFailure, useServiceNowLink } from './parts';
import { joinPages, SERVICE_NOW_KEY, ticketListQuery } from './queries';
import { ServiceNowContentSkeleton } from './skeletons';
import { TicketList } from './TicketList';
import type { TicketTable } from './tableClient';
import { TICKET_TYPES, type TicketType } from './ticketTypes';

/**
 * The two forms of the control: a combobox inside the select, and a separate trigger.
 */
const TYPE_CONTROLS = '.service-now__type-select [role="combobox"], .service-now__type-trigger';

export function ServiceNowWidgetBody({ widgetTitle }: { widgetTitle: string }) {
  const [type, setType] = useState(TICKET_TYPES[0]);
  // Sits on the element around the keyed view, so it stays valid when a new kind replaces that
  // view.
  const view = useRef<HTMLDivElement>(null);
  const choose = (chosen: TicketType) => {
    // Draws the new kind before the next line runs. With an ordinary update the search below would
    // still find the old controls, which are about to be removed, and the focus would be lost with
    // them.
    flushSync(() => setType(chosen));
    // The control with which it was chosen has been drawn anew. Of its two forms only the visible one takes the focus.
    for (const control of view.current?.querySelectorAll<HTMLElement>(TYPE_CONTROLS) ?? []) control.focus();
  };
  return (
    <div ref={view} className="service-now__view">
      {/* Search, filters and sorting begin anew with each kind. */}
      <TicketsView key={type.id} type={type} onTypeChange={choose} widgetTitle={widgetTitle} />
    </div>
  );
}

interface TicketsViewProps {
  type: TicketType;
  onTypeChange: (type: TicketType) => void;
  widgetTitle: string;
}

function TicketsView({ type, onTypeChange, widgetTitle }: TicketsViewProps) {
  const queries = useQueryClient();
  const [searchQuery, setSearchQuery] = useState('');
  const filtering = useTableFiltering(type.table);
  const sorting = useTableSorting();
  const { selectedFilters } = filtering;
  const { column, order } = sorting.currentSelected;
  const list = useInfiniteQuery(
    ticketListQuery(type.table, {
      searchQuery,
      selectedFilters,
      sortingOption: { column, order },
    }),
  );
  // There are no pages before the first answer. The length is looked at only after list.data has
  // been checked, so a failed first read is not taken for an empty list.
  const tickets = joinPages(list.data?.pages);
  // Reading the list anew puts the skeleton in its place, even when older tickets are there.
  // Loading a further page sets both flags, so this is false and the list stays while it grows.
  const isBeingRead = list.isFetching && !list.isFetchingNextPage;
  // The choices of the filters may be missing, too.
  const retry = () => retryFailed(queries, SERVICE_NOW_KEY);
  const refresh = async () => {
    // Started but not yet awaited, so that the list and the retry run side by side. Only the
    // outcome of the list is reported.
    const answer = list.refetch();
    void retry();
    // refetch resolves even when it fails, so the error has to be read from its result. With older
    // tickets still on show, nothing else would tell of it; a failure without any data has its own
    // view and is not a refetch error.
    const { isRefetchError, error } = await answer;
    if (isRefetchError) defaultOnError(error);
  };
  return (
    <div className="service-now__body">
      <ListHeader
        {...{ type, onTypeChange, widgetTitle, filtering, sorting }}
        onRefresh={() => void refresh()}
        onSearchChange={setSearchQuery}
      />
      {isBeingRead ? (
        <ServiceNowContentSkeleton />
      ) : !list.data ? (
        <ServiceNowFailure retry={retry} />
      ) : tickets.length > 0 ? (
        <TicketList table={type.table} tickets={tickets} list={list} />
      ) : (
        <NothingFound
          table={type.table}
          isSearch={searchQuery !== ''}
          onReset={selectedFilters.length > 0 ? filtering.resetFilter : undefined}
        />
      )}
    </div>
  );
}

/**
 * The causes are tried in order: filters, then search, then a table that is simply empty.
 */
interface NothingFoundProps {
  table: TicketTable;
  isSearch: boolean;
  /** Present while filters narrow the list. */
  onReset?: () => void;
}

/** Says why the list is empty, and what can be done about it. */
function NothingFound({ table, isSearch, onReset }: NothingFoundProps) {
  const texts = useTexts();
  const link = useServiceNowLink();
  // Goes first, so with both a search and filters the user is offered to reset the filters. The
  // search text stays as it is.
  if (onReset) {
    const text = texts.get('widgets.service-now.empty-state.no-filter-results.button');
    const button = { text, onClick: onReset };
    return <ServiceNowEmptyState iconType="no-results" name="no-filter-results" button={button} />;
  }
  if (isSearch) return <ServiceNowEmptyState iconType="no-results" name="no-search-results" />;
  // As in the menu of the header, adding is not offered for incident tasks.
  if (table === 'incident_task') return <ServiceNowEmptyState iconType="no-tickets" name="no-tickets" />;
  const button = {
    text: texts.get('widgets.service-now.empty-state.no-incidents.button'),
    // Leads to the same address as the add item in the header's menu.
    onClick: () => void window.open(link({ type: 'list', tableName: table }), '_blank', 'noopener'),
  };
  return <ServiceNowEmptyState iconType="no-incidents" name="no-incidents" button={button} />;
}
