import { i18n } from '@/core/i18n';
import type { PillProps } from '@/design/system';

/** What a task can be, in the order of the lists, with the colour of its mark. */
const COLOURS = {
  OPEN: 'blue',
  IN_PROGRESS: 'yellow',
  ON_HOLD: 'grey',
  CLOSED: 'green',
} satisfies Record<string, PillProps['variant']>;

export type TicketStatus = keyof typeof COLOURS;
export const TICKET_STATUSES = Object.keys(COLOURS) as TicketStatus[];

// Outside systems may have words of their own. They are shown as they are, right before what is done.

export const colourOf = (status: string): PillProps['variant'] => COLOURS[status as TicketStatus] ?? 'blue';

export const textOf = (status: string): string => i18n.get(`merge-dev.tasks.status.${status}`, null, status);

export function rankOf(status: string): number {
  const rank = TICKET_STATUSES.indexOf(status as TicketStatus);
  return rank < 0 ? TICKET_STATUSES.indexOf('CLOSED') - 0.5 : rank;
}
