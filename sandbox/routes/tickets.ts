/*
 * Lists tickets per account, shows one with its files, and changes its status. Rows live in the
 * tenant and are edited in place, so a new status shows in later answers. Clients get rows without
 * their internal fields.
 */
import { readRecord, refuse, router, type SandboxContext } from '../state';
import { TICKET_STATUSES, type TicketRow } from '../tenant/tickets';

/** The tasks of connected ticket systems. */
export const tickets = router();

const PATH = '/api/merge-dev/:account/ticketing';

/**
 * Drops the account, the project and the files; the files have a route of their own.
 */
const record = ({ account, project, files, ...ticket }: TicketRow) => ticket;

function find(c: SandboxContext): TicketRow | undefined {
  const { account, ticket } = c.req.param() as Record<string, string>;
  // Both parts must fit, so a ticket asked for under another account is not found.
  return c.get('visit').tenant.tickets.find((row) => row.id === ticket && row.account === account);
}

tickets.get(PATH, (c) => {
  const project = c.req.query('collectionIds');
  const rows = c.get('visit').tenant.tickets.filter((row) => row.account === c.req.param('account'));
  // Without collectionIds all tickets of the account are listed; otherwise the value is compared
  // whole, as one project.
  const entries = rows.filter((row) => !project || row.project === project).map(record);
  return c.json({ entries, nextCursor: null });
});

// The content is fixed; name and type come from the query. The name is percent-encoded, as this
// header form requires: "März.pdf" becomes "M%C3%A4rz.pdf".
tickets.get(`${PATH}/attachments/:id/download`, (c) =>
  c.text('A file', 200, {
    'Content-Type': c.req.query('mimeType') || 'application/octet-stream',
    'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(c.req.query('fileName') ?? '')}`,
  }),
);

tickets.get(`${PATH}/:ticket`, (c, next) => {
  // "collections" also fits the :ticket pattern, so it is passed on instead of being looked up as
  // a ticket.
  if (c.req.param('ticket') === 'collections') return next();
  const row = find(c);
  return row ? c.json(record(row)) : refuse(c, 404, 'NotFoundException');
});

tickets.patch(`${PATH}/:ticket`, async (c) => {
  const row = find(c);
  // The status is expected inside model. An unreadable body or a missing model leaves it
  // undefined, which ends in a 400 if the ticket exists.
  const { status } = ((await readRecord(c))?.model ?? {}) as { status?: string };
  if (!row) return refuse(c, 404, 'NotFoundException');
  if (!status || !TICKET_STATUSES.includes(status)) return refuse(c, 400, 'BadRequestException');
  row.status = status;
  return c.json(record(row));
});

tickets.get(`${PATH}/:ticket/attachments`, (c) => {
  const row = find(c);
  return row ? c.json({ entries: row.files, nextCursor: null }) : refuse(c, 404, 'NotFoundException');
});

/** How a ticket may be changed, in the words of the system behind it. */
tickets.get(`${PATH}/:ticket/metadata`, (c) => {
  // The same list that the patch route checks against, so the choices offered are the ones
  // accepted.
  const status = { type: 'string', enum: TICKET_STATUSES };
  return c.json({ requestSchema: { properties: { model: { properties: { status } } } } });
});
