import type { TicketTable } from './tableClient';

export interface TicketType {
  id: string;
  text: string;
  table: TicketTable;
}

/** The kinds of records that the widget lists; it begins with the first. */
export const TICKET_TYPES: [TicketType, ...TicketType[]] = [
  { id: 'open_incidents', text: 'widgets.service-now.open-incidents', table: 'incident' },
  { id: 'assigned_tickets', text: 'widgets.service-now.assigned-tickets', table: 'incident_task' },
];
