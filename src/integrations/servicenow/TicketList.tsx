/*
 * Renders ticket records as a list in which each row links to its record on the instance. The
 * table picks one of two row layouts; both draw on the same record link and coloured priority and
 * state labels. Task rows also look up the person who opened the ticket, so part of such a row may
 * arrive later than the rest. While the query has further pages, a last item holds the element
 * that continues the list.
 */
import { useQuery } from '@tanstack/react-query';
import { useTexts } from '@/core/adapters';
import { EndOfList, type GrowingQuery } from '@/design/shared/EndOfList';
import { designTokens } from '@/design/system';
import { RecordTypeIcon } from './illustrations';
import { RecordDateTime, useServiceNowLink } from './parts';
import { openerQuery } from './queries';
import { ServiceNowInfoSkeleton, ServiceNowListItemSkeleton } from './skeletons';
import type { TableField, TableRecord, TicketTable } from './tableClient';

interface TicketListProps {
  table: TicketTable;
  tickets: TableRecord[];
  /**
   * Only hasNextPage is read here; the query as a whole goes on to EndOfList.
   */
  list: GrowingQuery;
}

export function TicketList({ table, tickets, list }: TicketListProps) {
  // Both candidates are module-level components, so the type stays the same between renders and
  // rows keep their state. Any table other than incident gets TicketRow, which names incident_task
  // in its link.
  const Row = table === 'incident' ? IncidentRow : TicketRow;
  return (
    <ul className="service-now__list">
      {tickets.map((ticket) => (
        <Row key={ticket.sys_id?.value ?? ticket.number?.value} ticket={ticket} />
      ))}
      {list.hasNextPage && (
        <li>
          <EndOfList query={list} loader={<ServiceNowListItemSkeleton />} />
        </li>
      )}
    </ul>
  );
}

/**
 * Fields may be absent, hence the optional chaining throughout. What people read comes from
 * display_value; ids and dates come from value.
 */
interface RowProps {
  ticket: TableRecord;
}

/**
 * The short description is the link text here. If it is empty, RecordLink falls back to the ticket
 * number, so the row still has something to click.
 */
function IncidentRow({ ticket }: RowProps) {
  const texts = useTexts();
  return (
    <li className="service-now__row">
      <RecordTypeIcon type="incident" />
      <div>
        <RecordLink table="incident" ticket={ticket} text={ticket.short_description?.display_value} />
        <p className="service-now__facts">
          <span>{ticket.number?.display_value}</span>
          <span>·</span>
          <Labels ticket={ticket} />
        </p>
        <p className="service-now__quiet">
          {texts.get('widgets.service-now.incidents.date')}{' '}
          <RecordDateTime date={ticket.sys_updated_on?.value} />
        </p>
      </div>
    </li>
  );
}

function TicketRow({ ticket }: RowProps) {
  return (
    <li className="service-now__row">
      <RecordTypeIcon type="ticket" />
      <div>
        <RecordLink table="incident_task" ticket={ticket} text={ticket.number?.display_value} />
        <p className="service-now__facts">
          <Labels ticket={ticket} />
        </p>
        <p className="service-now__one-line" dir="auto">
          {ticket.short_description?.display_value}
        </p>
        <TicketOpenerLine ticket={ticket} />
      </div>
    </li>
  );
}

/** It covers the whole row, apart from links of their own. */
function RecordLink({ table, ticket, text }: RowProps & { table: TicketTable; text?: string }) {
  const link = useServiceNowLink();
  // A record without a sys_id passes an empty id to the link builder.
  const href = link({ type: 'single', tableName: table, id: ticket.sys_id?.value ?? '' });
  return (
    <a className="service-now__record" dir="auto" href={href} target="_blank" rel="noreferrer" title={text}>
      {text || ticket.number?.display_value}
    </a>
  );
}

/**
 * Shows the creation date, and the opener once the lookup has brought one. The opener's name
 * becomes a link only if it is not empty, as an anchor without href cannot be followed.
 */
function TicketOpenerLine({ ticket }: RowProps) {
  const texts = useTexts();
  const link = useServiceNowLink();
  const id = ticket.opened_by?.value ?? '';
  const { data: opener, isLoading, isError } = useQuery(openerQuery(id));
  // The skeleton stands for the whole line, date included, until the lookup ends.
  if (isLoading) return <ServiceNowInfoSkeleton />;
  if (isError) return null;
  return (
    <p className="service-now__quiet">
      {texts.get('widgets.service-now.tickets.date')} <RecordDateTime date={ticket.sys_created_on?.value} />
      {opener && (
        <>
          {' '}
          {texts.get('widgets.service-now.tickets.by')}{' '}
          <a
            className="service-now__opener"
            href={opener.name ? link({ type: 'single', tableName: 'sys_user', id }) : undefined}
            target="_blank"
            rel="noreferrer"
          >
            {opener.name}
          </a>
        </>
      )}
    </p>
  );
}

/**
 * Must stay above the two colour tables, which read it while the module loads.
 */
const { color } = designTokens;

/** By their exact texts. */
const STATE_COLORS = new Map([
  ['New', color.neutralTextStrong],
  ['On Hold', color.infoTextVivid],
  ['Resolved', color.successTextVivid],
  ['Closed', color.successTextVivid],
  ['Canceled', color.criticalTextVivid],
]);

/** The first word that the text holds decides: instances put numbers in front. */
const PRIORITY_COLORS: Array<[word: string, color: string]> = [
  ['Critical', color.criticalTextVivid],
  ['High', color.infoTextVivid],
  ['Moderate', color.neutralTextStrong],
  ['Low', color.successTextVivid],
];

/**
 * Case matters, and the first match in table order wins: "1 - Critical" contains "Critical" and
 * gets criticalTextVivid. Without a match the result is undefined and Label picks the colour.
 */
const priorityColor = (text: string) => PRIORITY_COLORS.find(([word]) => text.includes(word))?.[1];

const Labels = ({ ticket: { priority, state } }: RowProps) => (
  <>
    <Label field={priority} findColor={priorityColor} />
    <span>·</span>
    <Label field={state} findColor={(text) => STATE_COLORS.get(text)} />
  </>
);

/**
 * Renders nothing for a missing or empty text. A text that findColor does not know, such as a
 * state "In Progress", gets primaryTextVivid. The bdi element keeps the text's direction from
 * affecting the dots and labels around it.
 */
function Label({
  field,
  findColor,
}: {
  field?: TableField;
  findColor: (text: string) => string | undefined;
}) {
  const text = field?.display_value;
  return text && <bdi style={{ color: findColor(text) ?? color.primaryTextVivid }}>{text}</bdi>;
}
