/*
 * Plays a ticket system whose tables are read, changed and deleted as JSON under /api/now and
 * shown as small pages under /api/desk. The tables live in the tenant's desk, and each cell has a
 * raw value and a display value. The middleware asks for the current token on the table routes,
 * but not on the pages. A list runs through select for the query, then is cut to the page, and
 * then goes through shown, which picks the fields and their form.
 */
import { html } from 'hono/html';
import { readRecord, router, type SandboxContext } from '../state';
import type { DeskRecord, ServiceDesk } from '../tenant/service-desk';

/** An outside ticket system: its tables for programs, and its pages for people. */
export const serviceDesk = router();

/**
 * The token follows from the number alone, so raising the number from 1 to 2 makes desk-token-1
 * invalid at once.
 */
export const deskToken = ({ tokenNumber }: ServiceDesk): string => `desk-token-${tokenNumber}`;

const refuseDesk = (c: SandboxContext, status: 400 | 401 | 404, message: string) =>
  c.json({ error: { message, detail: '' }, status: 'failure' }, status);

serviceDesk.use('/api/now/*', async (c, next) => {
  const { desk } = c.get('visit').tenant;
  if (c.req.header('Authorization') !== `Bearer ${deskToken(desk)}`) {
    return refuseDesk(c, 401, 'User is not authenticated');
  }
  return next();
});

/** Ends the tokens that people have; the platform has a new one for them. */
serviceDesk.post('/sandbox/service-desk/new-token', (c) => {
  c.get('visit').tenant.desk.tokenNumber++;
  return c.body(null, 204);
});

serviceDesk.get('/api/now/table/:table', (c) => {
  const rows = c.get('visit').tenant.desk.tables[c.req.param('table')];
  if (!rows) return refuseDesk(c, 400, 'Invalid table');
  const offset = Number(c.req.query('sysparm_offset') ?? 0);
  const limit = Number(c.req.query('sysparm_limit') ?? 10_000);
  const found = select(rows, c.req.query('sysparm_query') ?? '');
  // Offset and limit count the rows that the query found: offset 20 with limit 10 gives found rows
  // 20 to 29.
  return c.json({ result: found.slice(offset, offset + limit).map((row) => shown(c, row)) });
});

serviceDesk.get('/api/now/table/:table/:id', (c) => {
  const row = find(c);
  return row ? c.json({ result: shown(c, row) }) : refuseDesk(c, 404, 'No Record found');
});

serviceDesk.patch('/api/now/table/:table/:id', async (c) => {
  const row = find(c);
  if (!row) return refuseDesk(c, 404, 'No Record found');
  for (const [name, value] of Object.entries((await readRecord(c)) ?? {})) {
    // Values are stored as text, so 3 becomes "3", and the display value is replaced along with
    // the raw one. Names that the row did not have are added.
    row[name] = { value: String(value), display_value: String(value) };
  }
  return c.json({ result: shown(c, row) });
});

serviceDesk.delete('/api/now/table/:table/:id', (c) => {
  const row = find(c);
  if (!row) return refuseDesk(c, 404, 'No Record found');
  const rows = c.get('visit').tenant.desk.tables[c.req.param('table')];
  // The row is the very object from this array, so indexOf finds its place.
  rows?.splice(rows.indexOf(row), 1);
  return c.body(null, 204);
});

/** What links lead to, such as "incident.do?sys_id=…" and "incident_list.do". */
serviceDesk.get('/api/desk/:page', (c) => {
  // Both "incident.do" and "incident_list.do" lead to the table "incident".
  const table = c.req.param('page').replace(/(_list)?\.do$/, '');
  const row = c
    .get('visit')
    .tenant.desk.tables[table]?.find(({ sys_id }) => sys_id?.value === c.req.query('sys_id'));
  // The html tag escapes what is inserted. Without a matching row, the heading falls back to the
  // table name.
  return c.html(html`<!doctype html>
    <meta charset="utf-8" />
    <title>Service desk</title>
    <style>body { margin: 40px; font: 17px system-ui, sans-serif; }</style>
    <h1>${row?.number?.display_value ?? row?.name?.display_value ?? table}</h1>
    <p>${row?.short_description?.display_value ?? ''}</p>`);
});

function find(c: SandboxContext): DeskRecord | undefined {
  const { table = '', id } = c.req.param() as { table?: string; id?: string };
  return c.get('visit').tenant.desk.tables[table]?.find(({ sys_id }) => sys_id?.value === id);
}

function shown(c: SandboxContext, row: DeskRecord): Record<string, unknown> {
  const fields = c.req.query('sysparm_fields')?.split(',');
  const entries = Object.entries(row).filter(([name]) => !fields || fields.includes(name));
  // With "all" a field keeps both its raw and its display value; otherwise only the raw value is
  // sent.
  if (c.req.query('sysparm_display_value') === 'all') return Object.fromEntries(entries);
  return Object.fromEntries(entries.map(([name, { value }]) => [name, value]));
}

/** Reads a query such as "aCONTAINSx^ORbCONTAINSx^stateIN1,2^ORDERBYDESCnumber": a doubled caret is a character. */
function select(rows: DeskRecord[], query: string): DeskRecord[] {
  // Only a caret without another beside it separates: "a=1^^2^b=3" gives "a=1^^2" and "b=3".
  const parts = query.split(/(?<!\^)\^(?!\^)/).filter(Boolean);
  // The order has to be picked out before the loop, because ORDERBY also begins with OR and would
  // be taken for an alternative.
  const order = parts.find((part) => part.startsWith('ORDERBY'));
  const groups: string[][] = [];
  for (const part of parts) {
    if (part === order) continue;
    // An OR part joins the group before it, and any other part opens a new one.
    // "aCONTAINSx^ORbCONTAINSx^stateIN1,2" becomes two groups: a or b contains x, and the state is
    // 1 or 2. An OR at the very start has no group to join and is dropped.
    if (part.startsWith('OR')) groups.at(-1)?.push(part.slice(2));
    else groups.push([part]);
  }
  // Each group needs one condition that holds. An empty query has no groups and finds every row.
  const found = rows.filter((row) =>
    groups.every((group) => group.some((condition) => holds(row, condition))),
  );
  return order ? sorted(found, order) : found;
}

function holds(row: DeskRecord, condition: string): boolean {
  const [, name = '', operator, written = ''] = /^([a-z_]+)(CONTAINS|IN|=)(.*)$/s.exec(condition) ?? [];
  const value = row[name]?.value ?? '';
  // Doubled carets become single ones only now, after the split, so "1^^2" is compared as "1^2".
  const wanted = written.replaceAll('^^', '^');
  if (operator === 'CONTAINS') return value.toLowerCase().includes(wanted.toLowerCase());
  return operator === 'IN' ? wanted.split(',').includes(value) : value === wanted;
}

function sorted(rows: DeskRecord[], order: string): DeskRecord[] {
  const [, isDescending, name = ''] = /^ORDERBY(DESC)?(.*)$/.exec(order) ?? [];
  const direction = isDescending ? -1 : 1;
  // Values are compared as text, so "10" comes before "9". A row without the field counts as
  // empty.
  return rows.toSorted((a, b) => direction * (a[name]?.value ?? '').localeCompare(b[name]?.value ?? ''));
}
